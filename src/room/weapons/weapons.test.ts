/*
 * Plays the weapons in a client room against a server that the test builds, and checks both what
 * the client sends and what the seat looks like afterwards. `meet` and `arm` bring a fish into
 * view and have it drop its weapon, `tap` aims and fires, and `seatState` takes a snapshot to
 * compare before and after. The tests step the game's time themselves instead of waiting for it.
 * `expectInSync` closes most of them, to compare the client with the server.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { bus, GAME_HIDE, GAME_SHOW, type Point, stage, touches } from '#engine';
import { gx } from '#framework';
import { propIds } from '#server/kit/player.ts';
import { makeVeteran } from '#server/kit/veteran.ts';
import { award } from '#server/room/prizes.ts';
import type { Seat } from '#server/room/seat.ts';
import { Angler } from '../../../test/angler.ts';
import { enterRoom, RoomServer } from '../../../test/room.ts';
import { expectInSync } from '../../../test/session.ts';
import type { Fish } from '../fish/fish.ts';
import type { FishKind } from '../fish/kinds.ts';
import {
  BombBulletHitFishMsg,
  BombCannonFireMsg,
  CannonFireMsg,
  DrillBulletHitFishMsg,
  DrillCannonFireMsg,
  WarheadUseMsg,
} from '../messages/index.ts';
import { CannonWarhead } from './warhead/cannon-warhead.ts';

let room: Awaited<ReturnType<typeof enterRoom>>;
let seat: Seat;
/**
 * Lists the fields of every message of one type that the client has sent in this test, oldest
 * first.
 */
let sent: (message: object) => unknown[];

/**
 * Looked up on each use, so that it follows the current scene.
 */
const own = () => gx.scene.CannonManager.own!;

beforeEach(async () => {
  room = await enterRoom(new RoomServer(), 2, makeVeteran);
  seat = room.server.game.rooms.seatOf(room.player)!;
  // The spy still calls the real `send`, so the server receives everything that is recorded here.
  const send = vi.spyOn(gx.scene.WSLinkManager, 'send');
  sent = (message) => send.mock.calls.filter(([type]) => type === message).map(([, fields]) => fields);
});

/** Summons a fish and waits until it is well inside the screen. */
async function meet(kind: FishKind): Promise<Fish> {
  seat.table.sea.call(kind);
  const isInside = ({ position: { x, y } }: Fish) => Math.abs(x) < 560 && Math.abs(y) < 300;
  // `find` gives undefined until a fish qualifies, which keeps `until` stepping.
  return room.game.until(() => gx.scene.FishManager.getFishByName(kind).find(isInside));
}

/** Lets a seat catch the fish that drops a weapon, and waits until the weapon is armed. */
async function arm(weapon: 'drill' | 'bomb', holder = seat, meanwhile = () => {}) {
  const fish = await meet(weapon === 'drill' ? 'fish_jiguangyu' : 'fish_bomb');
  award(holder, seat.table.sea.find(fish.data!.id, fish.order)!, 1000);
  // The hit's response would carry the new totals.
  holder.report(holder.player.change({ coin: 1, jewel: 1 }));
  // About three seconds in small steps, so that `meanwhile` can act throughout the delivery, for
  // example as a player who goes on shooting.
  for (let time = 0; time < 3; time += 0.2) {
    meanwhile();
    await room.game.step(0.2);
  }
}

/**
 * Calls the seat's handlers directly. Tests about interrupted touches go through `touches`
 * instead.
 */
function tap(point: Point) {
  own().onTouchStart(point);
  own().onTouchEnd(point);
}

/** What a weapon changes on the player's seat. */
const seatState = () => ({
  weapon: own().cannonDrill,
  touchers: own().toucher.length,
  hasMenu: own().cannonMenuState,
  hasLevelButtons: own().assets.btnAdd.node.active,
  skin: own().cannon.getSkin().cannon,
  barrel: [own().cannon.node.active, own().cannon.node.scale],
  leftovers: ['sight', 'CannonDrillTips', 'CannonBombTips', 'CannonDrillCoin', 'CannonDrillButtet'].filter(
    (name) => room.game.find(name),
  ),
});

