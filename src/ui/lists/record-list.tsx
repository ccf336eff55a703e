import { type Element, Label, type NodeProps } from '#engine';
import { ListRow, type ListRowProps } from '../kit/cells.tsx';
import { Panel } from '../kit/panel.tsx';
import { spacing, text } from '../theme.ts';
import { type ListSource, PagedList, type PagedListView } from './paged-list.tsx';

/** A text, or an element centred in the cell. */
export type Cell = string | number | Element | undefined;

export interface Column<Entry> {
  title: string;
  /** The column's relative width; 1 by default. */
  share?: number;
  cell: (entry: Entry, at: { index: number; width: number }) => Cell;
}

const HEADINGS_HEIGHT = 44;
/** The padding between the list's background and the rows, and between a row's edge and its columns. */
const INSET = 10;

/** How wide the rows of a `RecordList` of this width are. */
export const rowWidthIn = (listWidth: number) => listWidth - 2 * INSET;

function layOut<Entry>(columns: readonly Column<Entry>[], rowWidth: number) {
  const unit = (rowWidth - 2 * INSET) / columns.reduce((sum, { share = 1 }) => sum + share, 0);
  let right = INSET - rowWidth / 2;
  return columns.map((column) => {
    const width = (column.share ?? 1) * unit;
    right += width;
    return { ...column, width, x: right - width / 2 };
  });
}

interface RecordRowProps<Entry> extends ListRowProps {
  width: number;
  columns: readonly Column<Entry>[];
  entry: Entry;
  index?: number;
}

/** One entry, in columns. */
export const RecordRow = <Entry,>({ columns, entry, index = 0, ...rest }: RecordRowProps<Entry>) => (
  <ListRow name="row" {...rest}>
    {layOut(columns, rest.width).map(({ cell, x, width }) => {
      const content = cell(entry, { index, width }) ?? '';
      return typeof content === 'object' ? (
        <node x={x}>{content}</node>
      ) : (
        <Label {...text.count} size={24} string={String(content)} x={x} fit={width - spacing.small} />
      );
    })}
  </ListRow>
);

/** The columns' titles, for rows of this width. */
export const RecordHeadings = <Entry,>({
  columns,
  ...rest
}: NodeProps & Pick<RecordRowProps<Entry>, 'columns' | 'width'>) => (
  <node name="headings" {...rest}>
    {layOut(columns, rest.width).map(({ title, x, width }) => (
      <Label {...text.hint} name={title} size={22} string={title} x={x} fit={width} />
    ))}
  </node>
);

export interface RecordListProps<Entry> extends NodeProps, ListSource<Entry> {
  width: number;
  height: number;
  columns: readonly Column<Entry>[];
  rowHeight?: number;
  /** Selects the rows to highlight, such as the player's own. */
  marked?: (entry: Entry) => boolean;
  /** Runs when a row is tapped. */
  onRow?: (entry: Entry) => void;
  ref?: (it: PagedListView<Entry>) => void;
}

/**
 * A `PagedList` with a background and column headings.
 *
 * ```tsx
 * <RecordList<Prize>
 *   width={800}
 *   height={420}
 *   pageSize={10}
 *   load={(page, pageSize) => fromReply(Linker('GetRecordAward', { page, pageSize }), (prizes) => prizes)}
 *   columns={[
 *     { title: '领取时间', share: 2, cell: (prize) => prize.createTime },
 *     { title: '奖品', cell: (prize) => prize.awardsName },
 *   ]}
 * />
 * ```
 */
export function RecordList<Entry>(props: RecordListProps<Entry>) {
  const { load, pageSize, limit, autoLoad, empty, columns, rowHeight = 68, marked, onRow, ...rest } = props;
  const { ref, children, ...place } = rest;
  const { width, height } = place;
  const rowWidth = rowWidthIn(width);
  return (
    <node {...place}>
      <Panel picture="well" width={width} height={height} />
      <RecordHeadings columns={columns} width={rowWidth} y={(height - HEADINGS_HEIGHT) / 2 - 4} />
      <PagedList
        {...{ load, pageSize, limit, autoLoad, empty, rowHeight, ref }}
        width={rowWidth}
        height={height - HEADINGS_HEIGHT - INSET / 2}
        y={(INSET / 2 - HEADINGS_HEIGHT) / 2}
        gap={4}
        row={(entry, index) => (
          <RecordRow
            {...{ columns, entry, index }}
            width={rowWidth}
            height={rowHeight}
            marked={marked?.(entry)}
            click={onRow && (() => onRow(entry))}
          />
        )}
      />
      {children}
    </node>
  );
}
