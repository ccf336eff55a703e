/*
 * Shows the ranking of one match, flips between today's and the previous one, and starts a play.
 * `init` stores the kind of match and calls `showView`, which empties the pop-up and requests the
 * chosen ranking; the answer then goes to `showCurrent` or `showPrevious`. `isPrevious` is shared
 * by all of them and decides whether an answer still fits the view. The terms that come with
 * today's ranking set the button's price and are read again when the player presses it.
 */
import { Component, call, easings, Label, type Node, redraw, scaleTo, screen, sequence } from '#engine';
import { closePopup, dateOf, gx, newBuryingPoint, Popup, Toast } from '#framework';
import { forgetContent, IconButton, Panel, PopupFrame, PushButton, text } from '#ui';
import { CARD_STATE, type CardState, STATE_TEXTS } from './card-states.ts';
import type { ArenaRank, MatchEntry, PlayTerms } from './endpoints.ts';
import { OwnStanding } from './own-standing.tsx';
import {
  type ArenaPlayButton,
  bonusText,
  lacksCoins,
  ownPrice,
  PlayButton,
  ticketCount,
} from './play-button.tsx';
import { type ArenaRankContent, RankStrip } from './rank-strip.tsx';

/**
 * Indexed by `dataType`, so the daily match must stay first and the grand one second. `ruleX` is
 * the position of the rules button under each.
 */
const KINDS = [
  {
    title: '话费赛',
    ruleX: 413,
    freePlay: 'A_VELQUIN0116000989',
    previous: 'A_VELQUIN0116000990',
    rules: 'A_VELQUIN0116000991',
  },
  {
    title: '大奖赛',
    ruleX: 475,
    freePlay: 'A_VELQUIN0116001000',
    previous: 'A_VELQUIN0116001002',
    rules: 'A_VELQUIN0116001001',
  },
] as const;

/**
 * Takes seconds and multiplies them for `dateOf`: 86400 becomes 86400000 milliseconds. A missing
 * value counts as 0.
 */
const dateText = (seconds = 0) => dateOf(seconds * 1000).format('M.d');

/** One match's ranking, today's or the previous one, and the button that starts a play. */
export class ArenaRankPop extends Component {
  title!: Label;
  top!: Node;
  strip!: ArenaRankContent;
  bottom!: Node;
  playBtn!: ArenaPlayButton;
  ruleBtn!: Node;
  tickets!: Label;
  previousDates!: Label;

  private dataType: 0 | 1 = 0;
  private match?: MatchEntry;
  private cardState?: CardState;
  /**
   * Undefined until today's ranking has arrived, and until then `onPlayClick` does nothing.
   */
  private terms?: PlayTerms;
  private isPrevious = false;

  private get isGrand() {
    return this.dataType === 1;
  }

  private get kind() {
    return KINDS[this.dataType];
  }

  /**
   * `dataType` is 0 for the daily match and 1 for the grand one. Without `match`, as during a play, no play can be
   * started.
   */
  init(dataType: 0 | 1, match?: MatchEntry, cardState?: CardState) {
    this.dataType = dataType;
    this.match = match;
    this.cardState = cardState;
    this.playBtn.node.active = match !== undefined;
    this.ruleBtn.x = this.kind.ruleX;
    // Comes last because `showView` reads `dataType`, and the answer it requests leads to
    // `cardState`.
    this.showView(false);
  }

  private showView(isPrevious: boolean) {
    const config = gx.account.arenaRankConfig;
    // Set before the request, since the handlers compare it with the view they belong to when the
    // answer comes.
    this.isPrevious = isPrevious;
    this.title.string = isPrevious ? '上期排名' : this.kind.title;
    this.bottom.active = !isPrevious;
    this.previousDates.string = '';
    this.top.destroyChildren();
    // An empty ranking clears the strip, so no rows of the other view stay while the answer is
    // awaited.
    this.strip.initView({ ranks: [] }, this.isGrand);
    forgetContent(this);
    if (!isPrevious) config?.getRankConfigByTag(this.dataType, this, (info) => this.showCurrent(info));
    else if (this.isGrand) config?.getLastWeekRankConfig(this, (info) => this.showPrevious(info));
    else config?.getLastDailyRankConfig(this, (info) => this.showPrevious(info));
  }

  private showRanking(info: ArenaRank) {
    redraw(this.top, <OwnStanding info={info} isGrand={this.isGrand} isPrevious={this.isPrevious} />);
    this.strip.initView(info, this.isGrand);
  }

