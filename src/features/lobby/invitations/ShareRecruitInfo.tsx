/*
 * Lists the apprentices page by page, with a status and the money each has contributed. RecordList
 * asks load for a page number and a count, and the reply's details become its rows.
 */
import { Component, Label, screen } from '#engine';
import { Linker } from '#framework';
import { type Column, colors, fromReply, type PagedListView, PopupFrame, RecordList, text } from '#ui';
import type { Apprentice } from './endpoints.ts';

/**
 * With 120 apprentices the list takes three pages: 50, 50 and 20.
 */
const PAGE_SIZE = 50;

/**
 * The order matters: an apprentice who can't earn the master anything more is shown as invalid
 * whatever their VIP level. A level of 0 falls through to "已绑定".
 */
function status({ masterCanHasRedPacket, vipLevel }: Apprentice) {
  if (!masterCanHasRedPacket) return <Label {...text.count} string="无效" size={24} color={colors.bad} />;
  if (vipLevel) return <Label {...text.gold} string={`VIP${vipLevel}`} />;
  return <Label {...text.count} string="已绑定" size={24} color={colors.good} />;
}

const ShareRecruitItem: Column<Apprentice>[] = [
  { title: '徒弟', share: 1.6, cell: (apprentice) => apprentice.nikeName },
  { title: '状态', cell: status },
  { title: '贡献红包', cell: ({ redpacket }) => <Label {...text.gold} string={`${redpacket}元`} /> },
];

/**
 * The loading sign is asked for on page 1 alone, so scrolling on to further pages doesn't bring it
 * up.
 */
const load = (page: number, count: number) =>
  fromReply(
    Linker('GetGameRecruitDetail', { page, count }).showLoading(page === 1),
    (reply) => reply.details,
  );

/** Lists the master's apprentices. */
export class ShareRecruitInfo extends Component {
  list!: PagedListView<Apprentice>;
}

export default screen(ShareRecruitInfo, (_, part) => (
  <PopupFrame title="我的徒弟" width={820} height={580}>
    <RecordList
      ref={part.list}
      columns={ShareRecruitItem}
      load={load}
      pageSize={PAGE_SIZE}
      empty="还没有徒弟，快去分享邀请码吧！"
      width={750}
      height={480}
      y={-14}
    />
  </PopupFrame>
));
