import { CanvasSource, DOMAdapter, Mesh, MeshGeometry, Texture } from 'pixi.js';
import { Component } from './component.ts';
import type { Point } from './geometry.ts';
import type { Node } from './node.ts';
import { pictures } from './pictures.ts';

/** The node must move this far before the trail gets another point. */
const SHORTEST_STEP = 4;

/**
 * A glowing trail behind a node that moves within its parent. It stays where it was drawn and fades out, even after the
 * node has stopped.
 */
export class Trail extends Component {
  /** Seconds until a segment has faded out. */
  fade = 2.5;
  /** The trail's width. */
  stroke = 75;
  /** The picture stretched along the trail: its left end is the faded tail, its right end is at the node. */
  picture = '';
  private readonly drawing = new Mesh({
    geometry: new MeshGeometry({}),
    texture: Texture.EMPTY,
    blendMode: 'add',
  });
  /** The trail's points in the parent's space, from the oldest to the node itself. */
  private points: (Point & { age: number })[] = [];

  override onAttach() {
    // Its vertex count changes in every frame, which would force a shared batch to be rebuilt.
    this.drawing.geometry.batchMode = 'no-batch';
    this.node.draw(this.drawing);
  }

  override onFilled() {
    if (this.picture)
      pictures.load(
        this.picture,
        this.whileValid((texture) => this.show(texture)),
        () => this.isValid,
      );
    else this.show(glow());
  }

  override onDisable() {
    this.points = [];
  }

  override onCloned() {
    this.points = [];
    this.onFilled();
  }

  override onDestroy() {
    // A mesh leaves its buffers on the graphics card.
    const { geometry } = this.drawing;
    this.drawing.destroy();
    geometry.destroy(true);
  }

  override lateUpdate(seconds: number) {
    const { points, node, fade } = this;
    for (const point of points) point.age += seconds;
    const [before, last] = points.slice(-2);
    if (before && last && Math.hypot(last.x - before.x, last.y - before.y) < SHORTEST_STEP) points.pop();
    points.push({ x: node.x, y: node.y, age: 0 });
    this.points = points.filter((point) => point.age < fade);
    this.redraw();
  }

  private show(texture: Texture | undefined) {
    if (texture) this.drawing.texture = texture;
  }

  /** Builds the mesh, with one quad between each pair of consecutive points. */
  private redraw() {
    const { node, fade, stroke } = this;
    const points = this.points.map((point) => node.pointFrom(node.parent as Node, point));
    const directions = points.slice(1).map(({ x, y }, index) => {
      const from = points[index] as Point;
      const length = Math.hypot(x - from.x, y - from.y) || 1;
      return { x: (x - from.x) / length, y: (y - from.y) / length };
    });
    const positions: number[] = [];
    const uvs: number[] = [];
    const corners = ({ x, y }: Point, across: Point, age: number) => {
      const reach = stroke / 2;
      positions.push(
        x + across.y * reach,
        -y + across.x * reach,
        x - across.y * reach,
        -y - across.x * reach,
      );
      uvs.push(1 - age / fade, 0, 1 - age / fade, 1);
    };
    for (const [index, direction] of directions.entries()) {
      for (const end of [0, 1]) {
        const joined = between(direction, directions[index + (end ? 1 : -1)]);
        corners(points[index + end] as Point, joined, (this.points[index + end] as { age: number }).age);
      }
    }
    const { geometry } = this.drawing;
    geometry.positions = new Float32Array(positions);
    geometry.uvs = new Float32Array(uvs);
    geometry.indices = Uint32Array.from(
      directions.flatMap((_, i) => [0, 1, 2, 1, 2, 3].map((n) => i * 4 + n)),
    );
  }
}

/** The averaged direction at which two segments join. At a sharp turn they are not joined. */
function between(own: Point, next: Point | undefined): Point {
  if (!next || own.x * next.x + own.y * next.y < 0.75) return own;
  const length = Math.hypot(own.x + next.x, own.y + next.y);
  return { x: (own.x + next.x) / length, y: (own.y + next.y) / length };
}

let softLight: Texture | undefined;

/** The default texture: a white band that fades in from left to right. */
function glow(): Texture {
  if (softLight) return softLight;
  const resource = DOMAdapter.get().createCanvas(64, 32) as HTMLCanvasElement;
  const context = resource.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
  const paint = (gradient: CanvasGradient, ...strengths: number[]) => {
    for (const [index, strength] of strengths.entries()) {
      gradient.addColorStop(index / (strengths.length - 1), `rgb(255 255 255 / ${strength})`);
    }
    context.fillStyle = gradient;
    context.fillRect(0, 0, 64, 32);
    context.globalCompositeOperation = 'destination-in';
  };
  paint(context.createLinearGradient(0, 0, 64, 0), 0, 0.25, 1);
  paint(context.createLinearGradient(0, 0, 0, 32), 0, 0.5, 1, 0.5, 0);
  softLight = new Texture({ source: new CanvasSource({ resource }) });
  return softLight;
}
