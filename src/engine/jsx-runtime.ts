import type { Component } from './component.ts';
import type { Node } from './node.ts';
import type { NodeProps, PropsOf, Tag, Element as TreeElement } from './tree.ts';

/** Called by the compiler for every tag. */
export const jsx = (tag: Tag, props: Record<string, unknown>): TreeElement => ({ tag, props });
export { jsx as jsxDEV, jsx as jsxs };

// biome-ignore lint/suspicious/noExplicitAny: the arguments of a tag's constructor or function don't matter here.
type Any = any;

export declare namespace JSX {
  type Element = TreeElement;
  type ElementType = 'node' | (new (...args: Any[]) => Component) | ((props: Any) => TreeElement);

  interface ElementChildrenAttribute {
    children: unknown;
  }

  interface IntrinsicElements {
    node: NodeProps & { color?: number; ref?: (it: Node) => void };
  }

  /** A component's tag takes its fields as attributes, in addition to the common node attributes. */
  type LibraryManagedAttributes<Type, Props> = Type extends new (
    ...args: Any[]
  ) => infer C
    ? C extends Component
      ? PropsOf<C>
      : Props
    : Props;
}
