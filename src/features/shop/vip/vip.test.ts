/*
 * Plays the VIP features end to end against a local server: VIP awards, cards, nobility, the piggy
 * bank and the fund. Most tests arrive with a session, act through the popups, move the server's
 * clock by days and compare coins, texts or mails with what is due. The helpers share that
 * session, and popups are closed before a new one is opened or days pass.
 */
import { expect, test } from 'vitest';
import { Sprite } from '#engine';
import { gx, Linker, Popup, type ScriptOf } from '#framework';
import type { SuperFundInfo } from '#platform';
import { mailboxOf } from '#server/kit/mail.ts';
import { isNoble, nobilityOf } from '#server/kit/noble.ts';
import type { Player } from '#server/kit/player.ts';
import { cards, funds, vipLevels } from '#server/tables/vip.ts';
import type { ToastDialogPop } from '#src/ui/services/ToastDialogPop.tsx';
import { Angler } from '../../../../test/angler.ts';
import { envelope } from '../../../../test/local-server.ts';
import {
  arriveInLobby,
  arriveInRoom,
  expectInSync,
  payOrder,
  type Session,
} from '../../../../test/session.ts';
import type { PiggyBankPop } from './piggy-bank/PiggyBankPop.tsx';

/**
 * Levels count from 1 and the table from 0. The payment lands exactly on the level's threshold:
 * for level 3 the page shows 980/2980.
 */
const asVip = (level: number) => (player: Player) => {
  player.paid = 10 * vipLevels[level - 1]!.paid;
};

/** Lets days pass on the server, with a heartbeat on the last one. */
async function passDays({ game, server }: Session, days = 1) {
  await game.closePopups();
  // The clock jumps in one go, so the game takes no steps on the days between. That is how the
  // tests model a player who stays away.
  server.advanceDays(days);
  await game.step(6);
}

/**
 * Returns the popup's texts as they are one step after it appears; later changes need a new
 * reading.
 */
async function open({ game }: Session, name: 'VipPrivilegeNewPop' | 'PiggyBankPop') {
  await game.closePopups();
  Popup(name).show();
  await game.until(() => game.find(name));
  await game.step(1);
  return game.texts(name);
}

async function claim(session: Session, button: string, popup: string) {
  await session.game.press(button);
  // Clears what the claim put on top but keeps the page, so the caller can go on reading or
  // pressing it.
  await session.game.closePopups({ except: popup });
  expectInSync(session);
}

test('the VIP page opens on the first unclaimed level, and claims survive a new login', async () => {
  const session = await arriveInLobby({ prepare: asVip(3) });
  const { game, server, player } = session;
  const { coins } = player;
  // Reopening on each pass is the point: once level 1 is claimed, the page must open on level 2 by
  // itself.
  for (const level of [1, 2, 3]) {
    expect(await open(session, 'VipPrivilegeNewPop')).toContain(`VIP${level}专属炮台`);
    await claim(session, 'upgradeButton/face', 'VipPrivilegeNewPop');
  }
  await claim(session, 'dailyButton/face', 'VipPrivilegeNewPop');
  // Three upgrade awards of 20,000, 50,000 and 100,000, plus level 3's daily 20,000, make 190,000.
  expect(player.coins - coins).toBe(20_000 + 50_000 + 100_000 + 20_000);

  // The next page is VIP4, which this player hasn't reached, so tapping either button must bring
  // no award.
  await game.press('VipPrivilegeNewPop/next');
  game.tap('upgradeButton/face');
  game.tap('dailyButton/face');
  await game.step(1);
  expect(game.find('AwardTipsPop')).toBeUndefined();

  // Logs in again with the same server and player, so the claims shown must come from what the
  // server kept.
  const claimed = async () => {
    const texts = await open(await arriveInLobby({ server, player }), 'VipPrivilegeNewPop');
    expect(texts).toEqual(
      expect.arrayContaining(['VIP3专属炮台', '再充值200元，即可升级到VIP4', '980/2980']),
    );
    return texts.filter((text) => text === '已领取').length;
  };
  // Level 3's upgrade and daily awards are both claimed. After a day the daily one is due again,
  // which leaves one.
  expect(await claimed()).toBe(2);
  server.advanceDays(1);
  expect(await claimed()).toBe(1);
});

