/*
 * Slams the arena icon and the title onto the screen together, over a halo that stays still
 * because it lies outside the animated node.
 */
import { easings, fadeIn, Label, type Node, Sprite, scaleTo, screen, together } from '#engine';
import { text } from '#ui';
import { Banner } from './banner.ts';

/** Announces the start of a match. */
export class AnimFightStart extends Banner {
  override seconds = 1.6;
  words!: Node;

  override enter() {
    // Starting at three times the size and unseen, the words are opaque after 0.15 seconds but
    // still shrinking until 0.35.
    this.words.scale = 3;
    this.words.opacity = 0;
    this.words.run(together(fadeIn(0.15), scaleTo(0.35, 1, easings.back.out)));
  }
}

export default screen(AnimFightStart, (_, part) => (
  <node>
    <Sprite picture="halo" width={1000} height={420} color={0xffc531} opacity={200} />
    <node ref={part.words}>
      <Sprite picture="icon-arena" width={150} height={150} y={120} />
      <Label
        {...text.title}
        string="比赛开始"
        size={110}
        color={0xffe04a}
        outline={{ color: 0x7a1200, width: 16 }}
      />
    </node>
  </node>
));
