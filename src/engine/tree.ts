import { Button } from './button.ts';
import { Component, type ComponentClass } from './component.ts';
import { Node } from './node.ts';
import { TOUCH_START } from './touch.ts';
import { BLEED, Widget } from './widget.ts';

/** The attributes of every tag: the node's position, size and appearance, and some common behaviour. */
export interface NodeProps {
  name?: string;
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  anchorX?: number;
  anchorY?: number;
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  rotation?: number;
  opacity?: number;
  active?: boolean;
  zOrder?: number;
  /** True blocks touches from reaching the nodes behind it; false passes them through, even on a button. */
  swallowsTouches?: boolean;
  /** Distances from the parent's edges; two opposite ones stretch the node. */
  left?: number;
  right?: number;
  top?: number;
  bottom?: number;
  /**
   * Stretches it over the whole parent. An explicit distance overrides it for that edge. With "bleed" it also covers what
   * lies below a notch or a home bar, as a shade over the whole screen must.
   */
  fill?: boolean | 'bleed';
  /** Offsets from the parent's centre, kept when the parent is resized. */
  centerX?: number;
  centerY?: number;
  /** Makes it a button. */
  click?: () => void;
  /** Further components on the same node, made with `having`. */
  also?: Having | Having[];
  /** Receives the tag's node, where `ref` receives its component: `nodeRef={part.ribbon}`. */
  nodeRef?: (node: Node) => void;
  children?: Children;
}

/** Falsy children, including the empty string, are skipped, so conditions can be used among tags. */
export type Children = Element | false | null | undefined | '' | Children[];

/** The fields that a component's tag can set. */
type Fields<C> = Partial<Omit<C, keyof Component | keyof NodeProps | 'color'>> &
  (C extends { color: infer Color } ? { color?: Color } : { color?: number });

export type PropsOf<C> = NodeProps & Fields<C> & { ref?: (it: C) => void };

/** A tag: a component class, a function that returns other tags, or a whole screen. */
// biome-ignore lint/suspicious/noExplicitAny: attributes are checked against the tag's own type where it is used.
export type Tag = 'node' | ComponentClass | ((props: any) => Element) | Screen<any>;

/** A tag with its attributes: the description from which a node is built. */
export interface Element {
  readonly tag: Tag;
  readonly props: Record<string, unknown>;
}

interface Having {
  type: ComponentClass;
  fields: object;
}

/** A further component for a tag's node, with its fields: `also={having(RollingLabel, { rollingTime: 2 })}`. */
export const having = <C extends Component>(type: ComponentClass<C>, fields: Partial<C> = {}): Having => ({
  type,
  fields,
});

const WIDGET_PROPS = ['left', 'right', 'top', 'bottom', 'centerX', 'centerY'] as const;
const FILL = { left: 0, right: 0, top: 0, bottom: 0 };
const NODE_PROPS = [
  // Anchor and size are set before the position and before a component draws.
  'anchorX',
  'anchorY',
  'width',
  'height',
  'x',
  'y',
  'scale',
  'scaleX',
  'scaleY',
  'rotation',
  'opacity',
  'active',
  'zOrder',
  'swallowsTouches',
] as const;
const HANDLED = new Set<string>([
  ...WIDGET_PROPS,
  ...NODE_PROPS,
  'name',
  'click',
  'also',
  'children',
  'ref',
  'nodeRef',
  'fill',
]);

/** Builds the nodes that a tree of tags describes. */
export function build(element: Element): Node {
  const { tag, props } = element;
  if (tag === 'node') {
    const node = new Node(props.name as string);
    applyProps(node, props);
    return node;
  }
  if (isScreen(tag)) return tag.create(props);
  if (!isComponentClass(tag)) {
    const root = build(tag(props));
    // The draw order holds even if the function doesn't pass it on.
    if (props.zOrder !== undefined) root.zOrder = props.zOrder as number;
    return root;
  }
  const node = new Node(tag.name);
  const component = new tag();
  node.attachComponent(component);
  applyProps(node, props, component);
  return node;
}

/** Destroys a node's children and builds one tree, or several, in their place. */
export function redraw(parent: Node, tree: Element): Node;
export function redraw(parent: Node, trees: Element[]): Node[];
export function redraw(parent: Node, content: Element | Element[]) {
  parent.destroyChildren();
  const add = (tree: Element) => parent.addChild(build(tree));
  return Array.isArray(content) ? content.map(add) : add(content);
}

