/*
 * Draws the strip of five card counters that slides in at the top of the room and keeps it in step
 * with the account's poker data. Full refreshes rewrite the counters through showCounts, while a
 * single gained card goes through onCardGained, which also flashes the card and may bring up a
 * guide or a tip. Both paths call showSets, which settles the glow and the exchange flash.
 * Counters and flashes are found by item id minus SPADES, so the screen must build its cards in id
 * order.
 */
import {
  Button,
  build,
  bus,
  Clips,
  Component,
  Digits,
  delay,
  easings,
  Label,
  moveTo,
  type Node,
  type Point,
  Sprite,
  screen,
  sequence,
  type Timer,
} from '#engine';
import { gx, newBuryingPoint, Popup, type ScriptOf } from '#framework';
import {
  EVENT_NEW_DAY,
  isFirstTime,
  isOn,
  REFRESH_ONE_POKER,
  REFRESH_POKER_NUMBER,
  SYNTHETIC_SUCCESS,
} from '#platform';
import { POKER_ID_GET } from '#src/room/fish/events.ts';
import { PLACES, pin } from '#src/room/menus/places.ts';
import { RECONNECTED } from '#src/room/scene/GameScene.tsx';
import { colors, type ItemCount, keepLoading, Panel, Sparkles, text } from '#ui';
import { CARD_PICTURES, CROWN, pairOf, QUEEN_GIFT, SPADES, SUIT_TABLE } from './cards.ts';
import { flashClip, glowClip } from './clips.ts';

const SIZE = { width: 400, height: 92 };
const PITCH = 72;
/** Far enough to be off the screen. */
const HIDDEN_Y = 160;
const TIP_SECONDS = 5;

/**
 * Shows the clip's node for one run. A run that ends with completed false leaves the node visible,
 * so that a newer run on the same node isn't hidden by the end of the old one.
 */
function flash(clips: Clips) {
  clips.node.active = true;
  const onEnd = (completed: boolean) => {
    if (completed) clips.node.active = false;
  };
  clips.play(undefined, { onEnd });
}

/** Shows the player's cards at the top of the poker room, and opens their exchange. */
export class PokerCollectPop extends Component {
  tray!: Node;
  /** By item id, from spades on. */
  readonly counts: Digits[] = [];
  readonly flashes: Clips[] = [];
  fullSet!: Node;
  exchangeFlash!: Clips;
  private readonly cards = gx.account.pokerConfig;
  private tip?: Node;
  private tipEnd?: Timer;

  override onLoad() {
    const { cards } = this;
    newBuryingPoint('A_VELQUIN0118001039');
    // The phone-credit panel above has gone.
    this.listen(
      bus,
      SYNTHETIC_SUCCESS,
      () => isOn('huafei_roomExchange') && pin(this.node, PLACES.slotPanel),
    );
    // Listening starts before the keepLoading call below, so that the refresh brought by the first
    // load reaches showCounts.
    this.listen(cards, REFRESH_POKER_NUMBER, () => this.showCounts());
    // Cards may have been caught whose messages were lost.
    const link = gx.WSLinkManager;
    if (link) this.listen(link.node, RECONNECTED, () => cards.refreshData());
    // Cards may lapse at midnight.
    this.listen(gx.account, EVENT_NEW_DAY, () => cards.refreshData());
    this.listen(cards, REFRESH_ONE_POKER, ({ detail }) => this.onCardGained(detail));
    keepLoading(this, (...ends) => cards.refreshData(...ends));
    cards.refreshExchangeConfig();
    // The tray waits one second at HIDDEN_Y, then springs to its place in 0.6 seconds.
    this.tray.run(sequence(delay(1), moveTo(0.6, 0, 0, easings.elastic(3).out)));
  }

  openPop(onShown?: (pop: ScriptOf<'PokerPop'>) => void) {
    this.hidePokerTips();
    Popup('PokerPop').show(onShown);
  }

  getShowPosition(): Point {
    return { x: this.node.x, y: this.node.y };
  }

  /**
   * Works with no tip up as well. Cancelling the timer matters when a new tip replaces an old one:
   * the old timer would otherwise take the new tip down early.
   */
  hidePokerTips() {
    this.tipEnd?.cancel();
    this.tip?.destroy();
    this.tip = undefined;
  }

