import {
  type Children,
  Component,
  clamp,
  Digits,
  Label,
  type NodeProps,
  type PropsOf,
  redraw,
  Sprite,
} from '#engine';
import { type ItemCount, propById } from '../amounts.ts';
import { PropItem } from '../cells/prop-item.tsx';
import { UserHead } from '../cells/user-head.ts';
import { text } from '../theme.ts';
import { Panel } from './panel.tsx';

export interface ItemCellProps extends Omit<PropsOf<PropItem>, 'ref'> {
  /** The item and its quantity. A tap opens its description. */
  item?: ItemCount;
  /** For something other than an item: its picture's local name or file name on the server. */
  picture?: string;
  /** The text in the corner, replacing the item's quantity. */
  count?: string | number;
  /** For something other than an item: the description that a tap opens. */
  description?: PropItem['awardData'];
  size?: number;
  ref?: (it: PropItem) => void;
}

/** Small cells get a relatively larger count, so that it stays readable. */
const countSize = (cellSize: number) => Math.round(clamp(18, cellSize * 0.22, cellSize * 0.28));

/**
 * An item in a frame, with its quantity in the corner. `ref` receives its script, which can show another item later.
 * Its child nodes are called "frame", "picture" and "count".
 */
export const ItemCell = ({
  item,
  picture,
  count,
  description,
  size = 104,
  children,
  ref,
  ...rest
}: ItemCellProps) => (
  <PropItem
    width={size}
    height={size}
    {...rest}
    ref={(it) => {
      it.initItem(item);
      if (picture) it.showPicture(picture);
      if (count !== undefined) it.showAmount(count);
      if (description) it.setAwardData(description);
      ref?.(it);
    }}
  >
    <Sprite name="frame" picture={`item-${rest.quality ?? 'rare'}`} width={size} height={size} />
    <Sprite name="picture" width={size * 0.7} height={size * 0.7} y={size * 0.03} />
    <Label {...text.count} name="count" size={countSize(size)} anchorX={1} x={size * 0.44} y={size * -0.32} />
    {children}
  </PropItem>
);

/** An item's picture without a frame, fitted into a square of `size` or into `width` and `height`. */
export function ItemIcon({ propId, size, ...props }: NodeProps & { propId: number; size?: number }) {
  const { width = size, height = size, ...rest } = props;
  const { icon } = propById(propId);
  return <Sprite {...rest} ref={(it) => it.loadPropImage(icon, width, height)} />;
}

/** A prize: an item in its frame with its name under it. */
export const AwardCell = ({ caption, ...rest }: ItemCellProps & { caption: string }) => (
  <ItemCell {...rest}>
    <Label
      {...text.hint}
      name="caption"
      string={caption}
      y={-18 - (rest.size ?? 104) / 2}
      fit={(rest.size ?? 104) + 24}
    />
  </ItemCell>
);

export interface ListRowProps extends NodeProps {
  /** Highlights the row, e.g. the player's own or the selected one. */
  marked?: boolean;
  children?: Children;
}

/** The background of a list row. */
export const ListRow = ({ marked, children, ...rest }: ListRowProps) => {
  const { width = 640, height = 84 } = rest;
  return (
    <node {...rest} width={width} height={height}>
      <Panel name="ground" picture={marked ? 'row-marked' : 'row'} width={width} height={height} />
      {children}
    </node>
  );
};

/** The place in a ranking: a medal for the first three, else the number. */
export class RankSign extends Component {
  private place = 0;

  get rank() {
    return this.place;
  }

  set rank(rank: number) {
    this.place = rank;
    redraw(
      this.node,
      rank >= 1 && rank <= 3 ? (
        <Sprite picture={`medal-${rank}`} width={64} height={64} />
      ) : (
        <Digits font="white" size={34} string={String(rank)} fit={70} />
      ),
    );
  }
}

interface AvatarProps extends Omit<PropsOf<UserHead>, 'ref'> {
  /** The avatar as the servers send it: the number of a built-in one, or a picture URL. */
  head?: string | number;
  /** The frame's number (1 is the nobles' frame), "ownFrame" for the player's own frame, or "unFrame" for none. */
  frame?: string | number;
  size?: number;
  ref?: (it: UserHead) => void;
}

/** A player's avatar in its frame. `ref` receives its script, which can show another one later. */
export const Avatar = ({ head, frame, size = 96, children, ref, ...rest }: AvatarProps) => (
  <UserHead
    width={size}
    height={size}
    {...rest}
    ref={(it) => {
      it.initHead(head, frame);
      ref?.(it);
    }}
  >
    <Sprite picture="head-ground" width={size * 0.84} height={size * 0.84} />
    <Sprite name="picture" />
    <Sprite name="frame" width={size * 1.04} height={size * 1.04} />
    {children}
  </UserHead>
);

/** A picture given by name or URL, fitted into a square. */
export const FittedPicture = ({ picture, size, ...rest }: NodeProps & { picture: string; size: number }) => (
  <Sprite {...rest} ref={(it) => it.loadPropImage(picture, size, size)} />
);
