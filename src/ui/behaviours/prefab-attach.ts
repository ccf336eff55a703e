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
  /** How far inside the two edges. */
  offset?: Point;
  scale?: number;
  /** Chooses among the registered nodes. */
  matchfunc?: (node: Node) => boolean;
}

const MARKER = '_prefab_';

/**
 * Puts a marker, such as a red dot, on nodes that have been registered under a name. An event of that name from anywhere
 * below its own node puts the marker on or takes it off:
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

  /** Forgets a node, or all that are registered under the name. */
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

  /** Hides the marker; the next time it only has to be shown again. */
  private detach(node: Node) {
    const marker = node.find(MARKER);
    if (marker) marker.active = false;
  }
}
