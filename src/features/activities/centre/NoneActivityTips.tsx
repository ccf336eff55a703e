import { Component, having, Label, Sprite, screen } from '#engine';
import { ACTIVITY_PAGE } from '#platform';
import { Sparkles, Sway, text } from '#ui';

/** The activity centre's page for an activity that has none of its own. A visit leaves the tab's badge as it is. */
export class NoneActivityTips extends Component {
  initUI() {}
}

export default screen(NoneActivityTips, () => (
  <node {...ACTIVITY_PAGE}>
    <Sprite picture="halo" width={460} height={400} y={50} color={0x8be4ff} opacity={150} />
    <Sprite
      picture="dolphin"
      width={170}
      height={170}
      x={-130}
      y={110}
      scaleX={-1}
      also={having(Sway, { y: 10, turn: 6 })}
    />
    <Sprite picture="chest-gold" width={230} height={230} x={30} y={40} />
    <Sparkles width={360} height={240} y={60} />
    <Label {...text.title} string="敬请期待我们的精彩活动吧！" y={-140} />
  </node>
));
