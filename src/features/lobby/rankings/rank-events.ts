import { gx, Popup } from '#framework';
import { notifyBadge } from '#ui';
import type { RankEvent } from './endpoints.ts';

/** The four rankings, in the order of their buttons. */
export const RANK_KINDS = ['power', 'score', 'boss', 'master'] as const;
export type RankKind = (typeof RANK_KINDS)[number];

export const RANK_TITLES: Record<RankKind, string> = {
  power: '战力榜',
  score: '积分榜',
  boss: '猎杀榜',
  master: '大师榜',
};

/** Event names are free text, so their kind is found by pattern. The first match wins. */
const NAMES: [RankKind, RegExp][] = [
  ['boss', /BOSS榜|猎杀榜/],
  ['master', /大师榜/],
  ['score', /积分榜/],
  ['power', /战力榜|流水榜/],
];

export type RankEvents = Partial<Record<RankKind, RankEvent>>;

/** Finds the event for each kind, with its sub-rankings in order. Unknown events are skipped. */
export function readRankEvents(list: readonly RankEvent[] = []): RankEvents {
  const events: RankEvents = {};
  for (const event of list) {
    const [kind] = NAMES.find(([, pattern]) => pattern.test(event.activityName)) ?? [];
    const rankInfoResponseList = event.rankInfoResponseList
      ?.slice()
      .sort((a, b) => a.rankOrder - b.rankOrder);
    if (kind) events[kind] = { ...event, rankInfoResponseList };
  }
  return events;
}

export const isRankOpen = (event?: RankEvent) =>
  event?.status === 1 && Boolean(event.rankInfoResponseList?.length);

/** Raises a button's badge when one of its lists was updated since this device last saw it. */
export function updateRankBadge(buttonName: string, { status, rankInfoResponseList = [] }: RankEvent) {
  const badge = `FishRank_${buttonName}`;
  for (const { rankId, updateTime } of rankInfoResponseList) {
    const key = `${badge}_${rankId}`;
    if (status === 0) {
      gx.GameManager.setLocalStorage(key, 0);
      notifyBadge(badge, false);
    } else if (gx.GameManager.getLocalStorage(key) !== String(updateTime)) {
      gx.GameManager.setLocalStorage(key, updateTime);
      notifyBadge(badge, true);
    }
  }
}

/** Opens a ranking's popup, or says that the ranking is closed. */
export function openRanking(kind: RankKind, buttonName: string, event?: RankEvent) {
  if (event && isRankOpen(event)) {
    Popup(kind === 'boss' ? 'BossRankPop' : 'FishRankListPop').show((pop) =>
      pop.initPopActivity(buttonName, event),
    );
    return;
  }
  Popup('GameExitPop')
    .outsideClose(true)
    .show((pop) => {
      pop.init('fishRankPopTips');
      pop.initFishRankTips(RANK_TITLES[kind]);
    });
}
