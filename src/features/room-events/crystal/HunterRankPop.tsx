/*
 * Ranks the crystal room's players for today and yesterday from a single reply. `onLoad` requests
 * it, stores it with its arrival time and restarts the list, which then asks `pageOf` for the rows
 * of the selected day and tells `onDay` to update the date. Switching days therefore needs no
 * further request.
 */
import { Component, Label, screen } from '#engine';
import { dateOf, gx, isHostType, Linker, newBuryingPoint, Popup, serverClock } from '#framework';
import { isOn } from '#platform';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import type { CrystalRankReply } from '#src/room/rankings/endpoints.ts';
import { type BonusEntry, getUserName, readBonusRow } from '#src/room/rankings/rows.ts';
import {
  HelpButton,
  loadContent,
  RankDay,
  RankingList,
  type RankingView,
  type RankPage,
  rankColumns,
  text,
} from '#ui';
import { CrystalFrame } from './parts.tsx';

const DAY_MS = 86_400_000;

/** The daily ranking of the points that crystal fish pay. One response holds both days. */
export class HunterRankPop extends Component {
  ranking!: RankingView<BonusEntry>;
  date!: Label;
  private reply: CrystalRankReply = {};
  /** The server's time when it arrived: its rows are of that day and the one before, also after midnight. */
  private loadedAt = serverClock.now;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0117001032');
    // The reply must be stored before `restart`, since `pageOf` reads it. For the same reason the
    // list is created with `autoLoad` off.
    loadContent(this, Linker('GetCrystalRank'), (reply) => {
      this.reply = reply;
      this.loadedAt = serverClock.now;
      this.ranking.restart();
    });
  }

  /**
   * Subtracts one day for yesterday, counted from the arrival of the reply and not from the
   * present, so the date matches the rows.
   */
  onDay(day: RankDay) {
    const isToday = day === RankDay.today;
    newBuryingPoint(isToday ? 'A_VELQUIN0117001033' : 'A_VELQUIN0117001034');
    this.date.string = `排行时间：${dateOf(this.loadedAt - (isToday ? 0 : DAY_MS)).format('yyyy.MM.dd')}`;
  }

  /**
   * Returns all rows at once, whatever page the list asks for. An empty reply gives empty rows.
   */
  pageOf(day: RankDay): RankPage<BonusEntry> {
    const { rankAwardResponses = [], lastDayRank = [], selfRank, selfCrystal = 0 } = this.reply;
    const rows = (day === RankDay.today ? rankAwardResponses : lastDayRank)
      .map(readBonusRow)
      .map((row) => ({ ...row, userName: getUserName(row.userName ?? '') }));
    // The index is -1 when the player is not among the rows. Yesterday's `ownRank` then becomes 0,
    // while fifth place, index 4, gives 5.
    const index = rows.findIndex(({ userId }) => userId === gx.account.userId);
    // The reply has the player's own rank and score for today alone, so yesterday's rank comes
    // from the position in the list. Today's award still needs a row, and is undefined for a
    // player outside the list.
    if (day !== RankDay.today) return { rows, ownRank: index + 1 };
    const award = rows[index]?.award;
    return { rows, own: { rank: selfRank, score: Math.max(0, selfCrystal), award } };
  }

  onClickRuleBtn() {
    Popup('HunterRulePop').show();
  }

  /**
   * Offers the packs of the room the player has entered, and falls back to the shop when the popup
   * closes without a purchase.
   */
  onClickChargeBtn() {
    Popup('GameChargePop').show(
      (pop) => pop.init(gx.account.roomConfig.enterRoomId),
      (hasBought) => hasBought || Popup('ShopPop').show(),
    );
  }
}

export default screen(HunterRankPop, (pop, part) => (
  <CrystalFrame title="魔晶猎人榜" width={1060} height={640}>
    <RankingList<BonusEntry>
      ref={part.ranking}
      width={950}
      height={560}
      y={-12}
      rowHeight={68}
      days
      jump
      autoLoad={false}
      onDay={(day) => pop.onDay(day)}
      load={(_page, _count, day) => pop.pageOf(day)}
      columns={[
        rankColumns.rank(),
        // The names have been shortened already.
        rankColumns.name('昵称', Number.POSITIVE_INFINITY),
        rankColumns.score(),
        rankColumns.figure('积分加成', ({ bonus }) => bonus),
        rankColumns.award(),
      ]}
    />
    <Label {...text.body} ref={part.date} size={22} anchorX={1} x={290} y={230} />
    {!isHostType('WEIXIN_IOS') && isOn('roomCharge') && (
      <MenuButton
        icon="chest-gold"
        caption="礼包"
        tone="gold"
        x={350}
        y={242}
        click={() => pop.onClickChargeBtn()}
      />
    )}
    <HelpButton name="rules" size={68} x={436} y={238} click={() => pop.onClickRuleBtn()} />
  </CrystalFrame>
));
