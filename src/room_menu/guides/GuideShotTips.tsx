import { Component, having, Label, Sprite, screen } from '#engine';
import { Panel, Sway, text } from '#ui';

/** Asks the player to fire. It stands under the hand in the middle of the screen, clear of the banners. */
export class GuideShotTips extends Component {
  label!: Label;
}

export default screen(GuideShotTips, (_, part) => (
  <Panel
    picture="menu-tray"
    width={580}
    height={76}
    y={-124}
    also={having(Sway, { y: 4, turn: 0, seconds: 2 })}
  >
    <Sprite picture="cannon-base-1" width={96} height={96} x={-246} y={6} rotation={24} />
    <Label
      {...text.gold}
      name="New Label"
      ref={part.label}
      string="点击或者长按屏幕任意位置即可开炮"
      size={27}
      x={36}
    />
  </Panel>
));
