/*
 * Each case drives the client to one request that gives or takes goods, changes what the client
 * hears back, and checks that client and server still agree. The tables `grants` and `trades`
 * describe the way to a request: who plays, what the server prepares, what to open and which
 * buttons to press. `claim` walks that way and hands the server's real answer to a function that
 * delays, empties or drops it. By then the server has booked the change, so the client has to find
 * the right totals by itself. The last tests turn to account refreshes that fail or come late, and
 * to a logout in the middle of a draw.
 */
import { expect, test } from 'vitest';
import { type HttpOutcome, stage } from '#engine';
import { CLOSE, type EndpointKey, gx, Linker, Popup } from '#framework';
import { EVENT_USER_LOGOUT } from '#platform';
import { drawProgressOf } from '#server/features/lucky-draw.feature.ts';
import { richManOf } from '#server/features/rich-man.feature.ts';
import { scratchCardsOf } from '#server/features/scratch-cards.feature.ts';
import { missionOf } from '#server/features/tasks/hundred-mission.feature.ts';
import { tallyOf } from '#server/features/tasks/progress.ts';
import { MailType, sendMail } from '#server/kit/mail.ts';
import { WELCOME_CODE } from '#server/tables/redeem-codes.ts';
import { ActivityType } from '#src/features/activities/centre/pages.ts';
import type { SeizeTreasurePop } from '#src/features/lobby-events/seize-treasure/SeizeTreasurePop.tsx';
import type { ExchangeShopPop } from '#src/features/shop/exchange/ExchangeShopPop.tsx';
import { signPop } from '#src/platform/popups/opening.ts';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import { offerRelief } from '#src/room/relief.ts';
import { propIds } from '#ui';
import { after, envelope } from './local-server.ts';
import { closedLocks } from './locks.ts';
import { fire, register } from './prizes.ts';
import { arriveInLobby, arriveInRoom, expectInSync, type Session, type SessionOptions } from './session.ts';

/**
 * The way to one request. With `room` the session starts in that room, otherwise in the lobby.
 * `open` runs after the arrival and is awaited, so it may play several steps itself.
 */
interface Grant extends SessionOptions {
  room?: number;
  open(session: Session): unknown;
  /** The buttons that lead to the request. */
  buttons: string[];
  /** What the screen says afterwards of a balance that only its own request brings. */
  balance?: string;
}

/**
 * The key is the endpoint whose answer `claim` intercepts. An entry belongs here only if its award
 * appears in AwardTipsPop or as the text 成功领取5000金币, because the first test waits for one of the
 * two.
 */
const grants: Partial<Record<EndpointKey, Grant>> = {
  GetReliveCoins: {
    as: 'new',
    // A change is relative, so subtracting the whole balance leaves the player with zero coins.
    prepare: (player) => player.change({ coin: -player.coins }),
    open: () => offerRelief(5000),
    buttons: ['领取'],
  },
  GetReceiveVipUpgradeAward: {
    open: () => Popup('VipPrivilegeNewPop').show(),
    buttons: ['upgradeButton/face'],
  },
  bdDownloadAwardResult: { open: () => Popup('GuideDownloadAwardPop').show(), buttons: ['抽奖'] },
  GetLotteryDraw: {
    open: () => gx.PopupManager.showActivityPop(ActivityType.randomGift),
    buttons: ['(1次)'],
    balance: '累计抽奖:1次',
  },
  PlayRichGameOnce: {
    open({ player, server }) {
      // One game costs one of these 9 coins, so the screen has to say 8 afterwards.
      richManOf(player, server.now).coins = 9;
      Popup('RichManPlayPop').show((pop) => pop.init(1, 1, 1));
    },
    buttons: ['玩一局', '确定'],
    balance: '8',
  },
  DrawRichFreeCoin: { open: () => Popup('RichManPop').show(), buttons: ['领取'] },
  WarheadStormBoomBox: {
    open: () => Popup('WarheadStormPop').show((pop) => pop.init()),
    buttons: ['warhead-30', 'chest-gold', '确认'],
  },
  DrawPirateBox: {
    room: 6,
    open: () => gx.scene.ControlManager.menuLayer!.operationManager!.pirateCollect!.onNodeClick(),
    buttons: ['海盗宝藏', '开始抽奖'],
    balance: '海盗核心：990',
  },
  GetDrawReward: {
    room: 8,
    // Writes the progress straight into the server's record, which saves fishing for it.
    prepare: (player) => Object.assign(drawProgressOf(player), { kill: 5, score: 100_000 }),
    open: ({ game }) => game.press('freeDrawBtn'),
    buttons: ['点击免费抽奖', 'DrawButton', '开始抽奖'],
  },
  GetCrystalExchange: {
    room: 3,
    open: () => Popup('CrystalExchangePop').show((pop) => pop.init(1)),
    buttons: ['次数兑换'],
  },
};

