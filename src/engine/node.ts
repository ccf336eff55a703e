import type { Container } from 'pixi.js';
import type { Component, ComponentClass } from './component.ts';
import {
  type AnyEventType,
  type DetailArgument,
  defineEvent,
  Emitter,
  type EventType,
  SentEvent,
} from './events.ts';
import { degreesToRadians, type Point, type Rect } from './geometry.ts';
import { type Action, loop, type RunningAction } from './loop.ts';
import type { Screen, ShownBy } from './tree.ts';
import { NodeView } from './view.ts';

/** Emitted by a node when its size has changed. */
export const SIZE_CHANGE = defineEvent('size-change');
/** Emitted by a node when a child is added, removed, shown, hidden, resized or reordered. */
export const CHILDREN_CHANGE = defineEvent('children-change');

/** Siblings are sorted by `zOrder * Z_ORDER_STEP + insertion`: by z-order first, then by order of insertion. */
const Z_ORDER_STEP = 2 ** 32;
/** The z-index of a component's own drawing: behind all children. */
const BEHIND_CHILDREN = -(2 ** 50);
let insertionCount = 0;

/**
 * A node of the scene tree. Its anchor point is the origin for its children; x points right, y points up, and rotation
 * is clockwise in degrees. Children inherit opacity and colour.
 */
export class Node extends Emitter {
  name: string;
  parent: Node | undefined;
  /** In z-order: the last one is on top. */
  readonly children: Node[] = [];
  readonly components: Component[] = [];
  readonly view = new NodeView();
  /** False once it has been destroyed. */
  isValid = true;
  /** Whether it is attached to the stage, and it and all its ancestors are active. */
  isRunning = false;
  /** The number of its running actions. */
  actionCount = 0;
  /** The script of the screen whose root this is. */
  script: Component | undefined;
  /** Whether its children receive touches only inside its box. Set by `Mask`. */
  clipsTouches = false;
  /** Whether it keeps the touches that it receives from reaching the nodes behind it. */
  swallowsTouches = true;
  /** Whether players tap it quickly, again and again, as they do to shoot. See `Touches`. */
  isPlayfield = false;
  /** The loop's time at which it was last added to a parent, or came out from behind another node. */
  appearedAt = 0;
  /** Whether only a pause lets such a player touch it, since a tap by mistake would cost them something. */
  needsPause = false;

  private hasOwnTime = false;
  private isActive = true;
  private order = 0;
  private insertion = 0;
  private degrees = 0;
  private boxWidth = 0;
  private boxHeight = 0;
  private anchorAtX = 0.5;
  private anchorAtY = 0.5;
  private drawings?: Container[];

  constructor(name = 'node') {
    super();
    this.name = name;
  }

  /**
   * Whether time goes on for it, and for everything below it, while no frames run. It is for what the server knows the
   * time of, such as fish; whatever is there to be read or played waits for the player. See `Stage.catchUp`.
   */
  get keepsTime(): boolean {
    return this.hasOwnTime || (this.parent?.keepsTime ?? false);
  }

  set keepsTime(keepsTime: boolean) {
    this.hasOwnTime = keepsTime;
  }

  // Transform and size

  get x() {
    return this.view.x;
  }

  set x(x: number) {
    this.view.x = x;
  }

  get y() {
    return 0 - this.view.y;
  }

  set y(y: number) {
    this.view.y = -y;
  }

  get position(): Point {
    return { x: this.x, y: this.y };
  }

  setPosition(x: number, y: number): this;
  setPosition(point: Point): this;
  setPosition(x: number | Point, y = 0): this {
    if (typeof x === 'number') this.view.position.set(x, -y);
    else this.view.position.set(x.x, -x.y);
    return this;
  }

  get rotation() {
    return this.degrees;
  }

  set rotation(degrees: number) {
    this.degrees = degrees;
    this.view.rotation = degreesToRadians(degrees);
  }

  get scaleX() {
    return this.view.scale.x;
  }

  set scaleX(scale: number) {
    this.view.scale.x = scale;
  }

  get scaleY() {
    return this.view.scale.y;
  }

  set scaleY(scale: number) {
    this.view.scale.y = scale;
  }

  /** The horizontal scale; setting it sets both. */
  get scale() {
    return this.view.scale.x;
  }

  set scale(scale: number) {
    this.view.scale.set(scale);
  }

  get skewX() {
    return (this.view.skew.x * 180) / Math.PI;
  }

  set skewX(degrees: number) {
    this.view.skew.x = degreesToRadians(degrees);
  }

