import { Component, easings, Label, type ProgressBar, redraw, Sprite, scaleTo } from '#engine';
import { Sound, sliceName } from '#framework';
import { Avatar, colors, Glory, MultiNumScroller, type RollPlan, text } from '#ui';
import type { TreasureIssue } from './endpoints.ts';
import { parseWinner } from './issue.ts';
import { DRAWN } from './terms.ts';

const COLUMNS = 8;
/** Seconds for which a result stays. */
const RESULT_SECONDS = 3;

/** Fills a `Meter` that has a text. */
export function showProgress(meter: ProgressBar, { sumluckyCodeNum, gameMinNo }: TreasureIssue) {
  meter.progress = Math.min(1, sumluckyCodeNum / gameMinNo);
  meter.node.find('text', Label)!.string = `${sumluckyCodeNum}/${gameMinNo}次`;
}

/** Each column takes one decoy turn, slower towards the left, and the leading digit overshoots. */
const luckyRoll: RollPlan = (column, digit, length) =>
  column < length
    ? {
        seconds: 0.1 + 0.5 * column + 0.1 * (digit + 1) + column / 6,
        laps: 1,
        easing: column === length - 1 ? easings.back.out : undefined,
      }
    : undefined;

const revealDelay = (code: number) => 0.1 * ((code % 10) + 1) + (String(code).length - 1) / 6 + 5.5;

/** The end of an issue, 240 units wide: the lucky number rolls and its winner appears, or a note says that it failed. */
export class DrawShow extends Component {
  /** True only for the draw that the player is watching. */
  hasSound = false;

  /** Calls back when the result has been shown for long enough. */
  play({ status, resultNo = 0, userInfo }: TreasureIssue, done: () => void) {
    if (status !== DRAWN) {
      redraw(this.node, <Failure />);
      this.after(RESULT_SECONDS, done);
      return;
    }
    this.setLuckNumber(resultNo);
    this.after(revealDelay(resultNo), () => {
      const winner = redraw(this.node, <Winner info={userInfo} code={resultNo} />);
      winner.scale = 2;
      winner.run(scaleTo(0.3, 1));
      if (this.hasSound) Sound.playSound('sAcceptAward');
      this.after(RESULT_SECONDS, done);
    });
  }

  private setLuckNumber(code: number) {
    const roll = redraw(
      this.node,
      <node>
        <Label {...text.gold} string="夺宝号码开奖" y={48} />
        <MultiNumScroller
          name="digits"
          columns={COLUMNS}
          itemWidth={58}
          itemHeight={80}
          scale={0.5}
          y={-10}
        />
      </node>,
    );
    if (this.hasSound) Sound.playSound('sAwardWheel');
    roll.find('digits', MultiNumScroller)!.rollTo(String(code).slice(-COLUMNS), undefined, luckyRoll);
  }
}

const Failure = () => (
  <node>
    <Sprite picture="treasureTicket" width={84} height={84} y={28} />
    <Label {...text.count} string="开奖失败，奖券返还" y={-44} />
  </node>
);

function Winner({ info, code }: { info?: string; code: number }) {
  const { name, head } = parseWinner(info);
  return (
    <node>
      <Glory size={170} y={6} />
      <Label {...text.gold} size={24} string="恭喜获奖玩家" y={66} />
      <Avatar head={head} size={80} y={6} />
      <Label {...text.count} string={sliceName(name, 9)} y={-48} />
      <Label {...text.count} size={18} color={colors.gold} string={`幸运码:${code}`} y={-74} />
    </node>
  );
}
