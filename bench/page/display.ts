import type { Container, WebGLRenderer } from 'pixi.js';
import { stage } from '#engine';
import { showStage } from '#src/engine/browser.ts';

const DRAW_CALLS = ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const;

/** The game's own renderer without its frame loop: the benchmark decides when a frame is drawn. */
export class Display {
  private calls = 0;

  static async open() {
    window.requestAnimationFrame = () => 0;
    return new Display(await showStage(document.body));
  }

  private constructor(readonly renderer: WebGLRenderer) {
    const { gl } = renderer;
    for (const name of DRAW_CALLS) {
      const draw = gl[name].bind(gl) as (...args: unknown[]) => void;
      gl[name] = (...args: unknown[]) => {
        this.calls++;
        draw(...args);
      };
    }
    gl.enable(gl.RASTERIZER_DISCARD);
  }

  /**
   * Renders a frame without filling pixels, which is slow without a graphics card. Returns the number of draw calls.
   */
  submit(root: Container = stage.root.view): number {
    this.calls = 0;
    this.renderer.render(root);
    return this.calls;
  }

  /** Draws a frame and waits until its pixels are there. */
  draw(root: Container = stage.root.view) {
    const { gl } = this.renderer;
    gl.disable(gl.RASTERIZER_DISCARD);
    this.renderer.render(root);
    gl.enable(gl.RASTERIZER_DISCARD);
    this.finish();
  }

  /** Waits for the graphics card by reading a pixel back. In browsers, `gl.finish` doesn't wait. */
  finish() {
    const { gl } = this.renderer;
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  }
}
