import { expect, test, vi } from 'vitest';
import type { HttpOutcome, HttpRequest } from '#engine';
import { GameUrls, isGrant, type ScreenName } from '#framework';
import { findRoute, pathOf } from '#server/game-server.ts';
import { game as handle } from '#src/dev/handle.ts';
import { openWithSample } from '#src/dev/show.ts';
import { screenFiles } from '#src/screens.gen.ts';
import { allowError } from './faults.ts';
import { envelope } from './local-server.ts';
import { RoomServer } from './room.ts';
import { arriveInLobby, arriveInRoom } from './session.ts';

/** The screens that `npm test` tries. `FAILING_SCREENS=all npx vitest run failed-requests` tries every one. */
const CHOSEN: ScreenName[] = [
  'AbyssHistoryPop',
  'ActivityPop',
  'CannonGrowUpPop',
  'CrystalHandbookPop',
  'GameChargePop',
  'MailViewPop',
  'MonthEndPop',
  'ModelSelect',
  'NewTaskPop',
  'NewTaskShowPop',
  'NewerMultiGiftPop',
  'OncePayRandAward',
  'PayTurntablePop',
  'PiggyBankPop',
  'ResortLayer',
  'UnlockPanel',
];

/**
 * These screens get their content from the one that opens them. Here their samples request it, and only once. The last one's
 * content is random.
 */
const FILLED_BY_OPENER: ScreenName[] = [
  'AccountRightsRulePop',
  'BossRankPop',
  'FishRankListPop',
  'GuidePiecesTips',
  'MonthEndAwardListPop',
  'MysteriousShopPop',
  'NewTaskDrawInfoPop',
  'NewTaskDrawPop',
  'NewYearRulePop',
  'PhoneBindPop',
  'PiggyBankRulePop',
  'PirateDetailPop',
  'PirateInfoPop',
  'ReceiveSpringWordPop',
  'ShareRecuitRule',
  'SuperFundPop',
  'WarheadReceiveLogPop',
  'RichManPlayPop',
];

/** Requests after whose failure something stays hidden until the next visit, or the next news. */
const MAY_FAIL = [
  'GetAccountIsBindPhone',
  'GetBatteryGift',
  'GetCalabash',
  'GetDrawCondition',
  'GetFishRankTabList',
  'GetHorseLampMsg',
  'GetRedPacketConfig',
];

/** The rooms in which the features of these folders show. */
const ROOMS = { crystal: 3, stones: 4, pirates: 6, pearls: 7, 'lucky-draw': 8, 'room-pots': 8 };
const OTHER_ROOM = 5;

/** Requests whose reply is rightly empty for a player without an offer or without cards. */
const MAY_BE_EMPTY = ['GetNewerMultiData', 'GetPokerUserInfo', 'GetSuperFundInfo'];

const files = Object.keys(import.meta.glob('../src/**/*.tsx'));

function roomOf(name: ScreenName) {
  const file = files.find((path) => path.endsWith(`/${name}.tsx`)) ?? '';
  if (!file.startsWith('../src/room') || name === 'ArenaLayer') return undefined;
  return Object.entries(ROOMS).find(([feature]) => file.includes(`/${feature}/`))?.[1] ?? OTHER_ROOM;
}

const paths = Object.values(GameUrls).map(({ path }) => path);

/** What happens to a request that fails: the server refuses it, or its reply has nothing that can be used. */
const faults: Record<string, (outcome: HttpOutcome) => HttpOutcome> = {
  refused: () => envelope({ code: 500, message: '服务器繁忙' }),
  emptied(outcome) {
    const { data } = JSON.parse((outcome as { body: string }).body);
    return envelope({ code: 200, data: Array.isArray(data) ? [null] : {} });
  },
};

/** Records the requests, and lets one of them fail once. */
class FlakyServer extends RoomServer {
  readonly requests = new Set<string>();
  isWatched = false;
  toFail?: { request: string; fault: keyof typeof faults };

  override async answer(request: HttpRequest) {
    const name = `${pathOf(request.url)} ${request.body ?? ''}`;
    if (this.isWatched) this.requests.add(name);
    if (!this.isWatched || this.toFail?.request !== name) return super.answer(request);
    const { fault } = this.toFail;
    this.toFail = undefined;
    return faults[fault]!(await super.answer(request));
  }
}

/** Opens a screen, and collects what it shows in the first seconds. */
async function open(name: ScreenName, toFail?: FlakyServer['toFail'], seed = 1) {
  const server = new FlakyServer();
  const room = roomOf(name);
  const options = { as: 'veteran', server, seed } as const;
  const { game } = await (room ? arriveInRoom(room, options) : arriveInLobby(options));
  Object.assign(server, { toFail, isWatched: true });
  const findRoot = openWithSample(name);
  const texts = () => (findRoot()?.isRunning ? game.texts(findRoot()) : []);
  const broken = new Set<string>();
  const wait = async (seconds: number) => {
    for (let time = 0; time < seconds; time += 0.5) {
      await game.step(0.5);
      for (const text of texts()) if (/NaN|undefined|\[object /.test(text)) broken.add(text);
    }
  };
  await wait(seed + 1);
  return { game, server, broken, wait, texts };
}

async function faultsOf(name: ScreenName) {
  const { server, texts } = await open(name);
  const first = texts();
  // Some texts change with time or chance.
  const later = (await open(name, undefined, 3)).texts();
  const usual = first.filter((text) => later.includes(text));
  const tried = new Set<string>();
  const found: string[] = [];
  for (const request of server.requests) {
    const route = findRoute(request.split(' ')[0]!, paths);
    const key = Object.entries(GameUrls).find(([, { path }]) => path === route)?.[0] ?? request;
    if (
      isGrant(key) ||
      key === 'HttpHeartBeat' ||
      MAY_FAIL.includes(key) ||
      /HorseLamp|HorseRace|HorseUrl/.test(key)
    )
      continue;
    // Later pages of a list load when the player scrolls.
    if (tried.has(key)) continue;
    tried.add(key);
    for (const fault of Object.keys(faults)) {
      if (fault === 'emptied' && MAY_BE_EMPTY.includes(key)) continue;
      const { game, broken, wait, texts } = await open(name, { request, fault });
      const missing = () => {
        const shown = texts();
        const isEmpty = fault === 'emptied' && shown.some((text) => /^暂(无|时没有)/.test(text));
        return isEmpty ? [] : usual.filter((text) => !shown.includes(text));
      };
      for (let time = 0; time < 24 && missing().length; time += 2) {
        const retry = handle.findTouchable('重新加载');
        if (retry) game.tap(retry);
        await wait(2);
      }
      if (broken.size) found.push(`${name}: ${key} ${fault} shows ${[...broken]}`);
      if (missing().length) found.push(`${name}: ${key} ${fault} lacks ${missing().slice(0, 5)}`);
    }
  }
  return found;
}

test('every screen recovers from a request that fails once', { timeout: 3_000_000 }, async () => {
  vi.stubGlobal('location', { href: 'http://localhost/' });
  vi.spyOn(console, 'error').mockReturnValue();
  allowError(/./);
  const all = (Object.keys(screenFiles) as ScreenName[]).filter(
    (name) => !name.endsWith('Scene') && !FILLED_BY_OPENER.includes(name),
  );
  const found: string[] = [];
  for (const name of process.env.FAILING_SCREENS === 'all' ? all : CHOSEN)
    found.push(...(await faultsOf(name)));
  expect(found).toEqual([]);
});
