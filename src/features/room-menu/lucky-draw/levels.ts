import type { Node } from '#engine';
import { gx } from '#framework';
import type { DrawCondition, DrawLevel } from './endpoints.ts';

export const meets = (condition: DrawCondition, level: DrawCondition) =>
  condition.kill >= level.kill && condition.score >= level.score;

/** The index of the level that the player works towards, and of the one that they would draw. */
export function findLevels(levels: DrawLevel[], condition: DrawCondition) {
  const unmet = levels.findIndex((level) => !meets(condition, level));
  if (unmet < 0) return { current: levels.length - 1, drawn: levels.length - 1 };
  return { current: unmet, drawn: Math.max(0, unmet - 1) };
}

const TAP_STATE = 'FREE_DRAW_TAP_STATE';

/** Points at a button of the player's first draw: step 1 in the levels popup, step 2 among the cards. */
export function hintOnce(step: 1 | 2, button: Node): Node | undefined {
  const game = gx.GameManager;
  if (Number(game.getItem(TAP_STATE)) >= step) return undefined;
  game.setItem(TAP_STATE, String(step));
  return gx.ControlManager?.menuLayer?.guide?.showTap(0, 0, button);
}
