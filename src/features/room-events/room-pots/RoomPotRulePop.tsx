/*
 * Explains the pot in three framed steps, joined by arrows. The content is fixed, so the component
 * has no state or methods.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { FeatureFrame, FittedPicture, FrameWell, text } from '#ui';
import { themeOf } from './themes.ts';

const STEPS = [
  { picture: 'cannon-5', words: '在本渔场开炮\n就有机会开启宝藏' },
  { picture: 'ball-orb', words: '点击四颗宝珠\n揭晓奖励倍数' },
  { picture: 'coins-4', words: '倍数×平均炮倍\n金币立即到账' },
];

/** Shows in three pictures how a room's pot is won. */
export class RoomPotRulePop extends Component {}

/**
 * The wells stand at -300, 0 and 300 and are 250 wide, which leaves gaps of 50. An arrow at -150
 * from its well's centre falls in the middle of the gap before it, so the first well has none.
 */
export default screen(RoomPotRulePop, () => (
  <FeatureFrame look={themeOf().look} title="玩法说明" width={940} height={440}>
    {STEPS.map(({ picture, words }, index) => (
      <FrameWell width={250} height={310} x={(index - 1) * 300} y={-18}>
        <FittedPicture picture={picture} size={150} y={52} />
        <Label {...text.body} string={words} lineHeight={36} y={-88} />
        {index > 0 && <Sprite picture="arrow" width={36} height={46} x={-150} />}
      </FrameWell>
    ))}
  </FeatureFrame>
));
