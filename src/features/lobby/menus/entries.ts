/** Every button of the lobby's four menus: when it shows, its badges, and what it opens. */
import { bus, moveTo, type Node, scaleTo, together } from '#engine';
import {
  BaseLinker,
  CCGlobal,
  deviceSeconds,
  gx,
  isHostType,
  Linker,
  ON_BEAT_HTTP_RECEIVED,
  Popup,
} from '#framework';
import { ACTIVITY, activityBadge, bridge, isMarkedToday, PRIZE_CHANNEL } from '#platform';
import { keepRequesting, notifyBadge } from '#ui';
import { GUIDE_AWARD_DRAWED } from '../events.ts';
import type { MenuButton, MenuEntry } from './menu-button.tsx';

/**
 * Used with `satisfies`, which checks each entry but keeps the literal keys, so
 * freeEntries.btnSign still type-checks. The keys also become node names in buttonsOf, and
 * findButton looks buttons up by them.
 */
type Entries = Record<string, MenuEntry>;

/** The medallions' colours. */
export const TINTS = {
  red: 0xff5a5a,
  orange: 0xff9a3c,
  green: 0x4fd66a,
  teal: 0x2fd6d0,
  blue: 0x3f9dff,
  violet: 0x9a62ff,
  pink: 0xff6fc0,
} as const;

/**
 * Returns a popup's close callback that hides the button on the result "hide", which means that the activity has ended.
 * If the new list has its next round, the button returns.
 */
export const dropWhenEnded = (button: MenuButton) => (result?: unknown) => {
  // Closing the popup in the ordinary way gives another result or none, and leaves the button
  // alone.
  if (result !== 'hide') return;
  button.show(false);
  // The callback goes through show(), which reads the gates again, so the button returns only if
  // the account then has an activity of its type.
  gx.account.refreshActivityList(false, () => button.show());
};

/** A closing action that shrinks a popup into its button. */
export function shrinkInto({ worldBox: { x, y, width, height } }: Node) {
  // The target is the centre of the button's box, measured when this function is called: x 100 and
  // width 80 give 140. Both actions last 0.2 seconds, so the popup vanishes as it arrives.
  return together(scaleTo(0.2, 0), moveTo(0.2, x + width / 2, y + height / 2));
}

export const bottomEntries = {
  ShopButton: {
    icon: 'lobby-shop',
    caption: '商城',
    switch: 'shop',
    event: 'A_VELQUIN0114000937',
    tap: () => gx.PopupManager.showShopPop(),
  },
  btnBettery: {
    icon: 'cannon-5001',
    caption: '炮台',
    // show() checks this as well, so on this host even a reply with goods can't reveal the button.
    when: () => !isHostType('WEIXIN_IOS'),
    waits: true,
    event: 'A_VELQUIN0114000843',
    // The button waits hidden for this reply. A missing or empty list of goods keeps it hidden,
    // and one item is enough to show it.
    start: (button) =>
      keepRequesting(button, Linker('GetBatteryGift').showMessage(false), (goods) =>
        button.show(Boolean(goods?.length)),
      ),
    tap: () => Popup('BatteryShopPop').show(),
  },
  BagButton: {
    icon: 'icon-bag',
    caption: '背包',
    switch: 'userBag',
    tap: () => Popup('BagPop').show(),
  },
  ExchangeButton: {
    icon: 'cardHF',
    caption: '兑换',
    switch: 'exchange',
    event: 'A_VELQUIN0114000832',
    tap: () => Popup('ExchangeShopPop').show((pop) => pop.setFirstSate()),
  },
  ActivityButton: {
    icon: 'icon-activity',
    caption: '活动',
    switch: 'activity',
    event: 'A_VELQUIN0114000824',
    tap: () => gx.PopupManager.showActivityPop(),
  },
  TaskButton: {
    icon: 'icon-tasks',
    caption: '任务',
    switch: 'task',
    badges: ['daily', 'active', 'upstar', 'doyen', 'master', 'king', 'sproutAward', 'totalTask'],
    event: 'A_VELQUIN0114000885',
    tap: openTasks,
  },
  CelebrityListButton: {
    icon: 'lobby-celebrities',
    caption: '名人榜',
    switch: 'celebrity',
    event: 'A_VELQUIN0114000842',
    // The opening action lasts 0.016 seconds, about one frame, so the popup appears practically at
    // once and without a shadow behind it.
    tap: () => Popup('CelebrityListPop').shadowOpacity(0).openingAction(scaleTo(0.016, 1)).show(),
  },
  MailButton: {
    icon: 'icon-mail',
    caption: '邮件',
    switch: 'mail',
    badges: ['MailButton', 'Email_Notice'],
    event: 'A_VELQUIN0114000849',
    start: (button) =>
      button.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail: { newMailTypes } }) => {
        // A heartbeat without newMailTypes says nothing about mail and must leave the badge as it
        // is. An empty array does count: its length of 0 clears the badge.
        if (Array.isArray(newMailTypes)) notifyBadge('MailButton', newMailTypes.length);
      }),
    tap: () => Popup('MailViewPop').show(),
  },
} satisfies Entries;

