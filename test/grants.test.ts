import { expect, test } from 'vitest';
import { type HttpOutcome, stage } from '#engine';
import { CLOSE, type EndpointKey, gx, Popup } from '#framework';
import { EVENT_USER_LOGOUT } from '#platform';
import { drawProgressOf } from '#server/features/lucky-draw.feature.ts';
import { richManOf } from '#server/features/rich-man.feature.ts';
import { ActivityType } from '#src/activities/centre/pages.ts';
import { offerRelief } from '#src/room/relief.ts';
import { after, envelope } from './local-server.ts';
import { closedLocks } from './locks.ts';
import { arriveInLobby, arriveInRoom, expectInSync, type Session, type SessionOptions } from './session.ts';

interface Grant extends SessionOptions {
  room?: number;
  open(session: Session): unknown;
  /** The buttons that lead to the request. */
  buttons: string[];
}

const grants: Partial<Record<EndpointKey, Grant>> = {
  GetReliveCoins: {
    as: 'new',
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
    open: () => gx.PopupManager!.showActivityPop(ActivityType.randomGift),
    buttons: ['(1次)'],
  },
  PlayRichGameOnce: {
    open({ player, server }) {
      richManOf(player, server.now).coins = 9;
      Popup('RichManPlayPop').show((pop) => pop.init(1, 1, 1));
    },
    buttons: ['玩一局', '确定'],
  },
  DrawRichFreeCoin: { open: () => Popup('RichManPop').show(), buttons: ['领取'] },
  WarheadStormBoomBox: {
    open: () => Popup('WarheadStormPop').show((pop) => pop.init()),
    buttons: ['warhead-30', 'chest-gold', '确认'],
  },
  DrawPirateBox: {
    room: 6,
    open: () => gx.ControlManager!.menuLayer!.operationManager!.pirateCollect!.onNodeClick(),
    buttons: ['海盗宝藏', '开始抽奖'],
  },
  GetDrawReward: {
    room: 8,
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

const cases = Object.entries(grants) as [EndpointKey, Grant][];

/** Plays up to the request, whose response is replaced after the server has acted on it. */
async function claim(
  key: EndpointKey,
  grant: Grant,
  respond: (response: HttpOutcome) => HttpOutcome | Promise<HttpOutcome>,
) {
  const options = { as: 'veteran', ...grant } as const;
  const session = await (grant.room ? arriveInRoom(grant.room, options) : arriveInLobby(options));
  const { game, server } = session;
  let isSent = false;
  server.intercept(key, (answer) => {
    isSent = true;
    return respond(answer());
  });
  await grant.open(session);
  await game.step(1);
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
    for (const name of Popup.getScript().requests.keys()) game.find(name)!.emits(CLOSE);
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
    expect(game.texts().filter((text) => /失败|重新|不佳|NaN|undefined/.test(text))).toEqual([]);
    await game.step(10);
    expect(closedLocks()).toEqual([]);
    expectInSync(session);
  },
);

test.each(cases)('%s: a lost response leaves the right totals, and the player knows', async (key, grant) => {
  const { game, ...session } = await claim(key, grant, () => 'timeout');
  await game.until(() => game.texts().some((text) => text.includes('可能已生效')), 11);
  await game.step(12);
  expect(closedLocks()).toEqual([]);
  expectInSync(session);
});

test('a logout during a draw shows no awards on the login screen', async () => {
  const session = await claim('GetLotteryDraw', grants.GetLotteryDraw!, (response) => response);
  const { game, account } = session;
  await game.step(0.5);
  account.emits(EVENT_USER_LOGOUT);
  await game.until(() => stage.scene?.name === 'LoginScene');
  await game.step(1);
  expect([...Popup.getScript().requests.keys()]).toEqual([]);
});
