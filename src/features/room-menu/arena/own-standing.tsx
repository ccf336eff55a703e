/*
 * Builds the row of boxes with the player's own results from an `ArenaRank`. `OwnStanding` picks
 * the boxes by match and period, and `rank`, `score` and `reward` each wrap their value in a
 * `Figure`.
 */
import { type Children, Digits, Label, Layout } from '#engine';
import { colors, FittedPicture, itemAmount, Panel, parseAwards, propById, text, UNRANKED } from '#ui';
import type { ArenaRank } from './endpoints.ts';

const Figure = ({ title, children }: { title: string; children: Children }) => (
  <Panel picture="well" width={178} height={88}>
    <Label {...text.hint} string={title} y={23} />
    <node y={-15}>{children}</node>
  </Panel>
);

const Absent = ({ string }: { string: string }) => (
  <Label {...text.body} color={colors.faint} string={string} />
);

/**
 * A rank of 0 counts as unranked, like a missing one, whereas `score` shows a missing value as 0.
 */
const rank = (title: string, value?: number) => (
  <Figure title={title}>
    {value ? <Digits font="gold" size={34} string={String(value)} fit={150} /> : <Absent string={UNRANKED} />}
  </Figure>
);

const score = (title: string, value = 0) => (
  <Figure title={title}>
    <Digits font="white" size={32} string={String(value)} fit={150} />
  </Figure>
);

function reward(title: string, award?: string) {
  // Only the first item of the award is shown.
  const [item] = parseAwards(award);
  const icon = item ? propById(item.propId).icon : '';
  return (
    <Figure title={title}>
      {item ? (
        [
          <FittedPicture picture={icon} size={42} x={-52} />,
          <Digits font="gold" size={30} string={`:${itemAmount(item)}`} anchorX={0} x={-26} fit={104} />,
        ]
      ) : (
        <Absent string="暂无奖励" />
      )}
    </Figure>
  );
}

/** The player's own ranks, scores and prize, above a ranking. */
export function OwnStanding({
  info,
  isGrand,
  isPrevious,
}: {
  info: ArenaRank;
  isGrand: boolean;
  isPrevious: boolean;
}) {
  // Today's grand match gets five boxes, 5 × 178 + 4 × 8 = 922 wide. A previous one leaves out the
  // week's score and has four, and the daily match has three.
  const [day, week] = isPrevious ? ['昨日', '上周'] : ['今日', '本周'];
  return (
    <Layout grows gapX={8} height={88}>
      {isGrand && rank(`${week}排名`, info.selfWeekRank)}
      {isGrand && !isPrevious && score(`${week}积分`, info.weekIntegral)}
      {rank(`${day}排名`, info.selfRank)}
      {score(`${day}积分`, info.integral)}
      {reward(`${day}奖励`, info.award)}
    </Layout>
  );
}
