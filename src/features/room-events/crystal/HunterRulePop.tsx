/*
 * Shows the prize tiers of the ranking as a table of places, minimum score and awards. The tiers
 * come from the account's initial configuration, and the table's parent node stays inactive while
 * they are missing.
 */
import { Component, Label, screen } from '#engine';
import { gx } from '#framework';
import { AwardRow, RecordList, text } from '#ui';
import type { HunterTier } from './endpoints.ts';
import { CrystalFrame } from './parts.tsx';

/**
 * The closing 且 leads on to the score condition in the next column: places 3 to 3 give "第3名 且",
 * places 4 to 10 give "4-10名 且".
 */
const placesOf = ({ rankIndexStart: start, rankIndexEnd: end }: HunterTier) =>
  start === end ? `第${end}名 且` : `${start}-${end}名 且`;

/** Lists the prizes of the hunter ranking. */
export class HunterRulePop extends Component {
  readonly outsideClose = false;
}

export default screen(HunterRulePop, () => {
  // The slice matters because sort works in place and would reorder the account's shared array.
  const tiers = gx.account.initConfig?.RankScoreAwards?.slice().sort((a, b) => a.id - b.id);
  return (
    <CrystalFrame title="排行奖励" width={880} height={600}>
      <node active={tiers !== undefined}>
        <Label {...text.gold} size={30} string="击杀魔晶鱼可获得魔晶和积分！" y={212} />
        <RecordList<HunterTier>
          width={770}
          height={436}
          y={-38}
          rowHeight={92}
          load={() => tiers}
          columns={[
            { title: '名次', cell: placesOf },
            { title: '条件', cell: ({ scoreMin }) => `积分≥${scoreMin}` },
            {
              title: '奖励',
              cell: ({ award }, { width }) => <AwardRow awards={award} size={80} width={width} />,
            },
          ]}
        />
      </node>
    </CrystalFrame>
  );
});