  get skewY() {
    return (this.view.skew.y * 180) / Math.PI;
  }

  set skewY(degrees: number) {
    this.view.skew.y = degreesToRadians(degrees);
  }

  get width() {
    return this.boxWidth;
  }

  set width(width: number) {
    this.setSize(width, this.boxHeight);
  }

  get height() {
    return this.boxHeight;
  }

  set height(height: number) {
    this.setSize(this.boxWidth, height);
  }

  setSize(width: number, height: number): this {
    if (width !== this.boxWidth || height !== this.boxHeight) {
      this.boxWidth = width;
      this.boxHeight = height;
      this.reshape();
      this.emits(SIZE_CHANGE);
      this.parent?.emits(CHILDREN_CHANGE);
    }
    return this;
  }

  /** The origin's position within the box: 0 is left, 1 is right. */
  get anchorX() {
    return this.anchorAtX;
  }

  set anchorX(anchor: number) {
    this.anchorAtX = anchor;
    this.reshape();
  }

  /** The origin's position within the box: 0 is the bottom, 1 the top. */
  get anchorY() {
    return this.anchorAtY;
  }

  set anchorY(anchor: number) {
    this.anchorAtY = anchor;
    this.reshape();
  }

  private reshape() {
    this.view.setBox(this.boxWidth, this.boxHeight, this.anchorAtX, this.anchorAtY);
    if (!this.isValid) return;
    for (const component of this.components) component.onReshape?.();
  }

  // Appearance

  /** From 0 (transparent) to 255 (opaque). */
  get opacity() {
    return this.view.alpha * 255;
  }

  set opacity(opacity: number) {
    this.view.alpha = opacity <= 0 ? 0 : opacity >= 255 ? 1 : opacity / 255;
  }

  /** A tint such as 0xff8800 for its picture and its children. White changes nothing. */
  get color() {
    return this.view.tint;
  }

  set color(color: number) {
    this.view.tint = color;
  }

  /** Set it to false to save drawing a subtree that is out of sight. Unlike an inactive one, it keeps running. */
  get isDrawn() {
    return this.view.renderable;
  }

  set isDrawn(isDrawn: boolean) {
    this.view.renderable = isDrawn;
  }

  /** Tints this node and its descendants. */
  setCascadeColor(color: number) {
    this.color = color;
  }

  /** Adds a render object behind the node's children. Called by components that draw. */
  draw(drawing: Container) {
    drawing.zIndex = BEHIND_CHILDREN;
    this.drawings ??= [];
    this.drawings.push(drawing);
    this.view.addChild(drawing);
  }

  // The tree

  get active() {
    return this.isActive;
  }

  /** An inactive node is neither drawn nor updated, and can't be touched. */
  set active(active: boolean) {
    if (active === this.isActive) return;
    this.isActive = active;
    this.view.visible = active;
    this.refresh();
    this.parent?.emits(CHILDREN_CHANGE);
  }

  /** Siblings with a higher z-order are drawn on top. Equal ones are drawn in order of insertion. */
  get zOrder() {
    return this.order;
  }

  set zOrder(order: number) {
    if (order === this.order) return;
    this.order = order;
    this.parent?.place(this);
    this.parent?.emits(CHILDREN_CHANGE);
  }

  /** Moves it in front of (1) or behind (-1) the siblings with the same z-order. */
  bringTo(end: 1 | -1) {
    this.insertion = ++insertionCount * end;
    this.parent?.place(this);
    this.parent?.emits(CHILDREN_CHANGE);
  }

  addChild<N extends Node>(child: N, zOrder = child.zOrder, name?: string): N {
    if (!child.isValid) throw new Error(`The node "${child.name}" has been destroyed and can't be added.`);
    for (let node: Node | undefined = this; node; node = node.parent) {
      if (node === child)
        throw new Error(`The node "${child.name}" can't be added to itself or its descendants.`);
    }
    if (name !== undefined) child.name = name;
    const { parent } = child;
    child.detach();
    child.parent = this;
    child.order = zOrder;
    child.insertion = ++insertionCount;
    child.appear();
    this.place(child);
    this.view.addChild(child.view);
    child.refresh();
    if (parent !== this) parent?.emits(CHILDREN_CHANGE);
    this.emits(CHILDREN_CHANGE);
    return child;
  }

  /** Creates an instance of a screen as a child, and returns its script, or its root node if it has none. */
  addChildByClone<Script extends Component>(screen: Screen<Script>): ShownBy<Script> {
    const root = this.addChild(screen.create());
    return (root.getScript() ?? root) as ShownBy<Script>;
  }

