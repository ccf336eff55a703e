import { beforeEach, expect, test, vi } from 'vitest';
import { Button, bus, type HttpOutcome, type HttpRequest, type Node, stage } from '#engine';
import { CLOSE, type EndpointKey, GameUrls, gx, isGrant, Popup, type ScreenName, Transfer } from '#framework';
import { EVENT_REFRESH_ACCOUNT, FRESH_ACTIVITY_RED } from '#platform';
import { findRoute, pathOf } from '#server/game-server.ts';
import { game as handle } from '#src/dev/handle.ts';
import { openWithSample } from '#src/dev/show.ts';
import { screenFiles } from '#src/screens.gen.ts';
import { TabBar } from '#ui';
import { allowError } from './faults.ts';
import { envelope } from './local-server.ts';
import { RoomServer } from './room.ts';
import { arriveInLobby, arriveInRoom, payOrder, type Session } from './session.ts';

/**
 * The screens that `npm test` opens. `FAILING_SCREENS=. npx vitest run failed-requests` tries every screen and its buttons,
 * and another pattern those whose path it matches.
 */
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

/** After these, screens reload. */
const events = {
  'a refresh': () => gx.account.emits(EVENT_REFRESH_ACCOUNT),
  'a claim': () => bus.emits(FRESH_ACTIVITY_RED),
};

/**
 * What `npm test` does on open screens, and which request then fails: it waits for an event, or presses a button and pays
 * for what that sells.
 */
const LATER: [ScreenName, action: string, request?: EndpointKey][] = [
  ['ExchangeShopPop', '魔晶', 'GetCrystalInfo'],
  ['GiftPanel', '￥12', 'GetVipGift'],
  ['NewTaskPop', '赚金任务', 'GetTaskLog'],
  ['OncePayRandAward', '￥6', 'GetActivityInfo'],
  ['RichManPop', 'a refresh', 'GetActivityInfo'],
  ['RoomRankList', '底部', 'GetCrystalRank'],
  ['SeacraftPop', '我的战绩', 'GetSeacraftMyRecord'],
  ['SeizeTreasureMyRecordPop', '我的夺宝码 >>', 'GetTreasureLuckyCode'],
  ['ShopPop', '金币', 'GetShopConfigList'],
  ['SuperFundPop', '立即投资', 'GetSuperFundInfo'],
  ['VipCardPop', '45元', 'GetMonthCardAward'],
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
  'HttpHeartBeat',
  // Without these, the payment ends.
  'bdCreateOrder',
  'bdGetBrand',
  'WXCheckOrder',
  'WXTradType',
];

/** The rooms in which the features of these folders show. */
const ROOMS = { crystal: 3, stones: 4, pirates: 6, pearls: 7, 'lucky-draw': 8, 'room-pots': 8 };
const OTHER_ROOM = 5;

/** Requests whose reply is rightly empty for a player without an offer or without cards. */
const MAY_BE_EMPTY = ['GetNewbieTask', 'GetNewerMultiData', 'GetPokerUserInfo', 'GetSuperFundInfo'];

/** What a player must not be told of something that isn't known. */
const DENIALS = /暂无|不足|没有|关闭|结束|尚未|请先/;
/** No more buttons than this are tried on a screen. */
const MOST_BUTTONS = 14;

const files = Object.keys(import.meta.glob('../src/**/*.tsx'));

const fileOf = (name: ScreenName) => files.find((path) => path.endsWith(`/${name}.tsx`)) ?? '';

