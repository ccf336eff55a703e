import { expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, KEY_UP, stage, touches, world } from '#engine';
import { gx, Popup } from '#framework';
import { Angler } from './angler.ts';
import { BadNetwork, DAMAGED_FRAME } from './bad-network.ts';
import { allowError } from './faults.ts';
import { enterRoom } from './room.ts';

const MINUTES = 20;
/** Seconds of play after which a player whose coins haven't changed counts as stuck. */
const TIMEOUT = 60;
/** Seconds without a change after which the player closes all popups, since several may lie on top of each other. */
const PATIENCE = 20;

const isLikely = (chance: number) => world.random() < chance;

/** The buttons that the player presses, each with the chance of a press per second. */
const buttons = { 继续游戏: 0.7, 残忍离开: 0.3, 再试一下: 1, 确认: 1, 领取: 1 };

test.each([
  { who: 'a player who soon runs out of coins', coins: 300, cannonLevel: 10, rooms: [1] },
  { who: 'a rich player who goes from room to room', coins: 3e6, cannonLevel: 1e4, rooms: [1, 2, 3, 5, 8] },
])('$who fishes for twenty minutes over a bad network', { timeout: 120_000 }, async (who) => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  const server = new BadNetwork();
  server.game.rooms.robotsPerTable = 3;
  const { game, player } = await enterRoom(server, 1, (player) =>
    player.change({ coin: who.coins - player.coins }, { cannonLevel: who.cannonLevel }),
  );
  allowError(DAMAGED_FRAME);
  server.sparesNewConnections = true;
  const others = [new Angler(server).enter(1), new Angler(server).enter(1)];
  await game.step(1);
  server.sparesNewConnections = false;
  server.isBad = true;

  /** A second of play: the player answers any dialog and shoots at the most valuable fish. */
  async function play() {
    const texts = Popup.getScript().requests.size ? game.texts() : [];
    const button = Object.entries(buttons).find(([text, chance]) => texts.includes(text) && isLikely(chance));
    const { own } = gx.CannonManager ?? {};
    if (button) game.tap(button[0]);
    else if (texts.length && isLikely(0.1)) bus.emits(KEY_UP, 'Escape');
    else if (stage.scene!.name === 'HomeScene')
      gx.SceneManager.enterGameRoom(who.rooms[Math.floor(who.rooms.length * world.random())]!);
    // A higher cannon level would soon bankrupt a poor player.
    else if (own?.assets.btnAdd.node.isRunning && player.coins > 1e6 && isLikely(0.03))
      game.tap(own.assets[isLikely(0.5) ? 'btnAdd' : 'btnSub'].node);
    const fish = gx.FishManager?.getMaxValueFish();
    touches.start(1, fish?.position ?? { x: 0, y: 100 });
    if (fish?.data) for (const other of others) other.shoot(fish.data, fish);
    await game.step(1);
    touches.cancel(1);
  }

  let [coins, changed, cleared] = [player.coins, stage.time, stage.time];
  for (const end = stage.time + MINUTES * 60; stage.time < end; ) {
    await play();
    if (player.coins !== coins) [coins, changed] = [player.coins, stage.time];
    if (stage.time - Math.max(changed, cleared) > PATIENCE) {
      await game.closePopups();
      cleared = stage.time;
    }
    if (stage.time - changed > TIMEOUT) throw new Error(`Stuck at ${game.texts().join(' | ')}`);
    if (isLikely(1 / 60)) server.cut();
    if (isLikely(1 / 120)) {
      bus.emits(GAME_HIDE);
      game.world.advance(isLikely(0.5) ? 3000 : 60_000);
      bus.emits(GAME_SHOW);
    }
  }

  server.isBad = false;
  /** Each seated player's coins, as the room shows them and as the server has them. */
  const totals = () =>
    (gx.CannonManager?.batterys ?? []).flatMap(({ data, coins }) =>
      data && data.id > 0 ? [[coins, server.game.players.byId(data.id)!.coins]] : [],
    );
  const areRight = () => totals().every(([shown, real]) => shown === real);
  // The response to a hit carries the coin total, unless the fish has just left.
  for (let tries = 0; tries < 20 && (tries < 10 || !areRight()); tries++) {
    await play();
    await game.step(3);
  }
  expect(areRight(), totals().join(' | ')).toBe(true);
  expect(gx.account.coins).toBe(player.coins);
});
