/*
 * Lists the player's own rounds page by page, with the time, the outcome and both weapons in each
 * row. A row's button hands its record to the detail popup, which therefore needs no request for
 * the round itself.
 */
import { easings, Label, screen } from '#engine';
import { Linker, Popup } from '#framework';
import { type Column, fromReply, Panel, PopupFrame, PushButton, RecordList, text } from '#ui';
import { winnerTypeOf } from '../constants.ts';
import type { OwnDuelRecord } from '../endpoints.ts';
import { BetPicture, getDuleConfigById } from '../looks.tsx';

/**
 * Has to be at least PAGE_SIZE, or even a full first page would count as the whole list.
 */
const RECORDS_PER_REQUEST = 11;
/** A first page with fewer records is the whole list. */
const PAGE_SIZE = 9;
const WINNER_COLORS = { red: 0xdb4800, blue: 0x0061ce, even: 0x8a32c8 };

/**
 * Puts the highest id first, so 3, 7, 5 becomes 7, 5, 3. Only the records within a page are
 * sorted; the order from one page to the next is that of the replies.
 */
const loadPage = (page: number) =>
  fromReply(Linker('GetDuelSelfFigthHistory', { count: RECORDS_PER_REQUEST, page }), (records) =>
    [...records].sort((a, b) => b.id - a.id),
  );

function openDetail(record: OwnDuelRecord) {
  Popup('DuelFightDetailPop')
    .slideOut(500, 0.35, easings.back.out)
    .show((pop) => pop.init(record));
}

/**
 * Takes the record itself as its props, so it can serve directly as a column's cell. An outcome
 * without a winner type gets the colour of a tie, and an id without a config leaves just the
 * slash. The name is anchored at its right end, so longer names grow to the left, away from the
 * weapons.
 */
function Fight({ playConfigA, playConfigB, playConfigC }: OwnDuelRecord) {
  const type = winnerTypeOf(playConfigA) ?? 'even';
  const winner = `${getDuleConfigById(playConfigA)?.playName ?? ''} /`;
  return (
    <node>
      <Panel picture="chat-line" color={0xe6f4ff} width={128} height={48} x={-62} />
      <Label
        {...text.heading}
        shadow={undefined}
        string={winner}
        color={WINNER_COLORS[type]}
        anchorX={1}
        x={-6}
        fit={112}
      />
      <BetPicture id={playConfigB} size={58} x={36} />
      <BetPicture id={playConfigC} size={58} x={102} />
    </node>
  );
}

const columns: Column<OwnDuelRecord>[] = [
  { title: '时间', share: 1.6, cell: ({ startTime }) => startTime },
  { title: '胜负 / 出战武器', share: 1.8, cell: Fight },
  {
    title: '',
    cell: (record) => (
      <PushButton text="详情" look="plain" width={130} height={64} click={() => openDetail(record)} />
    ),
  },
];

/** The rounds in which the player has bet. */
export default screen('DuelSelfHistoryRecordPop', () => (
  <PopupFrame title="我的记录" width={920} height={620} y={-14}>
    <RecordList<OwnDuelRecord>
      width={840}
      height={520}
      y={-14}
      rowHeight={76}
      pageSize={PAGE_SIZE}
      load={loadPage}
      columns={columns}
    />
  </PopupFrame>
));
