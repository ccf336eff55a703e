import { expect, test } from 'vitest';
import { gx } from '#framework';
import type { FishName } from '#src/room/fish/tables.ts';
import { catchFish, summon } from '../../../test/catching.ts';
import { arriveInRoom, expectInSync } from '../../../test/session.ts';

const ASIDE = { x: 100, y: 100 };

test.each<{ prize: string; roomId: number; fish?: FishName }>([
  { prize: 'pot', roomId: 9 },
  { prize: 'turtle', roomId: 7, fish: 'fish_guichengxiang' },
  { prize: 'mermaid', roomId: 5, fish: 'fish_meirenyu' },
])(
  'shots during the show of a $prize cost nothing, and the totals agree afterwards',
  async ({ roomId, fish }) => {
    const session = await arriveInRoom(roomId, { as: 'veteran' });
    const { game, server, player } = session;
    const own = gx.CannonManager!.own!;
    let shots = 0;
    server.game.events.on('shot', () => shots++);
    own.onTouchStart(ASIDE);
    await game.step(1);
    if (fish) await catchFish(session, await summon(session, fish));
    await game.until(() => own.fakeShooting);
    // Some shots are on their way to the server when the show begins.
    await game.step(0.2);
    const shotsBefore = shots;
    await game.until(() => !own.fakeShooting);
    expect(shots).toBe(shotsBefore);
    await game.step(1);
    expect(shots).toBeGreaterThan(shotsBefore);
    own.onTouchEnd(ASIDE);
    await game.until(() => !own.bullets.length);
    await game.step(0.2);
    expect(own.coins).toBe(server.game.rooms.seatOf(player)!.coins);
    expectInSync(session);
  },
);

test('the diamond that a mermaid drops arrives without another hit', async () => {
  const session = await arriveInRoom(5, { as: 'veteran' });
  const { game, account } = session;
  const { jewels } = account;
  await catchFish(session, await summon(session, 'fish_meirenyu'));
  await game.until(() => !gx.CannonManager!.own!.fakeShooting);
  expect(account.jewels).toBe(jewels + 1);
  expectInSync(session);
});
