declare global {
  interface Window {
    /** Whether draw calls reach the canvas. */
    isDrawing?: boolean;
  }
}

/**
 * Runs in the page before its own scripts. Without a graphics card, filling the canvas takes nearly all of a frame's
 * time, so this drops the draw calls to it unless `window.isDrawing` is set. The game and the renderer run as always,
 * and textures are still drawn into, since they may be kept.
 */
export function drawOnDemand() {
  const gl = WebGL2RenderingContext.prototype;
  const { bindFramebuffer } = gl;
  const drawsToTexture = new WeakMap<object, boolean>();
  gl.bindFramebuffer = function (target, framebuffer) {
    if (target !== this.READ_FRAMEBUFFER) drawsToTexture.set(this, framebuffer !== null);
    bindFramebuffer.call(this, target, framebuffer);
  };
  const calls = [
    'clear',
    'drawArrays',
    'drawArraysInstanced',
    'drawElements',
    'drawElementsInstanced',
  ] as const;
  for (const name of calls) {
    const call = gl[name];
    gl[name] = function (this: WebGL2RenderingContext, ...args: unknown[]) {
      if (window.isDrawing || drawsToTexture.get(this)) Reflect.apply(call, this, args);
    };
  }
}
