/*
 * Names the payloads of the result and task messages, and tests for a daily room and for a real
 * task.
 */
import { gx, type ResultOf } from '#framework';
import type { FightResultMsg, FightTaskInfoMsg } from '#src/room/messages/index.ts';

export type FightResult = ResultOf<typeof FightResultMsg>;
export type FightTask = ResultOf<typeof FightTaskInfoMsg>;

export const isDailyRoom = () => gx.SceneManager.roomData.type === 'daily';

export const holdsTask = ({ hasTask, timeFinish }: FightTask) => hasTask !== 0 && timeFinish > 0;
