import { type Component, type ComponentClass, Node, stage, Widget } from '#engine';

/** The z-order of the layers that persist across scenes. */
export const LAYERS = { popups: 100, transfer: 150, toasts: 200, waiting: 300 };

/** Makes a node cover the screen, also after a resize. */
export function fillScreen(node: Node) {
  node.setSize(stage.root.width, stage.root.height);
  node.addComponent(Widget, { left: 0, right: 0, top: 0, bottom: 0 });
}

/** Returns a getter that creates a full-screen persistent layer on first use, and returns its script. */
export function persistentLayer<C extends Component>(type: ComponentClass<C>, zOrder: number): () => C {
  let script: C | undefined;
  return () => {
    if (script?.isValid) return script;
    const node = stage.keepOnTop(new Node(type.name), zOrder);
    fillScreen(node);
    script = node.addComponent(type);
    return script;
  };
}
