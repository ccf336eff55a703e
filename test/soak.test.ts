import { expect, test, vi } from 'vitest';
import { type Socket, stage, world } from '#engine';
import { gx } from '#framework';
import { enterRoom, RoomServer } from './room.ts';

/** Frames come late, twice, cut short or never, and now and then all connections are lost. */
class BadNetwork extends RoomServer {
  isBad = false;

  override accept(url: string, client: Socket) {
    const { send } = client;
    const deliver = (frame: ArrayBuffer) => send.call(client, frame);
    client.send = (frame) => {
      const chance = this.isBad ? world.random() : 1;
      if (chance < 0.01) world.after(3000 * world.random(), () => deliver(frame));
      else if (chance < 0.02) deliver(frame.slice(0, frame.byteLength * world.random()));
      else if (chance > 0.03) deliver(frame);
      if (chance > 0.03 && chance < 0.04) deliver(frame);
    };
    super.accept(url, client);
  }
}

const MINUTES = 20;

test('a player fishes for twenty minutes over a bad network', { timeout: 120_000 }, async () => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  const server = new BadNetwork();
  const { game, player, account } = await enterRoom(server);
  const answers = ['再试一下', '确认'];
  const fish = async (seconds: number) => {
    for (let time = 0; time < seconds; time += 0.25) {
      game.tap({ x: 900 * (world.random() - 0.5), y: 500 * (world.random() - 0.4) });
      await game.step(0.25);
      const texts = game.texts();
      const answer = answers.find((text) => texts.includes(text));
      if (answer) game.tap(answer);
    }
  };
  server.isBad = true;
  for (let minute = 0; minute < MINUTES; minute++) {
    await fish(60);
    if (minute % 2) server.cut();
  }
  server.isBad = false;
  await game.until(() => stage.scene!.name === 'GameScene' && gx.WSLinkManager?.connected);
  await fish(20);
  await game.step(5);
  expect(gx.CannonManager!.own!.coins).toBe(player.coins);
  expect(account.coins).toBe(player.coins);
});
