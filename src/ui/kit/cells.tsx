import { build, type Children, Component, Digits, Label, type Node, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';
import { Panel } from './panel.tsx';

/** How rare an item is, which its frame's colour tells. */
export type Quality = 'common' | 'fine' | 'rare' | 'epic' | 'legend';

export interface ItemCellProps extends NodeProps {
  /** The item's picture: its name in the catalogue, or what the server calls it. */
  picture: string;
  /** How many; left out when there is nothing to count. */
  count?: string | number;
  quality?: Quality;
  size?: number;
  ref?: (it: Node) => void;
}

/** An item in its frame, with its number in the corner. Its parts are called "picture" and "count". */
export const ItemCell = ({
  picture,
  count,
  quality = 'rare',
  size = 104,
  children,
  ...rest
}: ItemCellProps) => (
  <node width={size} height={size} {...rest}>
    <Panel picture={`item-${quality}`} width={size} height={size} />
    <Sprite name="picture" ref={(it) => it.loadPropImage(picture, size * 0.7, size * 0.7)} y={size * 0.03} />
    {count !== undefined && (
      <Label
        {...text.count}
        name="count"
        string={String(count)}
        size={Math.round(size * 0.22)}
        anchorX={1}
        x={size * 0.42}
        y={size * -0.32}
        fit={size * 0.8}
      />
    )}
    {children}
  </node>
);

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
  /** The player's own row, or the one now chosen. */
  marked?: boolean;
  children?: Children;
}

/** The ground of one row of a list. */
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
    this.node.destroyChildren();
    this.node.addChild(
      build(
        rank >= 1 && rank <= 3 ? (
          <Sprite picture={`medal-${rank}`} width={64} height={64} />
        ) : (
          <Digits font="white" size={34} string={String(rank)} fit={70} />
        ),
      ),
    );
  }
}

export interface AvatarProps extends NodeProps {
  /** One of the built-in heads, such as "head-3", or the address of the player's own picture. */
  picture: string;
  noble?: boolean;
  size?: number;
}

/** A player's head in its frame. Its parts are called "picture" and "frame". */
export const Avatar = ({ picture, noble, size = 96, children, ...rest }: AvatarProps) => (
  <node width={size} height={size} {...rest}>
    <Sprite picture="head-ground" width={size * 0.84} height={size * 0.84} />
    <Sprite name="picture" picture={picture} width={size * 0.74} height={size * 0.74} />
    <Sprite
      name="frame"
      picture={noble ? 'head-frame-noble' : 'head-frame'}
      width={size * 1.04}
      height={size * 1.04}
    />
    {children}
  </node>
);
