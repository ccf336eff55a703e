import { Container, Matrix, Mesh, MeshPlane, NineSliceSprite, Sprite, Texture } from 'pixi.js';
import { stage } from '#engine';

/** The drawn objects below a view, in draw order. Masks are not pictures. */
function drawnBelow(view: Container): Container[] {
  if (!view.visible || !view.renderable || !view.includeInBuild || !view.alpha) return [];
  return [...(view.renderPipeId ? [view] : []), ...view.children.flatMap(drawnBelow)];
}

/**
 * One frame of the stage, rebuilt from the renderer's own objects in one flat list: the same textures,
 * sizes, places and order, and the same grids for fish and their shadows. It has no game logic, masks or shader effects.
 */
export class BareCopy {
  readonly root = new Container({ isRenderGroup: true });
  private readonly moving: Container[] = [];
  private direction = 1;

  /** Copies the frame that `drawFrame` plays and draws. What it moves is what the copy will move. */
  constructor(drawFrame: () => void) {
    const earlier = new Map(drawnBelow(stage.root.view).map((view) => [view, view.worldTransform.clone()]));
    drawFrame();
    for (const view of drawnBelow(stage.root.view)) {
      const hasMoved = !earlier.get(view)?.equals(view.worldTransform);
      for (const copy of copiesOf(view)) {
        this.root.addChild(copy);
        if (hasMoved) this.moving.push(copy);
      }
    }
  }

  /** Moves what moves in the game, with the least code. Menus and other still pictures cost nothing. */
  move() {
    this.direction = -this.direction;
    for (const copy of this.moving) {
      copy.position.set(copy.x + this.direction, copy.y + this.direction);
      copy.rotation += this.direction / 100;
    }
  }

  destroy() {
    for (const copy of this.root.children) if (copy instanceof MeshPlane) copy.geometry.destroy(true);
    this.root.destroy({ children: true });
  }
}

function copiesOf(view: Container): Container[] {
  const { figure, texture } = view as Container & Partial<Pick<typeof stage.root.view, 'figure' | 'texture'>>;
  const place = (copy: Container, inside = Matrix.IDENTITY) => {
    copy.setFromMatrix(view.worldTransform.clone().append(inside));
    return Object.assign(copy, { alpha: view.getGlobalAlpha(), blendMode: view.groupBlendMode });
  };
  if (figure) {
    const { texture, motion, shadow } = figure;
    const grid = () => {
      const plane = new MeshPlane({ texture, verticesX: motion.columns + 1, verticesY: motion.rows + 1 });
      return place(plane, stretch(texture, figure.box));
    };
    if (shadow === undefined) return [grid()];
    const shade = Object.assign(grid(), { tint: 0, alpha: 0.3 });
    shade.y += shadow;
    return [shade, grid()];
  }
  // The few shapes without a texture are left out, which favours the bare renderer.
  if (!texture) return [];
  if (view instanceof NineSliceSprite) {
    const { width, height, leftWidth, topHeight, rightWidth, bottomHeight } = view;
    return [
      place(new NineSliceSprite({ texture, width, height, leftWidth, topHeight, rightWidth, bottomHeight })),
    ];
  }
  if (view instanceof Sprite) return [place(new Sprite(texture), stretch(texture, view.visualBounds))];
  if (!(view instanceof Mesh)) return [];
  if (!view.shader) return [place(new Mesh({ geometry: view.geometry, texture }))];
  // A shader effect, here as a plain picture. These fill the screen, which is fastest without the batches' shader.
  const picture = new Texture({ source: view.shader.resources.picture });
  const plane = new MeshPlane({ texture: picture, verticesX: 2, verticesY: 2 });
  plane.geometry.batchMode = 'no-batch';
  return [place(plane, stretch(picture, { minX: 0, minY: 0, maxX: 1, maxY: 1 }))];
}

type Box = Record<'minX' | 'minY' | 'maxX' | 'maxY', number>;

const stretch = ({ width, height }: Texture, { minX, minY, maxX, maxY }: Box) =>
  new Matrix((maxX - minX) / width, 0, 0, (maxY - minY) / height, minX, minY);
