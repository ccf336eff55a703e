/*
 * Shows two tabs of scratch card winnings, one for everybody and one for the player. The two
 * replies differ: everybody's records come as comma-joined texts that `readRow` turns into rows,
 * while the player's own are already records. After that both use the same columns, except that
 * the player's list has no column for names.
 */
import { Component, screen } from '#engine';
import { dateOf, gx, Linker, sliceName } from '#framework';
import { ACTIVITY } from '#platform';
import { type Column, FeatureFrame, fromReply, parseAwards, RecordList, TabbedPages } from '#ui';
import { CARD_NAMES, kindOfType } from './card-types.ts';
import type { ScratchRecord } from './endpoints.ts';
import { prizeText } from './looks.ts';

const PAGE_SIZE = 10;
const NAME_WIDTH = 6;

/**
 * `name` is missing in the player's own records.
 */
type Row = ScratchRecord & { name?: string };

/** Reads "time,name,kind,reward" from both ends, as the name may hold commas. */
function readRow(line: string): Row {
  const [time = '', ...fields] = line.split(',');
  // `splice` takes the last two fields out, and what remains is the name. For "5,甲,乙,10002,R" the
  // kind is "10002", the reward "R" and the name "甲,乙".
  const [kind, reward = ''] = fields.splice(-2);
  // A time in milliseconds becomes a number; a date text gives NaN and stays as it is.
  return { updateTime: Number(time) || time, name: fields.join(','), drawType: Number(kind), reward };
}

function cardText({ drawType }: Row) {
  // Codes that belong to no card, such as the grade 10003, give no text.
  const kind = kindOfType(drawType);
  return kind && `使用${CARD_NAMES[kind]}`;
}

const time: Column<Row> = { title: '时间', cell: ({ updateTime }) => dateOf(updateTime).format('M/d hh:mm') };
const player: Column<Row> = { title: '玩家', cell: ({ name }) => sliceName(name, NAME_WIDTH) };
const card: Column<Row> = { title: '卷轴', share: 1.5, cell: cardText };
const award: Column<Row> = {
  title: '奖励',
  share: 1.6,
  cell: ({ reward }) =>
    `获得${parseAwards(reward)
      .map((item) => prizeText(item, 'X'))
      .join(' ')}`,
};

/** There is only one page of everybody's records. */
const loadAll = () =>
  fromReply(Linker('GetGuaGuaKaHistoryUrl', { page: 1, count: PAGE_SIZE }), (lines) => lines.map(readRow));

function loadOwn(page: number, count: number) {
  const activityId = gx.account.getActivityIdByType(ACTIVITY.scratchCards);
  // Without an activity id there is nothing to ask for, so the list is empty and no request is
  // sent.
  if (activityId === undefined) return [];
  return fromReply(Linker('GetGuaGuaKaMyHistoryUrl', { activityId, page, count }), (records) => records);
}

/** What scratch cards have won lately: everybody's, and the player's own. */
export class ScratcherAwardDetailPop extends Component {
  readonly outsideClose = false;
}

export default screen(ScratcherAwardDetailPop, () => (
  <FeatureFrame look="royal" title="获奖记录" width={980} height={620} y={-10}>
    <TabbedPages
      width={900}
      height={520}
      y={-18}
      pages={[
        {
          title: '活动',
          page: (size) => (
            <RecordList<Row>
              {...size}
              empty="暂无记录"
              columns={[time, player, card, award]}
              load={loadAll}
            />
          ),
        },
        {
          title: '我的',
          page: (size) => (
            <RecordList<Row>
              {...size}
              empty="暂无记录"
              pageSize={PAGE_SIZE}
              columns={[time, card, award]}
              load={loadOwn}
            />
          ),
        },
      ]}
    />
  </FeatureFrame>
));
