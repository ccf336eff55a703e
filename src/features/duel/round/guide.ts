import { Component } from '#engine';
import { gx } from '#framework';
import type { DuelButtonLayer } from '../table/DuelButtonLayer.tsx';

const STEP_KEY = 'DUEL_GUIDE_STEP';
/** The value of `step` once the guide has played to its end twice. */
const FINISHED = 3;
/** Seconds that a repeated guide waits, so that the banner that opens the betting shows first. */
const REPEAT_DELAY = 2;

const SPEECHES = [
  { by: 'winnerRed', delay: 1, seconds: 4, words: '点击我资助我族，如果最终胜利，我将给予你成倍的奖赏！' },
  { by: 'winnerBlue', delay: 1, seconds: 4, words: '每次资助，都会消耗金币。' },
  { by: 'winnerRed', delay: 5, seconds: 5, words: '谨慎资助，资助的金币将不可退回。' },
  { by: 'winnerBlue', delay: 1, seconds: 5, words: '猜我将用哪件武器出战？猜中了算你赢！' },
] as const;

/** Lets the two fighters explain the betting to a newcomer. */
export class DuelGuide extends Component {
  speakers!: Pick<DuelButtonLayer, 'winnerRed' | 'winnerBlue'>;
  private step = Number(gx.GameManager.getLocalStorage(STEP_KEY)) || 0;

  /** Called when the player takes a seat. */
  noteVisit() {
    if (this.step === 0) this.nextStep();
  }

  onBetStart(isFresh: boolean) {
    this.stopScheduleGuide();
    if (this.step === 0) this.showNewPlayerGuide();
    else if (this.step < FINISHED && isFresh) this.after(REPEAT_DELAY, () => this.showNewPlayerGuide());
  }

  showNewPlayerGuide() {
    this.step ||= 1;
    this.checkGuide(0);
  }

  private checkGuide(index: number) {
    const speech = SPEECHES[index];
    if (!speech) return this.nextStep();
    this.after(speech.delay, () => {
      this.speakers[speech.by].speak(speech.words, speech.seconds);
      this.checkGuide(index + 1);
    });
  }

  private nextStep() {
    gx.GameManager.setLocalStorage(STEP_KEY, ++this.step);
  }

  /** An interrupted guide is not counted. */
  stopScheduleGuide() {
    this.cancelTimers();
    this.speakers.winnerRed.hideSpeak();
    this.speakers.winnerBlue.hideSpeak();
  }
}
