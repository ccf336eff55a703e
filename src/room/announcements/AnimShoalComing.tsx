import { delay, easings, Label, moveBy, type Node, Sprite, screen, sequence, stage } from '#engine';
import { Panel, text } from '#ui';
import { FishPicture } from '../art/fish-picture.ts';
import { Banner } from './banner.ts';

/** The fish that swim ahead of the text, as offsets from it. */
const LEADING_FISH = [
  { x: -230, y: 40 },
  { x: -300, y: -46 },
  { x: -390, y: 14 },
  { x: -470, y: 70 },
  { x: -500, y: -60 },
];

/** Announces a shoal from the right edge of the screen. Mirrored, it comes from the left. */
export class AnimShoalComing extends Banner {
  override seconds = 3.2;
  crowd!: Node;
  title!: Node;

  /** Makes it enter from the left, keeping the text readable. */
  mirror() {
    this.node.scaleX = -1;
    this.title.scaleX = -1;
  }

  override enter() {
    const { width } = stage.screenBoundingBox;
    for (const leadingFish of this.crowd.getComponentsBelow(FishPicture)) leadingFish.play(1.5);
    this.crowd.x = 700;
    this.crowd.run(
      sequence(
        moveBy(0.7, -700 - width / 2 + 120, 0, easings.cubic.out),
        delay(1.2),
        moveBy(1, -width - 400, 0, easings.cubic.in),
      ),
    );
  }
}

export default screen(AnimShoalComing, (_, part) => (
  <node>
    <node ref={part.crowd}>
      <Sprite picture="halo" width={900} height={340} color={0x7fe0ff} opacity={150} />
      {LEADING_FISH.map(({ x, y }) => (
        <FishPicture kind="fish_hudieyu" x={x} y={y} rotation={180} />
      ))}
      <Panel picture="purse" width={440} height={120} x={40} opacity={220} />
      <Label
        {...text.title}
        nodeRef={part.title}
        string="鱼潮来袭"
        size={80}
        x={40}
        outline={{ color: 0x0a4aa6, width: 12 }}
      />
    </node>
  </node>
));
