import type { Point } from '#engine';
import { rand } from '#framework';
import type { HitResult } from '../seats/hit-result.ts';
import FishEmojiPop, { type Mood, type FishEmojiPop as Pop } from './FishEmojiPop.tsx';
import { Fish } from './fish.ts';
import type { KindInfo } from './tables.ts';

/** The number of values of `emojiType`. A third of them show no emoji. */
const EMOJI_TYPES = 12;
/** Seconds before the end of its path at which a fish says goodbye. */
const GOODBYE = 5;

/** A fish with a prize, which reacts to the players with emoji. */
export class FishAward extends Fish {
  /** Selects its set of emoji. Stays the same when the fish is reused. */
  emojiType = 0;
  /** Its latest mood since it spawned. */
  emojiStep: Mood | undefined;
  emojiPop?: Pop;
  private isLeaving = false;

  override init(info: KindInfo) {
    super.init(info);
    this.emojiType = rand(0, EMOJI_TYPES - 1);
  }

  override reset() {
    super.reset();
    this.emojiStep = undefined;
    this.isLeaving = false;
    this.emojiPop?.hide();
  }

  override moving(point: Point) {
    super.moving(point);
    if (this.isLeaving || this.caught || !this.anim.visible || this.remainTime >= GOODBYE) return;
    this.isLeaving = true;
    this.emoji('leaving');
  }

  override onBoxed() {
    super.onBoxed();
    if (this.emojiStep) return;
    this.emojiStep = 'arriving';
    this.emoji('arriving', 0, 4);
  }

  /** Reacts to the first hit, and to the first one after a pause. */
  override showHit() {
    const { emojiStep: step } = this;
    if (step !== 'hitAgain' && step !== 'dying' && !this.anim.isInHitStatus()) {
      this.emojiStep = step === 'hit' ? 'hitAgain' : 'hit';
      this.emoji(this.emojiStep);
    }
    super.showHit();
  }

  override showDie(hit?: HitResult) {
    super.showDie(hit);
    this.emojiStep = 'dying';
    this.emoji('dying');
  }

  emoji(mood: Mood, wait?: number, seconds?: number) {
    const { node } = this;
    this.emojiPop ??= node.addChildByClone(FishEmojiPop);
    this.emojiPop.node.setPosition(node.width / 2, node.height / 2);
    this.emojiPop.show(this.emojiType, mood, wait, seconds);
  }
}
