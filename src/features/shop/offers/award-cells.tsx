import { type Element, Layout, type Node, type NodeProps } from '#engine';
import { Popup } from '#framework';
import { type Award, countText, ItemCell, type ItemCellProps } from '#ui';

/** An award's name without "免费" (free), which would be misleading in a paid offer. */
export const paidName = ({ awardsName }: Award) => awardsName.replace('免费', '');

function describe(cell: Node, award: Award) {
  // A skin's remark has its id where others have their kind.
  const remark = (award.remark ?? '').replace(/^\d+#/, '炮皮肤#');
  Popup('DesViewPop')
    .shadowOpacity(60)
    .show((pop) => pop.initSDK(cell, { ...award, awardsName: paidName(award), remark }));
}

interface ProductCellProps extends ItemCellProps {
  award: Award;
  /** Runs when its description is opened. */
  onDescribe?: () => void;
}

/** One row of a product's awards. If it has a remark, a tap shows its kind and description. */
export function ProductCell({ award, onDescribe, ...rest }: ProductCellProps) {
  let cell: Node;
  const click = () => {
    onDescribe?.();
    describe(cell, award);
  };
  return (
    <ItemCell
      name="award"
      quality="legend"
      picture={award.awardsImage}
      count={countText(award)}
      {...rest}
      {...(award.remark ? { click } : {})}
      nodeRef={(it) => {
        cell = it;
      }}
    />
  );
}

interface TwoRowsProps extends NodeProps {
  cells: Element[];
  /** How many cells the upper row takes. */
  upper: number;
  /** The distance between the rows' middles. */
  pitch: number;
  width: number;
}

/** Cells in one centred row, or in two when there are more than `upper`. */
export function TwoRows({ cells, upper, pitch, ...rest }: TwoRowsProps) {
  const rows = [cells.slice(0, upper), cells.slice(upper)].filter((row) => row.length);
  return (
    <node {...rest}>
      {rows.map((row, index) => (
        <Layout
          name={`row-${index}`}
          gapX={12}
          width={rest.width}
          y={((rows.length - 1) / 2 - index) * pitch}
        >
          {row}
        </Layout>
      ))}
    </node>
  );
}
