/*
 * Opens a dark band with streaks racing left, sends the boss in from the left and stamps the title
 * and its worth on top. The init method stores the choices in the nodes themselves: whether the
 * figure is active and whether the worth text is empty. The enter method reads both to lay out the
 * labels, so init has to come first. Leaving squashes the whole banner flat.
 */
import {
  easings,
  fadeIn,
  forever,
  Label,
  moveBy,
  moveTo,
  type Node,
  Sprite,
  scaleTo,
  screen,
  sequence,
  stage,
  together,
} from '#engine';
import { text } from '#ui';
import { FishPicture } from '../art/fish-picture.ts';
import type { FishKind } from '../fish/kinds.ts';
import { Banner } from './banner.ts';

export interface Arrival {
  title: string;
  /** The boss's kind. */
  fish?: FishKind | undefined;
  /** Its value, as a multiple of the cannon level. */
  value?: number | undefined;
  /** The colour of the band's edges. */
  light: number;
}

const STREAKS = 7;
/** The title's place beside the boss. The menus on the right cover what lies beyond, even on the narrowest screen. */
const TITLE = { x: 200, width: 470 };

/** A band across the screen, out of which a boss rushes at the players. */
export class BossComing extends Banner {
  band!: Node;
  upperEdge!: Node;
  lowerEdge!: Node;
  streaks!: Node;
  figure!: FishPicture;
  title!: Label;
  worth!: Label;

  init({ title, fish, value, light }: Arrival): this {
    this.title.string = title;
    // A missing value and a value of 0 both give an empty text, which enter takes as no second
    // line.
    this.worth.string = value ? `最高${value}倍奖励` : '';
    this.upperEdge.color = this.lowerEdge.color = light;
    // Without a fish the figure is hidden, and enter centres the labels.
    this.figure.node.active = fish !== undefined;
    this.figure.kind = fish;
    return this;
  }

  override enter() {
    const { band, figure, title, worth, streaks } = this;
    const { width } = stage.screenBoundingBox;
    band.scaleY = 0;
    band.run(scaleTo(0.22, 1, 1, easings.back.out));
    for (const [index, streak] of streaks.children.entries()) {
      // Gives neighbouring streaks different speeds: 0.5, 0.66 and 0.82 seconds in turn.
      const seconds = 0.5 + (index % 3) * 0.16;
      // Spreads the streaks from the left edge, at -0.5 of the width, to about 0.36 of it, so the
      // band is filled from the first frame.
      streak.x = width * (index / STREAKS - 0.5);
      // The second move takes no time: it puts the streak back beyond the right edge for its next
      // pass.
      streak.run(forever(moveTo(seconds, -width, streak.y), moveTo(0, width, streak.y)));
    }
    const { node } = figure;
    figure.play(1.6);
    node.x = -width;
    // After the rush the boss keeps drifting 60 units for the banner's full time, so it never
    // stands still while shown.
    node.run(sequence(moveTo(0.4, -270, 10, easings.cubic.out), moveBy(this.seconds, 60, 0)));
    // The title moves up to 26 only when a worth line needs the room below it.
    for (const [label, x, y] of [
      [title, node.active ? TITLE.x : 0, worth.string ? 26 : 0],
      [worth, node.active ? TITLE.x : 0, -56],
    ] as const) {
      label.node.setPosition(x, y);
      label.node.scale = 3;
      label.node.opacity = 0;
      label.node.run(together(fadeIn(0.15), scaleTo(0.3, 1, easings.back.out)));
    }
  }

  override leave() {
    return scaleTo(0.18, 1, 0, easings.quad.in);
  }
}

export default screen(BossComing, (_, part) => (
  <node>
    <node ref={part.band}>
      <Sprite picture="white" width={4000} height={230} color={0x06122e} opacity={205} />
      <node ref={part.streaks}>
        {Array.from({ length: STREAKS }, (_, index) => (
          <Sprite picture="fading-line" width={420} height={8} y={((index * 37) % 200) - 100} opacity={110} />
        ))}
      </node>
      <Sprite nodeRef={part.upperEdge} picture="white" width={4000} height={7} y={115} />
      <Sprite nodeRef={part.lowerEdge} picture="white" width={4000} height={7} y={-115} />
    </node>
    <FishPicture ref={part.figure} />
    <Label
      {...text.title}
      ref={part.title}
      size={92}
      fit={TITLE.width}
      color={0xffe04a}
      outline={{ color: 0x7a1200, width: 14 }}
    />
    <Label {...text.title} ref={part.worth} size={40} />
  </node>
));
