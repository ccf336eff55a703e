import { Mesh, MeshGeometry, Texture } from 'pixi.js';
import { Component } from './component.ts';
import { clamp, clamp01 } from './geometry.ts';
import { Cutout } from './mask.ts';
import { pictures } from './pictures.ts';

/** Progress is drawn in this many steps. Finer changes can't be seen, and each redraw of a mask rebuilds the batches. */
const STEPS = 500;

/**
 * Reveals its children from the left. A progress of 1 or more shows them completely.
 *
 * ```tsx
 * <ProgressBar width={300} height={20} progress={0.4}>
 *   <Sprite picture="bar" width={300} height={20} />
 * </ProgressBar>
 * ```
 */
export class ProgressBar extends Cutout {
  /** Resizes the first child instead of clipping it. For bars with round ends. */
  stretches = false;
  private reached = 0;

  get progress() {
    return this.reached;
  }

  set progress(progress: number) {
    const hasMoved = Math.ceil(progress * STEPS) !== Math.ceil(this.reached * STEPS);
    this.reached = progress;
    if (hasMoved || !this.node.view.mask) this.onReshape();
  }

  override onLoad() {
    this.onReshape();
  }

  override onEnable() {
    if (!this.stretches) super.onEnable();
  }

  override onReshape() {
    if (!this.shape.destroyed) this.redraw();
  }

  private redraw() {
    const { x, y, width, height } = this.node.box;
    // The progress is NaN when the caller divides 0 by 0.
    const length = width * (clamp01(this.progress) || 0);
    if (!this.stretches) {
      this.shape
        .clear()
        .rect(x, -y - height, length, height)
        .fill();
      return;
    }
    const [bar] = this.node.children;
    if (!bar) return;
    bar.anchorX = 0;
    bar.x = x;
    // A shorter one would have no room for its round ends.
    bar.setSize(length && Math.max(length, height), height);
  }
}

const TURN = Math.PI * 2;
/** The straight sides that make up a sector's rim. */
const SIDES = 24;

/**
 * Shows a sector of a round picture, e.g. for a ring that fills. The progress is a fraction of a full turn; negative
 * values grow clockwise. Unlike a mask, it costs no draw call and can change in every frame.
 */
export class RadialProgress extends Component {
  /** The start angle as a fraction of a turn: 0 is right, 0.25 is the top. */
  from = 0;
  private pictureName = '';
  private reached = 0;
  private readonly drawing = new Mesh({
    geometry: new MeshGeometry({
      positions: new Float32Array((SIDES + 2) * 2),
      uvs: new Float32Array((SIDES + 2) * 2),
      indices: Uint32Array.from({ length: SIDES * 3 }, (_, i) => (i % 3 ? Math.floor(i / 3) + (i % 3) : 0)),
    }),
    texture: Texture.EMPTY,
  });

  get progress() {
    return this.reached;
  }

  set progress(progress: number) {
    this.reached = progress;
    this.redraw();
  }

  get picture() {
    return this.pictureName;
  }

  set picture(name: string) {
    this.pictureName = name;
    pictures.load(
      name,
      this.whileValid((texture) => {
        if (texture && this.pictureName === name) this.drawing.texture = texture;
      }),
      () => this.isValid && this.pictureName === name,
    );
  }

  override onAttach() {
    this.drawing.geometry.batchMode = 'batch';
    this.node.draw(this.drawing);
  }

  override onFilled() {
    this.redraw();
  }

  override onReshape() {
    this.redraw();
  }

  override onCloned() {
    if (this.pictureName) this.picture = this.pictureName;
    this.redraw();
  }

  override onDestroy() {
    this.drawing.destroy();
  }

  /** Spreads the triangles' outer corners along the rim. The first corner is the centre. */
  private redraw() {
    const { drawing, from, node, reached } = this;
    if (drawing.destroyed) return;
    const { x, y, width, height } = node.box;
    const { geometry } = drawing;
    const { positions, uvs } = geometry;
    const sector = clamp(reached, -1, 1) || 0;
    for (let corner = 0; corner <= SIDES + 1; corner++) {
      const angle = (from + (sector * (corner - 1)) / SIDES) * TURN;
      const radius = corner ? 0.5 : 0;
      const u = 0.5 + Math.cos(angle) * radius;
      const v = 0.5 - Math.sin(angle) * radius;
      uvs[corner * 2] = u;
      uvs[corner * 2 + 1] = v;
      positions[corner * 2] = x + u * width;
      positions[corner * 2 + 1] = v * height - y - height;
    }
    geometry.getBuffer('aPosition').update();
    geometry.getBuffer('aUV').update();
  }
}
