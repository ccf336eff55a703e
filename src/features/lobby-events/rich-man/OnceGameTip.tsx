/*
 * Asks the player before a single game is played. Everything but the wording and the event codes
 * comes from the base class and the shared frame.
 */
import { Label, screen } from '#engine';
import { text } from '#ui';
import { GameTip, TipFrame } from './game-tip.tsx';

/** Confirms one game. */
export class OnceGameTip extends GameTip {
  protected readonly events = {
    load: 'A_VELQUIN0114000156',
    cancel: 'A_VELQUIN0114000157',
    sure: 'A_VELQUIN0114000158',
    box: 'A_VELQUIN0114000159',
  };

  /**
   * `cost` is the price of one game; `onSure` learns whether the tip is to stay hidden.
   */
  init(level: number, cost: number, onSure: (hides: boolean) => void) {
    this.setUp(level, cost, onSure);
  }
}

export default screen(OnceGameTip, (tip, part) => (
  <TipFrame tip={tip} part={part} note="（本局游戏中掷骰子免费）">
    <Label {...text.heading} string="开启大富翁之旅？" size={30} />
  </TipFrame>
));
