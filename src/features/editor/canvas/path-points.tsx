import {
  Component,
  defineEvent,
  Label,
  type Point,
  redraw,
  Shape,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type Touch,
} from '#engine';
import { BaseCurve, type Curve } from '#src/room/paths/bezier.ts';
import { pointsToCurve } from '#src/room/paths/polygon.ts';
import { DOT_RADIUS } from '#src/room/paths/shapes.ts';
import { colors } from '#ui';
import type { DraftPath } from '../records.ts';
import { generatorOf, type PathShape, type PointGenerator } from './generators.ts';

/** Sent by the canvas when a drag has ended. */
export const POINTS_CHANGE = defineEvent('points-change');

const LINE = { color: 0x444444, width: 6 };
const DOT_COLOR = 0x606060;
/** Curves are drawn as straight pieces, each covering this fraction of a segment. */
const STEP = 0.032;
const STOPS = [...Array.from({ length: Math.floor(1 / STEP) }, (_, index) => index * STEP), 1];

class CurveDraw extends Shape {
  drawCurve(curve: Curve) {
    const corners = new BaseCurve(curve).beziers
      .filter(({ length }) => length > 0)
      .flatMap((bezier) => STOPS.map((stop) => bezier.getP(stop * bezier.ratio)));
    this.clear();
    if (corners.length) this.polyline(corners, LINE.color, LINE.width);
  }
}

/** A numbered dot. One that can't be dragged is small and pale. */
const EditPathPoint = ({ order, canTouch }: { order: number; canTouch: boolean }) => (
  <Shape
    name={`dot${order}`}
    width={DOT_RADIUS * 2}
    height={DOT_RADIUS * 2}
    scale={canTouch ? 1 : 0.7}
    opacity={canTouch ? 255 : 140}
    plan={(dot) => dot.circle({ x: 0, y: 0 }, DOT_RADIUS, DOT_COLOR)}
  >
    <Label name="label" string={String(order)} size={36} bold color={colors.white} fit={DOT_RADIUS * 1.7} />
  </Shape>
);

/** The canvas: a path's curve, and its control points as dots to drag. Its space is the fish field's. */
export class EditPathPoints extends Component {
  generator: PointGenerator | undefined;
  private drawing!: CurveDraw;
  /** The index of the dot being dragged. */
  private held: number | undefined;

  override onLoad() {
    this.drawing = this.node.addComponent(CurveDraw);
    this.listen(this.node, TOUCH_START, ({ detail }) => this.hold(detail.point));
    this.listen(this.node, TOUCH_MOVE, ({ detail }) => this.drag(detail));
    this.listen(this.node, TOUCH_END, () => this.letGo());
    this.listen(this.node, TOUCH_CANCEL, () => this.letGo());
  }

  get count() {
    return this.generator?.points.length ?? 0;
  }

  /** The curve that the dots make now. */
  get curve(): Curve | undefined {
    return this.generator && pointsToCurve(this.generator.getPoints());
  }

  show({ edit, path }: { edit: PathShape; path?: DraftPath }) {
    // `held` is kept: pressing a dot can end the editing of a number, which calls `show` during the drag.
    const generator = generatorOf(edit, path);
    this.generator = generator;
    redraw(
      this.node,
      generator.points.map((_, order) => (
        <EditPathPoint order={order} canTouch={generator.canTouch(order)} />
      )),
    );
    this.drawPath();
  }

  reset() {
    this.generator = this.held = undefined;
    this.node.destroyChildren();
    this.drawing.clear();
  }

  private drawPath() {
    const { generator, curve } = this;
    if (!generator || !curve) return;
    for (const [index, point] of generator.points.entries()) this.node.children[index]!.setPosition(point);
    this.drawing.drawCurve(curve);
  }

  private hold(point: Point) {
    const index = this.node.children.findIndex(
      (dot, index) => this.generator?.canTouch(index) && dot.contains(point),
    );
    this.held = index < 0 ? undefined : index;
  }

  private drag({ point, previous }: Touch) {
    if (this.held === undefined) return;
    const to = this.node.fromWorld(point);
    const from = this.node.fromWorld(previous);
    this.generator?.drag(this.held, to, { x: to.x - from.x, y: to.y - from.y });
    this.drawPath();
  }

  private letGo() {
    if (this.held === undefined) return;
    this.held = undefined;
    this.node.emits(POINTS_CHANGE);
  }
}