test('the server refuses awards that are not due', async () => {
  const { game, player } = await arriveInLobby();
  const { coins } = player;
  const refusals: string[] = [];
  for (const link of [
    Linker('GetReceiveVipDailyAward'),
    Linker('GetReceiveVipUpgradeAward', { level: 1 }),
    Linker('GetPiggyBankMoney'),
    Linker('DrawSuperFundAward', { drawId: 101 }),
  ]) {
    // Only a failure adds a message, so a count of four proves that each request was refused.
    link.request(undefined, (message) => refusals.push(message));
  }
  await game.step(1);
  expect([refusals.length, player.coins]).toEqual([4, coins]);
});

test('cards pay once for each of their days, including days away, and their noble periods add up', async () => {
  const session = await arriveInLobby();
  const { game, server, player, account } = session;
  const { coins } = player;
  for (const kind of ['week', 'month'] as const) {
    Popup('VipCardPop').show((pop) => pop.init(kind));
    await game.press(`${cards[kind].price}元`);
    await payOrder(session);
    await game.closePopups({ except: 'VipCardPop' });
    // The first day is paid on purchase, so one day fewer remains.
    await game.see(`x${cards[kind].days - 1}`);
    expect(game.texts('VipCardPop')).not.toContain(`${cards[kind].price}元`);
    await game.closePopups();
  }
  expect(player.coins - coins).toBe(cards.week.daily.coin + cards.month.daily.coin);
  expect(account._nobleHead).toBe(true);
  expectInSync(session);

  // Counts the mails of each card by the start of their titles, week first.
  const mails = () =>
    ['周卡', '月卡'].map(
      (name) => mailboxOf(player).mails.filter(({ title }) => title.startsWith(name)).length,
    );
  await passDays(session);
  expect(mails()).toEqual([1, 1]);
  // Ten days have passed. The week card has sent its 6 mails, 7 days less the one paid at
  // purchase, and the month card 10.
  await passDays(session, 9);
  expect(mails()).toEqual([6, 10]);
  // Day 36: the month card stopped at 29 mails, but the periods add up to 7 + 30 = 37 days, so
  // nobility lasts until the next day.
  await passDays(session, 26);
  expect([mails(), isNoble(player, server.now)]).toEqual([[6, 29], true]);
  await passDays(session);
  expect([mails(), isNoble(player, server.now)]).toEqual([[6, 29], false]);
  Popup('VipCardPop').show((pop) => pop.init('month'));
  await game.see(`${cards.month.price}元`);
});

test('a card that runs out in a room ends nobility for everybody there', async () => {
  const { game, server, player } = await arriveInRoom(1);
  const neighbour = server.game.players.add();
  // Nobility ends after 4 seconds: the first check comes after 2, the second after 6.
  for (const each of [player, neighbour]) nobilityOf(each).until = server.now + 4000;
  // The neighbour must be seated before seatOf can give the place whose cannon is clicked below.
  new Angler(server, neighbour).enter(1);
  await game.step(2);
  const { own, batterys } = gx.scene.CannonManager;
  const { place } = server.game.rooms.seatOf(neighbour)!;
  // Pairs the player's own noble flag with the head frame in the neighbour's info popup, so both
  // views are checked at once.
  const shown = () => {
    batterys![place]!.onCannonClick();
    const { head } = game.find('PlayerInfoPopup')!.getScript<ScriptOf<'PlayerInfoPopup'>>()!;
    return [own!.data!.isNoble, head.node.find('frame', Sprite)!.picture];
  };
  expect(shown()).toEqual([1, 'head-frame-noble']);
  await game.step(4);
  expect(shown()).toEqual([0, 'head-frame']);
});

