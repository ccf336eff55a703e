/*
 * Lists exchange codes with their times and a copy button for each. The list calls `load` for its
 * rows, which sends a request without a page number and passes the records on as they are. A press
 * copies the code of its own row and leaves the popup open, so several codes can be copied in
 * turn.
 */
import { Component, screen } from '#engine';
import { Linker } from '#framework';
import { fromReply, type PagedListView, PopupFrame, PushButton, RecordList } from '#ui';
import type { CodeRecord } from '../endpoints.ts';
import { copyCode } from './copy-code.ts';

/** The outside partner's exchange codes that the player has received. */
export class BttRecordPop extends Component {
  list!: PagedListView<CodeRecord>;
}

export default screen(BttRecordPop, (_, part) => (
  <PopupFrame title="兑换码记录" width={880} height={560}>
    <RecordList<CodeRecord>
      ref={part.list}
      width={800}
      height={450}
      y={-14}
      rowHeight={80}
      empty="暂无记录"
      load={() => fromReply(Linker('GetCodeList'), (records) => records)}
      columns={[
        { title: '时间', share: 2, cell: ({ createTime }) => createTime },
        { title: '兑换码', share: 2, cell: ({ bttExchangeCode }) => bttExchangeCode },
        {
          title: '操作',
          cell: ({ bttExchangeCode }) => (
            <PushButton text="复制" width={130} height={64} click={() => copyCode(bttExchangeCode)} />
          ),
        },
      ]}
    />
  </PopupFrame>
));
