import { Container } from 'pixi.js';
import type { Component, ComponentClass } from './component.ts';
import { isUnderWay } from './loop.ts';
import { Node } from './node.ts';
import { makeAnother } from './tree.ts';

/** Lifecycle fields, which are not copied. */
const OWN_STATE = new Set(['node', 'loaded', 'started', 'isRunning', 'sources', 'owed']);

type Copies = Map<unknown, unknown>;

/**
 * Returns a detached deep copy of a node with its components. References between the copied nodes and components point
 * to the copies, and the buttons of a copied screen call the copy's own script. Everything else, including callbacks,
 * is shared with the original. Listeners added from outside are not copied.
 */
export function clone(original: Node): Node {
  const copies: Copies = new Map();
  const copy = copyTree(original, copies);
  const components = [...copies].filter((pair): pair is [Component, Component] => !(pair[0] instanceof Node));
  for (const [from, to] of components) copyFields(from, to, copies);
  for (const [from, to] of components) to.onCloned?.(from);
  return copy;
}

function copyTree(from: Node, copies: Copies, to = makeAnother(from) ?? new Node()): Node {
  copies.set(from, to);
  to.name = from.name;
  to.setSize(from.width, from.height);
  to.anchorX = from.anchorX;
  to.anchorY = from.anchorY;
  to.setPosition(from.x, from.y);
  to.rotation = from.rotation;
  to.scaleX = from.scaleX;
  to.scaleY = from.scaleY;
  if (from.skewX || from.skewY) {
    to.skewX = from.skewX;
    to.skewY = from.skewY;
  }
  to.opacity = from.opacity;
  to.color = from.color;
  to.active = from.active;
  to.swallowsTouches = from.swallowsTouches;

  const oldComponents = [...to.components];
  for (const component of from.components) {
    const twin =
      take(oldComponents, (each) => each.constructor === component.constructor) ?? attach(component, to);
    copies.set(component, twin);
    if (component === from.script) to.script = twin;
  }
  for (const component of oldComponents) to.removeComponent(component);

  const oldChildren = [...to.children];
  for (const child of from.children) {
    const twin = take(oldChildren, (each) => each.name === child.name && isAlike(each, child));
    to.addChild(copyTree(child, copies, twin), child.zOrder);
  }
  for (const child of oldChildren) child.destroy();
  return to;
}

function attach(component: Component, node: Node): Component {
  const twin = new (component.constructor as ComponentClass)();
  node.attachComponent(twin);
  return twin;
}

/** Removes and returns the first matching item of a list. */
function take<T>(list: T[], fits: (item: T) => boolean): T | undefined {
  const index = list.findIndex(fits);
  return index < 0 ? undefined : list.splice(index, 1)[0];
}

const isAlike = (a: Node, b: Node) => a.components[0]?.constructor === b.components[0]?.constructor;

function copyFields(from: Component, to: Component, copies: Copies) {
  const target = to as unknown as Record<string, unknown>;
  for (const [key, value] of Object.entries(from)) {
    // Render objects, timers and running actions can't be shared between components.
    if (OWN_STATE.has(key) || value instanceof Container || isUnderWay(value)) continue;
    // A function that the copy defined itself is already bound to the copy; keep it.
    if (typeof value === 'function' && typeof target[key] === 'function' && Object.hasOwn(target, key))
      continue;
    target[key] = copyValue(value, copies);
  }
}

function copyValue(value: unknown, copies: Copies): unknown {
  if (copies.has(value)) return copies.get(value);
  if (Array.isArray(value)) return value.map((item) => copyValue(item, copies));
  if (value instanceof Set) return new Set([...value].map((item) => copyValue(item, copies)));
  if (value instanceof Map)
    return new Map([...value].map((pair) => copyValue(pair, copies) as [unknown, unknown]));
  if (isRecord(value) && Object.values(value).some((item) => copies.has(item))) {
    return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, copyValue(item, copies)]));
  }
  return value;
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
