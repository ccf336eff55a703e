/*
 * Shows the crown and its stages of damage. beginBroken steps through the pictures on a timer,
 * onBroken makes the crown vanish, and reset brings back a whole one for the next round.
 */
import { Component, easings, forever, having, type Node, rotateBy, Sprite, scaleTo, screen } from '#engine';
import { Sound } from '#framework';
import { colors, Sparkles, Sway } from '#ui';
import { Light } from '../looks.tsx';

const STAGES = ['duel-crown-0', 'duel-crown-1', 'duel-crown-2', 'duel-crown-3'];

/** What the two sides fight over. It cracks during the fight, and the winner's last hit breaks it. */
export class DuelCrown extends Component {
  imageSprite!: Sprite;
  rays!: Node;
  /**
   * Pictures still to be shown by the cracking, counted down from 4.
   */
  private hitPoint = STAGES.length;

  override onLoad() {
    this.rays.run(forever(rotateBy(12, 180)));
  }

  reset() {
    this.cancelTimers();
    this.hitPoint = STAGES.length;
    this.imageSprite.picture = STAGES[0]!;
    // Only a crown that was broken, or is still growing back, plays the growth.
    if (this.node.scale < 1) this.node.run(scaleTo(0.5, 1, easings.back.out));
  }

  /** Shows the next stage of cracks every `interval` seconds. */
  beginBroken(interval: number) {
    this.reset();
    const crack = () => {
      // The index runs from 0 to 3 as hitPoint falls from 4 to 1, so the first call shows the
      // whole crown again. A fifth call would run past the last picture.
      this.imageSprite.picture = STAGES[STAGES.length - this.hitPoint--]!;
    };
    this.every(interval, crack, STAGES.length);
  }

  onBroken() {
    this.cancelTimers();
    // Stops a growth started by reset, which would otherwise bring the crown back. The rays turn
    // on their own node and aren't affected.
    this.node.stopActions();
    this.node.scale = 0;
    Sound.playSound('sDuelCrownBroken');
  }
}

export const CrownView = screen(DuelCrown, (_, part) => (
  <node>
    <Light nodeRef={part.rays} picture="rays" width={420} height={420} color={colors.gold} opacity={130} />
    <Sprite
      ref={part.imageSprite}
      picture={STAGES[0]}
      width={156}
      height={140}
      also={having(Sway, { y: 7, turn: 4, seconds: 3 })}
    >
      <Sparkles width={150} height={130} count={3} />
    </Sprite>
  </node>
));
