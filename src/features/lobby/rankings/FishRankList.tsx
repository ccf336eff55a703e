/*
 * Builds a fold of four ranking buttons from a list of events. The list comes from the account's
 * initial configuration if that has one, else from the server. The events are sorted by kind,
 * their badges are updated, and the buttons are added with the open rankings first. A tap opens
 * the ranking's popup, or a notice if it is closed.
 */
import { build, Component, Layout, type Node, Sprite, screen } from '#engine';
import { gx, Linker } from '#framework';
import { isOn } from '#platform';
import { BadgeDot, FoldOut, type FoldPanel, IconButton, NotifyBadge } from '#ui';
import { CLOSE_PANEL } from '../events.ts';
import type { RankEvent } from './endpoints.ts';
import {
  isRankOpen,
  openRanking,
  RANK_KINDS,
  RANK_TITLES,
  type RankKind,
  readRankEvents,
  updateRankBadge,
} from './rank-events.ts';

/** The names are also those of the badges and device keys, so their spelling stays. */
const BUTTON_NAMES: Record<RankKind, string> = {
  power: 'turnoveRankButton',
  score: 'integralRankButton',
  boss: 'bossRankButton',
  master: 'masterRankBotton',
};

/**
 * This must equal the key that `updateRankBadge` builds, or the dot would not follow the badge.
 */
const badgeOf = (kind: RankKind) => `FishRank_${BUTTON_NAMES[kind]}`;

/** The ranking buttons of `DownView`, in a fold. It shows while at least one ranking is open. */
export class FishRankList extends Component {
  fold!: FoldPanel;
  buttons!: Node;

  override onLoad() {
    // With the switch off nothing is loaded, and the fold stays inactive, as it is laid out.
    if (!isOn('rankList')) return;
    const { rankActivity } = gx.account.initConfig;
    // An empty list counts as present too, so no request follows it.
    if (rankActivity) this.showEvents(rankActivity);
    else
      Linker('GetFishRankTabList')
        .for(this)
        .request((list) => this.showEvents(list), 'ignore');
  }

  /** Folds away whenever the menu that owns it closes its panels. */
  initTarget(menu: Node) {
    this.listen(menu, CLOSE_PANEL, () => this.fold.hidePanel());
  }

  /**
   * Adds buttons without removing earlier ones, so it has to run only once for each component.
   */
  private showEvents(list: RankEvent[]) {
    const events = readRankEvents(list);
    const open = RANK_KINDS.filter((kind) => isRankOpen(events[kind]));
    // A kind without an event counts as closed. If only score and master are open, the order is
    // score, master, power, boss.
    const closed = RANK_KINDS.filter((kind) => !open.includes(kind));
    for (const kind of [...open, ...closed]) {
      const event = events[kind];
      if (event) updateRankBadge(BUTTON_NAMES[kind], event);
      this.buttons.addChild(build(<RankButton kind={kind} event={event} />));
    }
    this.fold.node.active = open.length > 0;
  }
}

/**
 * The lock is only a picture: the button still takes taps, and `openRanking` then explains that
 * the ranking is closed.
 */
const RankButton = ({ kind, event }: { kind: RankKind; event?: RankEvent }) => (
  <IconButton
    name={BUTTON_NAMES[kind]}
    icon={`icon-rank-${kind}`}
    caption={RANK_TITLES[kind]}
    click={() => openRanking(kind, BUTTON_NAMES[kind], event)}
  >
    {!isRankOpen(event) && <Sprite name="mask" picture="icon-lock" width={40} height={40} x={24} y={-4} />}
    <NotifyBadge notifyTypes={[badgeOf(kind)]} x={30} y={30}>
      <BadgeDot />
    </NotifyBadge>
  </IconButton>
);

export default screen(FishRankList, (_, part) => (
  <node width={84} height={84}>
    <FoldOut
      ref={part.fold}
      icon="icon-rank"
      caption="排行榜"
      direction="right"
      width={440}
      height={120}
      active={false}
    >
      <Layout nodeRef={part.buttons} gapX={16} alignX="center" width={440} height={84} y={6} />
    </FoldOut>
  </node>
));
