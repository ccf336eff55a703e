/*
 * Checks which offers a player sees, in what order, and what stops them. Fake popups note their
 * names in `seen` as they open, and `closePopups` closes them with the answers a test gives. The
 * game clock is moved by hand to reach the time limits. The last test covers dialogs that queue
 * for an answer.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, KEY_UP, Node, stage } from '#engine';
import { gx, Popup, Toast } from '#framework';
import type { UserStatus } from '#platform';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import { closePopups, useFakePopups } from '../../../test/popups.tsx';
import { scriptedServer } from '../../../test/scripted-server.ts';

const POPUPS = ['FirstChargePop', 'ChanceGiftPop', 'NewerMultiGiftPop', 'GameChargePop', 'ShopPop'];
/**
 * In milliseconds, like `game.world.now`; the offers themselves count in seconds.
 */
const HALF_AN_HOUR = 1800 * 1000;

let game: Awaited<ReturnType<typeof play>>;
/**
 * The chance gift is passed over when the room's menu lacks this button.
 */
const button = { chancePop: undefined as unknown, onShowChanceGift: vi.fn() };

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  game = await play({
    servers: scriptedServer({
      GetNewerMultiData: { mark: 1 },
      // The chance gift goes by the heartbeat's time, so it has to follow the game clock. A
      // function is needed because `game` is not assigned until `play` has finished.
      HttpHeartBeat: () => ({ timestamp: game.world.now / 1000 }),
    }),
  });
  stage.showScene(new Node('GameScene'));
  Object.assign(gx, { ControlManager: { menuLayer: { superBagBtn: button } } });
});

/**
 * Keeps the popup names, in the order they were seen, and drops whatever else was noted.
 */
const popupsIn = (seen: unknown[]) => seen.filter((told) => String(told).endsWith('Pop')).join(' ');

/** Runs out of coins, closes all offers, and returns their names. */
async function runOut(answers?: Record<string, unknown>, skipsChanceGift = false) {
  const seen = useFakePopups(POPUPS);
  const done = vi.fn();
  gx.PopupManager.showShopPopWhenBroken(skipsChanceGift, done);
  await closePopups(game, () => done.mock.calls.length, answers);
  // Gives a second call of `done` time to happen, which the next check would catch.
  await game.step(1);
  expect(done).toHaveBeenCalledOnce();
  return popupsIn(seen);
}

const newcomer = () => ({ createTime: game.world.now });
const customer = () => ({ recharge: 6 });

// Each row holds a status, a room, the popups expected and the answers to them. An answer that
// means a purchase ends the chain, so nothing after that popup appears. Room 7 has no gift of its
// own, which is why its row lacks GameChargePop.
test.each<[string, () => Partial<UserStatus>, number, string, Record<string, unknown>?]>([
  ['a newcomer', newcomer, 2, 'FirstChargePop NewerMultiGiftPop GameChargePop ShopPop'],
  ['a newcomer who buys', newcomer, 2, 'FirstChargePop', { FirstChargePop: 'isFirstGetSuccess' }],
  ['a customer', customer, 7, 'ChanceGiftPop NewerMultiGiftPop ShopPop'],
  ['a customer who buys', customer, 6, 'ChanceGiftPop', { ChanceGiftPop: 'success' }],
  ['a lucky customer', customer, 6, 'ChanceGiftPop NewerMultiGiftPop', { NewerMultiGiftPop: { buy: true } }],
  [
    'a customer in a good room',
    customer,
    6,
    'ChanceGiftPop NewerMultiGiftPop GameChargePop',
    { GameChargePop: 1 },
  ],
])('%s without coins is shown offers until one is bought', async (_, status, room, shown, answers) => {
  const account = haveAccount(status());
  account.roomConfig.enterRoomId = room;
  expect(await runOut(answers)).toBe(shown);
});