/**
 * This has to stay a function declaration. bottomEntries above reads it while the module loads,
 * which works because declarations are hoisted; a const arrow function here would throw at that
 * point.
 */
export function openTasks() {
  Popup('NewTaskPop').show((pop) => pop.setFirstPage('SproutView'));
}

/**
 * Both cards open the same popup, and the argument of init picks the page.
 */
export const cardEntries = {
  WeekCardBtn: {
    icon: 'lobby-week-card',
    caption: '周卡',
    switch: 'weekCard',
    tap: () => Popup('VipCardPop').show((pop) => pop.init('week')),
  },
  MonthCardBtn: {
    icon: 'lobby-month-card',
    caption: '月卡',
    switch: 'monthCard',
    tap: () => Popup('VipCardPop').show((pop) => pop.init('month')),
  },
} satisfies Entries;

/** `onChange` runs when the offer may have ended. */
export const firstChargeEntry = (onChange: () => void): MenuEntry => ({
  icon: 'icon-gift',
  caption: '首充',
  color: TINTS.red,
  switch: 'firstCharge',
  // Read afresh by each isOffered call, so a change on the account takes effect at the next
  // show(), not by itself.
  when: () => gx.account.showFirstChargeBtn && !isHostType('WEIXIN_IOS'),
  event: 'A_VELQUIN0114000916',
  // The offer may have ended since the button was last drawn. show() applies the gates again, and
  // if that hides the button, the owner is told through onChange and no popup opens.
  tap(button) {
    button.show();
    if (!button.node.active) {
      onChange();
      return;
    }
    // The second argument is the close callback. A truthy result skips onChange; closing without a
    // result runs it, so the owner can check the offer again.
    Popup('FirstChargePop').show(undefined, (result?: unknown) => result || onChange());
  },
});

export const dailyGiftsEntry: MenuEntry = {
  icon: 'chest-gold-open',
  caption: '每日礼包',
  color: TINTS.blue,
  event: 'A_VELQUIN0114000907',
  tap: () => Popup('DailyGiftbagPop').show(),
};

/** The offer runs on the device's clock, from the moment when it was first shown. */
export const newerMultiSeconds = () => Number(gx.GameManager.getItem('NEW_MULTI_END')) - deviceSeconds();

export const newerMultiEntry: MenuEntry = {
  icon: 'lobby-multiplier',
  caption: '新手翻倍',
  color: TINTS.pink,
  // An end of 1600 at device second 1000 leaves 600, which passes. A missing item reads as 0 or
  // NaN once converted, and neither gives a number above 0, so the button stays hidden.
  when: () => newerMultiSeconds() > 0,
  waits: true,
  // Hides the button only if the popup's result carries `hide`. The entry waits but has no start
  // of its own, so the code that places the button must call show().
  tap: (button) =>
    Popup('NewerMultiGiftPop').show(
      (pop) => pop.init(),
      (result) => result?.hide && button.show(false),
    ),
};

