/*
 * Shows how a finished play scored and offers the next one. `init` fills in the final score,
 * builds the rows that suit the daily or the grand match and hooks up the play button. The
 * button's price depends on the terms, which may be known at `init` or follow later, and
 * `showTerms` handles both cases. The bonus for the next play comes from the result, so `init` has
 * to run before `showTerms`.
 */
import { build, Component, Digits, Label, Layout, type Node, Sprite, screen } from '#engine';
import { newBuryingPoint, Sound } from '#framework';
import {
  colors,
  FittedPicture,
  Panel,
  PopupFrame,
  parseAwards,
  propById,
  Sparkles,
  TurningRays,
  text,
} from '#ui';
import type { PlayTerms } from '../endpoints.ts';
import { type ArenaPlayButton, bonusText, ownPrice, PlayButton } from '../play-button.tsx';
import { type FightResult, isDailyRoom } from './room.ts';

/**
 * Shared by the rows and the column that holds them, so that their widths agree.
 */
const ROW = { width: 470, height: 46 };

interface RowProps {
  caption: string;
  value?: number | string;
  icon?: string;
  /** Diamonds won beside it. */
  jewels?: number;
}

/**
 * A missing value shows as "--", while a real 0 shows as "0". The value and its icon are anchored
 * on the right and grow to the left; the jewels stay at a fixed place in the middle and are left
 * out when they are 0.
 */
const Row = ({ caption, value = '--', icon, jewels = 0 }: RowProps) => (
  <Panel picture="purse" {...ROW}>
    <Label {...text.body} string={caption} anchorX={0} x={-212} />
    {jewels !== 0 && [
      <Sprite picture="jewel" width={34} height={34} x={-20} />,
      <Label {...text.count} string={`+${jewels}`} color={colors.good} anchorX={0} />,
    ]}
    <Layout grows gapX={6} height={40} anchorX={1} x={212}>
      {icon && <FittedPicture picture={icon} size={38} />}
      <Label {...text.gold} string={String(value)} />
    </Layout>
  </Panel>
);

/** The score of a finished play, and the offer of another. */
export class FightResultPop extends Component {
  readonly outsideClose = false;
  rows!: Node;
  finalScore!: Digits;
  againBtn!: ArenaPlayButton;
  private nextBonus = 0;

  /** The terms may come later, through `showTerms`. */
  init(result: FightResult, terms: PlayTerms | undefined, again: () => void) {
    const isDaily = isDailyRoom();
    newBuryingPoint(isDaily ? 'A_VELQUIN0116000994' : 'A_VELQUIN0116001005');
    Sound.playSound('sAcceptAward');
    // The first award with a positive amount counts as the prize. If there is none, the last row
    // has no icon and shows "--".
    const prize = parseAwards(result.awardProp).find(({ propNum }) => propNum > 0);
    const icon = prize && propById(prize.propId).icon;
    this.finalScore.string = result.scoreFinal;
    // Built here and not in the template, because the rows depend on the match. The daily match
    // has 4 rows with gaps of 20, which makes 4 × 46 + 3 × 20 = 244 in height; the grand match has
    // 6 with gaps of 6, which makes 306.
    this.rows.addChild(
      build(
        <Layout type="column" grows gapY={isDaily ? 20 : 6} width={ROW.width}>
          <Row caption="本局捕鱼积分" value={result.scoreGain} />
          {!isDaily && <Row caption="炮等级加成" value={result.scoreLevelAdd} />}
          <Row caption="重复挑战加成" value={result.scoreRepeatAdd} />
          {!isDaily && <Row caption="VIP等级加成" value={result.scoreVipAdd} />}
          <Row caption="今日最高积分" value={result.scoreTodayTop} jewels={result.awardJewels} />
          <Row caption="暂获奖励" value={prize?.propNum} icon={icon} />
        </Layout>,
      ),
    );
    // Must be set before `showTerms` below, which puts it into the button's bonus text. A result
    // without a next bonus counts as 0.
    this.nextBonus = result.nextScoreRepeatAdd ?? 0;
    this.againBtn.onPlay = again;
    if (terms) this.showTerms(terms);
  }

  showTerms(terms: PlayTerms) {
    // The second argument is true in the grand match only, the same as in the menu's
    // `onFightAgain`, so the price shown and the price checked there come from the same rule.
    const price = ownPrice(terms, !isDailyRoom());
    // Without a price there is no play left today, so the button is disabled instead of showing a
    // fee.
    if (price) this.againBtn.showPrice('再来一局', price, bonusText(this.nextBonus));
    else this.againBtn.showDisabled('今日次数不足');
  }
}

export default screen(FightResultPop, (_, part) => (
  <PopupFrame title="比赛结算" width={940} height={620}>
    <Panel picture="arena-ground" width={886} height={566} />
    <node x={-250} y={130}>
      <TurningRays size={330} seconds={20} y={-14} color={colors.gold} opacity={150} />
      <Sprite picture="icon-rank" width={190} height={190} />
      <Sparkles width={280} height={220} />
      <Label {...text.heading} string="本局最终积分" y={-122} />
      <Digits ref={part.finalScore} font="gold" size={68} y={-178} fit={300} />
    </node>
    <node ref={part.rows} x={170} y={76} />
    <Label {...text.body} size={20} string="（具体奖励以最终排名为准，次日0点邮箱中发放奖励）" y={-116} />
    <PlayButton ref={part.againBtn} y={-188} />
  </PopupFrame>
));
