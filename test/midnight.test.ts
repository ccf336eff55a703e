/*
 * Checks what a game left open over midnight does when the server's day changes. One test takes
 * the daily gifts on two successive days of the same session, another compares an open popup with
 * a freshly opened one, and the last counts the account requests around the change. `passMidnight`
 * moves the server to the next day, then runs the game long enough to hear of it.
 */
import { expect, test } from 'vitest';
import { gx, Popup, ROOM } from '#framework';
import { tallyOf } from '#server/features/tasks/progress.ts';
import { ordersOf } from '#server/kit/mall.ts';
import type { Player } from '#server/kit/player.ts';
import { LocalServer } from './local-server.ts';
import { arriveInLobby, arriveInRoom, expectInSync, type Session, watchAwards } from './session.ts';

/** Lets the server's midnight pass, with the heartbeat that tells the game. */
async function passMidnight({ game, server }: Session) {
  server.advanceDays(1);
  await game.step(7);
}

function pay(server: LocalServer, player: Player, id: string) {
  const { mall } = server.game;
  const order = mall.order(player, id);
  // The order is filed under its goods and the server's time before it is settled, so two payments
  // for the same goods at the same instant would share one entry.
  ordersOf(player)[`${id} ${server.now}`] = order;
  mall.settle(player, order);
}

/** What a player gets once a day, and how they take it. */
const daily = {
  async 'the VIP gift'({ game, account }: Session) {
    Popup('VipPrivilegeNewPop').show((pop) => {
      pop.nowIndex = account.vipLevel - 1;
      pop.turnPage(1);
    });
    await game.press('dailyButton/face', 0);
  },
  async 'the sign-in'({ game }: Session) {
    gx.PopupManager.signPop();
    await game.press('签到领取', 0);
  },
  async 'the pay wheel'({ game }: Session) {
    Popup('PayTurntablePop').show();
    await game.press('免费抽奖', 0);
  },
  async 'the tasks'({ game, player, server }: Session) {
    tallyOf(player, 'day', server.now).actions = { fire: 500 };
    Popup('NewTaskPop').show((pop) => pop.setFirstPage('DailyView'));
    await game.press('快速领取', 0);
  },
  async 'the scratch cards'({ game }: Session) {
    await game.press('刮刮卡');
    await game.press('点击领取', 0);
  },
  async 'the fund’s award'({ game }: Session) {
    await game.press('超值礼包');
    await game.press('超级基金');
    const claimed = game.texts('SuperFundPop').filter((text) => text === '已领取').length;
    // The next unclaimed day: with two texts reading 已领取, this presses `day3/Button`.
    await game.press(`day${claimed + 1}/Button`, 0);
  },
  async 'the crystal exchange'({ game }: Session) {
    await game.press('兑换');
    await game.press('offer-1/choose');
    await game.press('最大');
    await game.press('次数兑换', 0);
  },
};

test.each<['lobby' | 'room', (keyof typeof daily)[]]>([
  ['lobby', ['the VIP gift', 'the sign-in', 'the pay wheel', 'the tasks', 'the scratch cards']],
  ['room', ['the VIP gift', 'the sign-in', 'the pay wheel', 'the fund’s award', 'the crystal exchange']],
])('in a %s that stays open over midnight, %j come again', async (place, names) => {
  // This first arrival creates the server and the player. Crystals and the payment are added
  // before the second arrival, whose session is the one under test.
  const { server, player } = await arriveInLobby({ as: 'veteran' });
  player.change({ magicCrystal: 10_000 });
  // Any payment also opens the wheel for some days.
  pay(server, player, 'fund-1');
  const options = { server, player };
  const session = await (place === 'lobby' ? arriveInLobby(options) : arriveInRoom(ROOM.crystal, options));
  for (const day of [1, 2]) {
    if (day > 1) await passMidnight(session);
    for (const name of names) {
      await daily[name](session);
      await watchAwards(session);
      // Popups left open would cover the buttons that the next gift needs.
      await session.game.closePopups();
    }
    expectInSync(session);
  }
});

test.each<[string, goods: string, open: () => void]>([
  ['GameChargePop', 'room-2-coin', () => Popup('GameChargePop').show((pop) => pop.init(ROOM.poker))],
  ['DailyGiftbagPop', 'daily-gift-12-1', () => Popup('DailyGiftbagPop').show()],
  ['DailyFirstChargePop', 'coins-6', () => Popup('DailyFirstChargePop').show()],
  ['MonthEndPop', 'month-end-1', () => Popup('MonthEndPop').show()],
  ['ShopPop', 'chest-12', () => Popup('ShopPop').show()],
])('an open %s shows the new day’s limits', async (name, goods, open) => {
  const session = await arriveInLobby({ as: 'veteran' });
  const { game, server, player } = session;
  // Bought before the popup opens, so that yesterday's texts already reflect a purchase.
  pay(server, player, goods);
  const show = async () => {
    open();
    await game.step(2);
    return game.texts(name);
  };
  const yesterday = await show();
  await passMidnight(session);
  // Read from the popup that stayed open. Below it is closed and opened again, and the fresh texts
  // must equal these.
  const today = game.texts(name);
  expect(today).not.toEqual(yesterday);
  await game.closePopups();
  expect(today).toEqual(await show());
});

test('the account is refreshed once for each new day, and again until that succeeds', async () => {
  const server = new LocalServer();
  // The device's clock is a day behind, which is no new day.
  server.advanceDays(1);
  let requests = 0;
  let isDown = false;
  server.intercept('GetUserStatusNew', (answer) => {
    requests++;
    return isDown ? 'offline' : answer();
  });
  const session = await arriveInLobby({ server });
  const { game, account } = session;
  await game.step(12);
  expect(requests).toBe(1);

  isDown = true;
  // Serves as a marker: it stays true while refreshes fail, and turns false once one succeeds.
  account.isTodaySigned = true;
  await passMidnight(session);
  await game.step(6);
  // The count still includes the request before midnight, so more than 2 means at least two failed
  // attempts since.
  expect([requests > 2, account.isTodaySigned]).toEqual([true, true]);
  isDown = false;
  await game.step(6);
  expect(account.isTodaySigned).toBe(false);
  // Counting restarts after the success, to show that the retries have stopped.
  requests = 0;
  await game.step(12);
  expect(requests).toBe(0);
});