  private showCounts() {
    // While data is undefined the loop is empty and the counters keep their "0". A propId outside
    // the five cards would find no Digits here.
    for (const { propId, propNum } of this.cards.data ?? []) this.counts[propId - SPADES]!.string = propNum;
    this.showSets();
  }

  private showSets() {
    this.fullSet.active = this.cards.judgePokerIsFull();
    if (this.cards.judgePokerCanExchange()) flash(this.exchangeFlash);
  }

  private onCardGained({ propId, propNum }: ItemCount) {
    // propNum is the new total, not the gain, since it replaces the counter's text.
    this.counts[propId - SPADES]!.string = propNum;
    flash(this.flashes[propId - SPADES]!);
    if (isFirstTime(`POKER_ID_${propId}`, 1)) gx.FishManager?.node.emits(POKER_ID_GET);
    this.showSets();
    // A full set brings the guide as long as the POKER_CHANGE item isn't set. Otherwise the gained
    // suit may bring its pair's tip; the crown belongs to no pair.
    if (this.cards.judgePokerIsFull() && !gx.GameManager.getItem('POKER_CHANGE')) {
      gx.ControlManager?.menuLayer?.guide?.onHFLayerGuid('POKER_CHANGE');
    } else if (propId !== CROWN) {
      this.hintAtPair(pairOf(propId));
    }
  }

  private hintAtPair(first: number) {
    // Gaining hearts, for example, gives first = SPADES and the pair SPADES and SPADES + 1. Both
    // must be held, and the first-time check comes last so that it isn't asked for a lone card.
    const pair = [first, first + 1];
    if (!pair.every((id) => this.cards.getPokerPropNumById(id))) return;
    if (!isFirstTime(`POKER_${pair.join('_')}`, 1)) return;
    this.hidePokerTips();
    this.tip = this.node.addChild(build(<PairTip first={first} click={() => this.hidePokerTips()} />));
    this.tipEnd = this.after(TIP_SECONDS, () => this.hidePokerTips());
  }
}

const PairTip = ({ first, click }: { first: number; click: () => void }) => (
  <Button name="tip" width={430} height={104} y={-104} click={click}>
    <Panel picture="bubble" width={430} height={104} />
    {[0, 1].map((index) => (
      <Sprite picture={CARD_PICTURES[first - SPADES + index]} width={68} height={68} x={-172 + index * 38} />
    ))}
    <Label {...text.body} string="组合可触发" anchorX={0} x={-90} y={18} />
    <Label {...text.gold} string={(first === SPADES ? SUIT_TABLE : QUEEN_GIFT).name} x={88} y={18} />
    <Label {...text.body} string="玩法" anchorX={0} x={146} y={18} />
    <Label {...text.hint} string="有机会获得更多奖励哦！" anchorX={0} x={-90} y={-18} />
  </Button>
);

export default screen(PokerCollectPop, (panel, part) => (
  <Button {...SIZE} shrinks={false} click={() => panel.openPop()}>
    <node ref={part.tray} y={HIDDEN_Y}>
      <Panel picture="poker-tray" {...SIZE} />
      <Clips nodeRef={part.fullSet} clips={[glowClip]} playsOnLoad active={false} zOrder={-1}>
        <Panel picture="ring-light" width={SIZE.width + 30} height={SIZE.height + 30} color={colors.gold} />
        <Sparkles {...SIZE} />
      </Clips>
      {CARD_PICTURES.map((picture, index) => (
        <node x={(index - 2) * PITCH}>
          <Sprite picture={picture} width={70} height={70} y={5} />
          <Digits ref={(it) => panel.counts.push(it)} font="gold" size={28} string="0" fit={64} y={-25} />
          <Clips ref={(it) => panel.flashes.push(it)} clips={[flashClip]} active={false}>
            <Sprite picture="rays" width={170} height={170} color={0xfff3a8} />
          </Clips>
        </node>
      ))}
      <Clips ref={part.exchangeFlash} clips={[flashClip]} active={false}>
        <Sprite picture="halo" width={SIZE.width * 1.3} height={SIZE.height * 1.5} color={0xfff3a8} />
      </Clips>
    </node>
  </Button>
));
