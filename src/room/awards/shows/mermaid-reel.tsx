import { build, easings, forever, moveTo, Node, repeat, rotateTo, Sprite, scaleTo } from '#engine';
import { oneOf } from '#framework';
import { PoolLayer } from '#ui';

/** By their digits, from 1. */
export const SYMBOLS = ['clownfish', 'coral', 'reel-trident', 'jewel', 'reel-mermaid'];
const JACKPOT_DIGIT = 5;

const SIZE = 92;
const SPACING = 100;
/** A symbol above `RECYCLE_ABOVE` is recycled; once the lowest is above `ADD_ABOVE`, another is added below it. */
const RECYCLE_ABOVE = 140;
const ADD_ABOVE = -35;

const randomSymbol = () => oneOf(SYMBOLS);

/** One reel of the mermaid's slot machine: a strip of symbols that runs upwards. */
export class MermaidReel extends PoolLayer<Sprite> {
  /** Units per step; 0 once it has stopped. */
  speed = 0;
  /** The symbol that it has stopped on. */
  result?: Sprite;
  private readonly strip = new Node('strip');
  /** From the top down. */
  private readonly symbols: Sprite[] = [];

  override onLoad() {
    this.node.addChild(this.strip);
    for (const y of [SPACING, 0, -SPACING]) this.addSymbol(y);
  }

  override createObject() {
    return this.strip.addChild(build(<Sprite width={SIZE} height={SIZE} />)).getComponent(Sprite);
  }

  override resetObject({ node }: Sprite) {
    node.active = false;
  }

  private addSymbol(y: number) {
    const symbol = this.produce()!;
    symbol.picture = randomSymbol();
    symbol.node.y = y;
    symbol.node.active = true;
    this.symbols.push(symbol);
  }

  step() {
    const { symbols, strip } = this;
    if (symbols[0]!.node.y + strip.y > RECYCLE_ABOVE) this.reclaim(symbols.shift()!);
    const lowest = symbols.at(-1)!.node.y;
    if (lowest + strip.y > ADD_ABOVE) this.addSymbol(lowest - SPACING);
    strip.y += this.speed;
  }

  stopOn(digit: number) {
    const result = this.symbols.at(-1)!;
    this.result = result;
    this.speed = 0;
    result.picture = SYMBOLS[digit - 1] ?? SYMBOLS[0]!;
    this.strip.y = -result.node.y;
    // It overshoots a little and springs back.
    this.node.y = 24;
    this.node.run(moveTo(0.3, this.node.x, 0, easings.back.out));
    if (digit === JACKPOT_DIGIT) {
      result.node.run(forever(rotateTo(0.2, 12, easings.sine.inOut), rotateTo(0.2, -12, easings.sine.inOut)));
    }
  }

  pulse() {
    const node = this.result?.node;
    node?.bringTo(1);
    node?.run(repeat(2, scaleTo(0.2, 1.5), scaleTo(0.35, 1)));
  }
}
