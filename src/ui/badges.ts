import { bus, Component, defineEvent } from '#engine';

const raised = new Set<string>();
const changeOf = (type: string) => defineEvent(`NOTIFY_BADGE_${type}`);

/** Raises or lowers a type of badge, such as "signin". A count raises it unless it is 0. */
export function notifyBadge(type: string, isRaised: boolean | number) {
  if (Boolean(isRaised) === raised.has(type)) return;
  if (isRaised) raised.add(type);
  else raised.delete(type);
  bus.emits(changeOf(type));
}

/** Lowers all badges, as when a player logs out. */
export function notifyClearAllBadge() {
  for (const type of raised) notifyBadge(type, false);
}

/** The red dot itself: it shows while any of its types is raised. */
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
