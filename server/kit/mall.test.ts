/*
 * Tests buying from the mall through its pay page, on a new server and player for each test.
 * Creating an order and paying it are separate steps, so a test can change limits, time or the
 * server in between.
 */
import { beforeEach, expect, test } from 'vitest';
import { LocalServer } from '../../test/local-server.ts';
import { TestWorld } from '../../test/world.ts';
import { DAY } from './days.ts';
import { type Goods, ordersOf } from './mall.ts';
import type { Player } from './player.ts';

let server: LocalServer;
let time: TestWorld;
let player: Player;

beforeEach(() => {
  server = new LocalServer();
  time = new TestWorld(7, server);
  player = server.game.players.add();
});

/** Creates an order, and returns a function that presses the button on its pay page. */
function order(id: string) {
  // The number of orders so far makes the key unique, as long as none is removed: a player's first
  // ends in "-0".
  const orders = ordersOf(player);
  const sn = `${player.id}-${Object.keys(orders).length}`;
  orders[sn] = server.game.mall.order(player, id);
  // Reads `server.game` only when pressed, so the function can also be used after a restart.
  return () => server.game.showPage(`/api/pay/${sn}`, true);
}

const onShelf = (id: string, more: Partial<Goods>): Goods => ({
  id,
  price: 1,
  items: { pearl: 1 },
  shelf: { type: 99 },
  ...more,
});
const buyFlags = () => server.game.mall.shelf(player, 99).map(({ buyFlag }) => buyFlag);

test('limited goods are granted once, even with two open orders and a double click', () => {
  let effects = 0;
  server.game.mall.add(onShelf('once', { limit: { times: 1 }, onPaid: () => effects++ }));
  const [first, second] = [order('once'), order('once')];
  // The second press shows success again but must not deliver again, as the counts below confirm.
  expect([first(), first()]).toEqual([
    expect.stringContaining('支付成功'),
    expect.stringContaining('支付成功'),
  ]);
  // This order was created while the limit still allowed it, so the limit has to be checked again
  // on payment.
  expect(second()).toContain('未能支付');
  expect([effects, player.count('pearl'), player.paid, buyFlags()]).toEqual([1, 1, 10, [0]]);
  expect(() => order('once')).toThrow('购买上限');
});

test('the goods of a group share their limit, which resets the next day', () => {
  const limit = { times: 1, days: 1, group: 'pair' };
  for (const goods of [onShelf('a', { limit }), onShelf('b', { limit }), onShelf('c', {})])
    server.game.mall.add(goods);
  order('a')();
  // Buying "a" also uses up "b"; "c" has no limit and stays on sale.
  expect(buyFlags()).toEqual([0, 0, 1]);
  time.advance(DAY);
  expect(buyFlags()).toEqual([1, 1, 1]);
});

test('an order survives a restart, and grants what was offered when it was created', () => {
  player.paid = 120;
  const coins = player.coins;
  const payChest = order('chest-12');
  // Bought between the chest's order and its payment, so the player's paid total has changed by
  // the time the chest is paid.
  order('coins-30')();
  expect(player.vipLevel).toBe(2);
  server.restart();
  payChest();
  server.restart();
  payChest();
  // The chest is paid twice but counts once in the sum. The player is looked up again because
  // `player` dates from before the restarts.
  expect(server.game.players.byId(player.id)!.coins - coins).toBe(330_000 + 138_000);
});

test('first-charge chests that were ordered together are sold once', () => {
  const payments = [order('first-chest-12'), order('first-chest-12'), order('first-chest-50')];
  const pages = payments.map((pay) => {
    // A day passes before each payment, so a limit that resets daily would let more than one
    // through.
    time.advance(DAY);
    return pay();
  });
  expect(pages.filter((page) => page?.includes('支付成功'))).toHaveLength(1);
});
