import { Component, type Node, type NodeProps, stage } from '#engine';
import { gx, newBuryingPoint } from '#framework';
import { bridge, EVENT_NEW_DAY, isMarkedToday, isOn, markToday, type SwitchName } from '#platform';
import { MenuIcon, type MenuLook, notifyBadge } from '#ui';

/** A button of the lobby's menus: how it looks, when it shows and what it does. */
export interface MenuEntry extends MenuLook {
  switch?: SwitchName;
  activityType?: number;
  when?(): boolean;
  /** It stays hidden until `show` is called, usually after a response. */
  waits?: boolean;

  /** The badge types of its red point. */
  badges?: string[] | (() => string[]);
  /** A device key. With it, the first badge is raised once every server day, until the button is tapped. */
  dayKey?: string;
  /** The analytics id of a tap. */
  event?: string;
  /** Runs when the menu loads, if the gates allow the button. */
  start?(button: MenuButton): void;
  /** Runs after `start`, and again on every new server day. */
  startDay?(button: MenuButton): void;
  tap(button: MenuButton): void;
}

export function isOffered(entry: MenuEntry) {
  const account = gx.account;
  return (
    (!entry.switch || isOn(entry.switch)) &&
    (!entry.activityType || account.getActivityIdByType(entry.activityType) !== undefined) &&
    (entry.when?.() ?? true)
  );
}

export const badgesOf = ({ badges = [] }: MenuEntry) => (typeof badges === 'function' ? badges() : badges);

/** Applies an entry's rules to its button. */
export class MenuButton extends Component {
  entry!: MenuEntry;

  override onLoad() {
    const { entry } = this;
    if (entry.waits) this.node.active = false;
    entry.start?.(this);
    this.startDay();
    this.listen(gx.account, EVENT_NEW_DAY, () => this.startDay());
  }

  private startDay() {
    const { entry } = this;
    // The badge of an activity that has ended would stay on its fold.
    if (entry.dayKey) this.setDayBadge(isOffered(entry) && !isMarkedToday(entry.dayKey, 'server'));
    entry.startDay?.(this);
  }

  /** Shows it, as far as its gates allow, or hides it. Popups may call this after the menu has gone. */
  show(isWanted = true) {
    if (this.isValid) this.node.active = isWanted && isOffered(this.entry);
  }

  tap() {
    const { entry } = this;
    if (entry.dayKey) {
      markToday(entry.dayKey, 'server');
      this.setDayBadge(false);
    }
    if (entry.event) newBuryingPoint(entry.event);
    entry.tap(this);
  }

  private setDayBadge(isRaised: boolean) {
    const [badge] = badgesOf(this.entry);
    if (badge) notifyBadge(badge, isRaised);
  }
}

/** The scale of menus that the host's own buttons push down. There is little space below them. */
const LOWERED_SCALE = 0.8;

/** Lowers a menu in the upper right corner where the host has buttons of its own. */
export function makeWayForHost(menu: Node) {
  if (stage.coveredCorner.height) menu.scale = LOWERED_SCALE;
  bridge.adapt('down', menu);
}

interface EntryButtonProps extends NodeProps {
  entry: MenuEntry;
  ref?: (it: MenuButton) => void;
}

export function EntryButton({ entry, ref, ...rest }: EntryButtonProps) {
  let button: MenuButton;
  return (
    <MenuIcon
      {...rest}
      look={entry}
      badges={badgesOf(entry)}
      active={isOffered(entry)}
      click={() => button.tap()}
      nodeRef={(node) => {
        button = node.addComponent(MenuButton, { entry });
        ref?.(button);
      }}
    />
  );
}

/** A button for each entry, named after its key. */
export const buttonsOf = (entries: Record<string, MenuEntry>) =>
  Object.entries(entries).map(([name, entry]) => <EntryButton name={name} entry={entry} />);

export const findButton = (row: Node, name: string) => row.find(name, MenuButton)!;
