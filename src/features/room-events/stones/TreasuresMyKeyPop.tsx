/*
 * Lists the player's keys and the past draws in two tabs. The keys are split again into the
 * current and the previous issue, each a paged table with its own request. The history comes from
 * the same endpoint as the treasure popup's box page, and is drawn as rows instead of a table.
 * Nothing is passed in from outside: each page loads its own data.
 */
import { Component, Label, type Size, Sprite, screen } from '#engine';
import { dateOf, Linker, newBuryingPoint } from '#framework';
import {
  type Column,
  colors,
  FeatureFrame,
  fromReply,
  ListRow,
  PagedList,
  Panel,
  RecordList,
  TabbedPages,
  text,
} from '#ui';
import type { PastDraw, TreasureKey } from './endpoints.ts';

/**
 * Kept free on every side of the history's list: a well 600 wide leaves 580 for the rows.
 */
const WELL_INSET = 10;

/** By `voucherStatus`. */
const KEY_STATES = [
  { picture: 'icon-key', words: '待开奖', color: colors.good },
  { picture: 'icon-lock', words: '未中奖', color: colors.text },
  { picture: 'chest-gold-open', words: '已中奖', color: colors.gold },
];

const timeText = (time: string) => dateOf(time).format('M-d h:mm');

function keyState({ voucherStatus }: TreasureKey) {
  // The status is the index into KEY_STATES, so their order must follow the server's numbers. An
  // unknown status gives undefined and an empty cell.
  const state = KEY_STATES[voucherStatus];
  return (
    state && (
      <node>
        <Sprite picture={state.picture} width={48} height={48} x={-44} />
        <Label {...text.count} string={state.words} color={state.color} x={24} />
      </node>
    )
  );
}

const keyColumns: Column<TreasureKey>[] = [
  { title: '状态', cell: keyState },
  { title: '期数', cell: ({ issue }) => issue },
  { title: '钥匙编号', cell: ({ voucher }) => voucher },
  { title: '获得时间', cell: ({ createTime }) => timeText(createTime) },
];

/**
 * Builds both pages from their titles, so the order of the titles decides which issue is
 * requested.
 */
const MyKeyContent = (size: Size) => (
  <TabbedPages
    {...size}
    tabWidth={170}
    pages={['本期编号', '上期编号'].map((title, index) => ({
      title,
      // The first title has index 0 and asks for type 1, the current issue; the second asks for
      // type 2, the previous one.
      page: (listSize) => (
        <RecordList<TreasureKey>
          {...listSize}
          columns={keyColumns}
          pageSize={10}
          empty="您当前没有钥匙哦！"
          load={(page, count) =>
            fromReply(Linker('GetStoneVoucherInfo', { page, count, type: index + 1 }), (keys) => keys)
          }
        />
      ),
    }))}
  />
);

/**
 * In the newest row the issue moves down by 14 to make room for the "最新" mark above it; elsewhere
 * it is centred.
 */
const DrawRow = ({ draw, isNewest, width }: { draw: PastDraw; isNewest: boolean; width: number }) => (
  <ListRow width={width} height={92} marked={isNewest}>
    <Label {...text.gold} string={`第${draw.issue}期`} x={-325} y={isNewest ? -14 : 0} fit={140} />
    {isNewest && <Label {...text.count} string="最新" size={20} color={colors.good} x={-325} y={20} />}
    <Label
      {...text.count}
      string={`用户${draw.userName}获得${draw.awardsDesc}金币`}
      size={24}
      anchorX={0}
      x={-230}
      y={17}
      fit={610}
    />
    <Label {...text.count} string={`钥匙编号：${draw.voucher}`} size={20} anchorX={0} x={-230} y={-18} />
    <Label {...text.count} string={timeText(draw.createTime)} size={20} anchorX={1} x={380} y={-18} />
  </ListRow>
);

/**
 * The request takes no page, so load ignores its arguments and the reply brings the draws in one
 * go. Row 0 is marked as the newest, which relies on the server sending the latest first.
 */
const TreasuresHistory = ({ width, height }: Size) => (
  <Panel picture="well" width={width} height={height}>
    <PagedList<PastDraw>
      width={width - 2 * WELL_INSET}
      height={height - 2 * WELL_INSET}
      rowHeight={92}
      empty="你还没有钥匙哦~！"
      load={() => fromReply(Linker('GetTreasureBox'), ({ awardInfo }) => awardInfo)}
      row={(draw, index) => <DrawRow draw={draw} isNewest={index === 0} width={width - 2 * WELL_INSET} />}
    />
  </Panel>
);

/** The player's keys of this issue and the last, and the winners of past draws. */
export class TreasuresMyKeyPop extends Component {
  readonly outsideClose = false;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0119001064');
  }
}

export default screen(TreasuresMyKeyPop, () => (
  <FeatureFrame look="ember" title="宝箱钥匙" width={900} height={640} y={-10}>
    <TabbedPages
      width={830}
      height={530}
      y={-20}
      tabWidth={300}
      pages={[
        { title: '我的钥匙', page: (size) => <MyKeyContent {...size} /> },
        { title: '历史中奖信息', page: (size) => <TreasuresHistory {...size} /> },
      ]}
    />
  </FeatureFrame>
));
