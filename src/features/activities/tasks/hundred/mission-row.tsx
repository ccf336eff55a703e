/*
 * Turns the server's task list into sorted missions and draws one as a row. `missionsOf` settles
 * each task's state once, and the row takes its picture, caption and button from that state.
 */
import { Label } from '#engine';
import { AwardRow, formatAmount, Meter, Panel, PushButton, text } from '#ui';
import type { BountyInfo, BountyTask } from '../endpoints.ts';

export const MISSION_ROW = { width: 740, height: 92 };

/** Rows are sorted by their state's weight times their order number. */
const STATES = {
  claimable: { weight: 1, caption: '领 取' },
  pending: { weight: 100, caption: '待完成' },
  claimed: { weight: 10_000, caption: '已完成' },
};

export interface Mission {
  task: BountyTask;
  state: keyof typeof STATES;
  flow: number;
  needed: number;
}

export const shortAmount = (amount: number) => formatAmount(amount, 'wWholeAbove');

/** The tasks with the player's state, in the order in which they are listed. */
export function missionsOf({ bountyTask, flow, userBountyTaskInfo }: BountyInfo): Mission[] {
  // Ids are compared whole and as text, so "12" doesn't mark task 1 as claimed. Without claims the
  // list is [''], which matches no id.
  const claimed = String(userBountyTaskInfo?.drawBountyTaskId ?? '').split(',');
  // Claimable rows come first, then pending, then claimed: `seq` 5 claimable gives 5, `seq` 1
  // pending 100, `seq` 1 claimed 10,000. The groups stay apart while `seq` runs from 1 to 99.
  const placeOf = ({ task, state }: Mission) => task.seq * STATES[state].weight;
  return bountyTask
    .map((task): Mission => {
      const needed = Number(task.bountyCondition.flow);
      // Claimed is tested first, since a claimed task's turnover normally still meets its
      // condition.
      const state = claimed.includes(String(task.id)) ? 'claimed' : flow >= needed ? 'claimable' : 'pending';
      return { task, state, flow, needed };
    })
    .sort((a, b) => placeOf(a) - placeOf(b));
}

/**
 * The bar is capped at full, while its text shows the real turnover: 1500 of 1000 fills it
 * exactly. Only a claimable row can be pressed.
 */
export const MissionRow = ({ task, state, flow, needed, onClaim }: Mission & { onClaim: () => void }) => (
  <Panel picture={state === 'claimed' ? 'task-row-done' : 'task-row-gold'} {...MISSION_ROW}>
    <Label
      {...text.paper}
      string={task.bountyTaskDescr}
      color={0x8a2a10}
      anchorX={0}
      x={-344}
      y={20}
      fit={400}
    />
    <Meter
      look="gold"
      progress={Math.min(1, flow / needed)}
      text={`${shortAmount(flow)}/${shortAmount(needed)}`}
      width={400}
      height={30}
      x={-146}
      y={-16}
    />
    <AwardRow awards={task.bountyTaskAward} size={76} x={128} y={2} />
    <PushButton
      text={STATES[state].caption}
      disabled={state !== 'claimable'}
      width={156}
      height={68}
      x={274}
      click={onClaim}
    />
  </Panel>
);
