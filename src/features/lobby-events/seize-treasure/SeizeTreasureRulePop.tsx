/*
 * Shows the lottery's rules as a column of wrapped labels over a frame, with the edition's title
 * filled in for the game's name.
 */
import { Component, Label, Layout, screen } from '#engine';
import { format } from '#framework';
import { editionTitle } from '#platform';
import { FeatureFrame, FrameWell, text } from '#ui';

/**
 * The numbers are part of the text, so adding or moving a rule means renumbering the rest.
 * `{gameName}` is replaced when the popup is built.
 */
const RULES = [
  '1. 全民夺宝是《{gameName}》的回馈活动。消耗夺宝券即可参与，每参与一次获得一个夺宝码。',
  '2. 点击“我的夺宝劵”，可以查看夺宝券的获取方式。',
  '3. 倒计时结束时达到最低参与次数，或在此之前达到参与上限，即抽出一个幸运码，持有者获得奖品；次数不足则不开奖，夺宝券通过邮件返还。',
  '4. 中奖后，请到“我的记录”的“我的奖品”中领取。',
  '5. 严禁作弊。一经发现，《{gameName}》有权取消获奖资格。',
];

/** The lottery's rules. */
export class SeizeTreasureRulePop extends Component {
  readonly outsideClose = false;
}

export default screen(SeizeTreasureRulePop, () => (
  <FeatureFrame look="night" title="夺宝规则" width={900} height={560}>
    <FrameWell width={820} height={440} y={-22} />
    <Layout type="column" alignX="left" width={760} height={420} y={-22} gapY={18}>
      {RULES.map((rule) => (
        <Label {...text.body} string={format(rule, { gameName: editionTitle() })} wrap={760} align="left" />
      ))}
    </Layout>
  </FeatureFrame>
));
