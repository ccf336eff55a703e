/*
 * Shows a closed gift box that opens at a tap, on the back action or after five seconds, and then
 * lists what was in it. `initData` prepares the rows and the look of the box; `open` starts the
 * animation in `BoxAnimaEvent`, which calls back at the burst and again at its end. The second
 * callback closes the popup and hands the rows to the award list, whose closing runs the caller's
 * `done`.
 */
import {
  Button,
  Component,
  call,
  delay,
  easings,
  fadeIn,
  Label,
  type Node,
  repeat,
  rotateTo,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { closePopup, gx, Sound } from '#framework';
import { type CannonLevelRow, type CannonUpgrade, parseBoxRule } from '#platform';
import { awardRow } from '#src/platform/popups/awards.ts';
import { Burst, type BurstLook } from '#src/room/awards/burst.ts';
import { Showcase } from '#src/room/awards/shows/showcase.tsx';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { colors, propById, TurningRays, text } from '#ui';

const OPEN_AFTER = 5;
const BOX_SIZE = 260;
/** By the last field of a level's `boxRule`, from 1. Higher numbers get the last picture. */
const OPENED_PICTURES = ['chest-wood-open', 'chest-silver-open', 'chest-gold-open'];
const TREASURE: BurstLook = {
  pictures: ['coin', 'sparkle', 'jewel'],
  count: 24,
  size: 60,
  reach: 380,
  light: 0xffe27a,
};

/** The box itself, which shakes and bursts open. */
export class BoxAnimaEvent extends Component {
  boxSprite!: Sprite;
  private openedIndex = 0;

  init({ boxIcon = '', boxRule }: CannonLevelRow) {
    // The rule counts from 1 and the array from 0, so 2 picks the silver chest. A number outside
    // the list finds no entry, and `changedSpriteFrame` takes the last picture.
    this.openedIndex = parseBoxRule(boxRule).opened - 1;
    this.boxSprite.loadImage(boxIcon, BOX_SIZE, BOX_SIZE);
  }

  /**
   * Shakes, straightens and squashes the box, and calls `onBurst` about 0.54 seconds in. The box
   * then springs back, rests for 0.7 seconds, and `done` follows about 1.6 seconds after the
   * start.
   */
  play(onBurst: () => void, done: () => void) {
    const shake = repeat(3, rotateTo(0.06, -9), rotateTo(0.06, 9));
    // The picture is swapped while the box is squashed flat, so the spring back already shows it
    // open.
    const burst = call(() => {
      this.changedSpriteFrame();
      onBurst();
    });
    const opening = sequence(
      shake,
      rotateTo(0.04, 0),
      scaleTo(0.14, 1.15, 0.75),
      burst,
      scaleTo(0.35, 1.2, easings.back.out),
      delay(0.7),
    );
    // `done` depends on a finished sequence, so an animation that was cut short brings up no award
    // list.
    this.node.run(opening, (isFinished) => isFinished && done());
  }

  changedSpriteFrame() {
    this.boxSprite.loadPropImage(
      OPENED_PICTURES[this.openedIndex] ?? OPENED_PICTURES.at(-1)!,
      BOX_SIZE,
      BOX_SIZE,
    );
  }
}

/** The gift box of a cannon level. It opens at a tap or by itself, and is followed by the list of its contents. */
export class NewPlayerGiftPop extends Component {
  readonly outsideClose = false;
  giftButton!: Button;
  giftAnim!: BoxAnimaEvent;
  boxName!: Label;
  tips!: Node;
  /** The light of the closed box, and that of the open one. */
  lightsSpecial!: Node;
  lights!: Node;
  burst!: Burst;
  /**
   * Set once and not reset. The tap, the timer and the back action all end in `open`, and this
   * lets the first one win.
   */
  isOpened = false;
  private awards?: { rows: AwardTipEntry[]; done: () => void };

  override onLoad() {
    // Not cancelled by a tap; if it fires during the animation, `open` returns at once.
    this.after(OPEN_AFTER, () => this.open());
  }

  /** `done` runs when the list of contents has closed. */
  initData(
    { upGradeData, nowCannonLvConfig }: Pick<CannonUpgrade, 'upGradeData' | 'nowCannonLvConfig'>,
    done: () => void,
  ) {
    const { props = [], boxAward = [] } = upGradeData;
    // Undefined for a prop that the box doesn't list, whose row then falls back to the account's
    // last increase. A listed amount of 0 is kept.
    const contentOf = (id: number) => boxAward.find(({ propId }) => propId === id)?.propNum;
    // A refresh, or a prop that was used while this popup waited for its turn, has overwritten the last increase.
    const rows = props.map(({ propId }) =>
      awardRow(propId, contentOf(propId) ?? propById(propId).propNumAdd),
    );
    // Stored before the early return, so the list of contents appears even if there is no config
    // for the level.
    this.awards = { rows, done };
    if (!nowCannonLvConfig) return;
    this.giftAnim.init(nowCannonLvConfig);
    this.boxName.string = parseBoxRule(nowCannonLvConfig.boxRule).name;
  }

  open() {
    if (this.isOpened) return;
    this.isOpened = true;
    this.giftButton.disabled = true;
    // Swaps the lights: the closed box's rays vanish at once, while the others, laid out at
    // opacity 0, fade in.
    this.tips.active = this.lightsSpecial.active = false;
    this.lights.run(fadeIn(0.5));
    this.giftAnim.play(
      () => this.onBurst(),
      () => this.showAwards(),
    );
  }

  onGameBack() {
    this.open();
  }

  private onBurst() {
    Sound.playSound('sCoinsBoom');
    this.burst.play({ x: 0, y: 50 });
  }

  private showAwards() {
    // The popup closes before the list is requested. The rows and `done` are read from the field,
    // which outlasts the closing.
    closePopup(this);
    if (this.awards) gx.PopupManager.showAwardTips(this.awards.rows, this.awards.done);
  }
}

export default screen(NewPlayerGiftPop, (pop, part) => (
  <node width={900} height={680}>
    <Showcase
      title="炮倍礼包"
      glow={0xff8a12}
      y={-40}
      lights={
        <node>
          <node ref={part.lightsSpecial}>
            <TurningRays size={640} seconds={8} color={0xffe27a} opacity={170} />
            <TurningRays size={500} seconds={-8} color={0xffffff} opacity={110} />
          </node>
          <node ref={part.lights} opacity={0}>
            <TurningRays size={1000} seconds={5} color={0xffe27a} />
            <Sprite picture="halo" width={620} height={620} color={0xfff6c8} />
          </node>
        </node>
      }
    >
      <Button
        ref={part.giftButton}
        name="giftButton"
        width={BOX_SIZE + 60}
        height={BOX_SIZE}
        click={() => pop.open()}
      >
        <BoxAnimaEvent
          ref={(it) => {
            // The sprite is looked up by its name, `box`, so the two must change together. Both
            // references have to be set before `initData` runs, as it loads the picture through
            // them.
            it.boxSprite = it.node.find('box', Sprite)!;
            pop.giftAnim = it;
          }}
        >
          <Sprite name="box" width={BOX_SIZE} height={BOX_SIZE} />
        </BoxAnimaEvent>
      </Button>
    </Showcase>
    <Label {...text.gold} ref={part.boxName} size={36} y={-150} />
    <node ref={part.tips}>
      <HandTap color={colors.gold} x={80} y={-10} />
      <Label {...text.count} string="点击宝箱，领取奖励" size={28} y={-210} />
    </node>
    <Burst ref={part.burst} look={TREASURE} />
  </node>
));
