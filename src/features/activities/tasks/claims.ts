import { gx, Toast } from '#framework';
import { PHONE_CREDIT, type Task } from '#platform';
import { awardRow } from '#src/platform/popups/awards.ts';
import { type ItemCount, isInYuan, itemAmount, OTHER_SHOPPING_CARD, propIds } from '#ui';

/** Values of `taskStatus`; lower ones mean unfinished. */
export const CLAIMABLE = 2;
export const CLAIMED = 3;

/** Codes of refused claims. */
export const ALREADY_CLAIMED = 27;
export const UNKNOWN_TASK = 28;

const REFUSALS: Partial<Record<number, string>> = {
  26: '尚未满足领取条件',
  [ALREADY_CLAIMED]: '奖励已经领取',
  [UNKNOWN_TASK]: '当前任务不存在',
  29: '当前活跃值不足',
  30: '奖励发放失败，稍后再试，或联系客服',
};

export function showRefusal(code = 0) {
  const refusal = REFUSALS[code];
  if (refusal) Toast(refusal).show();
}

/** A task's awards as they are shown: both kinds of shopping card look alike. */
export const awardsOf = ({ propInfos = [] }: Task): ItemCount[] =>
  propInfos.map(({ propId, propNum }) => ({
    propId: propId === OTHER_SHOPPING_CARD ? propIds.cardJD : propId,
    propNum,
  }));

/** How many of these items a task pays, as the server counts them. */
export const countIn = (task: Task, ...ids: number[]) =>
  awardsOf(task).reduce((sum, { propId, propNum }) => sum + (ids.includes(propId) ? propNum : 0), 0);

/** Phone credit, as players see it. */
export const yuanOf = (propNum: number) => itemAmount({ propId: PHONE_CREDIT, propNum });

export const yuanIn = (task: Task) => yuanOf(countIn(task, PHONE_CREDIT));

/** Shows what the tasks have paid, with one row for each item. */
export function showTaskAwards(tasks: Task[]) {
  const totals = new Map<number, number>();
  for (const { propId, propNum } of tasks.flatMap(awardsOf))
    totals.set(propId, (totals.get(propId) ?? 0) + propNum);
  const rows = [...totals].map(([propId, count]) => {
    const row = awardRow(propId, count);
    return isInYuan(propId) ? { propId, propNumAdd: `${row.propNumAdd}元` } : row;
  });
  if (rows.length) gx.PopupManager.showAwardTips(rows);
}
