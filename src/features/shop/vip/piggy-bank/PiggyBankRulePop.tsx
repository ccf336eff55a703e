/*
 * Shows fixed rules above a table with a row for each VIP level. The table loads nothing by
 * itself, as `autoLoad` is off: the opener passes the limits to `init`, already in the order in
 * which they are to be listed.
 */
import { Component, Label, screen } from '#engine';
import { FeatureFrame, type PagedListView, RecordList, text } from '#ui';
import type { PiggyBankLimit } from '../endpoints.ts';

const RULES = [
  '1. 所有玩家均可使用存钱罐，限时体验VIP的玩家除外。',
  '2. VIP玩家未命中鱼的金币会存入存钱罐，次日可领取，次日24点清空。',
  '3. VIP等级越高，每日可领取的上限越高。',
];

/** The piggy bank's rules, and its daily limit for each VIP level. */
export class PiggyBankRulePop extends Component {
  table!: PagedListView<PiggyBankLimit>;

  init(limits: PiggyBankLimit[]) {
    // Without them, the table would say that there are none.
    if (limits.length) this.table.show(limits);
  }
}

/**
 * The rules stand 38 apart from 216 downwards, at 216, 178 and 140, which leaves the space below
 * to the table.
 */
export default screen(PiggyBankRulePop, (_, part) => (
  <FeatureFrame look="rose" title="存钱罐规则" width={860} height={610}>
    {RULES.map((rule, index) => (
      <Label {...text.count} string={rule} size={23} anchorX={0} x={-380} y={216 - 38 * index} fit={760} />
    ))}
    <RecordList<PiggyBankLimit>
      ref={part.table}
      width={770}
      height={374}
      y={-80}
      rowHeight={64}
      autoLoad={false}
      columns={[
        { title: 'VIP等级', cell: ({ vipLevel }) => vipLevel },
        { title: '每日上限', cell: ({ moneyBoxLimit }) => moneyBoxLimit },
      ]}
    />
  </FeatureFrame>
));
