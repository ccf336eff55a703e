import { Component, having, Label, Sprite, screen } from '#engine';
import { Panel, Sway, text } from '#ui';

/** Asks the player to fire. It stands between the scrolling news and the hand in the middle of the screen. */
export class GuideShotTips extends Component {
  label!: Label;
}

export default screen(GuideShotTips, (_, part) => (
  <Panel
    picture="menu-tray"
    width={580}
    height={72}
    y={80}
    also={having(Sway, { y: 2, turn: 0, seconds: 2 })}
  >
    <Sprite picture="cannon-base-1" width={80} height={80} x={-250} rotation={24} />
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
