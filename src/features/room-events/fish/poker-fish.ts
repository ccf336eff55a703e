/*
 * Handles the fish of the poker room: four suits that drop cards and the king. Cards arrive as ids
 * in a catch's props; collect adds them to the account and showDie floats their count. A suit fish
 * also reads stored flags to decide whether to advertise its card, while the king tells the
 * account when the queen may be called.
 */
import type { Point, Timer } from '#engine';
import { gx, rand } from '#framework';
import { CAN_CALL_QUEEN, CANNOT_CALL_QUEEN } from '#platform';
import { POKER_ID_GET } from '#src/room/fish/events.ts';
import type { KindInfo } from '#src/room/fish/tables.ts';
import type { HitResult } from '#src/room/seats/hit-result.ts';
import { floatCount, ORDER, SpecialFish, showLater } from './special-fish.ts';

const CARDS = [35, 36, 37, 38, 39];

const tablePair = { exchangeFlag: 'POKER_EXCHANGE_35', speech: '击杀我，可参与花色牌桌!' };
const giftPair = { exchangeFlag: 'POKER_EXCHANGE_37', speech: '击杀我，可参与女王赠礼!' };

/**
 * Keyed by the fish's kind name. The partners point at each other: spades drop 35 and need 36,
 * hearts the reverse.
 */
const suits: Record<string, typeof tablePair & { card: number; partner: number }> = {
  fish_spades: { card: 35, partner: 36, ...tablePair },
  fish_hearts: { card: 36, partner: 35, ...tablePair },
  fish_clubs: { card: 37, partner: 38, ...giftPair },
  fish_diamonds: { card: 38, partner: 37, ...giftPair },
};

const isSet = (flag: string) => Boolean(gx.GameManager.getLocalStorage(flag));

/** A fish that drops cards. A diamond may drop with them. */
abstract class CardFish extends SpecialFish {
  /**
   * Books the whole drop under the first card's id, so it relies on one kind of card per catch.
   * Props [1, 39, 39] add two to card 39.
   */
  override collect({ props }: HitResult) {
    const cards = cardsIn(props);
    if (cards.length) gx.account.pokerConfig.setPokerPropNumById(cards[0]!, cards.length);
  }

  override showDie(hit?: HitResult) {
    super.showDie(hit);
    const { length: count } = cardsIn(hit?.props ?? []);
    if (hit && count) showLater(hit.battery, 1, () => floatCount(hit.battery, count));
  }
}

const cardsIn = (props: number[]) => props.filter((id) => CARDS.includes(id));

/**
 * Drops cards of its suit, and says so when one would complete a pair. Its speech timer is not reset when the fish is
 * reused.
 */
export class SuitFish extends CardFish {
  protected override drawOrder = ORDER.middle;
  private nextSpeech?: Timer;

  private get suit() {
    return suits[this.info.name]!;
  }

  override init(info: KindInfo) {
    super.init(info);
    this.listen(gx.scene.FishManager.node, POKER_ID_GET, () => this.judgeFishSpeak());
    this.judgeFishSpeak();
  }

  /**
   * Speaks if the pair is not yet exchanged and the partner card is held. If its own card is held
   * too, it speaks for one draw in ten. Cancelling the old timer keeps a single speech pending.
   */
  judgeFishSpeak() {
    const { card, partner, exchangeFlag } = this.suit;
    if (isSet(exchangeFlag) || !isSet(`POKER_ID_${partner}`)) return;
    if (isSet(`POKER_ID_${card}`) && rand(1, 10) !== 1) return;
    this.nextSpeech?.cancel();
    this.nextSpeech = this.after(1, () => this.fishSpeak());
  }

  /**
   * The callback judges again after the speech, so the fish repeats itself while the flags allow
   * it.
   */
  fishSpeak() {
    this.speak(this.suit.speech, rand(2, 3), () => this.judgeFishSpeak());
    // The timer may fire after the catch, so the bubble is hidden at once.
    if (this.caught) this.popup?.hide();
  }
}

/** The boss of the poker room, announced as the queen. No second one can be summoned while it swims. */
export class King extends CardFish {
  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    if (this.isFresh) gx.EffectManager?.onPokerBossComing();
    gx.account.emits(CANNOT_CALL_QUEEN);
  }

  override onFinish() {
    super.onFinish();
    gx.account.emits(CAN_CALL_QUEEN);
  }

  /**
   * Frees the queen card at the catch already; onFinish sends the same event again later.
   */
  override showDie(hit?: HitResult) {
    super.showDie(hit);
    gx.AwardManager?.playBoomPoker(this.position);
    gx.account.emits(CAN_CALL_QUEEN);
  }
}