  /** Destroys every child. */
  destroyChildren() {
    for (const child of [...this.children]) child.destroy();
  }

  /**
   * Destroys it and its descendants: `onDisable` runs first, then `onDestroy`. Setting its fields later is harmless.
   */
  destroy() {
    if (!this.isValid) return;
    const { parent } = this;
    this.detach();
    this.refresh();
    this.release();
    parent?.emits(CHILDREN_CHANGE);
  }

  private release() {
    if (!this.isValid) return;
    this.isValid = false;
    for (const component of [...this.components]) component.release();
    for (const child of [...this.children]) {
      if (child.parent === this) child.release();
    }
    loop.stopActions(this);
    for (const drawing of this.drawings ?? []) drawing.destroy();
    this.view.unload();
  }

  private detach() {
    const { parent } = this;
    if (!parent) return;
    parent.children.splice(parent.children.indexOf(this), 1);
    parent.view.removeChild(this.view);
    this.parent = undefined;
  }

  /** Sorts a child into the list by z-order and order of insertion. */
  private place(child: Node) {
    child.view.zIndex = child.order * Z_ORDER_STEP + child.insertion;
    const { children } = this;
    const from = children.indexOf(child);
    if (from >= 0) children.splice(from, 1);
    let to = children.length;
    while (to > 0 && (children[to - 1] as Node).view.zIndex > child.view.zIndex) to--;
    children.splice(to, 0, child);
  }

  /** Starts or stops this subtree according to its parent's state and the active flags. */
  private refresh() {
    const running = this.isActive && this.isValid && (this.parent?.isRunning ?? false);
    if (running === this.isRunning) return;
    if (running) {
      this.load();
      this.enableComponents();
    } else {
      this.disableTree();
    }
  }

  /** Call it when the node comes out from behind another. See `Touches`. */
  appear() {
    this.appearedAt = loop.time;
  }

  private load() {
    if (this.isRunning) return;
    this.isRunning = true;
    for (const component of [...this.components]) load(component);
    for (const child of [...this.children]) {
      // An `onLoad` may have deactivated this node or removed children.
      if (this.isRunning && child.parent === this && child.isActive) child.load();
    }
  }

  private enableComponents() {
    if (!this.isRunning) return;
    for (const component of [...this.components]) component.refresh();
    for (const child of [...this.children]) child.enableComponents();
  }

  private disableTree() {
    if (!this.isRunning) return;
    this.isRunning = false;
    for (const component of [...this.components]) component.refresh();
    for (const child of [...this.children]) {
      if (child.parent === this) child.disableTree();
    }
  }

  /** Makes it the root of the running tree. Only the stage calls this. */
  runAsRoot() {
    this.load();
    this.enableComponents();
  }

  // Lookup and components

  /** The descendant at a path of names such as "panel/title", or a component of it. */
  find(path: string): Node | undefined;
  find<C extends Component>(path: string, component: ComponentClass<C>): C | undefined;
  find(path: string, component: string): Component | undefined;
  find(path: string, component?: ComponentClass | string): Node | Component | undefined {
    let node: Node | undefined = this;
    for (const name of path.split('/')) {
      node = node.children.find((child) => child.name === name);
      if (!node) return undefined;
    }
    return component ? node.getComponent(component as string) : node;
  }

  /** The first component of a class, or of a class's name. */
  getComponent<C extends Component>(type: abstract new (...args: never[]) => C): C | undefined;
  getComponent(name: string): Component | undefined;
  getComponent(type: string | (abstract new (...args: never[]) => Component)): Component | undefined {
    return this.components.find((component) =>
      typeof type === 'string' ? component.constructor.name === type : component instanceof type,
    );
  }

  /** Every component of a class on this node and its descendants, parents first. */
  getComponentsBelow<C extends Component>(type: abstract new (...args: never[]) => C): C[] {
    const found = this.components.filter((component): component is C => component instanceof type);
    for (const child of this.children) found.push(...child.getComponentsBelow(type));
    return found;
  }

  /** The script of the screen whose root this is, or else the component that is named like the node. */
  getScript<C extends Component = Component>(): C | undefined {
    return (this.script ?? this.getComponent(this.name)) as C | undefined;
  }