/**
 * `Object.entries` widens the keys to plain strings, hence the cast.
 */
const cases = Object.entries(grants) as [EndpointKey, Grant][];

/** More ways to gain or spend, whose screens show other things than an award list. */
const trades: Partial<Record<EndpointKey, Grant>> = {
  GetAttachment: {
    open({ server, player }) {
      const gift = { type: MailType.gift, title: '礼物', content: '', attachment: { freeze: 3 } };
      sendMail(server.game, player, gift);
    },
    buttons: ['MailButton', '收赠消息', '领取'],
  },
  GetOneKeyAward: { as: 'new', open: () => {}, buttons: ['MailButton', '快速领取'] },
  GetDaySignAward: { open: signPop, buttons: ['签到领取'] },
  GetTaskAward: {
    as: 'new',
    open({ player, server }) {
      // Replaces today's counts before the popup opens, so that it finds tasks ready to be
      // claimed.
      tallyOf(player, 'day', server.now).actions = { fire: 500, catch: 100 };
      Popup('NewTaskPop').show((pop) => pop.setFirstPage('DailyView'));
    },
    buttons: ['领取'],
  },
  GetNewSynthesis: {
    prepare: register,
    // Sends the request itself, which is why the list of buttons is empty. The `BuyBtn` is picked
    // through the cell whose texts include the price, as its name doesn't tell which offer it
    // belongs to.
    async open({ game }) {
      Popup('ExchangeShopPop').show((pop) => pop.setFirstSate(0));
      await game.step(1.5);
      const { cells } = game.find('ExchangeShopPop')!.getScript<ExchangeShopPop>()!;
      game.tap(cells.find(({ node }) => game.texts(node).includes('50钻石'))!.node.find('BuyBtn')!);
    },
    buttons: [],
  },
  GetExchangePoker: { room: 2, open: () => {}, buttons: ['PokerCollectPop', 'offer-1/once'] },
  GetSendVipProp: {
    as: 'new',
    prepare: (player) => player.change({ vipExperience: 240 }),
    open: () => Popup('BagPop').show(),
    buttons: ['prop-66', 'SlideProgress', 'VipCardView/Stepper/plus', '使用'],
    balance: '数量119/119',
  },
  ShopCodeChange: {
    as: 'new',
    open: () =>
      Popup('ChangeAwardPop').show((pop) => {
        pop.code.string = WELCOME_CODE;
      }),
    buttons: ['领取'],
  },
  WarheadStormForge: {
    // Adding the difference brings the count to exactly 5000, whatever the player had. The forging
    // takes 2000 of them, so 3000 must be left on the screen.
    prepare: (player) => player.change({ forgeFragment: 5000 - player.count('forgeFragment') }),
    open() {
      gx.GameManager.setLocalStorage('STORM_FORGE_GUIDE', '1');
      Popup('WarheadStormPop').show((pop) => pop.init());
    },
    buttons: ['锻造', '白金弹头X1', 'forge'],
    balance: '剩余锻造碎片：3000个',
  },
  DrawBountyAward: {
    prepare(player) {
      Object.assign(missionOf(player), { turnover: 60_000, isUnlocked: true });
      // Sets the vouchers to exactly 1214, so that the balance below can be a fixed text.
      player.change({ phoneVoucher: 1214 - player.count('phoneVoucher') });
    },
    open({ server }) {
      // The player has bought the pack, which the mall doesn't know.
      server.intercept('InversionGift', () => envelope({ code: 500, message: '商城维护中' }));
      Popup('HundredMissionPop').show();
    },
    buttons: ['领 取'],
    balance: '123.4',
  },
  GetGuaGuaKaReciveUrl: { open: () => {}, buttons: ['刮刮卡', '点击领取'] },
  GetGuaGuaKaAwardUrl: {
    // The button uses ten cards at once, so ten have to be there.
    prepare: (player) => Object.assign(scratchCardsOf(player).counts, { super: 10 }),
    open: () => {},
    buttons: ['刮刮卡', '使用10张'],
  },
  ExchangeGuaGuaKaUrl: { open: () => {}, buttons: ['刮刮卡', '兑换获得', '立即兑换'] },
  GetTreasureBetUrl: {
    // Starts from exactly 100 tickets. The bet takes 10, which leaves the 90 that the screen must
    // show.
    prepare: (player) => player.change({ treasureTicket: 100 - player.count('treasureTicket') }),
    async open({ game }) {
      await game.press('全民夺宝');
      const lottery = game.find('SeizeTreasurePop')!.getScript<SeizeTreasurePop>()!;
      await game.press(lottery.grid.node.children[0]!);
    },
    buttons: ['bet'],
    balance: '我的夺宝劵 90',
  },
  GetActivityMillionLotteryDraw: {
    open({ server, player }) {
      // Has to happen before the page opens. The 56 in `balance` depends on this amount.
      fire(server, player, 570_000);
      gx.PopupManager.showActivityPop(ActivityType.prizePool);
    },
    buttons: ['开启奖券', '开启一张'],
    balance: '56',
  },
  SendEmail: {
    open: () =>
      Popup('LeaveMessagePop').show((pop) => {
        pop.initData({ userId: 1 });
        pop.editBox.string = '你好';
      }),
    buttons: ['发送： X10'],
  },
  GetArenaSingUp: { open: () => gx.SceneManager.loadLayer('ArenaLayer'), buttons: ['fight_0', '免费参赛'] },
};

