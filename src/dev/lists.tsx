/*
 * Shows list components as vertical tabs of one popup, fed with made-up data instead of a
 * server's. The places 1 to 200 are the source: pages are cut from them, and each row derives its
 * texts and amounts from its place number. Loads that go through the simulated request answer
 * after a delay, while others return their rows directly.
 */
import { Label, screen, world } from '#engine';
import {
  Avatar,
  ListRow,
  notifyBadge,
  PagedList,
  Pending,
  PopupFrame,
  type RankDay,
  RankingList,
  RecordList,
  SeaBackdrop,
  TabbedPages,
  type TabPage,
  text,
  usualRankColumns,
} from '#ui';
import { haveAccount } from './account.ts';

/**
 * Falls on the fifth page of ten, so the player's own entry isn't among the first rows.
 */
const OWN_RANK = 42;
const places = Array.from({ length: 200 }, (_, index) => index + 1);

/** Simulates a request. Without a value it fails. */
const later = <Value,>(value?: Value) =>
  new Pending<Value>((settle) => world.after(300, () => settle(value && (() => value))));

/**
 * Pages count from 1: page 2 of 10 gives the places 11 to 20, and a page past the end is empty.
 */
const pageOf = (page: number, count: number) => places.slice((page - 1) * count, page * count);

/**
 * For rank 4 and a day of 1, the score is 225,000 and the award is "2:15000,1:10", since 10 / 4
 * rounds up to 3. Rank 4 is also the one entry with user id 0.
 */
const rankEntry = (rank: number, day: RankDay) => ({
  rank,
  userId: rank === 4 ? 0 : rank,
  userName: `船长${rank}号`,
  score: Math.round((900_000 * day) / rank),
  award: `2:${Math.ceil(10 / rank) * 5000},1:10`,
});

const pages: TabPage[] = [
  {
    title: 'RankingList',
    page: (size) => (
      <RankingList
        {...size}
        days
        jump
        pageSize={10}
        columns={usualRankColumns()}
        load={(page, count, day) =>
          later({
            rows: pageOf(page, count).map((rank) => rankEntry(rank, day)),
            own: rankEntry(OWN_RANK, day),
          })
        }
      />
    ),
  },
  {
    title: 'RecordList',
    badges: ['sample'],
    page: (size) => (
      <RecordList<number>
        {...size}
        pageSize={10}
        load={(page, count) => later(pageOf(page, count))}
        columns={[
          { title: '期号', cell: (place) => `第${place}期` },
          { title: '奖品', share: 2, cell: (place) => `${place * 1000}金币` },
          { title: '状态', cell: (place) => (place % 3 ? '已发放' : '审核中') },
        ]}
      />
    ),
  },
  {
    title: 'PagedList',
    page: (size) => (
      <PagedList
        {...size}
        load={() => places}
        row={(place) => (
          <ListRow width={size.width}>
            <Avatar head={place % 7} size={66} x={-340} />
            <Label {...text.heading} string={`船长${place}号`} />
          </ListRow>
        )}
      />
    ),
  },
  { title: 'empty', page: (size) => <RecordList {...size} columns={[]} load={() => []} /> },
  { title: 'failing', page: (size) => <RecordList {...size} columns={[]} load={() => later<[]>()} /> },
];

/** Each kind of list on a tab of its own. */
export const lists = screen('Lists', () => {
  haveAccount();
  // The name must match the one in the badges of the RecordList tab.
  notifyBadge('sample', true);
  return (
    <node fill>
      <SeaBackdrop />
      <PopupFrame title="TabbedPages" width={1140} height={660} y={-10}>
        <TabbedPages vertical pages={pages} width={1060} height={560} y={-14} />
      </PopupFrame>
    </node>
  );
});
