/*
 * Opens the ranking screens with sample data: the popups and the fold use the server's events, and
 * the single rows a fixed entry.
 */
import { Linker } from '#framework';
import type { Samples } from '#src/dev/samples.ts';
import type { FishRankListPop } from './FishRankListPop.tsx';
import { type RankKind, readRankEvents } from './rank-events.ts';

/**
 * The kind picks the event and the button name its texts; the reply has to contain an event of
 * that kind.
 */
const showEvent = (kind: RankKind, buttonName: string) => (pop: FishRankListPop) =>
  Linker('GetFishRankTabList').request(
    (list) => pop.initPopActivity(buttonName, readRankEvents(list)[kind]!),
    'ignore',
  );

const row = { rank: 2, userId: 1, userName: '深海船长', score: 48_200, award: '2:25000,1:10' };

export default {
  FishRankListPop: showEvent('power', 'btnPower'),
  BossRankPop: showEvent('boss', 'btnBoss'),
  FishRankList: (list) => list.after(0.3, () => list.fold.showPanel()),
  FishRankListItem: (item) => item.initData(row),
  BossListItem: (item) => item.initData(row),
} satisfies Samples;