/** Plays up to the request, whose response is replaced after the server has acted on it. */
async function claim(
  key: EndpointKey,
  grant: Grant,
  respond: (response: HttpOutcome) => HttpOutcome | Promise<HttpOutcome>,
) {
  // The spread comes last, so a grant's own `as` replaces the default.
  const options = { as: 'veteran', ...grant } as const;
  const session = await (grant.room ? arriveInRoom(grant.room, options) : arriveInLobby(options));
  const { game, server } = session;
  let isSent = false;
  // Set up before `open`, which may already send the request.
  server.intercept(key, (answer) => {
    // Marks the request, not the response, so `claim` returns while a delayed answer is still on
    // its way.
    isSent = true;
    return respond(answer());
  });
  await grant.open(session);
  await game.step(1);
  // The screens get a second between buttons, but none after the last one, or an answer that is
  // due after 0.1 s would arrive before the test can act. The last button is recognized by its
  // text, so that text shouldn't occur earlier in the list.
  for (const button of grant.buttons) await game.press(button, button === grant.buttons.at(-1) ? 0 : 1);
  // An untouched draw goes on by itself.
  await game.until(() => isSent);
  return session;
}

// While a popup closes it is still there, but its animations end with it.
const closings = cases.flatMap(([key, grant]) => [0.1, 2].map((seconds) => [key, seconds, grant] as const));

test.each(closings)(
  '%s: the award is shown if its screen closes %f s before the response',
  async (key, seconds, grant) => {
    const session = await claim(key, grant, (response) => after(seconds, () => response));
    const { game } = session;
    // Closes all the popups that are open, not just the one that sent the request, while the
    // answer is pending.
    for (const name of Popup.getScript().requests.keys()) game.find(name)!.emits(CLOSE);
    // The relief of 5000 coins is announced by a text, the other awards by the popup.
    await game.until(() => game.find('AwardTipsPop') ?? game.texts().includes('成功领取5000金币'), 10);
    expectInSync(session);
  },
);

test.each(cases)(
  '%s: a response without data is no failure, and leaves the right totals',
  async (key, grant) => {
    const session = await claim(key, grant, () => envelope({ code: 200, data: null }));
    const { game } = session;
    await game.step(1);
    // Code 200 means that the claim succeeded, so no text may speak of failure. NaN or undefined
    // would show that the client calculated with the missing data.
    expect(game.texts().filter((text) => /失败|重新|不佳|NaN|undefined/.test(text))).toEqual([]);
    // Leaves the client time to fetch the totals and to release its locks before they are checked.
    await game.step(10);
    expect(closedLocks()).toEqual([]);
    expectInSync(session);
  },
);