function applyProps(node: Node, props: Record<string, unknown>, component?: Component) {
  if (props.name !== undefined) node.name = props.name as string;
  for (const key of NODE_PROPS) {
    if (props[key] !== undefined) (node as unknown as Record<string, unknown>)[key] = props[key];
  }
  const target = (component ?? node) as unknown as Record<string, unknown>;
  for (const [key, value] of Object.entries(props)) {
    if (HANDLED.has(key) || value === undefined) continue;
    // `color` goes to the component if it has that field, as a label does, and otherwise to the node.
    if (key === 'color' && !(component && 'color' in component)) node.color = value as number;
    else target[key] = value;
  }
  component?.onFilled?.();

  if (props.fill || WIDGET_PROPS.some((key) => props[key] !== undefined)) {
    const defaults: Partial<typeof FILL & Record<string, number>> =
      props.fill === 'bleed' ? BLEED : props.fill ? FILL : {};
    const sides = Object.fromEntries(WIDGET_PROPS.map((key) => [key, props[key] ?? defaults[key]]));
    node.addComponent(Widget, sides as Partial<Widget>);
  }
  // Only nodes with a listener receive touches.
  if (props.swallowsTouches) node.on(TOUCH_START, () => {});
  if (props.click) {
    const click = props.click as () => void;
    if (component instanceof Button) component.click = click;
    else node.addComponent(Button, { click });
  }
  for (const { type, fields } of [props.also ?? []].flat() as Having[]) node.addComponent(type, fields);
  for (const child of listChildren(props.children as Children)) node.addChild(build(child));
  (props.ref as ((it: unknown) => void) | undefined)?.(component ?? node);
  (props.nodeRef as NodeProps['nodeRef'])?.(node);
}

/** Flattens a tag's children and drops the falsy ones. */
function listChildren(children: Children): Element[] {
  if (Array.isArray(children)) return children.flatMap(listChildren);
  if (children === null || typeof children !== 'object') return [];
  return [children];
}

const isComponentClass = (tag: Tag): tag is ComponentClass =>
  typeof tag === 'function' && tag.prototype instanceof Component;

const isScreen = (tag: unknown): tag is Screen => typeof tag === 'function' && 'create' in tag;

/** One setter for each field of a script, to be given to the tag that fills it: `ref={part.title}`. */
export type Parts<C> = { readonly [Key in keyof C]-?: (it: C[Key]) => void };

function partsOf<C extends object>(script: C): Parts<C> {
  return new Proxy({} as Parts<C>, {
    get: (_, key) => (it: unknown) => Reflect.set(script, key, it),
  });
}

/** A script with its node tree. Every use creates a new instance, whether opened by name or used as a tag. */
export interface Screen<C extends Component = Component> {
  (props: PropsOf<C>): Element;
  readonly screenName: string;
  /** Creates a detached root node with the script attached and its `ref` fields set. */
  create(props?: Record<string, unknown>): Node;
}

/** The handle to a screen instance: its script, or its root node if it has none. */
export type ShownBy<Script> = Component extends Script ? Node : Script;

/**
 * Joins a script to its tree. `part` has a setter for each of the script's fields, checked against the tag that fills it.
 *
 * ```tsx
 * export class FailedPop extends Component {
 *   tips!: Label;
 *
 *   init(reason: string) {
 *     this.tips.string = reason;
 *   }
 * }
 *
 * export default screen(FailedPop, (pop, part) => (
 *   <PopupFrame title="支付提示" width={620} height={360}>
 *     <Label ref={part.tips} size={28} wrap={520} />
 *   </PopupFrame>
 * ));
 * ```
 *
 * A picture or an effect without a script gives its name instead of a class.
 */
export function screen<C extends Component>(
  script: ComponentClass<C>,
  tree: (it: C, part: Parts<C>) => Element,
  options?: { name?: string },
): Screen<C>;
export function screen(name: string, tree: () => Element): Screen;
export function screen<C extends Component>(
  script: ComponentClass<C> | string,
  tree: (it: C, part: Parts<C>) => Element,
  options: { name?: string } = {},
): Screen<C> {
  const Script = typeof script === 'string' ? undefined : script;
  const screenName = options.name ?? (typeof script === 'string' ? script : script.name);
  const tag: Screen<C> = Object.assign((props: PropsOf<C>): Element => ({ tag, props: { ...props } }), {
    screenName,
    create: (props = {}) => createScreen(screenName, Script, tree, props),
  });
  return tag;
}

/** For each screen root, a factory for another instance; used by `clone`. Screens without a script need none. */
const factories = new WeakMap<Node, () => Node>();
export const makeAnother = (root: Node): Node | undefined => factories.get(root)?.();

function createScreen<C extends Component>(
  name: string,
  Script: ComponentClass<C> | undefined,
  tree: (it: C, part: Parts<C>) => Element,
  props: Record<string, unknown>,
): Node {
  const script = Script && new Script();
  const root = build(script ? tree(script, partsOf(script)) : (tree as () => Element)());
  root.name = name;
  if (script) {
    root.script = script;
    root.attachComponent(script);
    // The script loads before the root's other components.
    root.components.unshift(...root.components.splice(-1));
    factories.set(root, () => createScreen(name, Script, tree, {}));
  }
  applyProps(root, props, script);
  return root;
}
