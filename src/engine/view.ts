import { Sprite, Texture } from 'pixi.js';
import { Figure } from './figure.ts';

/**
 * A node's render object: a picture stretched over the node's box, or just a container for its children. One object
 * serves as both, which halves the number of objects that the renderer has to update.
 */
export class NodeView extends Sprite {
  figure?: Figure;
  /** The box in the renderer's space: y points down, and the origin is the node's anchor. */
  private readonly box = { minX: 0, maxX: 0, minY: 0, maxY: 0 };

  constructor() {
    super(Texture.EMPTY);
    this.allowChildren = true;
    // The renderer adds these fields on first use. Views whose fields differ make every access to them slower.
    this._zIndex = 0;
    this.sortableChildren = true;
    this.sortDirty = false;
    this.showPicture(undefined);
  }

  showPicture(texture: Texture | undefined) {
    this.drawAs(texture ? 'sprite' : '');
    if (texture) this.texture = texture;
  }

  /** Shows an animated figure in place of a static picture. */
  showFigure() {
    this.figure = new Figure(this);
    this.drawAs('figure');
  }

  /** Marks it for redrawing after a change. */
  touch() {
    this.onViewUpdate();
  }

  private drawAs(pipe: 'sprite' | 'figure' | '') {
    if (this.renderPipeId !== pipe) {
      // The renderer reads this when it lists what to draw; an empty name draws the children only.
      Object.assign(this, { renderPipeId: pipe });
      const group = this.renderGroup ?? this.parentRenderGroup;
      if (group) group.structureDidChange = true;
    }
  }

  setBox(width: number, height: number, anchorX: number, anchorY: number) {
    const { box } = this;
    box.minX = -width * anchorX;
    box.maxX = box.minX + width;
    box.minY = -height * (1 - anchorY);
    box.maxY = box.minY + height;
    if (this.renderPipeId) this.onViewUpdate();
  }

  override get visualBounds() {
    return this.box;
  }

  protected override updateBounds() {
    const { minX, maxX, minY, maxY } = this.box;
    this._bounds.set(minX, minY, maxX, maxY);
  }
}
