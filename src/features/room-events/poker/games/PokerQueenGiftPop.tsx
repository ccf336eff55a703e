/*
 * Plays a round of opening gifts whose outcome is fixed before the first tap. `init` turns the
 * rule and the coins into a queue of shares and then starts the countdown; each tap takes the head
 * of the queue, whichever gift was touched. A positive share flies to the score as coins, and a 0
 * costs a life. An empty queue or a timeout ends the picking, and then the shared base class pays
 * the full coins and shows the prize.
 */
import {
  Button,
  build,
  Clips,
  Digits,
  delay,
  fadeOut,
  Label,
  moveTo,
  type Node,
  removeSelf,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { Sound } from '#framework';
import { PendingCredit } from '#platform';
import { Burst, type BurstLook } from '#src/room/awards/burst.ts';
import { Panel, text } from '#ui';
import { QUEEN_GIFT } from '../cards.ts';
import { GIFT_OPENS, giftClips } from '../clips.ts';
import { BonusGame, GameBoard } from './bonus-game.tsx';
import { BOMBS, GIFTS, queenPicks } from './queen-picks.ts';

const UPPER_ROW = 5;
const PITCH = 152;
const SCORE = { x: -230, y: 118 };
const RESULT_DELAY = 3;

const coinBurst: BurstLook = { pictures: ['coin'], count: 12, size: 36, reach: 150, light: 0xffe27a };
const blast: BurstLook = { pictures: ['sparkle'], count: 14, size: 54, reach: 190, light: 0xff5a2a };

/**
 * The queen's gift: the player opens gifts with crowns until the second bomb. The order of the contents is decided
 * beforehand.
 */
export class PokerQueenGiftPop extends BonusGame {
  readonly outsideClose = false;
  score!: Digits;
  readonly hitPoint: Node[] = [];
  readonly gifts: Button[] = [];
  protected readonly music = 'mQueenGift';
  protected readonly resultSound = 'sQueenGiftResult';
  protected readonly rulePop = 'PokerQueenGifRulePop';
  /**
   * What is still to be opened, in order. It empties exactly at the second bomb, because the last
   * entry is a 0.
   */
  private picks: number[] = [];
  /**
   * The sum of the gains that have reached the score. It only feeds the display; the payment uses
   * the coins given to `init`.
   */
  private runningScore = 0;

  /**
   * The queue must be filled before `begin`, which allows picking and starts the clock. With the
   * rule "6,7" and 4800 coins there are 6 or 7 picks, so 4 or 5 crowns that share the 4800.
   */
  init(rule: string, coins: number, credit = new PendingCredit()) {
    this.picks = queenPicks(rule, coins);
    this.begin(coins, credit);
  }

  pick(index: number) {
    if (!this.isPicking) return;
    const gift = this.gifts[index]!;
    const share = this.picks.shift()!;
    // An opened gift must not take a second entry from the queue.
    gift.disabled = true;
    if (share > 0) this.openCrown(gift.node, share);
    else this.openBomb(gift.node);
    if (this.picks.length) return this.restartCountdown();
    this.endPicking();
    this.lockGifts();
    // The pause lets the last gift's animation play before the board shrinks. A timeout has no
    // such animation to wait for and goes to the result directly.
    this.after(RESULT_DELAY, () => this.showResult());
  }

  protected onTimeout() {
    this.lockGifts();
    this.showResult();
  }

  private lockGifts() {
    for (const gift of this.gifts) gift.disabled = true;
  }

  /**
   * The clip starts now, while sound and burst wait for the moment `GIFT_OPENS` within it.
   * `onOpen` runs only if the clip plays to its end, so an interrupted one adds no gain.
   */
  private open(gift: Node, clip: string, sound: string, look: BurstLook, onOpen: () => void) {
    this.after(GIFT_OPENS, () => {
      Sound.playSound(sound);
      const burst = this.mainView.addChild(build(<Burst look={look} />));
      burst.getComponent(Burst)!.play(gift, () => burst.destroy());
    });
    gift.find('clips', Clips)!.play(clip, { onEnd: (completed) => completed && onOpen() });
  }

  private openCrown(gift: Node, share: number) {
    this.open(gift, 'anniu_huangguan', 'sQueenGiftMoney', coinBurst, () => {
      const gain = build(
        <Digits font="gold-gain" size={40} string={`:${share}`} x={gift.x} y={gift.y - 44} />,
      );
      const flight = sequence(delay(1), moveTo(0.2, SCORE.x, SCORE.y));
      this.mainView.addChild(gain).run(flight, (hasArrived) => {
        if (!hasArrived) return;
        gain.destroy();
        // The count runs for 0.8 seconds, but `runningScore` moves on at once. A second gain that
        // lands meanwhile therefore starts from the full sum: after 1000 and 1200 the display
        // heads for 2200.
        this.score.updateCountText(this.runningScore, this.runningScore + share, 0.8);
        this.runningScore += share;
      });
    });
  }

  private openBomb(gift: Node) {
    // The life is taken off the list at once, so that the next bomb gets the other one, even if
    // this clip is still running. The rightmost goes first.
    const life = this.hitPoint.pop();
    this.open(gift, 'anniu_zhadna', 'sQueenGiftBoom', blast, () =>
      life?.run(sequence(together(scaleTo(0.4, 2), fadeOut(0.4)), removeSelf())),
    );
  }

  private showResult() {
    // Only `mainView` shrinks. The prize is attached to the popup's own node and so keeps its
    // size.
    this.mainView.run(scaleTo(0.35, 0));
    this.showAward();
  }
}

/**
 * Centres each row on its middle index. The upper row has gifts 0 to 4 around 2, so x runs from
 * -304 to 304; the lower has 5 to 8 around 6.5, so from -228 to 228. The refs must push in index
 * order, since `pick` looks the button up by index.
 */
function Gift({ game, index }: { game: PokerQueenGiftPop; index: number }) {
  const isUpper = index < UPPER_ROW;
  const middle = isUpper ? (UPPER_ROW - 1) / 2 : (UPPER_ROW + GIFTS - 1) / 2;
  return (
    <Button
      name={`gift-${index}`}
      ref={(it) => game.gifts.push(it)}
      width={132}
      height={132}
      x={(index - middle) * PITCH}
      y={isUpper ? -20 : -156}
      click={() => game.pick(index)}
    >
      <Sprite picture="halo" width={190} height={170} color={0xffb6f0} opacity={130} />
      <Clips name="clips" clips={giftClips}>
        <Sprite name="box" picture="poker-gift" width={120} height={120} />
        <Sprite name="prize" picture="poker-crown" width={112} height={112} scale={0} />
      </Clips>
    </Button>
  );
}

export default screen(PokerQueenGiftPop, (game, part) => (
  <node width={1000} height={640}>
    <node ref={part.mainView}>
      <GameBoard game={game} part={part} picture="poker-palace" title={QUEEN_GIFT.name} />
      <Sprite picture="halo" width={330} height={260} color={0xffd86a} y={134} />
      <Sprite picture="fish_king" width={164} height={156} y={126} />
      <node {...SCORE}>
        <Label {...text.heading} string="得分" y={54} />
        <Panel picture="purse" width={220} height={64} />
        <Digits ref={part.score} font="gold" size={42} string="0" fit={190} />
      </node>
      <node x={-SCORE.x} y={SCORE.y}>
        <Label {...text.heading} string="生命值" y={54} />
        <Panel picture="purse" width={220} height={64} />
        {Array.from({ length: BOMBS }, (_, index) => (
          <Sprite
            nodeRef={(it) => game.hitPoint.push(it)}
            picture="poker-life"
            width={56}
            height={56}
            x={index * 68 - 34}
          />
        ))}
      </node>
      {Array.from({ length: GIFTS }, (_, index) => (
        <Gift game={game} index={index} />
      ))}
      <Label {...text.gold} string="避开炸弹，找到的皇冠越多，奖励越多" y={-252} />
    </node>
  </node>
));
