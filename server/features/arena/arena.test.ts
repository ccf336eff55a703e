import { expect, test } from 'vitest';
import {
  CannonFireMsg,
  EnterRoomMsg,
  FightResultMsg,
  FightTaskAwardMsg,
  FightTaskInfoMsg,
} from '#src/room/messages/index.ts';
import { Angler } from '../../../test/angler.ts';
import { LocalServer } from '../../../test/local-server.ts';
import { TestWorld } from '../../../test/world.ts';
import { dailyMatch } from '../../tables/arena.ts';
import { entryOf } from './entries.ts';

test('a match room refuses a player who has not signed up, extra bullets and an unearned reward', () => {
  const server = new LocalServer();
  const time = new TestWorld(1, server);
  const angler = new Angler(server).enter(dailyMatch.roomId);
  time.advance(1000);
  expect(angler.hear(EnterRoomMsg)).toMatchObject([{ code: 64 }]);

  const stakes: number[] = [];
  server.game.events.on('shot', ({ stake }) => stakes.push(stake));
  const entry = entryOf(angler.player, dailyMatch, server.now);
  entry.play = { shots: 3, score: 0, levelBonus: 0, repeatRate: 0, lastShotAt: 0 };
  angler.enter(dailyMatch.roomId);
  time.advance(1500);
  angler.send(FightTaskInfoMsg);
  angler.send(FightTaskAwardMsg);
  for (let shot = 0; shot < 5; shot++) angler.send(CannonFireMsg, { rotation: 0 });
  time.advance(8000);
  expect(angler.hear(CannonFireMsg)).toHaveLength(3);
  // They are free, and so count as no coins fired.
  expect(stakes).toEqual([0, 0, 0]);
  expect(angler.hear(FightTaskAwardMsg)).toEqual([]);
  expect(angler.hear(FightResultMsg)).toMatchObject([{ scoreFinal: 0 }]);
});
