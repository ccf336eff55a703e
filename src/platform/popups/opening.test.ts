/*
 * Drives the lobby's greeting popups against a scripted server and fake popups, and checks which
 * ones open, in what order, and when the closing event fires. Each test describes the player with
 * `haveAccount`, and most then call `arrive` once per visit to the lobby. Between visits, progress
 * lives in local storage, where the count of completed runs decides how much the next visit shows.
 * The last test calls the sea god's step directly, since no run includes it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { bus, Node, stage } from '#engine';
import { gx, Popup } from '#framework';
import type { UserStatus } from '#platform';
import { haveAccount } from '../../../test/account.ts';
import { play } from '../../../test/play.ts';
import { closePopups, useFakePopups } from '../../../test/popups.tsx';
import { scriptedServer } from '../../../test/scripted-server.ts';
import { EVENT_LOGIN_POPUP_ALL_CLOSE } from './opening.ts';

const POPUPS = ['SignInPop', 'NewStarPlanPop', 'ActivityPop', 'DailyGiftbagPop', 'FirstChargePop'];
const EVENTS = ['NewYearPop', 'RichManPop', 'MysteriousShopPop'];
const GUIDES = ['WarheadStormOldGuidePop', 'NewPlayerSailPackagePop'];

/** The switches that a test turns on or off, by number. */
const SAIL = 31;
const QUIET_SAIL = 118;
const STORM_FOR_OLD = 120;

let game: Awaited<ReturnType<typeof play>>;
/**
 * `scriptedServer` gets this very object, so a test can still add a reply after the game has
 * started. A request without a reply here fails.
 */
let replies: Parameters<typeof scriptedServer>[0];
let ends: number;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  replies = { GetSignInInfo: { fishDaySignInfo: {} }, GetActivityList: [] };
  game = await play({ servers: scriptedServer(replies) });
  stage.showScene(new Node('HomeScene'));
  ends = 0;
  // Dropping the listener of the previous test first keeps `ends` from counting an event twice.
  bus.off(EVENT_LOGIN_POPUP_ALL_CLOSE).on(EVENT_LOGIN_POPUP_ALL_CLOSE, () => ends++);
});

/** Enters the lobby, closes all popups, and returns their names. */
async function arrive(answers?: Record<string, unknown>) {
  const before = ends;
  const seen = useFakePopups([...POPUPS, ...EVENTS, ...GUIDES]);
  gx.PopupManager.initLoginPopups();
  await closePopups(game, () => ends > before, answers);
  // The extra second would bring a repeated closing event to light; exactly one is allowed per
  // visit.
  await game.step(1);
  expect(ends).toBe(before + 1);
  return seen.filter((told) => typeof told === 'string').join(' ');
}

const day = () => gx.GameManager.getLocalStorage('TODAY_SIGN_INFO');

test('fewer greeting popups open on each return within a day', async () => {
  haveAccount({ recharge: 6 });
  expect(await arrive()).toBe('SignInPop ActivityPop DailyGiftbagPop');
  expect(day()).toBe('20250115,1');
  expect(await arrive()).toBe('SignInPop ActivityPop DailyGiftbagPop');
  expect(await arrive()).toBe('SignInPop');
  game.world.now += 24 * 60 * 60 * 1000;
  expect(await arrive()).toBe('SignInPop ActivityPop DailyGiftbagPop');
  expect(day()).toBe('20250116,1');
});

test("each event's popup is shown once, and after that the activity centre", async () => {
  const account = haveAccount({ toDayUserIsSign: true, richActivityId: 7, createTime: game.world.now });
  const wordTagInitConfig = {
    activityId: 7,
    wordTagStatus: true,
    endTime: 0,
    words: [],
    rechargeCondition: [],
  };
  // The scratch-card event is recorded as seen before its request is made, so the failure on the
  // third visit isn't retried on the fourth.
  account.initConfig = { wordTagInitConfig, activity: [{ activityType: 19, activityId: 8 }] };
  const shown = [];
  for (const _ of [1, 2, 3, 4]) {
    // With the count reset, each visit stays below the limit of two a day. Otherwise the third and
    // fourth would skip activities and offers.
    gx.GameManager.setLocalStorage('TODAY_SIGN_INFO', '');
    shown.push(await arrive());
  }
  // The third popup is unavailable.
  expect(shown).toEqual([
    'NewYearPop FirstChargePop',
    'RichManPop FirstChargePop',
    'FirstChargePop',
    'ActivityPop FirstChargePop',
  ]);
});

