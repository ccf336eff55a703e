/*
 * Shows one fixed line above the middle of the screen, between pictures of coins and jewels; it
 * has no logic of its own, and the step that adds it also removes it.
 */
import { Component, RichText, Sprite, screen } from '#engine';
import { Sparkles, text } from '#ui';
import { TipPlate } from './tips.tsx';

/** Tells the player what a catch pays. */
export class GuideGainCoinsTips extends Component {}

export default screen(GuideGainCoinsTips, () => (
  <node y={190}>
    <TipPlate width={680}>
      <Sprite picture="coins-2" width={116} height={116} x={-300} y={10} />
      <RichText
        {...text.body}
        size={28}
        string="捕获鱼可以获得 <color=#FFF600>金币</>和<color=#FFF600>钻石</>奖励哦~"
      />
      <Sprite picture="jewels-2" width={116} height={116} x={300} y={10} />
      <Sparkles width={700} height={90} />
    </TipPlate>
  </node>
));
