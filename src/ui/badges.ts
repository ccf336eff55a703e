import { bus, Component, defineEvent } from '#engine';

const raised = new Set<string>();
const changeOf = (type: string) => defineEvent(`NOTIFY_BADGE_${type}`);

/** Turns a badge type such as "signin" on or off. A non-zero count turns it on. */
export function notifyBadge(type: string, isRaised: boolean | number) {
  if (Boolean(isRaised) === raised.has(type)) return;
  if (isRaised) raised.add(type);
  else raised.delete(type);
  bus.emits(changeOf(type));
}

/** Turns all badges off, e.g. on logout. */
export function notifyClearAllBadge() {
  for (const type of raised) notifyBadge(type, false);
}

/** A red dot that is visible while any of its badge types is on. */
export class NotifyBadge extends Component {
  notifyTypes: string[] = [];

  override onLoad() {
    this.bindNotifyTypes(this.notifyTypes);
    this.onRefreshBadge();
  }

  /** An empty list changes nothing. */
  bindNotifyTypes(types: string[]) {
    if (!types.length) return;
    bus.offOwner(this);
    this.notifyTypes = types;
    for (const type of types) this.listen(bus, changeOf(type), () => this.onRefreshBadge());
    this.onRefreshBadge();
  }

  get isRaised() {
    return this.notifyTypes.some((type) => raised.has(type));
  }

  onRefreshBadge() {
    this.node.active = this.isRaised;
  }
}