  private showCurrent(info: ArenaRank & PlayTerms) {
    // The player may have flipped to the previous ranking before this answer came. Showing it then
    // would put today's rows under the other title. `showPrevious` has the reverse check.
    if (this.isPrevious) return;
    this.terms = info;
    this.showRanking(info);
    this.tickets.string = this.isGrand ? `（我的比赛券：X${ticketCount()}）` : '';
    const { playBtn, cardState } = this;
    const price = ownPrice(info, this.isGrand);
    // The card's state goes before the price: once sign-up has stopped, the button is disabled
    // even if a free play is left. A missing price means that no play is left today.
    if (cardState === CARD_STATE.SIGN_STOPPED || cardState === CARD_STATE.NO_MATCH)
      playBtn.showDisabled(STATE_TEXTS[cardState]);
    else if (!price) playBtn.showDisabled('今日次数不足');
    else
      playBtn.showPrice(
        '参赛',
        price,
        price === 'free' ? `（每天${info.freeCount}次免费比赛机会）` : bonusText(info.repeatChallengeRate),
      );
  }

  private showPrevious(info: ArenaRank) {
    if (!this.isPrevious) return;
    this.showRanking(info);
    const week = `　　周榜时间：${dateText(info.weekRankStartDate)}-${dateText(info.weekRankDate)}`;
    // The daily match shows just the day. The grand one adds the week's span, for example
    // 5.6-5.12.
    this.previousDates.string = `日榜时间：${dateText(info.dailyRankDate)}${this.isGrand ? week : ''}`;
  }

  /**
   * The content is swapped while the pop-up is at a tenth of its size, between shrinking and
   * growing back. A press during a running flip is ignored, as a second flip would mix its scaling
   * with the first.
   */
  private flipTo(isPrevious: boolean) {
    if (this.node.actionCount) return;
    this.node.run(
      sequence(
        scaleTo(0.2, 0.1, easings.expo.in),
        call(() => this.showView(isPrevious)),
        scaleTo(0.3, 1, easings.back.out),
      ),
    );
  }

  onPlayClick() {
    const { match, terms } = this;
    // Worked out again from the stored terms at the press. The method ends here if the terms
    // haven't arrived, no play is left or `init` got no match.
    const price = terms && ownPrice(terms, this.isGrand);
    if (!match || !price) return;
    if (price === 'free') newBuryingPoint(this.kind.freePlay);
    if (lacksCoins(price)) {
      Toast('金币不足！').show();
      Popup('ShopPop').show();
      return;
    }
    // The play is entered after the room configuration has been refreshed, and `whileValid` drops
    // that step if the pop-up is gone by then. Adding 1 turns the kinds 0 and 1 into 1 and 2.
    gx.account.roomConfig.refreshData(
      this.whileValid(() => gx.SceneManager.enterFightRoom(this.dataType + 1, match)),
    );
  }

  onRankClick() {
    newBuryingPoint(this.kind.previous);
    this.flipTo(true);
  }

  onRuleClick() {
    newBuryingPoint(this.kind.rules);
    Popup('ArenaRulePop').show((pop) => pop.init(this.dataType));
  }

  /**
   * From the previous ranking the close button leads back to today's. Pressed there, it closes the
   * pop-up.
   */
  oncloseClick() {
    if (this.isPrevious) this.flipTo(false);
    else closePopup(this);
  }
}

/**
 * `bottom` groups what is hidden with the previous ranking. The label for the dates stands outside
 * it, so it stays visible then.
 */
export default screen(ArenaRankPop, (pop, part) => (
  <PopupFrame titleRef={part.title} width={1130} height={640} onClose={() => pop.oncloseClick()}>
    <Panel picture="arena-ground" width={1076} height={586} />
    <node ref={part.top} y={212} />
    <RankStrip ref={part.strip} y={16} />
    <node ref={part.bottom} y={-200}>
      <PushButton text="上期排名" look="plain" x={-370} click={() => pop.onRankClick()} />
      <PlayButton ref={part.playBtn} y={6} onPlay={() => pop.onPlayClick()} />
      <Label {...text.body} ref={part.tickets} size={22} x={304} y={4} fit={250} />
      <IconButton
        nodeRef={part.ruleBtn}
        round
        icon="icon-rules"
        caption="规则"
        width={76}
        height={76}
        y={4}
        click={() => pop.onRuleClick()}
      />
    </node>
    <Label {...text.heading} ref={part.previousDates} y={-204} />
  </PopupFrame>
));