describe('a drill', () => {
  test('is fired once, bounces inside the screen, and pays what the server reports', async () => {
    const before = seatState();
    await arm('drill');
    expect(seatState()).toMatchObject({
      touchers: 1,
      hasMenu: false,
      hasLevelButtons: false,
      skin: 'cannon-4001',
    });
    expect(room.game.texts('CannonDrillTips').join()).toContain('长按移动变换发射角度');
    const { x, y } = own().getCannonPosition();
    // The countdown would now run out a second later. Together with the second tap below, this
    // gives the weapon two more chances to fire, and neither may send another message.
    own().cannonDrill!.keepTime = 1;
    // An equal distance right and up from the cannon aims at 45 degrees, the rotation expected in
    // the message.
    tap({ x: x + 100, y: y + 100 });
    tap({ x: 0, y: 0 });
    // Kept because its worth is compared after the flight.
    const weapon = seat.weapon!;
    const drill = await room.game.until(() => room.game.find('CannonDrillButtet'));
    const jackpot = vi.spyOn(gx.scene.AwardManager.wheelsLayer, 'playAwardJiGuangWheel');
    const begun = stage.time;
    let farthest = 0;
    await room.game.until(() => {
      // Sampled on every step, since the drill has to be caught at its turning point.
      farthest = Math.max(farthest, Math.abs(drill.x));
      return !drill.isValid;
    });
    // The drill turns back 20 beyond the edge of the screen, and exactly there.
    expect(farthest).toBe(stage.screenBoundingBox.width / 2 + 20);
    // With 0 digits, `toBeCloseTo` accepts less than half a second either way.
    expect(stage.time - begun).toBeCloseTo(10, 0);
    // The empty second list shows that the extra tap fired no ordinary bullet either.
    expect([sent(DrillCannonFireMsg), sent(CannonFireMsg)]).toEqual([[{ rotation: 45 }], []]);
    expect(jackpot.mock.calls).toMatchObject([[{ gainCoins: weapon.worth }]]);
    await room.game.step(6);
    expect(seatState()).toEqual(before);
    expectInSync(room);

    await arm('drill');
    // The first drill has set the `DirllGuide` preference, so the second one shows the short hint.
    expect(room.game.texts('CannonDrillTips').join()).not.toContain('长按');
  });

  test('does not bring level buttons into a daily match', async () => {
    gx.SceneManager.roomData.type = 'daily';
    await arm('drill');
    // Destroying the weapon releases the trigger, which asks for the level buttons again. In this
    // kind of room they must stay hidden all the same.
    own().cannonDrill!.destroy();
    expect(seatState()).toMatchObject({ touchers: 0, hasLevelButtons: false });
  });

  test('is not fired by a player who goes on shooting, until they have paused', async () => {
    // One tap every 0.2 seconds, both during the delivery and after it, leaves no pause long
    // enough to count as a new touch.
    const shoot = () => room.game.tap({ x: 0, y: 0 });
    await arm('drill', seat, shoot);
    for (let taps = 0; taps < 10; taps++) {
      shoot();
      await room.game.step(0.2);
    }
    // The one toucher is the weapon, which is still waiting for its shot.
    expect([own().toucher.length, sent(DrillCannonFireMsg)]).toEqual([1, []]);
    // With the last 0.2 of the loop, this makes 0.8 seconds without a touch, after which the next
    // one counts as new.
    await room.game.step(0.6);
    shoot();
    expect(sent(DrillCannonFireMsg)).toHaveLength(1);
  });

  test('is not fired by a touch that is interrupted, but by the next one, also if that ends above the window', async () => {
    const fired = () => sent(DrillCannonFireMsg).length;
    await arm('drill');
    touches.start(1, { x: 0, y: 0 });
    // A cancelled touch must not arrive as an ordinary end, because that would fire the weapon.
    touches.cancelAll();
    await room.game.step(0.1);
    expect([fired(), own().toucher.length]).toEqual([0, 1]);
    touches.start(1, { x: 0, y: 0 });
    // The touch ends outside the window, where losing its end would leave the weapon unfired.
    touches.end(1, { x: 0, y: 500 });
    expect(fired()).toBe(1);
  });

  test('reports a fish again only after it has left it, also beside others of its group', async () => {
    await arm('drill');
    let isInside = true;
    const member = (order: number, checkHit: () => boolean) =>
      ({ data: { id: -1 }, order, checkHit, position: { x: 0, y: 0 }, showHit() {} }) as unknown as Fish;
    // Both members share the id -1 and differ only in their order. The first is never hit, and its
    // miss must not count as the second one having been left.
    const group = [member(1, () => false), member(0, () => isInside)];
    // `some` ends the walk as soon as the visitor returns true.
    vi.spyOn(gx.scene.FishManager, 'forViewFish').mockImplementation((visit) => void group.some(visit));
    tap({ x: 600, y: -200 });
    // Inside, outside and inside again makes two reports: one for each entry, however many frames
    // each stay lasts.
    for (const state of [true, false, true]) {
      isInside = state;
      await room.game.step(0.25);
    }
    expect(sent(DrillBulletHitFishMsg)).toEqual(Array(2).fill({ fishId: -1, fishOrder: 0 }));
  });
});

