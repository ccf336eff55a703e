/*
 * Covers the room with a dark layer, a welcome text and a button that leads to the ranking's
 * rules. Either way out destroys the whole node, and no result is reported.
 */
import { Button, Component, Label, Sprite, screen } from '#engine';
import { Popup } from '#framework';
import { Panel, PushButton, text } from '#ui';

const WELCOME =
  '欢迎来到魔晶洞窟！\n击杀魔晶鱼可获得魔晶和积分。魔晶可以兑换话费和弹头，积分上榜还有额外奖励哦！';

/** Welcomes the player to the crystal room. A tap anywhere closes it. */
export class CrystalGuideActor extends Component {
  /**
   * Opens the rules before removing the guide, as the panel lies above the closing layer and has
   * to end the guide by itself.
   */
  showCystalAward() {
    Popup('HunterRulePop').show();
    this.node.destroy();
  }
}

export default screen(CrystalGuideActor, (actor) => (
  <node fill>
    <Button fill shrinks={false} click={() => actor.node.destroy()}>
      <Sprite fill="bleed" picture="white" color={0} opacity={160} />
    </Button>
    <Panel picture="crystal-tray" width={680} height={280} x={130} y={-60}>
      <Label {...text.body} size={28} lineHeight={44} string={WELCOME} wrap={580} align="left" y={42} />
      <PushButton
        text="查看奖励>>"
        look="gold"
        width={240}
        x={180}
        y={-80}
        click={() => actor.showCystalAward()}
      />
    </Panel>
    <Sprite picture="fish_meirenyu" x={-350} y={-40} />
  </node>
));
