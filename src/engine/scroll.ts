import { easings } from './actions.ts';
import { Component } from './component.ts';
import { defineEvent } from './events.ts';
import { clamp, type Point, p } from './geometry.ts';
import { Mask } from './mask.ts';
import { Node, SIZE_CHANGE } from './node.ts';
import { TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_START, type Touch } from './touch.ts';

export const SCROLLING = defineEvent<ScrollView>('scrolling');
export const SCROLL_ENDED = defineEvent<ScrollView>('scroll-ended');

/** How far a finger must move before the view captures the touch from a button. */
const TAKE_OVER_DISTANCE = 12;
/** How much of the finger's movement the content follows when dragged beyond its edge. */
const OVERSCROLL_FACTOR = 0.4;

// Exponential decay rates per second:
/** of a flick's speed, */
const FRICTION = 2.6;
/** of that speed beyond the edge, */
const EDGE_FRICTION = 18;
/** and of the distance beyond the edge. */
const EDGE_PULL = 10;

/** Below this speed, in units per second, scrolling stops. */
const STANDSTILL = 12;
/** The smoothing rate of the measured drag speed, per second. */
const SPEED_SMOOTHING = 20;

const AXES = ['x', 'y'] as const;

/** An animated scroll started by code. */
interface Glide {
  from: Point;
  to: Point;
  seconds: number;
  time: number;
}

/**
 * A viewport onto its first child, the content, which the player drags. The content is anchored at its top edge, and at
 * its left edge when it scrolls horizontally, so it can grow without moving. The node emits `SCROLLING` in every frame
 * in which the content has moved, and `SCROLL_ENDED` when a drag, a flick or an animated scroll stops.
 *
 * ```tsx
 * <ScrollView ref={part.scroller} width={600} height={400}>
 *   <Layout type="column" width={600} gapY={8} grows />
 * </ScrollView>
 * ```
 */
export class ScrollView extends Component {
  horizontal = false;
  vertical = true;
  /** A locked view can be scrolled only from code. */
  locked = false;
  /** True from the start of a drag or an animated scroll until the content stops. */
  isScrolling = false;
  /** In units per second. */
  protected speed = p(0, 0);
  private shown?: Node;
  private finger?: number;
  private isDragged = false;
  private glide?: Glide;
  /** The offset at which the content was last placed. A resize moves the edges, but not the content. */
  private placed = p(0, 0);
  private lastOffset = p(0, 0);

  /** The scrolled node. When you replace it, hide the previous one yourself. */
  get content(): Node {
    this.shown ??= this.node.children[0] ?? this.node.addChild(new Node('content'));
    return this.shown;
  }

  set content(content: Node) {
    this.shown = content;
    if (content.parent !== this.node) this.node.addChild(content);
    if (this.loaded) this.anchorContent();
  }

  /** How far it has been scrolled to the right and down. It starts at 0, 0. */
  get offset(): Point {
    return { ...this.placed };
  }

  /** The offset when scrolled fully right and down. */
  get maxOffset(): Point {
    const { content, node } = this;
    return p(
      this.horizontal ? Math.max(0, content.width - node.width) : 0,
      this.vertical ? Math.max(0, content.height - node.height) : 0,
    );
  }

  /** Scrolls to an offset, immediately or animated. An omitted axis keeps its value; the offset is clamped. */
  scrollToOffset(offset: Partial<Point>, seconds = 0) {
    this.stop();
    const from = this.offset;
    const to = this.bounded({ ...from, ...offset });
    if (seconds > 0) {
      this.glide = { from, to, seconds, time: 0 };
      this.isScrolling = true;
    } else {
      this.place(to);
    }
  }

  scrollToTop(seconds = 0) {
    this.scrollToOffset({ y: 0 }, seconds);
  }

  scrollToBottom(seconds = 0) {
    this.scrollToOffset({ y: this.maxOffset.y }, seconds);
  }

  scrollToLeft(seconds = 0) {
    this.scrollToOffset({ x: 0 }, seconds);
  }

  scrollToRight(seconds = 0) {
    this.scrollToOffset({ x: this.maxOffset.x }, seconds);
  }

  /** Stops a flick or an animated scroll where it is. */
  stop() {
    this.glide = undefined;
    this.speed = p(0, 0);
  }

  override onLoad() {
    const { node } = this;
    if (!node.getComponent(Mask)) node.addComponent(Mask);
    this.listen(node, TOUCH_START, ({ detail }) => this.touch(detail));
    this.listen(node, TOUCH_MOVE, ({ detail }) => this.follow(detail));
    this.listen(node, TOUCH_END, ({ detail }) => this.liftFinger(detail.id));
    this.listen(node, TOUCH_CANCEL, ({ detail }) => this.liftFinger(detail.id));
    this.listen(node, SIZE_CHANGE, () => this.stayInside());
    this.anchorContent();
  }