export const topEntries = {
  guideDLButton: {
    icon: 'icon-exchange',
    caption: '下载有礼',
    color: TINTS.green,
    // Either the host or the channel qualifies, but a stored GUIDE_DL_END rules out both.
    when: () =>
      (isHostType('BAIDU_ANDROID') || CCGlobal.appChannel === PRIZE_CHANNEL) &&
      !gx.GameManager.getItem('GUIDE_DL_END'),
    // Hides the button at once when the award is drawn, without waiting for the gates to be read
    // again.
    start: (button) => button.listen(bus, GUIDE_AWARD_DRAWED, () => button.show(false)),
    // The host decides before the channel: on BAIDU_ANDROID the introduction opens even if the
    // channel matches too. Elsewhere the gate has let the button through by its channel, and the
    // award popup opens.
    tap: () => Popup(isHostType('BAIDU_ANDROID') ? 'GuideDownloadIntroPop' : 'GuideDownloadAwardPop').show(),
  },
  scrapingCardBtn: {
    icon: 'redPacketTicket',
    caption: '刮刮卡',
    color: TINTS.violet,
    activityType: ACTIVITY.scratchCards,
    badges: ['SCROLL_NUMS'],
    event: 'A_VELQUIN0114000109',
    // The id is looked up at the tap because the activity may have ended while the button was on
    // screen. In that case the button hides and no request is sent. A falsy reply opens no popup.
    tap(button) {
      const activityId = gx.account.getActivityIdByType(ACTIVITY.scratchCards);
      if (activityId === undefined) {
        button.show(false);
        return;
      }
      Linker('GetGuaGuaKaUrl', { activityId, activityType: ACTIVITY.scratchCards })
        .for(button)
        .showLoading(true)
        .request((reply) => reply && Popup('MysteriousShopPop').show((pop) => pop.init(reply)), 'ignore');
    },
  },
} satisfies Entries;

export const monthEndEntry: MenuEntry = {
  icon: 'lobby-month-end',
  caption: '月末礼包',
  color: TINTS.violet,
  activityType: ACTIVITY.monthEnd,
  badges: ['MONTH_END'],
  dayKey: 'MONTH_END',
  event: 'A_VELQUIN0114000184',
  // The first argument, a set-up callback, isn't needed here. The second runs on closing and hides
  // the button if the result is "hide".
  tap: (button) => Popup('MonthEndPop').show(undefined, dropWhenEnded(button)),
};

export const settingsEntries = {
  btnSetting: {
    icon: 'icon-settings',
    caption: '设置',
    tap: () => Popup('HomeSettingPop').show(),
  },
  btnService: {
    icon: 'icon-service',
    caption: '客服',
    when: () => Boolean(gx.ChannelManager.supportCustomerService),
    tap: () => bridge('openCSPage').called(),
  },
  btnExit: {
    icon: 'icon-exit',
    caption: '退出',
    // A page can't close itself.
    when: () => !isHostType('WEB'),
    tap: () => gx.ChannelManager.onShowExitGame(),
  },
} satisfies Entries;

/** The response to the right menu's request decides which of the two calendars shows. */
const signIn = {
  switch: 'sign',
  waits: true,
  badges: ['signin'],
  // Shared by both calendars, so the tap doesn't depend on which one is showing.
  tap: () => gx.PopupManager.signPop(),
} satisfies Partial<MenuEntry>;

/**
 * The first two entries are copies of signIn with their own icon and caption. They share the
 * "signin" badge, so one notifyBadge call marks whichever calendar is visible.
 */
