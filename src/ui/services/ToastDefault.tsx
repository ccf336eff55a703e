/*
 * A text on a background panel; whoever shows it just sets the label's string, and the label's
 * size change triggers the refit.
 */
import { Component, Label, SIZE_CHANGE, type Sprite, screen } from '#engine';
import { Panel } from '../kit/panel.tsx';
import { text } from '../theme.ts';

const WIDEST = 760;

/** A toast. Its background resizes with the text. */
export class ToastDefault extends Component {
  message!: Label;
  ground!: Sprite;

  override onFilled() {
    this.listen(this.message.node, SIZE_CHANGE, () => this.fit());
  }

  private fit() {
    const { message, ground } = this;
    if (message.node.width > WIDEST) message.wrap = WIDEST;
    // The margins are totals for both sides: a text of 200 by 30 gives a toast of 310 by 68.
    this.node.setSize(message.node.width + 110, message.node.height + 38);
    ground.node.setSize(this.node.width, this.node.height);
  }
}

export default screen(ToastDefault, (_, part) => (
  <node>
    <Panel picture="toast" ref={part.ground} />
    <Label {...text.body} name="message" ref={part.message} size={26} y={3} />
  </node>
));
