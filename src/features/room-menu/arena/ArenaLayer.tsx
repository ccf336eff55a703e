/*
 * Requests the day's matches and turns each into a card, on loading and again when a new day
 * begins. `init` rebuilds the whole list from the response, and `addCard` picks the kind of card
 * by match type. A guide can leave a callback that waits for the storm's card; it is called once
 * the card has opened, or dropped when the list has no storm.
 */
import { Component, Digits, having, Layout, type Node, Sprite, screen } from '#engine';
import { gx, newBuryingPoint, Popup } from '#framework';
import { bridge, EVENT_NEW_DAY, setStormGuideStep } from '#platform';
import { openWindows } from '#src/room/art/sea-window.tsx';
import { EmptyNotice, IconButton, Panel, TimeTick } from '#ui';
import { DailyCard, GrandCard, StormCard } from './cards.tsx';
import type { MatchEntry } from './endpoints.ts';
import { ticketCount } from './play-button.tsx';

/**
 * Compared with `matchType`. Of the other types, 1 gets the daily card and the rest the grand one.
 */
const STORM = 3;
/** The guide copies the storm's card as it looks at that moment, so the card must have reached its full size. */
const CARDS_OPEN_SECONDS = 0.6;

/** Today's matches, as cards in the lobby. */
export class ArenaLayer extends Component {
  ruleBtn!: Node;
  content!: Layout;
  fightTicketNumber!: Digits;
  emptyNotice!: Node;
  /** The storm's card, once it has opened. */
  stormBtn?: Node;
  /**
   * Cleared after its call or when the list holds no storm, so one callback receives one card at
   * most.
   */
  private onStormCard?: (card: Node) => void;

  override onLoad() {
    newBuryingPoint('P_VELQUIN0116');
    this.load();
    this.listen(gx.account, EVENT_NEW_DAY, () => this.load());
    bridge.adapt('down', this.ruleBtn);
  }

  private load() {
    gx.account.arenaRankConfig?.getRoomInfo(this, ({ matchList }) => this.init(matchList));
  }

  init(matches: MatchEntry[]) {
    this.fightTicketNumber.string = `X${ticketCount()}`;
    this.content.gapX = matches.length === 2 ? 150 : 50;
    this.emptyNotice.active = !matches.length;
    // `init` runs again on a new day, so the old cards must go before new ones are added. The
    // names count from `fight_0` in the order of the response.
    this.content.node.destroyChildren();
    for (const [index, match] of matches.entries()) this.addCard(match).name = `fight_${index}`;
    openWindows(this.content.node.children);
    // Without a storm in the list the waiting callback would get no card, so the guide is ended
    // here and the player is told by a pop-up.
    if (this.onStormCard && !matches.some(({ matchType }) => matchType === STORM)) {
      this.onStormCard = undefined;
      setStormGuideStep('ended');
      Popup('WarheadStormPop').show((pop) => pop.init(true));
    }
  }

  private addCard(match: MatchEntry) {
    const { node } = this.content;
    const isStorm = match.matchType === STORM;
    const card = isStorm
      ? node.addChildByClone(StormCard)
      : node.addChildByClone(match.matchType === 1 ? DailyCard : GrandCard);
    card.initView(match, this.node.getComponent(TimeTick)!);
    if (isStorm) {
      this.after(CARDS_OPEN_SECONDS, () => {
        this.stormBtn = card.node;
        this.onStormCard?.(card.node);
        this.onStormCard = undefined;
      });
    }
    return card.node;
  }

  /** For the storm's guide: receives the card as soon as it has opened. */
  setStormCbk(callback: (card: Node) => void) {
    // The callback is looked at when the card opens. If it is set later, that card is already in
    // `stormBtn` and isn't passed to it.
    this.onStormCard = callback;
  }

  onRuleClick() {
    Popup('ArenaRulePop').show((pop) => pop.init(0));
  }
}

export default screen(ArenaLayer, (layer, part) => (
  <node fill also={having(TimeTick)}>
    <Layout ref={part.content} grows height={490} y={-20} />
    <EmptyNotice nodeRef={part.emptyNotice} notice="今天没有比赛，明日再来吧" active={false} />
    <Panel picture="purse" width={190} height={50} centerX={0} bottom={22}>
      <Sprite picture="fightTicket" width={60} height={60} x={-70} />
      <Digits ref={part.fightTicketNumber} font="gold" size={28} x={20} fit={110} />
    </Panel>
    <IconButton
      nodeRef={part.ruleBtn}
      round
      icon="icon-rules"
      caption="规则"
      right={16}
      bottom={18}
      click={() => layer.onRuleClick()}
    />
  </node>
));
