import { Component, Label, type Node, Sprite, screen, TOUCH_START } from '#engine';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';

/** The padding around the text in the box. */
const MARGIN = 80;

/** The busy indicator's view: a spinning ring of bubbles, or a box with a text. */
export class WaitingSign extends Component {
  loading!: Node;
  spinner!: Node;
  box!: Node;
  txtTips!: Label;

  override onLoad() {
    this.node.active = false;
    this.node.on(TOUCH_START, (touch) => touch.stop());
    this.every(0.1, () => {
      this.spinner.rotation -= 45;
    });
  }

  /** Without a text it shows the spinner. */
  display(visible: boolean, tips: string) {
    this.node.active = visible;
    this.loading.active = !tips;
    this.box.active = tips !== '';
    this.txtTips.string = tips;
    this.box.width = this.txtTips.node.width + MARGIN;
  }
}

export default screen(WaitingSign, (_, part) => (
  <node width={140} height={140}>
    <node ref={part.loading}>
      <Sprite picture="toast" type="sliced" width={132} height={136} opacity={200} y={-2} />
      <Sprite picture="spinner" width={84} height={84} nodeRef={part.spinner} />
    </node>
    <Panel picture="toast" height={76} nodeRef={part.box}>
      <Label {...text.body} ref={part.txtTips} y={2} />
    </Panel>
  </node>
));