/**
 * On day 1 of the three, claiming the gift leads into the default room, which ends the greetings
 * early.
 */
const newcomer: Partial<UserStatus> = { threeDaySign: 1, functonSwitch: { [SAIL]: 1 } };
const quiet = { ...newcomer, functonSwitch: { [SAIL]: 1, [QUIET_SAIL]: 1 } };
const veteran: Partial<UserStatus> = {
  clientData: '{"WARHEAD_STORM_USER_TYPE":"OLD"}',
  functonSwitch: { [SAIL]: 0, [STORM_FOR_OLD]: 1 },
};
const OFFERS = 'SignInPop ActivityPop DailyGiftbagPop';

test.each<[string, Partial<UserStatus>, string, { answer?: string; goesTo?: number; reply?: object }]>([
  ['a present comes before the first room', newcomer, 'NewPlayerSailPackagePop', { goesTo: 1 }],
  ['the present comes quietly', quiet, '', { reply: {}, goesTo: 1 }],
  ['the quiet present can’t be had', quiet, OFFERS, {}],
  ['an old player wants to see news', veteran, 'WarheadStormOldGuidePop', {}],
  ['the player skips the guide', veteran, `WarheadStormOldGuidePop ${OFFERS}`, { answer: 'skip' }],
])('the greeting ends, or continues, when %s', async (_, status, shown, { answer, goesTo, reply }) => {
  haveAccount(status);
  if (reply) replies.GetThreeDaysGift = reply;
  const enterGameRoom = vi.spyOn(gx.SceneManager, 'enterGameRoom').mockReturnValue();
  expect(await arrive({ WarheadStormOldGuidePop: answer })).toBe(shown);
  expect(enterGameRoom.mock.calls).toEqual(goesTo ? [[goesTo]] : []);
  // A run that is cut short by a room or a guide isn't counted, so the day's greetings are still
  // due in full.
  expect(day()).toBe(shown.endsWith(OFFERS) ? '20250115,1' : null);
});

test('missing popups are skipped silently', async () => {
  haveAccount();
  useFakePopups([]);
  gx.PopupManager.initLoginPopups();
  await game.until(() => ends);
  // The sound's daily mark is set while the sign-in popup is being filled, so a popup that never
  // opens doesn't use it up.
  expect([day(), gx.GameManager.getLocalStorage('sFirstSign')]).toEqual(['20250115,1', null]);
});

test.each<[string, () => unknown, () => void]>([
  [
    'a change of scene takes its popup away',
    () => game.find('SignInPop'),
    () => Popup.getScript().clearPopups(),
  ],
  [
    'the lobby ends while the server is being asked',
    () => true,
    () => stage.showScene(new Node('GameScene')),
  ],
])('one greeting runs at a time, and ends when %s', async (_, moment, leave) => {
  haveAccount();
  const seen = useFakePopups(POPUPS);
  // The second call finds the component of the first on the scene and does nothing, so a single
  // closing event is expected.
  for (const _ of [1, 2]) gx.PopupManager.initLoginPopups();
  await game.until(moment);
  leave();
  await game.step(2);
  expect([ends, day()]).toEqual([1, null]);
  expect(seen).not.toContain('ActivityPop');
});

// Only a gift with coins opens the popup, whose closing aborts the run. Zero coins, a failed
// request and a switch that is off each lead on to the next step.
test.each([
  [1, { awardCoin: 500 }, 'abort'],
  [1, { awardCoin: 0 }, 'next'],
  [1, undefined, 'next'],
  [0, { awardCoin: 500 }, 'next'],
])("the sea god's step with the switch at %i and the reply %o calls %s", async (state, reply, expected) => {
  haveAccount({ functonSwitch: { 64: state } });
  replies.GetSeaGodCoin = reply;
  useFakePopups(['SeaGodPop']);
  const called: string[] = [];
  gx.PopupManager.loginSeaGod(
    () => called.push('next'),
    () => called.push('abort'),
  );
  await closePopups(game, () => called.length > 0);
  expect(called).toEqual([expected]);
});
