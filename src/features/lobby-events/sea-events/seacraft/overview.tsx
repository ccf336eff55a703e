/*
 * Draws the season tab from one server reply: the player's title on the left, the zone cards at
 * the top and the leader below. `init` has to come before `refreshContent`, because the activity
 * type it stores decides whether the season counts as running. The first reply fills the title
 * column and the cards for good, while the leader is drawn anew on each call. A tap on a card goes
 * back to the popup given to `init`, which opens that zone's daily ranking.
 */
import {
  Button,
  build,
  Component,
  easings,
  Label,
  type Node,
  type NodeProps,
  redraw,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { gx, Linker, sliceName } from '#framework';
import { markToday } from '#platform';
import { seaTitleName, TitleMedal } from '#src/room/announcements/sea-titles.tsx';
import {
  Avatar,
  AwardRow,
  ClaimButton,
  CornerTag,
  colors,
  FrameWell,
  Glory,
  LivingPicture,
  notifyBadge,
  Panel,
  Sparkles,
  text,
} from '#ui';
import type { SeasonOverview, Zone } from './endpoints.ts';
import { MAIN, SIDE, TAB, Tips } from './tab.tsx';
import { ZONES } from './zones.ts';

/**
 * Only `NO_AWARD` hides the title block. Among the other states, `CAN_DRAW` makes its button ready
 * and anything else shows it as claimed.
 */
const TitleStatus = { CAN_DRAW: 0, DRAWN: 1, NO_AWARD: 2 } as const;
const CARD = { width: 204, height: 316 };
/**
 * Leaves 10 between cards 204 wide. Four of them span 3 * 214 + 204 = 846, just inside the 848 of
 * `MAIN`.
 */
const CARD_PITCH = 214;
const BUBBLE_SECONDS = 8;

/** The season's first tab: the player's title, the four zones and the leader. */
export class SeacraftOverview extends Component {
  lastSeason!: Node;
  zones!: Node;
  leader!: Node;
  private activityType = 0;
  private popup?: { showDailyRank(rankType: number): void };
  /**
   * Set by the first `refreshContent`, so that later replies don't stack a second set of blocks
   * and cards on the same nodes.
   */
  private isFilled = false;

  init(activityType: number, popup: SeacraftOverview['popup']) {
    this.activityType = activityType;
    this.popup = popup;
  }

  /**
   * Without an activity id for this type, or without a `rankList`, there is no season: the zones
   * get a cover and the leader a placeholder. The title block still uses the reply itself, since
   * it doesn't depend on a running season.
   */
  refreshContent(reply: SeasonOverview) {
    const isRunning = gx.account.getActivityIdByType(this.activityType) !== undefined;
    const season = isRunning && reply.rankList ? reply : undefined;
    if (!this.isFilled) {
      this.isFilled = true;
      const hasTitle = reply.titleStatus !== TitleStatus.NO_AWARD;
      this.lastSeason.addChild(build(<OwnHead />));
      this.lastSeason.addChild(build(hasTitle ? <TitleBlock {...reply} /> : <NoTitleBlock />));
      this.showZones(season);
    }
    redraw(this.leader, season ? <Leader {...season} /> : <Label {...text.heading} string="暂无榜首" />);
  }

  /**
   * Pairs zones with the reply by position, so `rankList` has to come in the order of `ZONES`. A
   * card without a zone is still drawn, but its tap does nothing.
   */
  private showZones(season?: SeasonOverview) {
    for (const [index, { rankType }] of ZONES.entries()) {
      const zone = season?.rankList?.[index];
      // The check on `zone` matters: with no season both rank types are undefined, hence equal,
      // and each card would be tagged as the player's own.
      const isOwn = Boolean(zone) && zone?.rankType === season?.userDayRank;
      const card = this.zones.addChild(
        build(
          <SeacraftZoneItem
            {...{ index, zone, isOwn }}
            x={(index - 1.5) * CARD_PITCH}
            click={() => zone && this.popup?.showDailyRank(rankType)}
          />,
        ),
      );
      card.scale = 0.7;
      // The cards grow from 0.7 to full size one after another, the four of them taking 0.25,
      // 0.33, 0.41 and 0.49.
      card.run(scaleTo(0.25 + 0.08 * index, 1, easings.back.out));
      // Only the player's own zone goes on to get the speech bubble, and only if the reply has
      // words for it.
      if (!isOwn || !season?.bubbleMsg) continue;
      const bubble = card.addChild(build(<Bubble words={season.bubbleMsg} />));
      card.zOrder = 2;
      this.after(BUBBLE_SECONDS, () => bubble.destroy());
    }
    // Added last, so that it lies over the cards.
    if (!season) this.zones.addChild(build(<ZoneCover />));
  }
}

function onTitleAwardClaimed() {
  notifyBadge('SEACRAFT_AWARD', false);
  markToday('SEACRAFT_AWARD', 'server');
}

const OwnHead = () => <Avatar head={gx.account.userHead} frame="ownFrame" size={72} x={-94} y={204} />;

const TitleBlock = ({ titleIdx, titleStatus, titleAward = '' }: SeasonOverview) => (
  <node>
    <Glory size={280} y={76} />
    <TitleMedal title={titleIdx} size={190} y={76} />
    <Sparkles width={190} height={150} y={76} />
    <Label {...text.gold} string={seaTitleName(titleIdx)} size={36} y={-40} />
    <AwardRow awards={titleAward} size={80} width={250} y={-114} quality="legend" />
    <ClaimButton
      width={200}
      y={-202}
      claim={{
        state: titleStatus === TitleStatus.CAN_DRAW ? 'ready' : 'claimed',
        request: () => Linker('DrawSeacraftTitleAward'),
        onClaimed(reply) {
          gx.PopupManager.showAwardTipsByData(reply);
          onTitleAwardClaimed();
        },
      }}
    />
  </node>
);

const NoTitleBlock = () => (
  <node>
    <TitleMedal title={1} size={190} y={56} color={0x1a2a70} opacity={170} />
    <Label {...text.heading} string="暂无头衔" size={34} y={-80} />
    <Label {...text.hint} string="暂无奖励" size={24} y={-140} />
  </node>
);

interface ZoneItemProps extends NodeProps {
  index: number;
  zone?: Zone;
  isOwn: boolean;
}

/**
 * `rest` carries the position and the click to the button. The index must come from `ZONES`, as
 * the lookup has no fallback.
 */
function SeacraftZoneItem({ index, zone, isOwn, ...rest }: ZoneItemProps) {
  const { name, picture, width, color } = ZONES[index]!;
  return (
    <Button name={name} {...CARD} {...rest}>
      <Panel picture="frame-ground" {...CARD} color={colors.deep} />
      <Panel picture="frame-light" {...CARD} color={color} />
      <Sprite picture="halo" width={200} height={200} y={36} opacity={170} />
      <LivingPicture picture={picture} width={width} y={46} rotation={-12} beat={1.6} gleam={0.5} />
      <Panel picture="frame-rim" width={2 * CARD.width} height={2 * CARD.height} scale={0.5} />
      <Label {...text.title} string={name} y={-74} />
      {zone && <Label {...text.gold} string={`VIP${zone.minVip}-VIP${zone.maxVip}`} size={22} y={-118} />}
      {isOwn && <CornerTag text="我的赛区" x={-52} y={134} scale={1.3} />}
    </Button>
  );
}

const Bubble = ({ words }: { words: string }) => (
  <Panel picture="paper" width={196} height={48} y={-28}>
    <Label {...text.paper} string={words} size={20} fit={170} />
  </Panel>
);

const ZoneCover = () => (
  <node name="cover">
    <Panel
      picture="frame-ground"
      width={MAIN.width + 8}
      height={CARD.height + 8}
      color={0x050828}
      opacity={200}
    />
    <Label {...text.title} string="赛季尚未开启" />
  </node>
);

/**
 * The fallbacks use `||`, so an empty name or a flow of 0 shows the placeholder too. With no award
 * the caption itself says so and the award row stays empty.
 */
function Leader({ sumBigHeadImg, sumBigNickName, sumBigFlow, sumBigAward = '' }: SeasonOverview) {
  // Shared by three labels. Props written after the spread win, which is how the award caption
  // moves from x -180 to 110.
  const line = { ...text.count, size: 24, anchorX: 0, x: -180, fit: 270 };
  return (
    <node>
      <Avatar head={sumBigHeadImg} frame="ownFrame" size={104} x={-250} />
      <Label {...line} string={`昵称:  ${sliceName(sumBigNickName || '暂无用户', 10)}`} y={22} />
      <Label {...line} string={`竞争力:  ${sumBigFlow || '暂无竞争力'}`} color={colors.gold} y={-22} />
      <Label {...line} string={sumBigAward ? '奖励：' : '奖励:  暂无奖励'} x={110} />
      <AwardRow awards={sumBigAward} size={92} width={220} x={296} align="left" quality="legend" />
    </node>
  );
}

export const OverviewTab = screen(SeacraftOverview, (_, part) => (
  <node>
    <FrameWell nodeRef={part.lastSeason} {...SIDE} height={TAB.height}>
      <Label {...text.heading} string="上季头衔" x={8} y={204} />
    </FrameWell>
    <node ref={part.zones} x={MAIN.x} y={92} />
    <FrameWell {...MAIN} height={172} y={-164}>
      <TitleMedal title={1} size={104} x={-358} y={16} />
      <Label {...text.gold} string="本季榜首" size={22} x={-358} y={-54} />
      <node ref={part.leader} />
    </FrameWell>
    <Tips note="赛季总榜上榜用户下周可获得头衔，每日可领取头衔奖励" x={-326} y={204} />
  </node>
));
