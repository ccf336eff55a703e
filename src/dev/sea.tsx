/*
 * Runs the real fish manager without a server by handing it the messages that a server would send.
 * Loading fills in the fish values, enters a room full of fish and then adds one fish every
 * second, while taps hit the fish beneath them. The buttons send a shoal, freeze the sea or shake
 * it.
 */
import { Component, Layout, TOUCH_START, world } from '#engine';
import { gx, ROOM } from '#framework';
import { fishValues } from '#server/tables/fish.ts';
import { spawnCode } from '#server/tables/spawns.ts';
import { FishManager } from '#src/room/fish/fish-manager.ts';
import { FishInfo, type FishName, FishPath } from '#src/room/fish/tables.ts';
import { PushButton, SeaBackdrop } from '#ui';

const names = Object.keys(fishValues) as FishName[];
const shoals = names.filter((name) => name.startsWith('fish_shoal_'));
/**
 * Without the last underscore, this prefix also drops names that the shoals don't include.
 */
const others = names.filter((name) => !name.startsWith('fish_shoal'));

/**
 * Shared by both lists and never reset, so ids stay unique. If it is 7, a list of 5 names gives
 * its third name, with id 8.
 */
let count = 0;
const next = (from: FishName[], time: number) => {
  const name = from[count++ % from.length]!;
  const path = Math.floor(world.random() * FishPath[name]!.length);
  return { type: spawnCode(name), id: count, name, time, path, dead: [] };
};

function send(from: FishName[]) {
  const { timestamp } = gx.scene.FishManager.fishLayer;
  gx.scene.FishManager.onRefreshFishMsg({ timestamp, fishes: [next(from, timestamp)] });
}

/** Simulates the server and the cannons: spawns fish of all kinds, and hits those that are tapped. */
export class Sea extends Component {
  override onLoad() {
    const { node } = this;
    for (const name of names) FishInfo[name]!.value = fishValues[name];
    gx.FishManager = node.addComponent(FishManager);
    // The times run from 100 back to 86 and repeat, so the first fish are spread along their paths
    // instead of all starting together.
    gx.FishManager.onEnterRoomMsg({
      code: 0,
      playerId: 1,
      roomId: ROOM.first,
      roomPlayers: [],
      timestamp: 100,
      freezeTime: 0,
      fishes: others.map((_, i) => next(others, 100 - (i % 15))),
    });
    this.every(1, () => send(others));
    this.listen(node, TOUCH_START, ({ detail }) => {
      const fish = gx.scene.FishManager.getTouchFish(node.fromWorld(detail.point));
      fish?.showHit();
      // About three taps in ten also kill the fish.
      if (world.random() < 0.3) fish?.showDie();
    });
  }
}

const actions = {
  鱼潮: () => send(shoals),
  冰冻: () => gx.scene.FishManager.playFreeze(8),
  震动: () => gx.scene.FishManager.playShake(),
};

/** The fish of all rooms, swimming. */
export const sea = () => (
  <node fill>
    <SeaBackdrop />
    <Sea fill />
    <Layout type="row" gapX={16} width={460} height={80} y={-310}>
      {Object.entries(actions).map(([name, click]) => (
        <PushButton name={name} text={name} look="plain" width={140} height={64} click={click} />
      ))}
    </Layout>
  </node>
);
