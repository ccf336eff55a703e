/*
 * Tests the special fish in a running client with a test server. Most tests put a fish straight
 * into the client's room with meet and then fake the server's catch message with deliverCatch,
 * which gives exact control over age and prize. The last test goes through the server instead,
 * with summon and catchFish. Time moves only through game.step and game.until, so the order of
 * steps decides which timers have fired.
 */
import { expect, test, vi } from 'vitest';
import { stage, world } from '#engine';
import { gx, type ResultOf } from '#framework';
import { CAN_CALL_QUEEN, CANNOT_CALL_QUEEN } from '#platform';
import { POKER_ID_GET } from '#src/room/fish/events.ts';
import type { Fish } from '#src/room/fish/fish.ts';
import { BulletHitFishMsg, PirateBoxEventDropMsg } from '#src/room/messages/index.ts';
import type { HitResult } from '#src/room/seats/hit-result.ts';
import { catchFish, summon } from '../../../../test/catching.ts';
import { spawn } from '../../../../test/fish-field.ts';
import { arriveInRoom, expectInSync, type Session } from '../../../../test/session.ts';
import type { AnimPhoneBillAward } from './AnimPhoneBillAward.tsx';

/**
 * Starts high to keep clear of the ids that the server gives out.
 */
let lastId = 1_000_000;

/** Puts a fish of the given age into the client's room, without the server. */
function meet({ game }: Session, name: string, age = 0, more = {}) {
  // The birth time is the layer's clock minus the age, so an age of 30 gives a fish that has
  // already lived 30 s.
  const manager = gx.scene.FishManager;
  const id = ++lastId;
  manager.fishLayer.bornFish(spawn(id, name, { time: manager.fishLayer.timestamp - age, ...more }));
  return game.until(() => manager.getFishById(id));
}

/**
 * Finds the player's own seat or a neighbour's, and sends a catch from there. The seat's present
 * coins and jewels are repeated, so the balances stay as they are unless fields override them.
 */
function deliverCatch(fish: Fish, isOwn: boolean, fields: Partial<HitResult> = {}) {
  const { data, coins, jewels } = gx.scene.CannonManager.batterys!.find(
    (it) => it.data && it.isOwn === isOwn,
  )!;
  const target = { fishId: fish.data!.id, fishOrder: 0, place: data!.place };
  const hit = { ...target, level: 100, gainCoins: 0, isCaught: 1, coins, jewels, props: [], ...fields };
  gx.scene.WSLinkManager.deliver(BulletHitFishMsg, hit as ResultOf<typeof BulletHitFishMsg>);
}

/**
 * Seats a second player, whose catches the client must treat as foreign. The step lets the client
 * learn of the new seat.
 */
async function arriveWithNeighbour(roomId: number) {
  const session = await arriveInRoom(roomId, { as: 'veteran' });
  const { table } = session.server.game.rooms.seatOf(session.player)!;
  table.join(session.server.game.players.add(), 100);
  await session.game.step(1);
  return session;
}

// The last column is the lifetime minus the age: 300 - 30 = 270 for fish_nezha. The clock is read
// 0.3 s later and drops the fraction, so 269.7 shows as 04:29. The box gets 43 rather than 30
// because its waiting time is taken off its age.
test.each([
  ['fish_baoxiang', -120, '42', 43],
  ['fish_guichengxiang', 0, '00:34', 35],
  ['fish_meirenyu', 0, undefined, 150],
  ['fish_nezha', 0, '04:29', 270],
])('%s, met 30 s late, stands at y = %i, shows %s and stays for %i s', async (name, y, clock, left) => {
  const session = await arriveInRoom(4, { as: 'veteran' });
  const { game } = session;
  gx.scene.ControlManager.update = () => {};
  const boss = await meet(session, name, 30);
  // Fish objects are reused, so the end of the stay is recognised by a change of the data object.
  const { data } = boss;
  const met = stage.time;
  await game.step(0.3);
  const timer = game.find('BossTimer');
  expect([boss.position, timer && game.texts(timer)[0]]).toEqual([{ x: 0, y }, clock]);
  // A passing shoal fades fish out; a stationary boss must ignore that and serve its full time.
  boss.fadeout();
  await game.until(() => boss.data !== data, left + 1);
  expect(stage.time - met).toBeCloseTo(left, 0);
  expect(game.find('BossTimer')).toBeUndefined();
});

test('a freeze stops every countdown but that of the box, and a reused box takes its drops', async () => {
  const session = await arriveInRoom(6, { as: 'veteran' });
  const { game } = session;
  const first = await meet(session, 'fish_baoxiang', 20);
  const nezha = await meet(session, 'fish_nezha', 20);
  gx.scene.FishManager.playFreeze(5);
  await game.step(3);
  // The box starts at 20 - 13 = 7 and gains the 3 s despite the freeze, while the other boss stays
  // at 20.
  expect([first, nezha].map(({ timestamp }) => Math.round(timestamp))).toEqual([10, 20]);

  deliverCatch(first, true);
  // Longer than the 1.2 s death of the box, so the object is back in its pool.
  await game.step(1.5);
  let box: Fish;
  // Spawns boxes until the pool hands out the first object again, and finishes the others at once.
  // An age of 13 puts the box at the very start of its stay.
  do {
    box = await meet(session, 'fish_baoxiang', 13, { maxReward: 9000 });
    if (box !== first) box.onFinish();
  } while (box !== first);
  await game.step(1);
  expect(game.texts(box.node)).toEqual(['9000']);
  const drop = { playerId: 1, coinNumber: 500, place: 0, boxState: 0, maxReward: 8500 };
  gx.scene.WSLinkManager.deliver(PirateBoxEventDropMsg, drop);
  // The new text shows that the reused box listens to drops again; the opacity shows that the fade
  // of its death was undone.
  expect([game.texts(box.node), box.anim.sprite.opacity]).toEqual([['8500'], 255]);
});

