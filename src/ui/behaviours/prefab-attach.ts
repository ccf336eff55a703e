import {
  Component,
  type EventType,
  type GameEvent,
  type Node,
  type Point,
  type Screen,
  Widget,
} from '#engine';

export interface Attachment {
  action: 'attach' | 'detach';
  align?: 'TopRight' | 'TopLeft' | 'BottomRight' | 'BottomLeft';
  /** The inset from the two edges. */
  offset?: Point;
  scale?: number;
  /** Filters the registered nodes. */
  matchfunc?: (node: Node) => boolean;
}

const MARKER = '_prefab_';

/**
 * Attaches a marker, such as a red dot, to nodes registered under an event name. When that event bubbles up from a
 * descendant, the marker is attached or detached:
 *
 * ```ts
 * const MAIL_MARKER = defineEvent<Attachment>('MailButton');
 * this.node.emitEvent(MAIL_MARKER, { action: 'attach' });
 * ```
 */
export class PrefabAttach extends Component {
  prefab!: Screen;
  private readonly registered = new Map<string, Set<Node>>();

  Reg(eventName: EventType<Attachment>, node: Node) {
    const nodes = this.registered.get(eventName);
    if (nodes) {
      nodes.add(node);
      return;
    }
    this.registered.set(eventName, new Set([node]));
    this.listen(this.node, eventName, this.onEvent);
  }

  /** Unregisters a node, or all nodes of that event name. */
  UnReg(eventName: EventType<Attachment>, node?: Node) {
    const nodes = this.registered.get(eventName);
    if (node) nodes?.delete(node);
    if (node && nodes?.size) return;
    this.registered.delete(eventName);
    this.node.off(eventName, this.onEvent, this);
  }

  private onEvent(event: GameEvent<Attachment>) {
    event.stop();
    const { action, matchfunc = () => true } = event.detail;
    for (const node of this.registered.get(event.type) ?? []) {
      if (!node.isValid || !matchfunc(node)) continue;
      if (action === 'attach') this.attach(node, event.detail);
      else if (action === 'detach') this.detach(node);
    }
  }

  private attach(node: Node, { align = 'TopRight', offset = { x: 0, y: 0 }, scale = 1 }: Attachment) {
    const present = node.find(MARKER);
    if (present) {
      present.active = true;
      return;
    }
    const marker = this.prefab.create();
    marker.name = MARKER;
    marker.scale = scale;
    marker.addComponent(Widget, {
      [align.startsWith('Top') ? 'top' : 'bottom']: offset.y,
      [align.endsWith('Left') ? 'left' : 'right']: offset.x,
    });
    node.addChild(marker);
  }

  /** Hides the marker and keeps it for reuse. */
  private detach(node: Node) {
    const marker = node.find(MARKER);
    if (marker) marker.active = false;
  }
}
