/*
 * Darkens the screen and takes its touches while the next scene is prepared. The one thing that
 * moves besides the captain is the spinner, which turns from show until hide destroys the whole
 * node. The setters satisfy the interface but change nothing visible: the progress is just stored,
 * and the texts are ignored.
 */
import { Component, forever, Label, type Node, rotateBy, Sprite, screen } from '#engine';
import type { TransferScreen } from '#framework';
import { text } from '#ui';
import { Captain } from './captain.tsx';

/** The transition screen from the tutorial to the first real room. */
export class GuideTransferLayer extends Component implements TransferScreen {
  readonly hidesAtOnce = true;
  progress = 0;
  ring!: Node;

  show() {
    this.ring.run(forever(rotateBy(0.8, 360)));
  }

  hide() {
    this.node.destroy();
  }

  setTips() {
    // Returns the screen, as setAnim does, so that calls can be chained.
    return this;
  }

  setAnim() {
    return this;
  }

  setText() {}

  setProgress(progress: number) {
    this.progress = progress;
  }
}

export default screen(GuideTransferLayer, (_, part) => (
  <node fill swallowsTouches>
    <Sprite picture="guide-shade" fill="bleed" opacity={225} />
    <Sprite picture="halo" width={620} height={620} y={70} color={0x8fe4ff} opacity={170} />
    <Captain y={-70} scale={0.7} />
    <Sprite nodeRef={part.ring} picture="spinner" width={56} height={56} x={-140} y={-140} />
    <Label {...text.title} string="正在准备起航..." x={36} y={-140} />
  </node>
));
