import { type Children, Label, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';
import { Panel } from './panel.tsx';

/** How rare an item is, which its frame's colour tells. */
export type Quality = 'common' | 'fine' | 'rare' | 'epic' | 'legend';

export interface ItemCellProps extends NodeProps {
  /** The item's picture, by its name in the catalogue or its address. */
  picture: string;
  /** How many; left out when there is nothing to count. */
  count?: string | number;
  quality?: Quality;
  size?: number;
}

/** An item in its frame with its number in the corner. */
export const ItemCell = ({
  picture,
  count,
  quality = 'common',
  size = 104,
  children,
  ...rest
}: ItemCellProps) => (
  <node width={size} height={size} {...rest}>
    <Panel picture={`item-${quality}`} width={size} height={size} />
    <Sprite name="picture" picture={picture} width={size * 0.72} height={size * 0.72} />
    {count !== undefined && (
      <Label
        name="count"
        {...text.count}
        string={count as string}
        anchorX={1}
        x={size / 2 - 10}
        y={18 - size / 2}
      />
    )}
    {children}
  </node>
);

export interface AwardCellProps extends ItemCellProps {
  /** What it is, under the frame. */
  caption: string;
}

/** A prize: its item, number and name. */
export const AwardCell = ({ caption, size = 104, ...rest }: AwardCellProps) => (
  <ItemCell size={size} {...rest}>
    <Label name="caption" {...text.hint} string={caption} y={-size / 2 - 20} fit={size + 24} />
  </ItemCell>
);

export interface ListRowProps extends NodeProps {
  /** The player's own row, or the one now chosen. */
  marked?: boolean;
  children?: Children;
}

/** The ground of one row of a list. */
export const ListRow = ({ marked, width = 640, height = 84, children, ...rest }: ListRowProps) => (
  <node width={width} height={height} {...rest}>
    <Panel name="ground" picture={marked ? 'row-marked' : 'row'} width={width} height={height} />
    {children}
  </node>
);
