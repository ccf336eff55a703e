/*
 * Asks the player before all affordable games are played at once. The base class keeps the level,
 * cost and callback and the shared frame draws the tip; only the number of games is filled in
 * here.
 */
import { Label, screen } from '#engine';
import { text } from '#ui';
import { GameTip, TipFrame } from './game-tip.tsx';

/** Confirms as many games as the player's coins pay for. */
export class AllGameTip extends GameTip {
  games!: Label;
  protected readonly events = {
    load: 'A_VELQUIN0114000160',
    cancel: 'A_VELQUIN0114000161',
    sure: 'A_VELQUIN0114000162',
    box: 'A_VELQUIN0114000163',
  };

  /**
   * `cost` is the total: 4 games at 10 coins come as 40 and 4.
   */
  init(level: number, cost: number, games: number, onSure: (hides: boolean) => void) {
    this.setUp(level, cost, onSure);
    this.games.string = `${games}局`;
  }
}

export default screen(AllGameTip, (tip, part) => (
  <TipFrame tip={tip} part={part} note="（每局游戏中奖励独立刷新）">
    <Label {...text.heading} string="直接领取" size={30} anchorX={1} x={-84} />
    <Label {...text.gold} ref={part.games} size={34} x={-38} fit={84} />
    <Label {...text.heading} string="游戏对应奖励?" size={30} anchorX={0} x={8} />
  </TipFrame>
));
