/*
 * Shows a fish's words in a bubble that is sized to fit them.
 */
import { Label, Sprite, screen } from '#engine';
import { Panel, text } from '#ui';
import { FishBubble } from './bubble.ts';

const WIDEST = 320;
const BORDER = { width: 48, height: 42 };

/** A fish's speech bubble, shown above it. */
export class FishSpeakPop extends FishBubble {
  label!: Label;
  ground!: Sprite;

  show(words: string, seconds = 4, done?: () => void) {
    const { ground, label } = this;
    // Wrapping is switched off first, so that the width measured below is that of the words on one
    // line, not of the previous text's wrapping.
    label.wrap = 0;
    label.string = words;
    if (label.node.width > WIDEST) label.wrap = WIDEST;
    ground.node.setSize(label.node.width + BORDER.width, label.node.height + BORDER.height);
    // The ground is anchored at its bottom edge, so half its height leads to its middle.
    label.node.y = ground.node.y + ground.node.height / 2;
    this.open(0, seconds, done);
  }
}

export default screen(FishSpeakPop, (_, part) => (
  <node>
    <Panel picture="bubble" ref={part.ground} anchorY={0} y={15} />
    <Sprite picture="bubble-tip" y={9} />
    <Label {...text.body} ref={part.label} size={22} />
  </node>
));
