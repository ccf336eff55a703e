/*
 * A titled popup with a fixed greeting above a notice that the caller supplies through
 * `initContent`.
 */
import { Component, Label, screen } from '#engine';
import { PopupFrame } from '../kit/frame.tsx';
import { text } from '../theme.ts';

/**
 * Wraps the notice and also places the greeting, whose left edge is at half this width, -300.
 */
const TEXT_WIDTH = 600;

/** Shows a maintenance notice. */
export class UpdateTipsPop extends Component {
  content!: Label;

  initContent(notice: string) {
    this.content.string = notice;
  }
}

export default screen(UpdateTipsPop, (_, part) => (
  <PopupFrame title="停服公告" width={720} height={400}>
    <Label {...text.heading} string="尊敬的各位玩家：" anchorX={0} x={-TEXT_WIDTH / 2} y={92} />
    <Label {...text.body} ref={part.content} wrap={TEXT_WIDTH} align="left" anchorY={1} y={58} />
  </PopupFrame>
));
