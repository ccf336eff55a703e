import {
  Component,
  call,
  delay,
  easings,
  jumpTo,
  moveTo,
  Node,
  type Point,
  Sprite,
  sequence,
  together,
  tween,
} from '#engine';
import { gx, rand, Sound } from '#framework';
import { PoolLayer } from '#ui';
import type { HitResult } from '../seats/hit-result.ts';
import { PARKED } from '../weapons/fishnet.ts';

const SIZE = 54;
/** The flight time to a seat, in seconds per unit of distance. */
export const SECONDS_PER_UNIT = 0.0015;
/** The most coins shown for one catch. */
const MAX_COINS = 20;
/** Turns per second, and a coin's width scale when seen edge-on. */
const SPIN = 1.6;
const EDGE = 0.14;

export const distance = (from: Point, to: Point) => Math.hypot(to.x - from.x, to.y - from.y);

/** The last part of a coin's flight: it shrinks into the cannon. */
const flyToSeat = (from: Point, to: Point) => {
  const seconds = distance(from, to) * SECONDS_PER_UNIT;
  const shrink = (node: Node) => {
    const size = node.scaleY;
    return (progress: number) => {
      node.scaleY = size * (1 - 0.4 * progress);
    };
  };
  return together(moveTo(seconds, to.x, to.y, easings.sine.out), tween(seconds, shrink, easings.quad.in));
};

/** The picture of a flying coin. */
type Coin = 'coin' | 'pearl' | 'magicCrystal';

type Win = Pick<HitResult, 'battery' | 'gainCoins' | 'level' | 'position'>;

/** A coin that spins while it flies to a seat. */
export class FlipCoin extends Component {
  /** A pearl looks the same from every side. */
  isRound = false;
  private turn = 0;

  override update(seconds: number) {
    this.turn += seconds * SPIN * Math.PI * 2;
    const side = this.isRound ? 1 : Math.cos(this.turn);
    this.node.scaleX = this.node.scaleY * (Math.abs(side) < EDGE ? EDGE : side);
  }

  /** Jumps up, waits for the others and flies to the seat. */
  animateFly({ x, y }: Point, to: Point, wait: number, done: () => void) {
    // Offsets the phase, so that a row of coins spins like a wave.
    this.turn = x / 90;
    this.node.setPosition(x, y);
    this.node.run(
      sequence(
        moveTo(0.2, x, y + 80, easings.sine.out),
        moveTo(0.3, x, y - 40, easings.sine.inOut),
        moveTo(0.2, x, y, easings.back.out),
        delay(wait),
        flyToSeat({ x, y }, to),
        call(done),
      ),
    );
  }

  /** Tosses the coin up from a point, lets it land nearby, and then flies it to the seat. */
  animateEmitFly({ x, y }: Point, to: Point, radius: number, done: () => void) {
    this.turn = 0;
    this.node.setPosition(x, y);
    const place = { x: x + rand(-radius, radius), y: y + rand(-radius, radius) };
    this.node.run(
      sequence(
        moveTo(0.3, x, y + 1.3 * radius, easings.sine.inOut),
        jumpTo(0.5, place.x, place.y, 40),
        delay(0.6),
        flyToSeat(place, to),
        call(done),
      ),
    );
  }
}

/** The layout of the coins before they fly off, column by column. */
interface Formation {
  gapX: number;
  gapY: number;
  /** Seconds between two columns. */
  step: number;
  scale?: number;
  coin?: Coin;
}

const ordinary: Formation = { gapX: 60, gapY: 48, step: 0.016 };
const large: Formation = { gapX: 100, gapY: 110, step: 0.016, scale: 1.6 };
const crystals: Formation = { gapX: 40, gapY: 48, step: 0.03, coin: 'magicCrystal' };

/** The pool of coins that fly to the seats. */
export class CoinsLayer extends PoolLayer<FlipCoin> {
  override createObject(coin: Coin) {
    const node = this.node.addChild(new Node(coin)).setSize(SIZE, SIZE);
    node.addComponent(Sprite, { picture: coin });
    return node.addComponent(FlipCoin, { isRound: coin === 'pearl' });
  }

  override resetObject(coin: FlipCoin) {
    const { node } = coin;
    if (node.parent !== this.node) this.node.addChild(node, 0);
    node.scale = 1;
    node.setPosition(PARKED);
    coin.enabled = false;
  }

  /** Takes a coin from the pool and returns it with its release function. Other players' coins are silver. */
  private take(isOthers = false, coin: Coin = gx.account.roomConfig.currency) {
    const flying = this.produce(coin)!;
    flying.enabled = true;
    flying.node.getComponent(Sprite)!.setGrayState(isOthers);
    return { flying, land: () => this.reclaim(flying, coin) };
  }

  /** Flies the coins of a catch to the catcher's seat. */
  onGainCoins(win: Win) {
    this.reward(win, win.gainCoins / win.level, ordinary, (columns) => columns * 30);
  }

  /** Like `onGainCoins`, for a big prize: the coins are larger and drawn above everything else. */
  onGainCoinsTortoise(win: Win) {
    this.reward(win, win.gainCoins / win.level, large, (columns) => columns * 50 - 50);
  }

  /** Flies a fish's crystals to the seat. */
  onGainCrystal(hit: HitResult) {
    if (!hit.crystalAdd) return;
    this.reward(hit, (hit.crystalAdd / hit.level) * 200, crystals, (columns) => columns * 30);
  }

  private reward(
    { battery, position }: Win,
    worth: number,
    formation: Formation,
    indent: (columns: number) => number,
  ) {
    if (worth <= 0) return;
    Sound.playSound('sGetCoins');
    this.after(2, () => Sound.playSound('sFlyCoins'));
    const count = Math.min(Math.ceil(worth), MAX_COINS);
    const [columns, rows] = count < 6 ? [count, 1] : [Math.round(count / 2), 2];
    const { x, y } = position!;
    const start = { x: x - indent(columns), y };
    this.fly(start, battery.getCannonPosition(), columns, rows, !battery.isOwn, formation);
  }

  flyMatrixCoins(start: Point, target: Point, columns: number, rows: number, isOthers = false) {
    this.fly(start, target, columns, rows, isOthers, ordinary);
  }

  private fly(
    start: Point,
    target: Point,
    columns: number,
    rows: number,
    isOthers: boolean,
    { gapX, gapY, step, scale, coin }: Formation,
  ) {
    let column = 0;
    const launch = () => {
      for (let row = 0; row < rows; row++) {
        const { flying, land } = this.take(isOthers, coin);
        if (scale) gx.scene.AwardManager.node.addChild(flying.node, 4).scale = scale;
        const point = { x: start.x + gapX * column, y: start.y - gapY * row };
        flying.animateFly(point, target, step * columns, land);
      }
      column++;
    };
    this.every(step, launch, columns, 0);
  }

  /** Scatters coins around one point, and then flies them to another. */
  flyRangeCoins(from: Point, to: Point, count: number, radius: number) {
    const launch = () => {
      const { flying, land } = this.take();
      flying.animateEmitFly(from, to, radius, land);
    };
    this.every(0.1, launch, count, 0);
  }
}