describe('a bomb', () => {
  test('is thrown straight ahead when its time has run out in the background, and reports the fish in range', async () => {
    const before = seatState();
    await arm('bomb');
    const bigWin = vi.spyOn(gx.scene.AwardManager, 'playBigWinPop');
    const weapon = seat.weapon!;
    // The server's clock runs for 20 seconds while the client is hidden, so the countdown is over
    // when the client returns.
    bus.emits(GAME_HIDE);
    room.game.world.advance(20_000);
    bus.emits(GAME_SHOW);
    await room.game.step();
    // Nobody has aimed, so the bomb goes straight up from the cannon to the middle of the screen's
    // height.
    const target = { x: own().getCannonPosition().x, y: 0 };
    expect(sent(BombCannonFireMsg)).toEqual([target]);

    const [report] = await room.game.until(
      () => (sent(BombBulletHitFishMsg).length > 0 && sent(BombBulletHitFishMsg)) || undefined,
    );
    // Collected right after the report, before another step moves the fish. The ids must agree in
    // number and order.
    const inRange: object[] = [];
    gx.scene.FishManager.forViewFish(({ position: { x, y }, data, order }) => {
      if (Math.hypot(x - target.x, y) < 360) inRange.push({ fishId: data!.id, fishOrder: order });
    });
    expect(report).toMatchObject({ fishIds: inRange });
    await room.game.step(2);
    // Wins of other seats pass through the same method and are left out.
    expect(bigWin.mock.calls.filter(([{ battery }]) => battery.isOwn)).toMatchObject([
      [{ gainCoins: weapon.worth }],
    ]);
    expect(seatState()).toEqual(before);
    expectInSync(room);
  });

  test('of a top seat lands mirrored, and reports nothing from this client', async () => {
    const others = [1, 2].map(() => new Angler(room.server));
    for (const { player } of others) makeVeteran(player);
    for (const other of others) other.enter(2, { cannonLevel: 100 });
    await room.game.step(2);
    const placeOf = ({ player }: Angler) => room.server.game.rooms.seatOf(player)!;
    // A battery with a rotation other than 0 sits at the top, and one of the two newcomers has to
    // be there.
    const thrower = others.find((other) => gx.scene.CannonManager.batterys![placeOf(other).place]!.rotation)!;
    await arm('bomb', placeOf(thrower));
    thrower.send(BombCannonFireMsg, { x: 200, y: 90 });
    const blast = await room.game.until(() => room.game.find('AnimBombBulletBoom'));
    // The thrower sees the room turned by half a circle, so their (200, 90) is (-200, -90) here.
    expect(blast.position).toEqual({ x: -200, y: -90 });

    // The thrower never reports, so no result comes.
    const battery = gx.scene.CannonManager.batterys![placeOf(thrower).place]!;
    // Longer than the 12 seconds of `MESSAGE_TIMEOUT`, so the weapon gives up on the result and
    // the seat gets its cannon back.
    await room.game.step(13);
    expect([sent(BombBulletHitFishMsg), battery.cannonDrill, battery.cannon.node.active]).toEqual([
      [],
      undefined,
      true,
    ]);
  });
});

describe.each(['drill', 'bomb'] as const)('a fired %s', (type) => {
  // Lets time pass on the server alone, as the client runs no steps in between. `advance` takes
  // milliseconds.
  const away = (seconds: number) => {
    bus.emits(GAME_HIDE);
    room.game.world.advance(seconds * 1000);
    bus.emits(GAME_SHOW);
  };

  test.each([
    ['the link is cut', () => room.server.cut()],
    ['the app is hidden', () => away(20)],
    ['the player leaves the room', () => gx.SceneManager.loadScene('HomeScene')],
  ])('pays its whole worth when %s', async (_, interrupt) => {
    await arm(type);
    const { coins } = seat;
    // Read before the shot, since the weapon may be gone from the seat by the time of the
    // comparison.
    const { worth } = seat.weapon!;
    tap({ x: 0, y: 0 });
    await room.game.step(0.5);
    interrupt();
    // Leaves time for the flight to run out and for the client to catch up.
    await room.game.step(20);
    expect(seat.coins).toBe(coins + worth);
    expectInSync(room);
  });
});