test('the piggy bank returns missed shots on the next day only, up to the level’s limit', async () => {
  const session = await arriveInRoom(1, { prepare: asVip(1) });
  const { game, server, player } = session;
  // Emits the shot alone, with no hit to follow, so the whole stake counts as missed.
  const miss = (stake: number) =>
    server.game.events.emit('shot', { player, seat: server.game.rooms.seatOf(player)!, stake });
  const shown = () => game.find('PiggyBankPop')!.getScript<PiggyBankPop>()!.coins.string;

  miss(7000);
  expect(await open(session, 'PiggyBankPop')).toEqual(
    expect.arrayContaining(['明日最多可领取5000', '成为VIP2最多可领10000']),
  );
  // The day's own count isn't capped; the limit of 5000 shows only on the next day, when 7000
  // becomes 5000.
  expect(shown()).toBe(':7000');
  expect(gx.GameManager.getItem('PIGGY_BANK_CLICK')).toBeTruthy();

  await passDays(session);
  miss(300);
  const { coins } = player;
  await open(session, 'PiggyBankPop');
  expect(shown()).toBe(':5000');
  await claim(session, '领取', 'PiggyBankPop');
  // The claim pays yesterday's 5000, and the popup moves on to the 300 missed today.
  expect([player.coins - coins, shown()]).toEqual([5000, ':300']);

  // Two days on, those 300 have lapsed, as they could be collected only on the day after.
  await passDays(session, 2);
  await open(session, 'PiggyBankPop');
  expect(shown()).toBe(':0');

  miss(9000);
  await passDays(session);
  // When the limits can't be fetched, the popup still opens and shows the uncapped 9000.
  server.intercept('GetMoneyLimit', () => envelope({ code: 500, message: '繁忙' }));
  await open(session, 'PiggyBankPop');
  expect(shown()).toBe(':9000');
});

/**
 * Opens the fund popup with fresh data, or returns undefined without opening it when the server
 * offers no fund. The default empty reply still ends the wait below.
 */
async function openFund({ game }: Session) {
  let info: SuperFundInfo | undefined;
  Linker('GetSuperFundInfo').request((reply = {}) => {
    info = reply;
  }, 'ignore');
  const record = await game.until(() => info);
  if (!record.fundConfigs) return undefined;
  Popup('SuperFundPop').show((pop) => pop.init(record));
  await game.see('第7天');
  await game.step(1);
  return record;
}

test('a fund pays one day for each day of logging in, ends, and is offered again a month later', async () => {
  const session = await arriveInLobby();
  const { game, player } = session;
  const { coins } = player;
  await openFund(session);
  await game.press('day1/Button');
  await game.press(game.find('ToastDialogPop')!.getScript<ToastDialogPop>()!.btnOK.node);
  await payOrder(session);
  await game.see('已投资');
  // Buying pays nothing by itself; each day's coins must be claimed.
  expect(player.coins).toBe(coins);

  for (const day of [1, 2, 3, 4, 5, 6, 7]) {
    if (day === 2) {
      // Days away don't count.
      await passDays(session, 3);
      await openFund(session);
    } else if (day > 2) {
      // The popup stays open over midnight.
      session.server.advanceDays(1);
      await game.step(7);
    }
    expect(game.texts('SuperFundPop').filter((text) => text === '已领取')).toHaveLength(day - 1);
    // Tomorrow's button must pay nothing, and today's is tapped once more before the claim. The
    // total after the loop shows that neither paid extra.
    if (day < 7) game.tap(`day${day + 1}/Button`);
    game.tap(`day${day}/Button`);
    await claim(session, `day${day}/Button`, 'SuperFundPop');
  }
  expect(player.coins - coins).toBe(funds[0]!.days.reduce((sum, { coin = 0 }) => sum + coin, 0));
  await game.press('98元');
  expect(game.texts('SuperFundPop')).toContain('已过期');

  await passDays(session, 3);
  expect(await openFund(session)).toBeUndefined();
  // This is day 31 after the purchase: 3 + 5 in the loop, then 3 and 20.
  await passDays(session, 20);
  await openFund(session);
  expect(game.texts('SuperFundPop')).toContain('立即投资');
  // The new offer runs out while the popup stays open, which must show it without being reopened.
  session.server.advanceDays(3);
  await game.see('已过期');
});

test("the fund's clock keeps two digits for every unit", async () => {
  const session = await arriveInLobby();
  const { game } = session;
  await openFund(session);
  // Any 60 seconds in a row include a full minute.
  for (let second = 0; second < 60; second++) {
    // A unit below ten must be padded: 5 seconds has to read 05 to match.
    expect(game.texts('SuperFundPop')).toContainEqual(expect.stringMatching(/^\d\d:\d\d:\d\d$/));
    await game.step(1);
  }
});
