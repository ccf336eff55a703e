/*
 * Shows one zone's ranking at a time, with the player's own standing beside it if the zone is
 * theirs and a note if it is not. The popup calls `init` with the season and the player's zone,
 * then `refreshContent` on each visit. Both that and a press on a zone end in `showZone`, which
 * restarts the list; the list does not load by itself and gets its pages through `load`.
 */
import { Label, type Node, Sprite, screen } from '#engine';
import { Linker } from '#framework';
import {
  FrameWell,
  fromReply,
  Glory,
  type RankEntry,
  RankingList,
  type RankingView,
  rankColumns,
  TabBar,
  text,
} from '#ui';
import { StandingCard } from '../standing-card.tsx';
import { GoButton, MAIN, SeacraftRankTab, SIDE, TAB } from './tab.tsx';
import { ZONES, zoneIndexOf, zoneName } from './zones.ts';

const PAGE_SIZE = 10;

/** Today's ranking of each zone. */
export class SeacraftDailyRank extends SeacraftRankTab {
  toggles!: TabBar;
  ranking!: RankingView<RankEntry>;
  emblem!: Sprite;
  ownBlock!: Node;
  ownZone!: Label;
  otherZoneNote!: Node;
  private myZone = 0;
  /**
   * The own standing is filled once; later pages and visits only show or hide it.
   */
  private isOwnFilled = false;

  init(activityId: number, myZone: number) {
    this.activityId = activityId;
    this.myZone = myZone;
  }

  refreshContent(rankType = this.myZone) {
    // A zone that is not in the list gives a negative index, which becomes the first zone.
    const index = Math.max(0, zoneIndexOf(rankType));
    // Selecting another zone reaches `showZone` through the tab bar's change handler. The zone
    // already selected brings no change, so it is refreshed directly.
    if (index === this.toggles.selected) this.showZone();
    else this.toggles.selected = index;
  }

  showZone() {
    this.emblem.loadPropImage(ZONES[this.toggles.selected]!.picture, 240, 140);
    this.ranking.restart();
  }

  load(pageIdx: number, pageNum: number) {
    // Taken when the request is made, so the reply is compared with the zone it was asked for,
    // even if another tab is selected by then.
    const type = ZONES[this.toggles.selected]!.rankType;
    const link = Linker('GetSeacraftDailyRank', { pageIdx, pageNum, rankId: this.activityId, type });
    return fromReply(link, (reply) => {
      const isOwnZone = type === this.myZone;
      this.ownBlock.active = isOwnZone;
      this.otherZoneNote.active = !isOwnZone;
      if (isOwnZone && !this.isOwnFilled) {
        this.isOwnFilled = true;
        this.ownZone.string = `我的赛区-${zoneName(type)}`;
        this.showOwn(reply, reply.award ?? '');
      }
      // A place without a score gets user id 0, so it is not tied to a player.
      return {
        rows: reply.rankAwardResponses?.map((row) => ({ ...row, userId: row.score ? row.userId : 0 })),
      };
    });
  }
}

export const DailyRankTab = screen(SeacraftDailyRank, (tab, part) => (
  <node>
    <Glory size={220} x={SIDE.x} y={160} opacity={130} />
    <Sprite ref={part.emblem} x={SIDE.x} y={166} />
    <node ref={part.ownBlock} x={SIDE.x} active={false}>
      <Label {...text.gold} ref={part.ownZone} y={58} />
      <StandingCard ref={part.own} height={190} y={-64} />
      <GoButton tab={tab} y={-210} />
    </node>
    <FrameWell nodeRef={part.otherZoneNote} {...SIDE} height={190} y={-64} active={false}>
      <Label {...text.body} string="( 无法参与此榜单 )" />
    </FrameWell>
    <TabBar
      ref={part.toggles}
      name="zones"
      tabs={ZONES.map(({ name }) => name)}
      {...MAIN}
      y={218}
      change={() => tab.showZone()}
    />
    <RankingList<RankEntry>
      ref={part.ranking}
      {...MAIN}
      height={TAB.height - 70}
      y={-35}
      footer={false}
      autoLoad={false}
      pageSize={PAGE_SIZE}
      load={(page, count) => tab.load(page, count)}
      columns={[
        rankColumns.rank('名次'),
        rankColumns.name('昵称', 10),
        rankColumns.score('竞争力'),
        rankColumns.award(),
      ]}
    />
  </node>
));
