/*
 * Lays a copy of the conversion button, with a speech bubble and a tapping hand, over the real
 * one. pointAt receives the real button, lateUpdate keeps the copy on top of it, and pressing the
 * copy removes the guide and opens the conversion popup.
 */
import { Component, Label, type Node, RichText, Sprite, screen } from '#engine';
import { Popup } from '#framework';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import { colors, Panel, Sway, text } from '#ui';

/** A mermaid who points a newcomer to the conversion button. */
export class PearlGuide extends Component {
  icon!: Node;
  private target?: Node;

  /** Keeps the guide's icon over a button, which moves as the menu fills. */
  pointAt(button: Node) {
    this.target = button;
  }

  override lateUpdate() {
    // The two nodes have different parents, so the position goes through world coordinates. Once
    // the button is destroyed, or before pointAt has been called, the icon stays where it is.
    if (this.target?.isValid) this.icon.setPosition(this.node.fromWorld(this.target.toWorld()));
  }

  close() {
    this.node.destroy();
    Popup('PearlExchangePop').show();
  }
}

export default screen(PearlGuide, (guide, part) => (
  <node>
    <node ref={part.icon}>
      <Sprite picture="halo" width={220} height={220} color={0xffe27a} />
      <MenuButton
        name="guideButton"
        icon="pearl-oyster"
        caption="珍珠转化"
        tone="purple"
        click={() => guide.close()}
      />
      <Panel picture="bubble" width={400} height={150} x={420} y={10}>
        <Label {...text.body} string="北冥海域需要消耗珍珠" y={40} />
        <RichText {...text.body} string="珍珠可以通过<color=#ffe04a>弹头魔化</color>获得" />
        <Label {...text.body} string="点击此处获得珍珠吧！" y={-40} />
      </Panel>
      <Sway ref={(it) => Object.assign(it, { y: 8, turn: 2 })} x={160}>
        <Sprite picture="fish_meirenyu" width={128} height={290} y={20} />
      </Sway>
      <HandTap color={colors.gold} />
    </node>
  </node>
));