test('offers repeat every half hour, and include the chance gift only in the first', async () => {
  haveAccount(customer());
  const shown = [await runOut()];
  // After 29 minutes, 1740 seconds are below the limit of 1800, so nothing shows and the stored
  // time stays. One more minute reaches the limit, but the chance gift's own 1800 seconds have run
  // out as well, so the other offers come without it.
  for (const time of [HALF_AN_HOUR - 60_000, 60_000]) {
    game.world.now += time;
    shown.push(await runOut());
  }
  // On a new day the stored start no longer matches the date, and the chance gift opens again.
  game.world.now += 24 * 60 * 60 * 1000;
  shown.push(await runOut());
  game.world.now += HALF_AN_HOUR;
  // Here the caller leaves out the chance gift through `skipsChanceGift`.
  shown.push(await runOut({}, true));
  expect(shown).toEqual([
    'ChanceGiftPop NewerMultiGiftPop ShopPop',
    '',
    'NewerMultiGiftPop ShopPop',
    'ChanceGiftPop NewerMultiGiftPop ShopPop',
    'NewerMultiGiftPop ShopPop',
  ]);
});

// The third column is the reply to GetCalabash: an empty list means there is no gift on offer, and
// undefined leaves the request without a scripted reply. Either way the shop must still open.
test.each<[string, () => Partial<UserStatus>, unknown[] | undefined, string, Record<string, unknown>?]>([
  ['a newcomer', newcomer, [], 'FirstChargePop ShopPop'],
  ['a newcomer who buys', newcomer, [], 'FirstChargePop', { FirstChargePop: 'isFirstGetSuccess' }],
  ['a customer', customer, ['gourd'], 'CalabashPop ShopPop'],
  ['a customer who buys', customer, ['gourd'], 'CalabashPop', { CalabashPop: true }],
  ['whoever has no offer', customer, [], 'ShopPop'],
  ['whoever can’t be told of one', customer, undefined, 'ShopPop'],
])('%s is shown the best offer', async (_, status, gourds, shown, answers) => {
  haveAccount(status());
  game.world.servers = scriptedServer(gourds ? { GetCalabash: gourds } : {});
  const seen = useFakePopups([...POPUPS, 'CalabashPop']);
  gx.PopupManager.showAllPackage();
  // `showAllPackage` is given no callback to wait for, so popups are closed for two seconds of
  // game time instead.
  const end = game.world.now + 2000;
  await closePopups(game, () => game.world.now > end, answers);
  expect(popupsIn(seen)).toBe(shown);
});

test('no shop opens for a player who has logged out before the offer came', async () => {
  haveAccount(customer());
  game.world.servers = scriptedServer({ GetCalabash: ['gourd'] });
  const seen = useFakePopups([...POPUPS, 'CalabashPop']);
  gx.PopupManager.showAllPackage();
  // The logout comes before the game has stepped, while the request is still open.
  gx.GameManager.onUserLogout();
  await game.step(2);
  expect(popupsIn(seen)).toBe('');
});

test('a scene change ends the offers', async () => {
  haveAccount();
  const seen = useFakePopups(POPUPS);
  const done = vi.fn();
  gx.PopupManager.showShopPopWhenBroken(true, done);
  await game.until(() => game.find('NewerMultiGiftPop'));
  // The removed popup ends as "cleared", which destroys the chain without calling `next`, so the
  // shop step is never reached.
  Popup.getScript().clearPopups();
  await game.step(1);
  expect(done).toHaveBeenCalledOnce();
  expect(seen).not.toContain('ShopPop');
});

test('a question waits for an open dialog, and always gets an answer', async () => {
  const answers: string[] = [];
  const ask = () =>
    gx.PopupManager.showDialogPop(
      '再来一次吗？',
      () => answers.push('yes'),
      () => answers.push('no'),
    );
  Toast('别的问题').dialogStyle().show();
  // Three questions, one for each way to end: the button, the Escape key and a scene change. The
  // last two must count as "no".
  for (const _ of [1, 2, 3]) ask();
  // This press closes the other dialog, which came first, and adds nothing to `answers`.
  await game.press('确认');
  await game.see('再来一次吗？');
  await game.press('确认');
  bus.emits(KEY_UP, 'Escape');
  await game.step(1);
  Popup.getScript().clearPopups();
  await game.step(1);
  expect(answers).toEqual(['yes', 'no', 'no']);
});
