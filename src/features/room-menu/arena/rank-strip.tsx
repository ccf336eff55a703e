/*
 * Draws a ranking as a horizontal strip of paper cards, one per prize band, with arrows that turn
 * pages. `initView` takes an `ArenaRank`, rebuilds the cards and, in the grand match, adds the
 * week's champion at the left. Whether there is a champion decides the width and place of the
 * scroll view. The bands must come sorted by rank, because medals and tints go by index.
 */
import {
  build,
  Component,
  clamp,
  Label,
  Layout,
  type Node,
  type NodeProps,
  ScrollView,
  Sprite,
  screen,
} from '#engine';
import { sliceName } from '#framework';
import {
  colors,
  FittedPicture,
  type ItemCount,
  itemAmount,
  PageArrow,
  Panel,
  parseAwards,
  propById,
  Sparkles,
  text,
} from '#ui';
import type { ArenaRank, RankBand, WeekChampion } from './endpoints.ts';

const HEIGHT = 290;
const ROW_WIDTH = 176;
/** Longer names are truncated, since they would shrink until they are unreadable. */
const NAME_WIDTH = 14;
/**
 * Both views end at nearly the same right edge: 921 / 2 = 460.5, and 127 + 664 / 2 = 459. The
 * narrow one starts at -205, which leaves 12 beside the champion's card, whose right edge is at
 * -339 + 122 = -217.
 */
const VIEWS = { alone: { width: 921, x: 0 }, besideChampion: { width: 664, x: 127 } };
const PAGE_SECONDS = 0.5;
/**
 * By index in the ranking, for the first three bands if they hold a single rank.
 */
const TOP_COLORS = [0xa65000, 0xa65000, 0x2a750d];
const TOP_GROUNDS = [0xffe27a, 0xe6eef8, 0xffcfa0];
/**
 * Pictures of heaps that replace the plain icon, by the prop's `propName`.
 */
const HEAPS: Record<string, string> = { jewel: 'jewels-2', coin: 'coins-2' };

/**
 * A score of 0 is shown as a score; only a missing one reads as unranked.
 */
const scoreText = (score?: number) => (score === undefined ? '暂无排名' : `积分X${score}`);

interface PrizeProps extends NodeProps {
  award: string;
  color: number;
  amountOf?: (item: ItemCount) => number;
}

function Prize({ award, color, amountOf = itemAmount, ...rest }: PrizeProps) {
  // Only the first item of an award is drawn, and an award without items leaves an empty node.
  const [item] = parseAwards(award);
  if (!item) return <node />;
  const { name, icon, propName } = propById(item.propId);
  const picture = HEAPS[propName ?? ''] ?? icon;
  return (
    <node {...rest}>
      <FittedPicture picture={picture} size={80} />
      <Label
        {...text.paper}
        size={20}
        color={color}
        string={`${name}X${amountOf(item)}`}
        y={-58}
        fit={ROW_WIDTH - 24}
      />
    </node>
  );
}

interface BandProps {
  band: RankBand;
  index: number;
  isGrand: boolean;
  isOwn: boolean;
}

function Band({
  band: { startRank, endRank, userName = '', integral, award },
  index,
  isGrand,
  isOwn,
}: BandProps) {
  // A band of one rank gets a medal and perhaps a tint. One of several, such as 4 to 10, shows its
  // range in the middle instead.
  const isSingle = startRank === endRank;
  // Beyond the third index the lookup gives undefined and falls back to ink. A range among the
  // first three is not tinted either.
  const color = (isSingle && TOP_COLORS[index]) || colors.ink;
  // Index 0 gives `medal-1`. The grand match uses one icon for its single ranks.
  const medal = isGrand || index > 2 ? 'icon-rank' : `medal-${index + 1}`;
  return (
    <node width={ROW_WIDTH} height={HEIGHT}>
      <Panel
        picture="paper"
        width={ROW_WIDTH}
        height={HEIGHT - 10}
        color={(isSingle && TOP_GROUNDS[index]) || colors.white}
      />
      <node name="title" y={98}>
        {isSingle && <Sprite picture={medal} width={56} height={56} x={-48} />}
        <Label
          {...text.gold}
          name="rankNum"
          size={28}
          string={isSingle ? `第${startRank}名` : `${startRank}-${endRank}名`}
          x={isSingle ? 28 : 0}
          fit={isSingle ? 96 : 150}
        />
      </node>
      <Label
        {...text.paper}
        size={22}
        color={color}
        string={sliceName(userName, NAME_WIDTH)}
        y={52}
        fit={ROW_WIDTH - 24}
      />
      <Label
        {...text.paper}
        size={20}
        string={scoreText(integral)}
        y={isSingle ? 24 : 40}
        fit={ROW_WIDTH - 24}
      />
      <Prize award={award} color={color} y={-42} />
      {isOwn && (
        <Sparkles name="animation" width={ROW_WIDTH} height={HEIGHT}>
          <Panel picture="window-gold" width={ROW_WIDTH + 4} height={HEIGHT} y={-1} />
          <Label {...text.count} string="我" color={colors.good} size={28} x={58} y={-18} />
        </Sparkles>
      )}
    </node>
  );
}