  override onCloned() {
    this.stop();
  }

  override onDisable() {
    this.stop();
    this.liftFinger(this.finger);
  }

  override update(seconds: number) {
    const wasScrolling = this.isScrolling;
    if (this.isDragged) this.measureSpeed(seconds);
    else if (this.glide) this.advance(this.glide, seconds);
    else if (wasScrolling) this.coast(seconds);

    const { offset, lastOffset } = this;
    this.lastOffset = offset;
    if (offset.x !== lastOffset.x || offset.y !== lastOffset.y) this.node.emits(SCROLLING, this);
    if (wasScrolling && !this.isScrolling) this.node.emits(SCROLL_ENDED, this);
  }

  /** Called when a drag ends. By default the content coasts on. */
  protected onDragEnd() {}

  /** Anchors the content at the top or left edge and scrolls to the start. */
  private anchorContent() {
    const { content } = this;
    if (this.horizontal) content.anchorX = 0;
    if (this.vertical) content.anchorY = 1;
    this.listen(content, SIZE_CHANGE, () => this.stayInside());
    this.scrollToOffset(p(0, 0));
  }

  private stayInside() {
    this.place(this.isScrolling ? this.placed : this.bounded(this.placed));
  }

  private bounded(offset: Point) {
    const end = this.maxOffset;
    return p(clamp(offset.x, 0, end.x), clamp(offset.y, 0, end.y));
  }

  private place(offset: Point) {
    const { content, node } = this;
    this.placed = offset;
    if (this.horizontal) content.x = node.box.x - offset.x;
    if (this.vertical) content.y = node.box.y + node.height + offset.y;
  }

  private touch(touch: Touch) {
    if (this.locked || this.finger !== undefined) return;
    this.finger = touch.id;
    // A touch on moving content stops it and does not count as a click.
    if (this.isScrolling) this.grab(touch);
  }

  private grab(touch: Touch) {
    this.stop();
    this.isDragged = true;
    this.isScrolling = true;
    touch.capture(this.node);
  }

  private follow(touch: Touch) {
    if (touch.id !== this.finger || this.locked) return;
    const end = this.maxOffset;
    if (!this.isDragged) {
      const distance = p(Math.abs(touch.point.x - touch.start.x), Math.abs(touch.point.y - touch.start.y));
      const axis = distance.x > distance.y ? 'x' : 'y';
      if (distance[axis] < TAKE_OVER_DISTANCE || end[axis] === 0) return;
      this.grab(touch);
    }
    const from = this.node.fromWorld(touch.previous);
    const to = this.node.fromWorld(touch.point);
    const moved = p(from.x - to.x, to.y - from.y);
    const offset = this.offset;
    for (const axis of AXES) {
      if (end[axis] === 0) continue;
      const isInside = offset[axis] >= 0 && offset[axis] <= end[axis];
      offset[axis] += isInside ? moved[axis] : moved[axis] * OVERSCROLL_FACTOR;
    }
    this.place(offset);
  }

  private liftFinger(finger: number | undefined) {
    if (finger !== this.finger) return;
    this.finger = undefined;
    if (!this.isDragged) return;
    this.isDragged = false;
    this.onDragEnd();
  }

  private measureSpeed(seconds: number) {
    // Some browsers give two frames the same timestamp.
    if (seconds === 0) return;
    const { offset, lastOffset, speed } = this;
    const share = 1 - Math.exp(-SPEED_SMOOTHING * seconds);
    for (const axis of AXES)
      speed[axis] += ((offset[axis] - lastOffset[axis]) / seconds - speed[axis]) * share;
  }

  private advance(glide: Glide, seconds: number) {
    glide.time += seconds;
    const { from, to } = glide;
    const progress = easings.cubic.out(Math.min(1, glide.time / glide.seconds));
    // The content may have become shorter meanwhile.
    this.place(this.bounded(p(from.x + (to.x - from.x) * progress, from.y + (to.y - from.y) * progress)));
    if (progress < 1) return;
    this.glide = undefined;
    this.isScrolling = false;
  }

  private coast(seconds: number) {
    const { offset, speed } = this;
    const inside = this.bounded(offset);
    this.isScrolling = false;
    for (const axis of AXES) {
      const beyond = offset[axis] - inside[axis];
      if (Math.abs(speed[axis]) < STANDSTILL && Math.abs(beyond) < 0.5) {
        speed[axis] = 0;
        offset[axis] = inside[axis];
        continue;
      }
      this.isScrolling = true;
      speed[axis] *= Math.exp(-(beyond ? EDGE_FRICTION : FRICTION) * seconds);
      offset[axis] += speed[axis] * seconds - beyond * (1 - Math.exp(-EDGE_PULL * seconds));
    }
    this.place(offset);
  }
}
