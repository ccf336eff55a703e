/*
 * Draws the board and plays a game's animations on it. `reset` builds the squares, `throwTo` rolls
 * the die and passes on to `walkTo`, which repeats itself hop by hop, and `explode` plays the
 * bomb. Hops are counted from the start of the game and not from the last throw, so the counter
 * must survive from throw to throw until `reset` clears it. The callbacks tell the caller when an
 * animation has got far enough to go on.
 */
import {
  Button,
  build,
  Component,
  call,
  delay,
  easings,
  fadeOut,
  forever,
  jumpBy,
  jumpTo,
  Label,
  type Node,
  removeSelf,
  repeat,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { gx, rand, Sound } from '#framework';
import { Avatar, countText, type ItemCount, ItemIcon, text } from '#ui';
import { SQUARES, START, squareAfter } from './board.ts';
import { lookOf } from './looks.tsx';

export type SquareContent = ItemCount | 'bomb';

/**
 * `seconds` and `pause` together must stay below two blinks, here 0.35 against 0.4 seconds;
 * `walkTo` relies on it to keep a landing square lit.
 */
const HOP = { seconds: 0.25, pause: 0.1, height: 40, above: 50 };
/** A square lights up this long after the token has left for it, and blinks for as long. */
const BLINK_SECONDS = 0.2;
const ROLL_SECONDS = 0.8;
/** The bomb swells for this long before it goes off. */
const FUSE_SECONDS = 0.8;

/**
 * Eases in and out with a sixth power, so the token lingers at both ends and rushes through the
 * middle. A quarter of the time covers 0.5 ** 6 / 2, about 0.008 of the way; both halves meet at
 * 0.5.
 */
const hopEasing = (t: number) => (t < 0.5 ? (2 * t) ** 6 / 2 : 1 - (2 - 2 * t) ** 6 / 2);

/** The island with its ring of squares, the token and the die. It only animates; the popup holds the game's state. */
export class BoardView extends Component {
  ring!: Node;
  token!: Node;
  startMarker!: Node;
  die!: Node;
  dieFace!: Sprite;
  dieTip!: Node;
  building!: Sprite;
  onDie?: () => void;
  private look = lookOf(1);
  /**
   * Squares where a throw of this game has ended. They stay lit, while squares passed on the way
   * go dark again.
   */
  private readonly landed = new Set<number>();
  /**
   * Hops walked since the start of this game, over all its throws.
   */
  private hops = 0;

  override onLoad() {
    this.dieTip.run(forever(scaleTo(0.45, 1.08), scaleTo(0.45, 1)));
  }

  /**
   * Call this before `reset`: squares take their picture and outline colour from `look` while they
   * are built, and existing ones are not repainted here.
   */
  setLevel(level: number) {
    this.look = lookOf(level);
    this.building.picture = this.look.building;
  }

  /** Fills the squares, or leaves them blank, and puts the token at the start. */
  reset(contents: SquareContent[] = []) {
    this.hops = 0;
    this.landed.clear();
    this.token.setPosition(START);
    this.startMarker.active = true;
    // Hiding the die also makes the next `throwTo` start from the face six.
    this.die.active = false;
    this.dieTip.active = false;
    this.ring.destroyChildren();
    for (const [index, place] of SQUARES.entries()) {
      const square = this.ring.addChild(
        build(
          <Sprite name={`square${index}`} picture={this.look.square} width={88} height={88} {...place}>
            {this.drawContent(contents[index])}
          </Sprite>,
        ),
      );
      // The squares pop up one after another along the path; the last of the 18 starts after 17 *
      // 0.025 = 0.425 seconds.
      square.run(sequence(delay(index * 0.025), scaleTo(0.1, 1.15), scaleTo(0.15, 1)));
    }
  }

  private drawContent(content?: SquareContent) {
    if (!content) return undefined;
    if (content === 'bomb') return <Sprite name="bomb" picture="rich-bomb" width={64} height={64} y={4} />;
    const outline = { color: this.look.outline, width: 6 };
    return [
      <ItemIcon propId={content.propId} size={60} y={9} />,
      <Label
        {...text.count}
        string={countText(content, 'plain')}
        size={19}
        outline={outline}
        y={-24}
        fit={80}
      />,
    ];
  }

  /**
   * Relies on the names that `reset` gives, so the squares must have been built.
   */
  square(index: number) {
    return this.ring.find(`square${index}`)!;
  }

  /** Rolls the die to the number that leads to this hop count, and walks the token there. */
  throwTo(hops: number, onLanded: () => void) {
    // The die shows the target minus the hops already walked: for landings 2 and 6, the second
    // throw shows 6 - 2 = 4. `hops` must therefore lie one to six above the current count.
    const { die, dieFace } = this;
    const showFace = (face: number) => {
      dieFace.picture = `dice-${face}`;
    };
    if (!die.active) showFace(6);
    die.active = true;
    this.dieTip.active = false;
    Sound.playSound('sRichRoll');
    // Changes the face eight times, the last at 0.64 of the 0.8 seconds, so the real face set
    // after the roll is not overwritten.
    const tumble = call(() => showFace(rand(1, 6)));
    dieFace.node.run(
      sequence(
        together(
          rotateBy(ROLL_SECONDS, 720, easings.quad.out),
          sequence(jumpBy(ROLL_SECONDS * 0.65, 0, 0, 70), jumpBy(ROLL_SECONDS * 0.35, 0, 0, 18)),
          repeat(8, delay(ROLL_SECONDS / 10), tumble),
        ),
        call(() => showFace(hops - this.hops)),
        scaleTo(0.1, 1.25),
        scaleTo(0.15, 1),
        call(() => this.walkTo(hops, onLanded)),
      ),
    );
  }

  private walkTo(hops: number, onLanded: () => void) {
    this.startMarker.active = false;
    // The counter goes up before the lookup, so the first hop leads to square 0. The ring wraps:
    // hop 19 gives (19 - 1) % 18 = 0 again.
    const index = squareAfter(++this.hops);
    const { x, y } = SQUARES[index]!;
    const hop = jumpTo(HOP.seconds, x, y + HOP.above, HOP.height, 1, hopEasing);
    this.after(BLINK_SECONDS, () => {
      Sound.playSound('sRichHop');
      this.light(index, true);
    });
    // `next` has run by now, at 0.35 seconds, so a square where the throw ended is already in
    // `landed` and stays lit.
    this.after(2 * BLINK_SECONDS, () => this.light(index, this.landed.has(index)));
    const next = () => {
      if (this.hops < hops) return this.walkTo(hops, onLanded);
      this.landed.add(index);
      onLanded();
    };
    this.token.run(sequence(hop, delay(HOP.pause), call(next)));
  }

  private light(index: number, isLit: boolean) {
    this.square(index).getComponent(Sprite)!.picture = isLit ? this.look.litSquare : this.look.square;
  }

  /** Blows up the bomb on a square. */
  explode(index: number, done: () => void) {
    // The square must hold a bomb. `done` is called about 1.55 seconds later: 0.8 for the fuse and
    // 0.75 for the blast.
    const place = SQUARES[index]!;
    const add = (picture: string, size: number) =>
      this.node.addChild(build(<Sprite picture={picture} width={size} height={size} {...place} />));
    // The square's own bomb is hidden, and a copy on the board node swells in its place, drawn
    // over the ring and the token.
    this.square(index).find('bomb')!.active = false;
    // Four swells of two eighths each fill the fuse exactly, so the copy vanishes as the blast
    // begins.
    const swell = repeat(4, scaleTo(FUSE_SECONDS / 8, 1.6), scaleTo(FUSE_SECONDS / 8, 1.2));
    add('rich-bomb', 64).run(sequence(swell, removeSelf()));
    const blast = add('rich-blast', 130);
    // The blast exists from the start but stays invisible at scale 0 until the fuse has burnt
    // down.
    blast.scale = 0;
    const bang = call(() => {
      Sound.playSound('sQueenGiftBoom');
      this.token.run(together(jumpBy(0.6, 0, 0, 130), rotateBy(0.6, 360)));
    });
    const spread = together(scaleTo(0.7, 2.6, easings.expo.out), sequence(delay(0.35), fadeOut(0.4)));
    blast.run(sequence(delay(FUSE_SECONDS), bang, spread, call(done), removeSelf()));
  }
}

/**
 * `onDie` is looked up at the time of the click, so the owner may set or replace it after the
 * board is built.
 */
export const Island = screen(BoardView, (view, part) => (
  <node>
    <Sprite picture="rich-island" width={880} height={470} x={70} />
    <Sprite ref={part.building} width={110} height={110} x={215} y={152} />
    <Sprite picture="rich-tree" width={72} height={72} x={300} y={135} />
    <Sprite picture="rich-tree" width={80} height={80} x={-275} y={-140} />
    <Sprite picture="rich_man_coin" width={130} height={130} x={-45} opacity={70} />
    <node nodeRef={part.ring} />
    <node nodeRef={part.startMarker} x={START.x} y={START.y}>
      <Sprite picture="rich-flag" width={48} height={48} x={48} y={14} />
      <Label {...text.gold} string="起点" y={-56} />
    </node>
    <node name="token" nodeRef={part.token} {...START}>
      <Sprite picture="rich-token" width={62} height={80} y={6} />
      <Avatar head={gx.account.userHead} frame="unFrame" size={56} y={15} />
    </node>
    <Button name="die" nodeRef={part.die} click={() => view.onDie?.()} width={170} height={170} x={-45}>
      <Sprite picture="halo" width={220} height={220} />
      <Sprite ref={part.dieFace} picture="dice-6" width={104} height={104} />
    </Button>
    <node nodeRef={part.dieTip} x={-90} y={72}>
      <Sprite picture="finger" width={54} height={54} x={108} y={-112} rotation={-50} />
      <Label {...text.gold} string="点击骰子免费掷" size={24} />
    </node>
  </node>
));
