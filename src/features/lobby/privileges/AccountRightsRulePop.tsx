/*
 * Explains the privileges in a scrolling text beside a table of all levels, with the player's own
 * level marked. It requests nothing itself: the popup that opens it passes the record and the
 * levels to `init`, which fills the labels and the table.
 */
import { Component, Label, Layout, ScrollView, screen } from '#engine';
import { format, gx } from '#framework';
import { type Column, formatAmount, type PagedListView, Panel, PopupFrame, RecordList, text, YI } from '#ui';
import type { PrivilegeLevel, PrivilegeRecord } from './endpoints.ts';
import { capped, coinsOf, prestigeOf } from './salary.ts';

/**
 * `format` replaces the names in braces in `init`, so they must match the keys given there. The
 * last rule's example follows the proportion 28000 * 400000 / 560000 = 20000.
 */
const RULES = [
  '1. 开炮消耗10000金币即获得10000声望{room}。累计声望决定特权等级，最高{maxLevel}级，声望上限{maxPopularity}亿。',
  '2. 每升一级，升级奖励会发送到邮箱。',
  '3. 本期新增的声望决定下期的俸禄。一周为周一0:00至周日23:59，一月为1日0:00至月末23:59。',
  '4. 上期的俸禄须在本期内领取，周期切换后未领取的俸禄作废。',
  '5. 周俸禄和月俸禄每期各可领取一次。',
  '6. 俸禄按声望比例发放。例如周俸禄为28000金币，需要560000声望，上周获得400000声望，则本周可领取20000金币。',
].join('\n');

/** One row of the table of levels. */
const RightsRuleItem: Column<PrivilegeLevel>[] = [
  { title: '等级', share: 0.6, cell: (row) => `${row.level}级` },
  { title: '累计声望', cell: (row) => `${row.runningWater / YI}亿` },
  { title: '升级奖励', cell: (row) => formatAmount(coinsOf(row.upgradeAward), 'wanAlways') },
  { title: '周俸禄', cell: (row) => formatAmount(coinsOf(row.weekAward), 'wanAlways') },
  { title: '周声望', cell: (row) => formatAmount(row.weekRunningWater, 'wanAlways') },
  { title: '月俸禄', cell: (row) => formatAmount(coinsOf(row.monthAward), 'wanAlways') },
  { title: '月声望', cell: (row) => formatAmount(row.monthRunningWater, 'wanAlways') },
];

function describeRooms(ids?: string) {
  // An empty text means that all rooms count, so the rule gets no addition. Splitting it would
  // instead yield one empty id, and the sentence would limit the shots to a list without names.
  if (!ids) return '';
  const { roomConfig } = gx.account;
  // An id without a configured room adds nothing, as `flatMap` drops the empty array. With "3,99"
  // and no room 99, only the name of room 3 appears.
  const names = ids.split(',').flatMap((id) => roomConfig.getRoomConfigById(Number(id))?.name ?? []);
  return `（仅计算${names.join('、')}房间内开炮总金币）`;
}

/** The rules of the account privileges, and the table of all levels. */
export class AccountRightsRulePop extends Component {
  readonly outsideClose = false;
  rules!: Label;
  weekPrestige!: Label;
  monthPrestige!: Label;
  table!: PagedListView<PrivilegeLevel>;
  /**
   * While undefined it equals no row's level, so no row is marked.
   */
  ownLevel?: number;

  init(record: PrivilegeRecord, levels: PrivilegeLevel[], maxLevel: number, maxPopularity: number) {
    // The ceiling is divided by YI because the text puts 亿 after the number.
    this.rules.string = format(RULES, {
      room: describeRooms(record.room),
      maxLevel,
      maxPopularity: maxPopularity / YI,
    });
    // The record holds texts such as "400000&0", from which `prestigeOf` takes the number. The
    // ceiling here is that of the total prestige, not the amount that earns a full weekly salary.
    this.weekPrestige.string = `本周获得声望：${capped(prestigeOf(record.week), maxPopularity)}`;
    this.monthPrestige.string = `本月获得声望：${capped(prestigeOf(record.month), maxPopularity)}`;
    // Set before the table is filled, because the `marked` callback compares each row with it.
    this.ownLevel = record.level;
    this.table.show(levels);
  }
}

export default screen(AccountRightsRulePop, (pop, part) => (
  <PopupFrame title="特权规则" width={1200} height={660} y={-12}>
    <Panel picture="paper" width={370} height={560} x={-380} y={-16} />
    <ScrollView width={330} height={536} x={-380} y={-16}>
      <Layout type="column" width={330} padding={{ top: 6, bottom: 6 }} grows>
        <Label {...text.paper} ref={part.rules} size={20} wrap={330} lineHeight={31} align="left" />
      </Layout>
    </ScrollView>
    <Label {...text.gold} ref={part.weekPrestige} size={24} x={0} y={240} fit={360} />
    <Label {...text.gold} ref={part.monthPrestige} size={24} x={380} y={240} fit={360} />
    <RecordList
      ref={part.table}
      columns={RightsRuleItem}
      marked={({ level }) => level === pop.ownLevel}
      rowHeight={60}
      width={750}
      height={504}
      x={190}
      y={-44}
    />
  </PopupFrame>
));