export const freeEntries = {
  btnSign: { ...signIn, icon: 'icon-signin', caption: '签到' },
  btnNewStar: { ...signIn, icon: 'activityWeek', caption: '新星计划' },
  btnPiggyBank: {
    icon: 'icon-bank',
    caption: '存钱罐',
    switch: 'PiggyBankRule',
    badges: ['piggy'],
    event: 'A_VELQUIN0114000870',
    // Until PIGGY_BANK_CLICK is stored, the badge is raised without asking the server. After that
    // yesterday's money decides: 0 lowers it and 1 raises it. This runs again on each new server
    // day.
    startDay(button) {
      if (!gx.GameManager.getItem('PIGGY_BANK_CLICK')) notifyBadge('piggy', true);
      else
        BaseLinker('GetPiggyBank')
          .for(button)
          .request(({ yesterdayMoney }) => notifyBadge('piggy', yesterdayMoney > 0), 'ignore');
    },
    tap: () => Popup('PiggyBankPop').show(),
  },
  btnTurntable: {
    icon: 'icon-wheel',
    caption: '充值转盘',
    switch: 'payTurntable',
    badges: ['payTurntable'],
    event: 'A_VELQUIN0114000854',
    tap: () => Popup('PayTurntablePop').show(),
  },
  btnMasterShare: {
    icon: 'icon-share',
    caption: '收徒',
    switch: 'receiveMaster',
    event: 'A_VELQUIN0114000874',
    tap: () => Popup('ShareRecruitPop').show(),
  },
} satisfies Entries;

export const activityEntries = {
  btnTenThousand: {
    icon: 'lobby-ten-thousand',
    caption: '万元抽奖',
    activityType: ACTIVITY.tenThousand,
    // A function, because the activity's id comes from the account and has to be read when the
    // button is built, not when this module loads. Without such an activity the id falls back to
    // 0.
    badges: () => [activityBadge(gx.account.getActivityIdByType(ACTIVITY.tenThousand) ?? 0)],
    tap: () => gx.PopupManager.showActivityPop(ACTIVITY.tenThousand),
  },
  btnSeacraft: {
    icon: 'lobby-seacraft',
    caption: '航海争霸',
    // Used instead of activityType because the button has two reasons to show: the running
    // activity, or a title award, which can be there without it.
    when: () =>
      gx.account.getActivityIdByType(ACTIVITY.seacraft) !== undefined || gx.account.titleAwardActivityId > 0,
    badges: ['SEACRAFT', 'SEACRAFT_AWARD'],
    event: 'A_VELQUIN0114000117',
    // The two badges are independent, and this method only raises them. The first depends on a key
    // with the activity's id, such as REDPOINT_ACTIVITY_104, so a round with a new id raises it
    // again. The second comes back each server day until it is marked.
    startDay() {
      const id = gx.account.getActivityIdByType(ACTIVITY.seacraft);
      if (id !== undefined && !gx.GameManager.getLocalStorage(`REDPOINT_ACTIVITY_${id}`))
        notifyBadge('SEACRAFT', true);
      if (gx.account.titleAwardActivityId && !isMarkedToday('SEACRAFT_AWARD', 'server'))
        notifyBadge('SEACRAFT_AWARD', true);
    },
    // The button's box is measured at the tap, while the button is still in place, and the popup
    // shrinks to that spot even if the button is hidden afterwards.
    tap: (button) =>
      Popup('SeacraftPop').closingAction(shrinkInto(button.node)).show(undefined, dropWhenEnded(button)),
  },
  btnSeaReward: {
    icon: 'lobby-sea-reward',
    caption: '深海悬赏',
    activityType: ACTIVITY.seaReward,
    badges: ['SEA_REWARD'],
    dayKey: 'SEA_REWARD',
    // The day mark and badge are dealt with in MenuButton.tap before this runs, so only the popup
    // is left to do here.
    tap: (button) => Popup('SeaRewardPop').show(undefined, dropWhenEnded(button)),
  },
  btnSeaRebate: {
    icon: 'lobby-sea-rebate',
    caption: '深海返利',
    activityType: ACTIVITY.seaRebate,
    badges: ['SEA_REBATE'],
    dayKey: 'SEA_REBATE',
    tap: (button) => Popup('RebateRankPop').show(undefined, dropWhenEnded(button)),
  },
  btnDailyFirstCharge: {
    icon: 'lobby-daily-charge',
    caption: '每日首充',
    switch: 'dailyFirstCharge',
    badges: ['DAILY_FIRST_CHARGE'],
    // A switch gates this button, not an activity, so closing the popup has no "hide" result to
    // handle.
    tap: () => Popup('DailyFirstChargePop').show(),
  },
} satisfies Entries;
