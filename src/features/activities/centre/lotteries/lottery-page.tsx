import {
  build,
  Component,
  Label,
  type NodeProps,
  type Point,
  type PropsOf,
  Sprite,
  type Timer,
} from '#engine';
import { CornerTag, FittedPicture, Panel, propIds, Sparkles, TabBar, text } from '#ui';
import { ActivityPage, Plate } from '../activity-page.tsx';

/** The lights' speed while idle, relative to their speed during a draw. */
export const IDLE_SPEED = 0.3;

/** A page with prize draws. Leaving or closing the page cuts a draw's animation short, so that its prizes are never lost. */
export abstract class LotteryPage extends ActivityPage {
  lights!: ChasingLights;
  /** True from the press until the draw's animation ends. */
  protected isDrawing = false;
  private show?: { timers: Timer[]; end: () => void };

  /** Starts a draw's animation. `end` runs once: at `endShow`, or when the player leaves or has already left. */
  protected startShow(play: () => void, end: () => void) {
    this.show = { timers: [], end: this.inAnyCase(end) };
    this.lights.speed = 1;
    if (this.isRunning) play();
    else this.endShow();
  }

  /** Starts a timer that is cancelled when the draw's animation ends. */
  protected during(seconds: number, callback: () => void) {
    this.show?.timers.push(this.after(seconds, callback));
  }

  protected endShow() {
    const { show } = this;
    if (!show) return;
    this.show = undefined;
    for (const timer of show.timers) timer.cancel();
    this.lights.speed = IDLE_SPEED;
    this.isDrawing = false;
    show.end();
  }

  /** Sets `isDrawing`. Returns a `finally` callback for the request, which clears it unless the animation has begun. */
  protected lockDraws() {
    this.isDrawing = true;
    return () => {
      this.isDrawing = this.show !== undefined;
    };
  }

  override onLeave() {
    this.endShow();
  }
}

/** Bulbs through which a wave of light runs. */
export class ChasingLights extends Component {
  places: readonly Point[] = [];
  speed = IDLE_SPEED;
  private phase = 0;

  override onLoad() {
    for (const place of this.places) {
      this.node.addChild(build(<Sprite picture="wheel-bulb" width={34} height={34} {...place} />));
    }
  }

  override update(seconds: number) {
    this.phase += seconds * this.speed * 16;
    for (const [index, bulb] of this.node.children.entries()) {
      bulb.opacity = 165 + 90 * Math.sin(this.phase - (index * Math.PI) / 2);
    }
  }
}

/** Evenly spaced places on a horizontal line through the origin. */
export const placesInRow = (count: number, step: number): Point[] =>
  Array.from({ length: count }, (_, index) => ({ x: (index - (count - 1) / 2) * step, y: 0 }));

const TAB_LOOKS = {
  plain: { picture: 'paper', color: 0x1860b1, shadow: undefined },
  chosen: { picture: 'button-gold', color: 0xa95400, shadow: undefined },
};

export const LotteryTabs = (props: PropsOf<TabBar>) => (
  <TabBar name="lotteries" looks={TAB_LOOKS} {...props} />
);

/** By `propLv`, from 1. */
const RARITIES = [
  { name: '稀有', card: 'card-epic' },
  { name: '史诗', card: 'card-gold' },
  { name: '传说', card: 'card-gold' },
];
const WARHEADS: number[] = [propIds.warhead1, propIds.warhead2, propIds.warhead3, propIds.warhead4];

interface PrizeCellProps extends NodeProps {
  width: number;
  height: number;
  propId: number;
  icon: string;
  iconSize: number;
  caption: string;
  rarity?: number;
}

/** A cell of a lottery. Its label is called "caption". */
export function PrizeCell({ propId, icon, iconSize, caption, rarity = 0, ...place }: PrizeCellProps) {
  const { width, height } = place;
  const tag = RARITIES[Math.min(rarity, RARITIES.length) - 1];
  return (
    <node {...place}>
      <Panel picture={tag?.card ?? 'card'} width={width} height={height} />
      {WARHEADS.includes(propId) && (
        <Sprite picture="rays" width={height * 0.9} height={height * 0.9} y={8}>
          <Sparkles count={2} width={iconSize} height={iconSize} zOrder={1} />
        </Sprite>
      )}
      <FittedPicture picture={icon} size={iconSize} y={height * 0.12} />
      <Plate width={width - 22} height={30} y={29 - height / 2} />
      <Label {...text.count} name="caption" string={caption} size={20} y={30 - height / 2} fit={width - 22} />
      {tag && (
        <CornerTag
          text={tag.name}
          width={60}
          height={30}
          x={26 - width / 2}
          y={height / 2 - 16}
          rotation={0}
        />
      )}
    </node>
  );
}
