/*
 * RankFold builds a fold with one entry for each kind of ranking and attaches a RankMenu to the
 * fold's node. On load, the component takes the list of events from the account's configuration or
 * asks the server for it, then shows the fold if a ranking is open. Each press that opens the
 * panel fetches the list again. Both paths go through `read`, which replaces `events`, and an
 * entry's tap looks there for its event, so it gets the latest one.
 */
import { build, Component, Sprite } from '#engine';
import { gx, Linker, newBuryingPoint, RequestLock } from '#framework';
import { isOn } from '#platform';
import { keepRequesting } from '#ui';
import type { RankEvent } from '../rankings/endpoints.ts';
import {
  isRankOpen,
  openRanking,
  RANK_KINDS,
  RANK_TITLES,
  type RankEvents,
  type RankKind,
  readRankEvents,
  updateRankBadge,
} from '../rankings/rank-events.ts';
import { TINTS } from './entries.ts';
import type { MenuEntry } from './menu-button.tsx';
import { Fold, type MenuFold } from './menu-fold.tsx';

/**
 * The name is the entry's key in the fold, and `read` finds the button in the panel by it. The
 * badge and `openRanking` receive it too, so all of these must agree.
 */
const BUTTONS: Record<RankKind, { name: string; event: string }> = {
  power: { name: 'btnPower', event: 'A_VELQUIN0114000894' },
  score: { name: 'btnScore', event: 'A_VELQUIN0114000898' },
  boss: { name: 'btnBoss', event: 'A_VELQUIN0114000902' },
  master: { name: 'btnMaster', event: 'A_VELQUIN0114000904' },
};

/** Fills the fold of the four rankings, which shows while at least one of them is open. */
class RankMenu extends Component {
  fold!: MenuFold;
  events: RankEvents = {};
  private readonly lock = new RequestLock();

  init(fold: MenuFold) {
    this.fold = fold;
    fold.onMenuButtonClick = () => this.onRankListClick();
  }

  /**
   * Needs `init` to have run, as it uses the fold at once. Hiding the fold first keeps it out of
   * sight when the switch is off or no list has arrived.
   */
  override onLoad() {
    this.fold.allow(false);
    const { initConfig } = gx.account;
    if (!isOn('rankList')) return;
    if (initConfig.rankActivity) this.showFirst(initConfig.rankActivity);
    else keepRequesting(this, Linker('GetFishRankTabList'), (list) => this.showFirst(list));
  }

  private showFirst(list: RankEvent[]) {
    this.read(list);
    for (const kind of RANK_KINDS) {
      const event = this.events[kind];
      if (event) updateRankBadge(BUTTONS[kind].name, event);
    }
    this.fold.allow(RANK_KINDS.some((kind) => isRankOpen(this.events[kind])));
  }

  /** Open rankings come first. */
  private read(list: RankEvent[]) {
    this.events = readRankEvents(list);
    for (const [index, kind] of RANK_KINDS.entries()) {
      const button = this.fold.menuPanel.find(BUTTONS[kind].name)!;
      const isOpen = isRankOpen(this.events[kind]);
      // Positions count from 1, and a closed ranking's is multiplied by 100. A closed second kind
      // gets 200 and an open fourth one gets 4, so the open one sorts first while each group keeps
      // its own order.
      button.zOrder = (index + 1) * (isOpen ? 1 : 100);
      // `read` runs again at each opening, so the earlier lock has to go first. Otherwise locks
      // would pile up, or stay on a ranking that has opened since.
      button.find('mask')?.destroy();
      if (!isOpen)
        button.addChild(
          build(<Sprite name="mask" picture="icon-lock" width={40} height={40} x={24} y={-4} />),
        );
    }
  }

  onRankListClick() {
    if (this.fold.isOpenStatus) {
      this.fold.hideChildrenPanel();
      return;
    }
    newBuryingPoint('A_VELQUIN0114000893');
    Linker('GetFishRankTabList')
      .for(this)
      .holding(this.lock)
      .request((list) => {
        // Order and locks are set before the panel shows, so the player doesn't see the previous
        // state.
        this.read(list);
        this.fold.showPanel();
      }, 'ignore');
  }
}

export function RankFold() {
  // Assigned in the `ref` callback below. The tap handlers read it only when they run, so they can
  // be created before it has a value.
  let menu: RankMenu;
  const entries: Record<string, MenuEntry> = {};
  for (const kind of RANK_KINDS) {
    const { name, event } = BUTTONS[kind];
    entries[name] = {
      icon: `icon-rank-${kind}`,
      caption: RANK_TITLES[kind],
      badges: [`FishRank_${name}`],
      event,
      tap: () => openRanking(kind, name, menu.events[kind]),
    };
  }
  return (
    <Fold
      name="rank"
      look={{ icon: 'icon-rank', caption: '排行榜', color: TINTS.violet }}
      entries={entries}
      ref={(fold) => {
        menu = fold.node.addComponent(RankMenu);
        menu.init(fold);
      }}
    />
  );
}
