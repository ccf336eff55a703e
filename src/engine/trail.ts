import { CanvasSource, DOMAdapter, Mesh, MeshGeometry, Texture } from 'pixi.js';
import { Component } from './component.ts';
import type { Point } from './geometry.ts';
import type { Node } from './node.ts';
import { pictures } from './pictures.ts';

/** The node must move this far before the trail gets another point. */
const SHORTEST_STEP = 4;

/**
 * A trail of light behind a node that moves among its siblings. It stays where it was drawn and fades, also when the node
 * has come to rest.
 */
export class Trail extends Component {
  /** Seconds until a piece of it has faded. */
  fade = 2.5;
  /** Its width. */
  stroke = 75;
  /** The picture that is drawn along it: its left end is the faded one, its right end lies at the node. */
  picture = '';
  private readonly drawing = new Mesh({
    geometry: new MeshGeometry({}),
    texture: Texture.EMPTY,
    blendMode: 'add',
  });
  /** The trail's points in the parent's space, from the oldest to the node itself. */
  private way: (Point & { age: number })[] = [];

  override onAttach() {
    // Its number of corners changes in every frame, which would disturb the others in a shared batch.
    this.drawing.geometry.batchMode = 'no-batch';
    this.node.draw(this.drawing);
  }

  override onFilled() {
    if (this.picture)
      pictures.load(
        this.picture,
        this.whileValid((texture) => this.show(texture)),
      );
    else this.show(glow());
  }

  override onDisable() {
    this.way = [];
  }

  override onCloned() {
    this.way = [];
    this.onFilled();
  }

  override onDestroy() {
    this.drawing.destroy();
  }

  override lateUpdate(seconds: number) {
    const { way, node, fade } = this;
    for (const point of way) point.age += seconds;
    const [before, last] = way.slice(-2);
    if (before && last && Math.hypot(last.x - before.x, last.y - before.y) < SHORTEST_STEP) way.pop();
    way.push({ x: node.x, y: node.y, age: 0 });
    this.way = way.filter((point) => point.age < fade);
    this.redraw();
  }

  private show(texture: Texture | undefined) {
    if (texture) this.drawing.texture = texture;
  }

  /** Lays a band along the way, one piece from each of its points to the next. */
  private redraw() {
    const { node, fade, stroke } = this;
    const way = this.way.map((point) => node.pointFrom(node.parent as Node, point));
    const directions = way.slice(1).map(({ x, y }, index) => {
      const from = way[index] as Point;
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
        corners(way[index + end] as Point, joined, (this.way[index + end] as { age: number }).age);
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

/** The direction in which two pieces of the band join smoothly. At a sharp turn each ends by itself. */
function between(own: Point, next: Point | undefined): Point {
  if (!next || own.x * next.x + own.y * next.y < 0.75) return own;
  const length = Math.hypot(own.x + next.x, own.y + next.y);
  return { x: (own.x + next.x) / length, y: (own.y + next.y) / length };
}

let softLight: Texture | undefined;

/** A band of white light that rises from nothing on its left to full strength on its right. */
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
