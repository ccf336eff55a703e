/*
 * Shows the duel's past outcomes in a row and, below it, one changing display. The countdown, the
 * VS sign and the winner all go through `show`, which empties the display and cancels pending
 * timers first, so the latest call wins.
 */
import {
  build,
  Component,
  Digits,
  type Element,
  easings,
  fadeOut,
  forever,
  Label,
  type Node,
  Sprite,
  scaleTo,
  screen,
  together,
} from '#engine';
import { Popup } from '#framework';
import { colors, Panel, text } from '#ui';
import { type WinnerType, winnerTypeOf } from '../constants.ts';
import { Light, LOOKS, OutcomeMark, playEffect } from '../looks.tsx';
import type { DuelMatchInfo } from '../messages.ts';

const CELLS = 10;
const CELL_PITCH = 38;
/** From here on the countdown is an animation of its own. */
const LAST_SECONDS = 3;

/** The top panel: the last outcomes, and below them the countdown, the VS sign or the winner. */
export class DuelInfoPanel extends Component {
  results!: Node;
  display!: Node;

  updateHistoryInfo(rounds: DuelMatchInfo[]) {
    this.results.destroyChildren();
    // Rounds come oldest first, so the newest ends up rightmost. An outcome without a winner type
    // leaves a gap, as the index still advances.
    for (const [index, { result }] of rounds.slice(-CELLS).entries()) {
      const type = winnerTypeOf(result);
      if (type) this.results.addChild(build(<OutcomeMark type={type} x={index * CELL_PITCH} scale={0.64} />));
    }
  }

  /**
   * Called every second of the betting, but from 3 on `countDown` runs on its own timer. Calls
   * with 2 or 1 are ignored, so they don't restart it.
   */
  showDecTimeLabel(seconds: number) {
    if (seconds > LAST_SECONDS) this.show(<Digits font="gold" size={54} string={String(seconds)} />);
    else if (seconds === LAST_SECONDS) this.countDown(seconds);
  }

  private countDown(seconds: number) {
    this.show(<Digits font="white" color={colors.bad} size={60} string={String(seconds)} scale={2} />).run(
      scaleTo(0.3, 1, easings.back.out),
    );
    // Must follow `show`, which empties the display that this ring plays on.
    playEffect(
      this.display,
      <Light picture="ring" width={120} height={120} color={LOOKS.red.light} />,
      together(scaleTo(0.6, 2), fadeOut(0.6)),
    );
    // Set after `show`, whose `reset` would cancel it. Starting from 3, it shows 3, 2 and 1, then
    // stops.
    if (seconds > 1) this.after(1, () => this.countDown(seconds - 1));
  }

  playVSAnim() {
    this.show(<Digits font="gold" size={50} string="VS" />).run(
      forever(scaleTo(0.45, 1.15), scaleTo(0.45, 1)),
    );
  }

  showWinner(type: WinnerType) {
    this.show(<Label {...text.gold} size={32} string={LOOKS[type].title} scale={2} />).run(
      scaleTo(0.3, 1, easings.back.out),
    );
  }

  reset() {
    // Otherwise a pending countdown step would replace the VS sign or the winner.
    this.cancelTimers();
    this.display.destroyChildren();
  }

  onPanelClick() {
    Popup('AbyssHistoryPop').show();
  }

  private show(content: Element) {
    this.reset();
    return this.display.addChild(build(content));
  }
}

export const InfoPanelView = screen(DuelInfoPanel, (panel, part) => (
  <node width={452} height={130} click={() => panel.onPanelClick()}>
    <Panel picture="duel-plate-even" width={150} height={86} y={-26} />
    <node ref={part.display} y={-30} />
    <Panel picture="duel-plate-dark" width={452} height={60} y={34}>
      <node ref={part.results} x={-194} />
      <Sprite picture="icon-rules" width={38} height={38} x={192} />
    </Panel>
  </node>
));