test('the shrimp soldier is announced by its own banner, and only when it is new', async () => {
  const session = await arriveInRoom(4, { as: 'veteran' });
  const announce = vi.spyOn(gx.scene.EffectManager, 'onXiaBingBossComing');
  // An age of 1 counts as fresh and 40 as late, so one call is expected.
  for (const age of [1, 40]) await meet(session, 'fish_xiabing', age);
  await session.game.step(0.2);
  expect(announce).toHaveBeenCalledOnce();
});

test('a boss that somebody catches during its arrival animation dies, and is not revived by the banner', async () => {
  const session = await arriveWithNeighbour(5);
  const mermaid = await meet(session, 'fish_meirenyu');
  // While it arrives, a boss is marked as caught to keep hits off. The neighbour's catch must
  // still end it.
  expect(mermaid.caught).toBe(true);
  deliverCatch(mermaid, false);
  await session.game.step(6);
  expect(mermaid.data).toBeUndefined();
});

// Card 35 makes hearts speak, as its partner is held. With both cards held, a draw of 0.5 silences
// the pair and 0 lets it speak. In the last row the finished exchange silences hearts, while card
// 37 still makes diamonds speak.
test.each([
  [['POKER_ID_35'], 0.5, ['fish_hearts']],
  [['POKER_ID_38'], 0.5, ['fish_clubs']],
  [['POKER_ID_35', 'POKER_ID_36'], 0.5, []],
  [['POKER_ID_35', 'POKER_ID_36'], 0, ['fish_spades', 'fish_hearts']],
  [['POKER_ID_35', 'POKER_ID_37', 'POKER_EXCHANGE_35'], 0, ['fish_diamonds']],
])('with the flags %j and a draw of %f, %j speak', async (flags, draw, speakers) => {
  const session = await arriveInRoom(2, { as: 'veteran' });
  const { game } = session;
  const fishes: Fish[] = [];
  for (const suit of ['spades', 'hearts', 'clubs', 'diamonds'])
    fishes.push(await meet(session, `fish_${suit}`, 5));
  vi.spyOn(gx.GameManager, 'getLocalStorage').mockImplementation((key) => (flags.includes(key) ? '1' : null));
  // Lets the speeches that the spawns set off begin before the spies start to count.
  await game.step(5);
  const spies = fishes.map((fish) => vi.spyOn(fish, 'speak'));
  // The fixed draw is needed only during the emit, because the fish judge synchronously inside it.
  const random = vi.spyOn(world, 'random').mockReturnValue(draw);
  gx.scene.FishManager.node.emits(POKER_ID_GET);
  random.mockRestore();
  // Passes the one-second delay between the judgement and the speech.
  await game.step(1.2);
  expect(fishes.filter((_, i) => spies[i]!.mock.calls.length).map(({ info }) => info.name)).toEqual(speakers);
});

test('only own catches change the counts of cards and crystals, and a king blocks the queen card', async () => {
  const session = await arriveWithNeighbour(4);
  const { game, account } = session;
  const { pokerConfig, crystalConfig } = account;
  // Loads the counts first, so that the catches change known numbers.
  pokerConfig.refreshData();
  crystalConfig.refreshCrystalInfo();
  await game.step(1);
  const kings = pokerConfig.getPokerPropNumById(39)!;
  const queen: string[] = [];
  for (const event of [CAN_CALL_QUEEN, CANNOT_CALL_QUEEN]) account.on(event, () => queen.push(event));
  for (const isOwn of [true, false]) {
    deliverCatch(await meet(session, 'fish_king', 10), isOwn, { props: [1, 39, 39] });
    const crystalTotal = isOwn ? 77 : 99;
    deliverCatch(await meet(session, 'fish_randcrystal', 5), isOwn, { crystalAdd: 7, crystalTotal });
    await game.step(1.5);
    // Holds in both rounds: the own catch adds two kings and sets 77, and the neighbour's 99 must
    // not replace it.
    expect([pokerConfig.getPokerPropNumById(39), crystalConfig.amount]).toEqual([kings + 2, 77]);
    // The spawn blocks the queen, then the death and the finish each release her. Taking the
    // entries out leaves the list empty for the next round.
    expect(queen.splice(0)).toEqual([CANNOT_CALL_QUEEN, CAN_CALL_QUEEN, CAN_CALL_QUEEN]);
  }
  // The card shows the 7 crystals gained, not the total.
  expect(game.texts('CannonCrystalCoin')).toEqual(['7']);
});

test('the pieces of a phone-credit fish wait for the press, roll, and then fly', async () => {
  const session = await arriveInRoom(1, { as: 'veteran' });
  const { game, player } = session;
  session.server.game.rooms.seatOf(player)!.level = 100;
  const before = player.count('cardHF');
  const fly = vi.spyOn(gx.scene.AwardManager, 'playHuaFeiPieces');
  const fish = await summon(session, 'fish_huafeiyu');
  await catchFish(session, fish);
  // The fish is gone at once, although its prize has not been rolled yet.
  expect(fish.data).toBeUndefined();
  // Twenty seconds without a press must not close the pop-up.
  await game.step(20);
  const pop = game.find('AnimPhoneBillAward')!;
  await game.press('开始');
  const { showNum } = pop.getScript<AnimPhoneBillAward>()!.numScroller;
  // The scroller already holds the number that the server booked, and no piece has flown.
  expect([showNum, fly.mock.calls.length]).toEqual([player.count('cardHF') - before, 0]);
  await game.until(() => !pop.isValid);
  expect(fly).toHaveBeenCalledOnce();
  expectInSync(session);
});
