/*
 * Shows the button that starts a play, in one of three looks: free, priced or disabled. Both
 * `showPrice` and `showDisabled` go through `show`, which resets the title, the tips and the price
 * row. The helpers above the class work out the price from the account's tickets and compare it
 * with its coins.
 */
import { type Button, Component, Label, Layout, type Node, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { colors, PushButton, type TextButton, text } from '#ui';
import type { PlayTerms } from './endpoints.ts';
import { type Price, priceOfPlay } from './price.ts';

export const ticketCount = () => gx.account.propsConfig.getPropByName('fightTicket').propNum;

/**
 * Undefined when no play is left, a case callers must handle before `lacksCoins` or `showPrice`.
 */
export const ownPrice = (terms: PlayTerms, isGrand: boolean) => priceOfPlay(terms, isGrand, ticketCount());

/**
 * A ticket price is never lacking here, as `priceOfPlay` asks for a ticket only if the player has
 * one.
 */
export const lacksCoins = (price: Price) =>
  price !== 'free' && price.item === 'coin' && price.count > gx.account.coins;

/**
 * A bonus of 0 is still written out; only a missing one gives no text.
 */
export const bonusText = (percent?: number) => (percent === undefined ? '' : `（积分加成${percent}%）`);

/** Starts a play and shows its price, with a line of explanation below. */
export class ArenaPlayButton extends Component {
  button!: TextButton;
  cost!: Node;
  caption!: Label;
  icon!: Sprite;
  num!: Label;
  tips!: Label;
  onPlay?: Button['click'];

  showPrice(caption: string, price: Price, tips: string) {
    const isFree = price === 'free';
    // Comes first because `show` hides the price row, which is switched on again below for a paid
    // play.
    this.show(isFree ? '免费参赛' : '', tips);
    this.button.disabled = false;
    if (isFree) return;
    this.cost.active = true;
    this.caption.string = caption;
    this.icon.picture = price.item;
    this.num.string = `x${price.count}`;
  }

  showDisabled(reason: string) {
    this.show(reason, '');
    this.button.disabled = true;
  }

  private show(title: string, tips: string) {
    this.button.text = title;
    this.tips.string = tips;
    this.cost.active = false;
  }
}

const lettering = { ...text.heading, size: 28, outline: { color: 0x9a3200, width: 6 } };

/**
 * Starts disabled with a waiting text, until the first `showPrice` or `showDisabled`.
 */
export const PlayButton = screen(ArenaPlayButton, (it, part) => (
  <node>
    <PushButton
      name="playBtn"
      ref={part.button}
      width={330}
      height={80}
      text="请稍候"
      disabled
      click={() => it.onPlay?.()}
    >
      <Layout name="cost" nodeRef={part.cost} grows gapX={6} height={44} y={5} active={false}>
        <Label {...lettering} ref={part.caption} />
        <Sprite ref={part.icon} picture="coin" width={40} height={40} />
        <Label {...lettering} ref={part.num} />
      </Layout>
    </PushButton>
    <Label {...text.hint} ref={part.tips} color={colors.gold} y={-52} />
  </node>
));