/**
 * Passes its own `amountOf`, so the prize shows the raw `propNum` instead of the result of
 * `itemAmount`.
 */
const Champion = ({ userName, integral, award }: WeekChampion) => (
  <Panel name="champion" picture="card-gold" width={244} height={HEIGHT - 4} x={-339}>
    <Sprite picture="rays" width={230} height={230} y={-20} />
    <Sprite picture="icon-vip" width={60} height={60} x={-68} y={102} />
    <Label {...text.gold} size={34} string="周冠军" x={28} y={98} />
    <Label {...text.count} size={24} string={sliceName(userName, NAME_WIDTH)} y={52} fit={210} />
    <Label {...text.count} size={20} string={scoreText(integral)} y={22} fit={210} />
    <Prize award={award} color={colors.white} amountOf={({ propNum }) => propNum} y={-42} />
  </Panel>
);

/** The prize bands of a ranking, side by side, with the week's champion before them. */
export class ArenaRankContent extends Component {
  rankScrollView!: ScrollView;
  private heroItem?: Node;

  initView({ ranks, selfRank = 0, weekChampion }: ArenaRank, isGrand: boolean) {
    const view = this.rankScrollView;
    // The view can be filled repeatedly, so the former champion and cards are removed before new
    // ones are added.
    this.heroItem?.destroy();
    this.heroItem = isGrand && weekChampion ? this.node.addChild(build(Champion(weekChampion))) : undefined;
    // Overwrites the node's width and x. `turnPage` reads that width, so a page matches the
    // current view.
    Object.assign(view.node, this.heroItem ? VIEWS.besideChampion : VIEWS.alone);
    view.content.destroyChildren();
    for (const [index, band] of ranks.entries()) {
      // Both ends are inclusive. A player without a rank has 0, which lies in no band as long as
      // ranks start at 1.
      const isOwn = selfRank >= band.startRank && selfRank <= band.endRank;
      view.content.addChild(build(<Band band={band} index={index} isGrand={isGrand} isOwn={isOwn} />));
    }
    view.scrollToLeft();
  }

  turnPage(direction: 1 | -1) {
    const view = this.rankScrollView;
    // The target is computed from the current offset, so a click during a scroll would stop
    // between two pages.
    if (view.isScrolling) return;
    // With a width of 921, an offset of 500 and a maximum of 800, a step to the right asks for
    // 1421 and gets 800.
    const x = clamp(view.offset.x + direction * view.node.width, 0, view.maxOffset.x);
    view.scrollToOffset({ x }, PAGE_SECONDS);
  }
}

export const RankStrip = screen(ArenaRankContent, (strip, part) => (
  <node>
    <ScrollView ref={part.rankScrollView} horizontal vertical={false} {...VIEWS.alone} height={HEIGHT}>
      <Layout grows gapX={9} height={HEIGHT} padding={{ left: 2, right: 2 }} />
    </ScrollView>
    {([-1, 1] as const).map((side) => (
      <PageArrow
        name={side < 0 ? 'liftBtn' : 'rightBtn'}
        side={side}
        size={54}
        x={side * 494}
        click={() => strip.turnPage(side)}
      />
    ))}
  </node>
));
