/*
 * Ends a boat or a wheel with its payout. `init` normally shows the amount, hides it after 1.5
 * seconds while the items fly off, and credits the coins after 2. A boat that brings a wheel skips
 * the display and does the rest at once. Coins and items are credited separately, through the same
 * `credit`, and `done` is called from the items' side even if there are none.
 */
import { Component, Digits, easings, type Node, Sprite, scaleTo, screen } from '#engine';
import { gx, Sound } from '#framework';
import { COIN } from '#platform';
import { Glory, itemAmount, Sparkles, TitleRibbon } from '#ui';
import { BoatEvent } from '../terms.ts';
import { itemsOf, type Win } from './win.ts';

const SHOW_SECONDS = 1.5;
/**
 * Must stay above `SHOW_SECONDS`: `creditCoins` destroys the node, whose position `flyItems` still
 * needs.
 */
const CREDIT_SECONDS = 2;
const ITEM_GAP = 150;

const ownCannon = () => gx.CannonManager?.own?.getCannonPosition() ?? { x: 0, y: 0 };

/** Celebrates what a boat or a wheel has paid, flies it to the player's cannon and credits it. */
export class PirateWinCoin extends Component {
  bigWin!: Node;
  amount!: Digits;

  init(win: Win) {
    const { x, y } = this.node;
    if (win.addedCoins)
      gx.AwardManager?.coinsLayer.flyMatrixCoins({ x: x - 200, y: y - 150 }, ownCannon(), 8, 2);
    // The wheel celebrates the boat's coins together with its own.
    if (win.eventId === BoatEvent.wheel) {
      // Goes first, because `creditCoins` destroys the node. The landing callbacks use only `win`,
      // so they work without it.
      this.flyItems(win);
      this.creditCoins(win);
      return;
    }
    this.show(win.shownCoins);
    this.after(SHOW_SECONDS, () => {
      this.bigWin.active = false;
      this.flyItems(win);
    });
    this.after(CREDIT_SECONDS, () => this.creditCoins(win));
  }

  show(coins: number) {
    Sound.playSound('sLaBa_2');
    this.amount.string = coins;
    this.bigWin.active = true;
    this.bigWin.run(scaleTo(0.35, 1, easings.back.out));
  }

  /** The items land after the display has gone. */
  private flyItems(win: Win) {
    const items = itemsOf(win);
    const finish = () => {
      // A plain win is done at once. For other events the banner comes first and calls `done`
      // itself.
      if (win.eventId === BoatEvent.plain || !gx.EffectManager) win.done();
      else gx.EffectManager.onPirateMysteriousEventComing(win.done);
      win.credit.pay(items);
    };
    const awards = gx.AwardManager;
    // With nothing to fly no landing would ever call `finish`, and the caller would wait for
    // `done` forever.
    if (!items.length || !awards) return finish();
    let flying = items.length;
    // Two items start 75 to the left and 75 to the right of the display.
    const left = this.node.x - (win.items.length > 1 ? ITEM_GAP / 2 : 0);
    for (const [index, item] of items.entries()) {
      const from = { x: left + index * ITEM_GAP, y: this.node.y - 100 };
      const flyer = awards.propsLayer.flyPropItem(item.propId, itemAmount(item), from, ownCannon(), () => {
        // Counts the landings down, so `finish` runs once, with the last item.
        if (--flying === 0) finish();
      });
      flyer.propCount.string = `:${flyer.propCount.string}`;
    }
  }

  private creditCoins({ addedCoins, credit }: Win) {
    const { x, y } = ownCannon();
    // Credits `addedCoins` and not `shownCoins`, which after a wheel also holds coins that were
    // credited before.
    credit.pay([{ propId: COIN, propNum: addedCoins }]);
    if (addedCoins) gx.AwardManager?.textsLayer.jumpLabel({ x, y: y + 100 }, addedCoins);
    this.node.destroy();
  }
}

export default screen(PirateWinCoin, (_, part) => (
  <node>
    {/* Raised, so that the amount clears the rows of coins that fly off below it. */}
    <node ref={part.bigWin} y={40} active={false} scale={0}>
      <Sprite picture="halo" width={1900} height={1200} color={0x020a1c} />
      <Glory size={860} />
      <Sprite picture="chest-gold-open" width={260} height={260} y={160} />
      <TitleRibbon width={520} y={30} title="满载而归" />
      <Digits ref={part.amount} font="gold" size={116} fit={760} y={-96} />
      <Sparkles width={620} height={420} count={10} />
    </node>
  </node>
));
