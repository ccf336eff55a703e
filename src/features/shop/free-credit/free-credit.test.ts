/*
 * Compares the amounts written into the free credit ways with the server's own award tables, so
 * that changing one without the other fails.
 */
import { expect, test } from 'vitest';
import type { Items } from '#server/kit/player.ts';
import { pokerRankings } from '#server/tables/poker.ts';
import { newStarDays } from '#server/tables/sign-in.ts';
import { tasks } from '#server/tables/tasks.ts';
import { arriveInLobby } from '../../../../test/session.ts';
import { freeCreditWays } from './ways.ts';

/**
 * Ten cardHF make one yuan; awards without any count as zero.
 */
const yuanIn = (awards: Items[]) => awards.reduce((sum, { cardHF = 0 }) => sum + cardHF, 0) / 10;

test('each way promises the phone credit that the server pays for it', async () => {
  const { account } = await arriveInLobby();
  // Puts the new star plan in the list instead of plain sign-in, which promises no amount.
  account.isNewSevenSign = 1;
  const newbieTasks = Object.values(tasks).filter(({ type }) => type === tasks[201]!.type);
  expect(freeCreditWays().flatMap(({ value }) => (value ? Number(value) : []))).toEqual([
    yuanIn(newbieTasks.map(({ awards }) => awards)),
    yuanIn(Object.values(newStarDays)),
    yuanIn([pokerRankings.lucky.prizes[0]!.items]),
  ]);
});