function roomOf(name: ScreenName) {
  const file = fileOf(name);
  if (!/\/room(-menu|-events)?\//.test(file) || name === 'ArenaLayer') return undefined;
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
  private isWatched = false;
  private toFail?: { request: string; fault: keyof typeof faults };

  watch(toFail?: FlakyServer['toFail']) {
    this.isWatched = true;
    this.toFail = toFail;
  }

  override async answer(request: HttpRequest) {
    const name = `${pathOf(request.url)} ${request.body ?? ''}`;
    if (this.isWatched) this.requests.add(name);
    if (!this.isWatched || this.toFail?.request !== name) return super.answer(request);
    const { fault } = this.toFail;
    this.toFail = undefined;
    return faults[fault]!(await super.answer(request));
  }
}

/** The buttons that can be pressed below a node, by caption. Those that leave the current tab come last. */
function buttonsBelow(root?: Node) {
  const buttons = root?.getComponentsBelow(Button).map(({ node }) => node) ?? [];
  const isTab = (node: Node) => Boolean(node.parent?.getComponent(TabBar));
  const found = new Map<string, Node>();
  for (const node of buttons.sort((a, b) => Number(isTab(a)) - Number(isTab(b)))) {
    const caption = handle.texts(node)[0] ?? node.name;
    if (!found.has(caption) && !/close|rule|award/i.test(node.name) && handle.findTouchable(node))
      found.set(caption, node);
  }
  return found;
}

interface Trial {
  name: ScreenName;
  /** What happens after the screen has opened. Without it, the opening itself is tried. */
  action?: string;
  toFail?: FlakyServer['toFail'];
  seed?: number;
}

/** Opens a screen in a new game, takes the action, and lets some seconds pass. */
async function visit(trial: Trial) {
  const { name, action, seed = 1 } = trial;
  const server = new FlakyServer();
  const room = roomOf(name);
  const options = { as: 'veteran', server, seed } as const;
  const session = await (room ? arriveInRoom(room, options) : arriveInLobby(options));
  if (!action) server.watch(trial.toFail);
  const opened = new Visit(trial, server, session, openWithSample(name));
  await opened.wait(seed + 1);
  if (action) {
    server.watch(trial.toFail);
    await opened.take(action);
    await opened.wait(seed + 1);
  }
  return opened;
}

class Visit {
  /** Texts that no player should see. */
  readonly broken = new Set<string>();
  /** What the player was told since the action. */
  readonly told = new Set<string>();
  private readonly scene = stage.scene;
  /** Can be pressed again if its request fails. */
  private button?: Node;

  constructor(
    private readonly trial: Trial,
    readonly server: FlakyServer,
    private readonly session: Session,
    private readonly findRoot: () => Node | undefined,
  ) {}

  get isOpen() {
    return Boolean(this.findRoot()?.isRunning);
  }

  get hasLeft() {
    return stage.scene !== this.scene || Boolean(Transfer.transfer);
  }

  /** What the screen shows, and what has opened over it. Figures change with time. */
  get texts() {
    const { game } = this.session;
    const texts = this.isOpen ? game.texts(this.findRoot()) : [];
    if (this.trial.action) texts.push(...game.texts(Popup.getScript().node));
    return texts.map((text) => text.replace(/\d+/g, '0'));
  }

  get buttons() {
    return [...buttonsBelow(this.findRoot()).keys()].slice(0, MOST_BUTTONS);
  }

  async wait(seconds: number) {
    for (let time = 0; time < seconds; time += 0.5) {
      await this.session.game.step(0.5);
      for (const text of this.texts) if (/NaN|undefined|\[object /.test(text)) this.broken.add(text);
      for (const text of this.session.game.texts()) if (DENIALS.test(text)) this.told.add(text);
    }
  }

  async take(action: string) {
    this.told.clear();
    this.button = buttonsBelow(this.findRoot()).get(action);
    if (this.button) this.session.game.tap(this.button);
    else events[action as keyof typeof events]?.();
    await this.wait(1);
    if (handle.findTouchable('确认支付')) await this.pay();
  }

  /** Pays for what the button has offered, if the server sells it, and waits until the payment has ended. */
  private async pay() {
    const { game, account } = this.session;
    this.button = undefined;
    await game.press('确认支付');
    if (game.world.pages.some(({ url, isClosed }) => url && !isClosed)) await payOrder(this.session);
    while (account.isOpenPayCalled) {
      this.closeOthers();
      await this.wait(0.5);
    }
    this.closeOthers();
  }

  private closeOthers() {
    for (const popup of [...Popup.getScript().requests.keys()])
      if (popup !== this.trial.name) this.session.game.find(popup)?.emits(CLOSE);
  }

  /** Loads again what has failed, as a player would. */
  async retry() {
    const target = handle.findTouchable('重新加载') ?? (this.button && handle.findTouchable(this.button));
    if (target) this.session.game.tap(target);
    await this.wait(2);
  }

  /**
   * Presses these buttons in turn, and returns what the player was told since the action. A button that leads out of the
   * scene is removed from the list with those after it.
   */
  async ask(captions: string[]) {
    for (const [index, caption] of captions.entries()) {
      this.closeOthers();
      await this.wait(0.5);
      const target = buttonsBelow(this.findRoot()).get(caption);
      if (target) this.session.game.tap(target);
      await this.wait(0.5);
      if (this.hasLeft) captions.length = index;
    }
    return this.told;
  }
}

async function faultsOf(name: ScreenName, action?: string, only?: EndpointKey) {
  const healthy = await visit({ name, action });
  if (healthy.hasLeft) return [];
  const requests = [...healthy.server.requests];
  const first = healthy.texts;
  const buttons = action ? healthy.buttons : [];
  const usuallyTold = await healthy.ask(buttons);
  // Some texts change with time or chance.
  const later = (await visit({ name, action, seed: 8 })).texts;
  const usual = first.filter((text) => later.includes(text));
  const tried = new Set<string>();
  const found: string[] = [];
  for (const request of requests) {
    const route = findRoute(request.split(' ')[0]!, paths);
    const key = Object.entries(GameUrls).find(([, { path }]) => path === route)?.[0] ?? request;
    if (only && GameUrls[only].path !== route) continue;
    if (isGrant(key) || MAY_FAIL.includes(key) || /HorseLamp|HorseRace|HorseUrl/.test(key)) continue;
    // Later pages of a list load when the player scrolls. All activities share an endpoint.
    const kind = key === 'GetActivityInfo' ? request : key;
    if (tried.has(kind)) continue;
    tried.add(kind);
    for (const fault of Object.keys(faults)) {
      if (fault === 'emptied' && MAY_BE_EMPTY.includes(key)) continue;
      const trial = { name, action, toFail: { request, fault } };
      const faulty = await visit(trial);
      const missing = () => {
        const shown = faulty.texts;
        const isEmpty = fault === 'emptied' && shown.some((text) => /^暂(无|时没有)/.test(text));
        // A button may close its screen before it leads to another.
        return isEmpty || (action && !faulty.isOpen) ? [] : usual.filter((text) => !shown.includes(text));
      };
      for (let time = 0; time < 24 && missing().length; time += 2) await faulty.retry();
      const title = [name, action, key, fault].filter(Boolean).join(' ');
      if (faulty.broken.size) found.push(`${title} shows ${[...faulty.broken]}`);
      if (missing().length) found.push(`${title} lacks ${missing().slice(0, 5)}`);
      if (!action || fault === 'emptied') continue;
      const told = [...(await (await visit(trial)).ask(buttons))].filter((text) => !usuallyTold.has(text));
      if (told.length) found.push(`${title} tells ${told}`);
    }
  }
  if (only && !tried.size) found.push(`${name} ${action} doesn't send ${only}`);
  return found;
}

/** Everything that can happen on these screens. */
async function actionsOn(names: ScreenName[]) {
  const actions: typeof LATER = [];
  for (const name of names) {
    // Its sample has more cards than the server.
    if (name === 'MysteriousShopPop') continue;
    const { buttons } = await visit({ name });
    actions.push(
      ...[...Object.keys(events), ...buttons].map((action): [ScreenName, string] => [name, action]),
    );
  }
  return actions;
}

const { FAILING_SCREENS } = process.env;
const wanted =
  FAILING_SCREENS &&
  (Object.keys(screenFiles) as ScreenName[]).filter(
    (name) => !name.endsWith('Scene') && new RegExp(FAILING_SCREENS).test(fileOf(name)),
  );

beforeEach(() => {
  vi.stubGlobal('location', { href: 'http://localhost/' });
  vi.spyOn(console, 'error').mockReturnValue();
  allowError(/./);
});

test('every screen recovers from a request that fails once', { timeout: 3_000_000 }, async () => {
  const found: string[] = [];
  const openings = wanted ? wanted.filter((name) => !FILLED_BY_OPENER.includes(name)) : CHOSEN;
  for (const name of openings) found.push(...(await faultsOf(name)));
  expect(found).toEqual([]);
});

test('so it does from one that is sent later, and tells nothing that it doesn’t know', {
  timeout: 3_000_000,
}, async () => {
  const found: string[] = [];
  for (const later of wanted ? await actionsOn(wanted) : LATER) found.push(...(await faultsOf(...later)));
  expect(found).toEqual([]);
});
