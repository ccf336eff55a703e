/*
 * Checks that a prize looks the same when messages sent at one moment arrive in the opposite
 * order. Each fish is caught twice, on a plain LocalServer and on a ReversingServer, and `watch`
 * gathers the names of the scripts that appear. The two lists must match.
 */
import { expect, test } from 'vitest';
import { type Node, type Socket, world } from '#engine';
import { gx, Popup } from '#framework';
import { messageIdOf } from '#src/framework/wire/frame.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import { catchFish, summon } from './catching.ts';
import { LocalServer } from './local-server.ts';
import { arriveInRoom, type Session } from './session.ts';

/** Sends the different messages of one moment in the reverse order. */
class ReversingServer extends LocalServer {
  override accept(url: string, client: Socket) {
    const { send } = client;
    const moment = new Map<number | undefined, ArrayBuffer[]>();
    client.send = (frame) => {
      // The first frame of a moment schedules the delivery, and later ones join the map until it
      // runs.
      if (!moment.size)
        world.after(0, () => {
          // Groups are reversed, but frames with the same id keep their order: A1, B1, A2 are
          // delivered as B1, A1, A2.
          const frames = [...moment.values()].reverse().flat();
          moment.clear();
          for (const each of frames) send.call(client, each);
        });
      const id = messageIdOf(frame);
      // The copy keeps the queued bytes intact if the sender reuses its buffer before delivery.
      moment.set(id, [...(moment.get(id) ?? []), frame.slice(0)]);
    };
    super.accept(url, client);
  }
}

/** What the player sees of a prize: the weapon at their seat, and the shows and popups. */
async function watch({ game }: Session, seconds: number) {
  const seen = new Set<string>();
  const note = (node: Node) => {
    if (node.script) seen.add(node.script.constructor.name);
    node.children.forEach(note);
  };
  // Looks twice a second, so 12 seconds give 24 samples. The set keeps a show that has since
  // closed.
  for (let second = 0; second < seconds; second += 0.5) {
    await game.step(0.5);
    note(gx.scene.AwardManager.node);
    note(Popup.getScript().node);
    const weapon = gx.scene.CannonManager.own!.cannonDrill;
    if (weapon?.keepTime) seen.add(weapon.constructor.name);
  }
  return [...seen].sort();
}

test.each<[FishName, number, string]>([
  ['fish_jiguangyu', 1, 'CannonDrillControl'],
  ['fish_bomb', 2, 'CannonBombControl'],
  ['fish_shaiziyu', 2, 'FishDicePop'],
  ['fish_jinli', 2, 'JinLiDeadEffect'],
  ['fish_meirenyu', 5, 'AnimMermaidsPop'],
  ['fish_randcrystal', 3, 'CannonCrystalCoin'],
  ['fish_guichengxiang', 7, 'AwardTortoisePop'],
])('the prize of %s is the same whichever of its messages is first', async (fish, roomId, show) => {
  const results: string[][] = [];
  for (const server of [new LocalServer(), new ReversingServer()]) {
    const session = await arriveInRoom(roomId, { as: 'veteran', server });
    await catchFish(session, await summon(session, fish));
    results.push(await watch(session, 12));
  }
  // Without this check, two runs that both showed nothing would pass as equal.
  expect(results[0]).toContain(show);
  expect(results[1]).toEqual(results[0]);
});