  /** Adds a component, with some of its fields set. In a running tree it has loaded when this returns. */
  addComponent<C extends Component>(type: ComponentClass<C>, fields?: Partial<C>): C {
    const component = new type();
    this.attachComponent(component);
    if (fields) Object.assign(component, fields);
    component.onFilled?.();
    this.startComponent(component);
    return component;
  }

  /** Attaches an existing component to the node; `startComponent` starts it. */
  attachComponent(component: Component) {
    (component as { node: Node }).node = this;
    this.components.push(component);
    component.onAttach?.();
  }

  startComponent(component: Component) {
    if (!this.isRunning) return;
    load(component);
    component.refresh();
  }

  removeComponent(component: Component) {
    const index = this.components.indexOf(component);
    if (index < 0) return;
    component.enabled = false;
    this.components.splice(index, 1);
    component.release();
  }

  // Bubbling events

  /** Emits a bubbling event: to this node's listeners, then its parent's, and so on, until one stops it. */
  emitEvent<Detail>(type: EventType<Detail>, ...detail: DetailArgument<NoInfer<Detail>>): void;
  emitEvent(type: AnyEventType, detail?: unknown) {
    this.bubble(new SentEvent(type, detail, this));
  }

  bubble(event: SentEvent) {
    for (let node: Node | undefined = this; node && !event.stopped; node = node.parent) {
      node.deliver(event);
    }
  }

  // Actions

  /**
   * Runs an action alongside those already running. The callback runs exactly once: with `true` when the action
   * finishes, or with `false` when it is stopped or the node is destroyed.
   */
  run(action: Action, onEnd?: (finished: boolean) => void): RunningAction {
    return loop.perform(this, action, onEnd);
  }

  stopActions() {
    loop.stopActions(this);
  }

  // Coordinate spaces

  /** Converts a point from this node's space to world space. */
  toWorld(point: Point = ORIGIN): Point {
    let { x, y } = point;
    for (let node: Node | undefined = this; node?.parent; node = node.parent) {
      const radians = degreesToRadians(node.degrees);
      const cos = Math.cos(radians);
      const sin = Math.sin(radians);
      const stretchedX = x * node.scaleX;
      const stretchedY = y * node.scaleY;
      x = node.x + stretchedX * cos + stretchedY * sin;
      y = node.y - stretchedX * sin + stretchedY * cos;
    }
    return { x, y };
  }

  /** Its position in the popup layer's space, for effects that fly over popups. */
  getWorldSpaceARPosition(): Point {
    return this.toWorld();
  }

  /** Converts a point from world space to this node's space. */
  fromWorld(point: Point): Point {
    if (!this.parent) return { x: point.x, y: point.y };
    const outer = this.parent.fromWorld(point);
    const radians = degreesToRadians(this.degrees);
    const cos = Math.cos(radians);
    const sin = Math.sin(radians);
    const dx = outer.x - this.x;
    const dy = outer.y - this.y;
    return {
      x: (dx * cos - dy * sin) / (this.scaleX || 1),
      y: (dx * sin + dy * cos) / (this.scaleY || 1),
    };
  }

  /** Converts a point from another node's space to this node's space. */
  pointFrom(other: Node, point: Point = ORIGIN): Point {
    return this.fromWorld(other.toWorld(point));
  }

  /** Its box in its own space. */
  get box(): Rect {
    return {
      x: -this.boxWidth * this.anchorAtX,
      y: -this.boxHeight * this.anchorAtY,
      width: this.boxWidth,
      height: this.boxHeight,
    };
  }

  /** Its axis-aligned bounding box in world space. */
  get worldBox(): Rect {
    const { x, y, width, height } = this.box;
    const corners = [
      this.toWorld({ x, y }),
      this.toWorld({ x: x + width, y }),
      this.toWorld({ x, y: y + height }),
      this.toWorld({ x: x + width, y: y + height }),
    ];
    const xs = corners.map((corner) => corner.x);
    const ys = corners.map((corner) => corner.y);
    const left = Math.min(...xs);
    const bottom = Math.min(...ys);
    return { x: left, y: bottom, width: Math.max(...xs) - left, height: Math.max(...ys) - bottom };
  }

  /** Whether a point in world space lies in its box. */
  contains(worldPoint: Point): boolean {
    const { x, y } = this.fromWorld(worldPoint);
    const box = this.box;
    return x >= box.x && x <= box.x + box.width && y >= box.y && y <= box.y + box.height;
  }
}

const ORIGIN: Point = { x: 0, y: 0 };

function load(component: Component) {
  if (component.loaded || !component.node.isRunning) return;
  component.loaded = true;
  loop.call(component, 'onLoad');
}