test.each([...cases, ...(Object.entries(trades) as [EndpointKey, Grant][])])(
  '%s: a lost response leaves the right totals, and the player knows',
  async (key, grant) => {
    const session = await claim(key, grant, () => 'timeout');
    const { game } = session;
    await game.until(() => game.texts().includes('网络异常，操作可能已生效，正在核对余额'), 11);
    // The server has carried out the request, so words for failure or timeout would mislead the
    // player into trying again.
    expect(game.texts().filter((text) => /失败|超时/.test(text))).toEqual([]);
    await game.step(1);
    expect(closedLocks()).toEqual([]);
    expectInSync(session);
    // `expectInSync` compares the shared totals. A balance that comes only with the screen's own
    // request has to be read from the screen.
    if (grant.balance) expect(game.texts()).toContain(grant.balance);
  },
);

test('after an outage that began with lost responses, the balance is right again without a storm of requests', async () => {
  const session = await claim('ExchangeGuaGuaKaUrl', trades.ExchangeGuaGuaKaUrl!, () => 'offline');
  const { game, server, player, account } = session;
  let requests = 0;
  server.intercept('GetUserStatusNew', () => {
    requests++;
    return 'offline';
  });
  // Stands for thirty more lost responses, with arguments from 0 to 2900. They must share one
  // series of retries.
  for (let lost = 0; lost < 30; lost++) account.refreshUntilAnswered(lost * 100);
  await game.step(15);
  // Counting starts afresh once the first, quicker attempts are over.
  requests = 0;
  await game.step(60);
  // Six requests in 60 seconds make one every ten seconds. Thirty separate series at that pace
  // would send 180.
  expect(requests).toBe(6);
  // The exchange has cost coins on the server, and the client doesn't know it yet. Without this
  // difference, the final comparison would prove nothing about the recovery.
  expect(account.coins).toBeGreaterThan(player.coins);
  // Without a handler, the call lifts the interception. The 11 seconds that follow are just longer
  // than the gap between two retries, so one of them gets through.
  server.intercept('GetUserStatusNew');
  await game.step(11);
  expectInSync(session);
});

test.each<[name: string, spend: () => void]>([
  ['a claim', () => Linker('GetDaySignAward').request()],
  ['the use of a prop', () => gx.scene.WSLinkManager.send(CannonPropMsg, { propId: propIds.locate })],
  ['a new cannon level', () => gx.account.cannonConfig.upgradeCannonLevel()],
])('an account status that is older than %s does not undo it', async (_, spend) => {
  // The jewels pay for the new cannon level in the last case.
  const session = await arriveInRoom(1, { prepare: (player) => player.change({ jewel: 500 }) });
  const { game, server, player, account } = session;
  server.intercept('GetUserStatusNew', (answer) => {
    // The status is taken at once but delivered two seconds later, so it describes the time before
    // `spend`. The interception then removes itself, and later refreshes get current answers.
    const status = answer();
    server.intercept('GetUserStatusNew');
    return after(2, () => status);
  });
  account.refreshAccount();
  // Half a second is enough for the status request to reach the server, and `spend` then falls
  // within the two seconds of delay.
  await game.step(0.5);
  spend();
  // Lasts past the arrival of the old status, which must not overwrite the newer totals.
  await game.step(4);
  expectInSync(session);
  expect(account.cannonLevel).toBe(player.cannonLevel);
});

test('a logout during a draw shows no awards on the login screen', async () => {
  const session = await claim('GetLotteryDraw', grants.GetLotteryDraw!, (response) => response);
  const { game, account } = session;
  // The draw has been answered by now, but its awards are still to be shown when the logout comes.
  await game.step(0.5);
  account.emits(EVENT_USER_LOGOUT);
  await game.until(() => stage.scene?.name === 'LoginScene');
  await game.step(1);
  // An award popup that was still waiting for its turn would be listed here.
  expect([...Popup.getScript().requests.keys()]).toEqual([]);
});
