import {
  type Element,
  easings,
  fadeTo,
  Label,
  type Node,
  type Point,
  type PropsOf,
  redraw,
  repeat,
  rotateTo,
  Shape,
  Sprite,
  screen,
  world,
} from '#engine';
import { colors, text } from '../theme.ts';
import { PrizeSpinner } from './prize-spinner.ts';

/** The wheel's diameter. Use `scale` for another size. */
const SIZE = 520;
const FACE_RADIUS = 218;
const BULB_RADIUS = 236;
const BULBS = 20;
/** Seconds between two changes of the rim lights. */
const BLINK = { idle: 0.6, spinning: 0.1, won: 0.22 };
/** The largest offset from a sector's centre at which the pointer stops, as a fraction of the sector. */
const LANDING_SPREAD = 0.25;
/** The first two alternate. The third is for the last sector when their number is odd. */
const SECTOR_COLORS = [0xfff3d2, 0x35b0ff, 0xffa9c4];

/**
 * A picture with a text further out, a text alone, or any element. It is upright in the top sector, 150 above the hub.
 */
type WheelSector = { picture?: string; text?: string } | Element;

const polar = (degrees: number, radius: number): Point => ({
  x: Math.sin((degrees * Math.PI) / 180) * radius,
  y: Math.cos((degrees * Math.PI) / 180) * radius,
});

/** The outline of the top sector. */
function wedge(angle: number): Point[] {
  const steps = Math.ceil(angle / 3);
  const arc = Array.from({ length: steps + 1 }, (_, step) =>
    polar(angle * (step / steps - 0.5), FACE_RADIUS),
  );
  return [{ x: 0, y: 0 }, ...arc];
}

function Prize({ picture, text: caption, angle }: { picture?: string; text?: string; angle: number }) {
  const widthAt = (radius: number) => 2 * radius * Math.tan((Math.min(angle, 70) * Math.PI) / 360);
  const size = Math.min(80, widthAt(130) * 0.76);
  return (
    <node>
      {picture && <Sprite picture={picture} width={size} height={size} y={-18} />}
      {caption && (
        <Label
          {...text.count}
          string={caption}
          size={picture ? 26 : 38}
          color={picture ? colors.white : colors.gold}
          outline={{ color: picture ? colors.deep : colors.brown, width: 7 }}
          y={picture ? 38 : 14}
          fit={widthAt(picture ? 170 : 145) * 0.86}
        />
      )}
    </node>
  );
}

/** A wheel whose sectors run clockwise from the pointer at the top. See `PrizeSpinner` for how to spin it. */
export class Wheel extends PrizeSpinner {
  face!: Node;
  /** The sectors' backgrounds are drawn under the highlight, and their prizes over it. */
  wedges!: Node;
  prizeLayer!: Node;
  /** Lights the sector that was won. */
  highlight!: Shape;
  pointer!: Node;
  bulbs!: Node;
  /** The wheel turns clockwise, so its sectors pass the pointer in descending order. */
  protected override readonly direction = -1;
  private prizes: readonly WheelSector[] = [];
  private blinkTime = BLINK.idle;
  private blinks = 0;

  get count() {
    return this.prizes.length;
  }

  get sectors() {
    return this.prizes;
  }

  /** Setting them doesn't rotate the wheel; `reset` does. */
  set sectors(sectors: readonly WheelSector[]) {
    this.prizes = sectors;
    const angle = 360 / Math.max(1, sectors.length);
    const outline = wedge(angle);
    const colorOf = (index: number) =>
      SECTOR_COLORS[index === sectors.length - 1 && index % 2 === 0 ? 2 : index % 2]!;
    const wedges = (
      <node>
        {sectors.map((_, index) => (
          <Shape rotation={index * angle} plan={(it) => it.polygon(outline, colorOf(index))} />
        ))}
        {sectors.map((_, index) => (
          <Shape rotation={index * angle} plan={(it) => it.polyline(outline.slice(0, 2), 0xf0a52a, 4)} />
        ))}
        <Sprite picture="wheel-shade" width={FACE_RADIUS * 2} height={FACE_RADIUS * 2} />
      </node>
    );
    const prizes = (
      <node>
        {sectors.map((sector, index) => (
          <node name={`sector-${index}`} rotation={index * angle} {...polar(index * angle, 150)}>
            {'tag' in sector ? sector : <Prize {...sector} angle={angle} />}
          </node>
        ))}
      </node>
    );
    redraw(this.wedges, wedges);
    redraw(this.prizeLayer, prizes);
    this.highlight
      .clear()
      .polygon(outline, 0xffc928)
      .polyline([...outline, outline[0]!], colors.white, 6);
    this.highlight.node.active = false;
  }

  override update(seconds: number) {
    super.update(seconds);
    this.blinks += seconds / this.blinkTime;
    const lit = Math.floor(this.blinks) % 2;
    for (const [index, bulb] of this.bulbs.children.entries()) bulb.opacity = index % 2 === lit ? 255 : 50;
  }

  protected override landingOffset() {
    return (world.random() * 2 - 1) * LANDING_SPREAD;
  }

  protected showPlace(place: number) {
    this.face.rotation = this.count ? ((place * 360) / this.count) % 360 : 0;
  }

  protected onCell() {
    this.pointer.stopActions();
    this.pointer.rotation = -16;
    this.pointer.run(rotateTo(0.2, 0, easings.back.out));
  }

  protected onState(state: keyof typeof BLINK) {
    const { node } = this.highlight;
    this.blinkTime = BLINK[state];
    node.stopActions();
    node.active = state === 'won';
    if (state !== 'won') return;
    node.rotation = (this.index * 360) / this.count;
    node.run(repeat(3, fadeTo(0.08, 40), fadeTo(0.09, 255)));
  }
}

const WheelScreen = screen(
  Wheel,
  (_, part) => (
    <node width={SIZE} height={SIZE}>
      <Sprite picture="wheel-rim" width={SIZE + 20} height={SIZE + 20} />
      <node name="face" ref={part.face}>
        <node ref={part.wedges} />
        <Shape name="highlight" ref={part.highlight} active={false} />
        <node ref={part.prizeLayer} />
      </node>
      <node ref={part.bulbs}>
        {Array.from({ length: BULBS }, (_, index) => (
          <Sprite
            picture="wheel-bulb"
            width={48}
            height={48}
            {...polar((index * 360) / BULBS, BULB_RADIUS)}
          />
        ))}
      </node>
      <Sprite picture="wheel-hub" width={140} height={140} />
      <Sprite picture="wheel-pointer" nodeRef={part.pointer} width={60} height={80} anchorY={0.65} y={252} />
    </node>
  ),
  { name: 'PrizeWheel' },
);

interface PrizeWheelProps extends PropsOf<Wheel> {
  /** The text on the hub, which is a button when `onHub` is given. */
  hubText?: string;
  onHub?: () => void;
}

/** A prize wheel with a diameter of 520. `ref` receives its `Wheel`. */
export const PrizeWheel = ({ hubText = '抽奖', onHub, children, ...rest }: PrizeWheelProps) => (
  <WheelScreen {...rest}>
    {onHub && (
      <node name="hub" width={116} height={116} click={onHub}>
        <Sprite picture="wheel-button" width={116} height={116} />
        <Label
          {...text.title}
          string={hubText}
          outline={{ color: 0x951230, width: 7 }}
          shadow={undefined}
          fit={92}
        />
      </node>
    )}
    {children}
  </WheelScreen>
);
