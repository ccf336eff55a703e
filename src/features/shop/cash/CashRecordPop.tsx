/*
 * Lists withdrawals with date, time, amount and status, taken from one of two requests. `initType`
 * chooses between them: a master sees the cash from recruiting, others see their red packets. The
 * list calls `loadRecords`, which reads that choice at the moment of the call, so `initType` has
 * to run first.
 */
import { Component, Label, screen } from '#engine';
import { Linker } from '#framework';
import { RECEIVE_STATUS } from '#src/platform/prize-types.ts';
import { colors, fromReply, type PagedListView, PopupFrame, RecordList, text } from '#ui';
import type { Withdrawal } from './endpoints.ts';

/** The player's past withdrawals. */
export class CashRecordPop extends Component {
  list!: PagedListView<Withdrawal>;
  private isMaster = false;

  initType(isMaster: boolean) {
    this.isMaster = isMaster;
  }

  loadRecords() {
    if (!this.isMaster) return fromReply(Linker('GetRedPacketRecord'), ({ record }) => record);
    // Newest first. The copy keeps the reply's own array in order, since `sort` works in place.
    // Comparing text gives the order of time as long as dates start with the year and are padded
    // with zeros.
    return fromReply(Linker('GetGameRecruitCashRecord'), ({ record }) =>
      record?.slice().sort((a, b) => b.createTime.localeCompare(a.createTime)),
    );
  }
}

function statusOf({ sendStatus }: Withdrawal) {
  // Every status other than SEND is shown as still on its way.
  const hasArrived = sendStatus === RECEIVE_STATUS.SEND;
  return (
    <Label
      {...text.count}
      size={24}
      string={hasArrived ? '已到账' : '发放中'}
      color={hasArrived ? colors.good : colors.gold}
    />
  );
}

export default screen(CashRecordPop, (pop, part) => (
  <PopupFrame title="提现记录" width={820} height={580}>
    <RecordList<Withdrawal>
      ref={part.list}
      width={740}
      height={476}
      y={-14}
      empty="暂无提现记录"
      load={() => pop.loadRecords()}
      columns={[
        { title: '日期', cell: ({ createTime }) => createTime.split(' ')[0] },
        { title: '时间', cell: ({ createTime }) => createTime.split(' ')[1] },
        { title: '金额(元)', cell: ({ sendMoney }) => sendMoney.toFixed(2) },
        { title: '状态', cell: statusOf },
      ]}
    />
  </PopupFrame>
));
