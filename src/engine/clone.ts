import { Container } from 'pixi.js';
import type { Component, ComponentClass } from './component.ts';
import { Node } from './node.ts';

/** What a copy must begin with anew. */
const OWN_STATE = new Set(['node', 'loaded', 'started', 'isRunning', 'sources']);

/**
 * A deep copy of a live node with its components, outside the tree. References between the copied nodes and components
 * lead to the copies; everything else, callbacks too, is shared with the original.
 */
export function clone(original: Node): Node {
  const copies = new Map<unknown, unknown>();
  const copy = copyTree(original, copies);
  for (const [from, to] of copies) {
    if (from instanceof Node) continue;
    copyFields(from as Component, to as Component, copies);
  }
  for (const [from, to] of copies) {
    if (from instanceof Node) continue;
    (to as Component).onCloned?.(from as Component);
  }
  return copy;
}

function copyTree(from: Node, copies: Map<unknown, unknown>): Node {
  const to = new Node(from.name);
  copies.set(from, to);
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
  for (const component of from.components) {
    const twin = new (component.constructor as ComponentClass)();
    copies.set(component, twin);
    to.attachComponent(twin);
    if (component === from.script) to.script = twin;
  }
  for (const child of from.children) to.addChild(copyTree(child, copies), child.zOrder);
  return to;
}

function copyFields(from: Component, to: Component, copies: Map<unknown, unknown>) {
  for (const [key, value] of Object.entries(from)) {
    // What the renderer draws belongs to one component only; `onAttach` has made the copy's own.
    if (OWN_STATE.has(key) || value instanceof Container) continue;
    (to as unknown as Record<string, unknown>)[key] = copyValue(value, copies);
  }
}

function copyValue(value: unknown, copies: Map<unknown, unknown>): unknown {
  const copy = copies.get(value);
  if (copy) return copy;
  if (Array.isArray(value)) return value.map((item) => copyValue(item, copies));
  return value;
}