test('a drill that drops while the connection is lost is there when it is back', async () => {
  const fish = await meet('fish_jiguangyu');
  room.server.cut();
  award(seat, seat.table.sea.find(fish.data!.id, fish.order)!, 1000);
  // The client can learn of the drill only once it is connected again, so its countdown has to be
  // taken from the server.
  await room.game.until(() => own().cannonDrill);
  expect(own().cannonDrill!.keepTime).toBe(seat.weapon!.countdown);
  tap({ x: 0, y: 0 });
  await room.game.until(() => !own().cannonDrill);
  await room.game.step(5);
  expectInSync(room);
});

test.each(['drill', 'bomb'] as const)(
  'a player who leaves when the connection is lost still sees what their %s has won',
  async (weapon) => {
    await arm(weapon);
    const { coins } = room.player;
    room.server.cut();
    gx.SceneManager.loadScene('HomeScene');
    // The server pays only when the weapon's time is up. The client, which has left the room by
    // then, has to go on refreshing the account to see it.
    await room.game.until(() => room.player.coins > coins);
    await room.game.step(12);
    expectInSync(room);
  },
);

test.each<[ending: string, end: () => Promise<unknown>]>([
  [
    'a timeout',
    async () => {
      // From here on nothing reaches the server, so the shot that the countdown fires is lost and
      // the server reports a timeout.
      vi.mocked(gx.scene.WSLinkManager.send).mockImplementation(() => {});
      await room.game.see('道具已超时！');
      await room.game.step(1);
      expectInSync(room);
    },
  ],
  [
    'lost messages',
    async () => {
      // Ends the weapon on the server only. The client hears nothing and has to give up by itself,
      // after its countdown and `MESSAGE_TIMEOUT`.
      seat.weapon!.end();
      await room.game.step(33);
    },
  ],
])('after %s the seat is as it was before the weapon', async (_, end) => {
  const before = seatState();
  await arm('drill');
  await end();
  expect(seatState()).toEqual(before);
});

describe('a warhead', () => {
  async function aim() {
    const fish = await meet('fish_jinshayu');
    own().node.addComponent(CannonWarhead).init(propIds.warhead1);
    await room.game.step(0.1);
    // A touch at x 0 finds no fish, and one at any other x finds the summoned fish, wherever it
    // has swum.
    vi.spyOn(gx.scene.FishManager, 'getTouchFish').mockImplementation(({ x }) => (x ? fish : undefined));
    return { fish, present: vi.spyOn(gx.scene.AwardManager, 'onBulletHitFish') };
  }

  test('marks the award fish, ignores other touches, and catches the one touched', async () => {
    const { fish, present } = await aim();
    const marks = room.game.find('FishMarks')!.children.filter(({ name }) => name === 'FishMark');
    expect(marks.map(({ position }) => position)).toContainEqual(fish.position);
    // Every visible award fish has exactly one mark, although the marking runs again in each
    // frame.
    expect(marks).toHaveLength(gx.scene.FishManager.getTypeFishes('AWARD').length);
    tap({ x: 0, y: 0 });
    // The missed touch is still consumed, so it fires no ordinary bullet.
    expect([sent(WarheadUseMsg), sent(CannonFireMsg)]).toEqual([[], []]);

    tap({ x: 1, y: 0 });
    // A hit ends the aiming at once, without waiting for the server's answer.
    expect([own().toucher, room.game.find('FishMarks'), room.game.find('CannonStatusWarhead')]).toEqual([
      [],
      undefined,
      undefined,
    ]);
    await room.game.step(2);
    expect(present.mock.calls.filter(([hit]) => hit.propId)).toMatchObject([[{ gainCoins: 100_000 }]]);
    expectInSync(room);
  });

  test('does not affect a pooled fish that was reused after a resume', async () => {
    const { fish, present } = await aim();
    tap({ x: 1, y: 0 });
    await room.game.until(() => fish.caught);
    // Returns the caught fish to the pool while its prize is still to be shown. The late result
    // must then leave the reused object alone, yet the coins must still agree.
    gx.scene.FishManager.fishLayer.clearFishes();
    await room.game.step(2);
    expect(present.mock.calls.filter(([hit]) => hit.propId)).toEqual([]);
    expectInSync(room);
  });
});
