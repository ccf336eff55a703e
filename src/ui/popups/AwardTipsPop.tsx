import {
  Button,
  build,
  Component,
  delay,
  easings,
  fadeIn,
  fadeOut,
  having,
  Label,
  Layout,
  moveTo,
  type Node,
  Sprite,
  scaleTo,
  screen,
  sequence,
  TOUCH_START,
  together,
} from '#engine';
import { closePopup, gx, Sound, Toast } from '#framework';
import { PushButton } from '../kit/buttons.tsx';
import { ItemCell } from '../kit/cells.tsx';
import { Countdown } from '../kit/countdown.ts';
import { TitleRibbon, TurningRays } from '../kit/feature-frame.tsx';
import { CornerTag } from '../kit/goods-card.tsx';
import { Sparkles } from '../kit/sparkles.tsx';
import { colors, text } from '../theme.ts';

/** One award that the player has received. */
export interface AwardTipEntry {
  propId?: number | string;
  /** The picture's URL, for awards that are not items. */
  propImg?: string;
  /** A string is shown unchanged, such as "5元". */
  propNumAdd?: number | string;
  /** Shown instead of the quantity. */
  propDesc?: string;
  name?: string;
  /** The bonus as a fraction: 0.5 is shown as "+50%". */
  propAddRate?: number;
}

const TITLES = ['恭喜获得', '支付成功', '兑换成功'];

/** Seconds from one item to the next. */
const STEP = 0.3;
/** All items appear within this many seconds, however many there are. */
const SHOWN_WITHIN = 3;
/** The seconds for which touches are ignored, and the further seconds until it closes automatically. */
const LOCKED = 1;
const STAYS = 3;
/** How long an item flies, and then how long it fades. */
const FLIGHT = 0.5;
const FADING = 0.1;

const WIDTH = 1240;

/** Layouts by number of items. The last one covers any number. */
const LAYOUTS = [
  { upTo: 3, lines: 1, size: 136, gap: 60 },
  { upTo: 4, lines: 1, size: 108, gap: 40 },
  { upTo: 8, lines: 2, size: 108, gap: 40 },
  { upTo: Number.POSITIVE_INFINITY, lines: 2, size: 108, gap: 10 },
] as const;

/** Shows what the player has just received, one item after another. It closes on a touch or automatically. */
export class AwardTipsPop extends Component {
  readonly outsideClose = false;
  titleNode!: Node;
  title!: Label;
  lines!: Node;
  tips!: Label;
  vipTips!: Node;
  btnNode!: Node;
  countDownLabel!: Countdown;
  private cells: Node[] = [];
  private needsSound = false;
  private waitsForButton = false;
  private target?: { node: Node; pause: number };
  private isClosable = false;
  private isComplete = false;

  override onLoad() {
    const around = this.node.parent;
    if (around) this.listen(around, TOUCH_START, () => this.close());
    Toast.getScript().makeWayFor(this.node);
  }

  // Set before `init`

  /** Whether each item plays a sound. */
  setShowItemNeedSound(playsSound: boolean) {
    this.needsSound = playsSound;
    return this;
  }

  /** Whether it stays until the player presses a button. */
  setBtnActive(hasButton: boolean) {
    this.waitsForButton = hasButton;
    this.btnNode.active = hasButton;
    return this;
  }

  /** Closes it after a visible countdown. */
  setTimeCountDown(seconds: number) {
    this.countDownLabel.node.active = true;
    this.countDownLabel.countDown(seconds, () => closePopup(this));
    return this;
  }

  /** Chooses the title: 0 for an award, 1 for a payment, 2 for an exchange. */
  init(title = 0) {
    this.title.string = TITLES[title] ?? '';
    if (this.waitsForButton) return;
    this.after(LOCKED, () => {
      this.isClosable = true;
      this.after(STAYS, () => this.close());
    });
  }

  UpdatePop(rows: AwardTipEntry[]) {
    const { lines, size, gap } = LAYOUTS.find(({ upTo }) => rows.length <= upTo)!;
    const inLine = Math.ceil(rows.length / lines);
    for (let start = 0; start < rows.length; start += inLine) {
      const cells = rows.slice(start, start + inLine).map((row) => awardTipCell(row, size));
      this.lines.addChild(
        build(
          <Layout gapX={gap} width={WIDTH} height={size + 34}>
            {cells}
          </Layout>,
        ),
      );
    }
    this.lines.scale = Math.min(1, WIDTH / (inLine * (size + gap)));
    this.cells = this.lines.children.flatMap((line) => line.children);
    const step = Math.min(STEP, SHOWN_WITHIN / rows.length);
    for (const [index, cell] of this.cells.entries()) {
      cell.opacity = 0;
      this.after(index * step, () => this.appear(cell));
    }
    this.after((rows.length - 1) * step, () => {
      this.isComplete = true;
    });
  }

  private appear(cell: Node) {
    cell.scale = 0.3;
    cell.run(together(fadeIn(0.12), scaleTo(0.35, 1, easings.back.out)));
    if (this.needsSound) Sound.playSound('sAwardTipsSingleItem');
  }

  showTips(tips?: string) {
    this.tips.string = tips ?? '';
  }

  showVipTips(shows: boolean) {
    this.vipTips.active = shows;
  }

  setTitleActive(shows: boolean) {
    this.titleNode.active = shows;
  }

  /** Makes the items fly to a node when the popup closes, `pause` seconds apart. */
  setMoveToNode(node: Node, pause = 0) {
    this.target = { node, pause };
  }

  /** Handles a touch on the awards themselves. Ignored until all of them have appeared. */
  closePop() {
    if (this.isComplete) this.close();
  }

  onBtnClick() {
    closePopup(this);
  }

  private close() {
    if (!this.isClosable) return;
    this.isClosable = false;
    if (!this.target) {
      closePopup(this);
      return;
    }
    // Items that haven't appeared yet don't fly.
    this.cancelTimers();
    const { node, pause } = this.target;
    for (const [index, cell] of this.cells.entries()) {
      const { x, y } = cell.parent!.pointFrom(node);
      const flight = together(moveTo(FLIGHT, x, y), scaleTo(FLIGHT, 0.2));
      cell.run(sequence(delay(index * pause), flight, fadeOut(FADING)));
    }
    this.after(this.cells.length * pause + FLIGHT + FADING, () => closePopup(this));
  }
}

/** The cell of one row: its picture and amount, with its name and its bonus where it has them. */
export function awardTipCell(row: AwardTipEntry, size: number) {
  const { propId, propImg = '', propNumAdd, propDesc, name, propAddRate = 0 } = row;
  const icon =
    propId === undefined ? propImg : gx.AccountManager?.propsConfig.getPropById(Number(propId)).icon;
  return (
    <ItemCell
      picture={icon ?? ''}
      count={propNumAdd ? `X${propNumAdd}` : propDesc}
      quality="epic"
      size={size}
    >
      {name && <Label {...text.hint} string={name} color={colors.white} y={-size / 2 - 16} fit={size + 10} />}
      {propAddRate > 0 && (
        <CornerTag
          text={`+${Math.round(propAddRate * 100)}%`}
          width={72}
          height={36}
          rotation={0}
          x={18 - size / 2}
          y={size / 2 - 8}
        />
      )}
    </ItemCell>
  );
}

export default screen(AwardTipsPop, (pop, part) => (
  <node width={WIDTH} height={420} also={having(Button, { shrinks: false, click: () => pop.closePop() })}>
    <TurningRays size={900} seconds={24} color={0xffc93a} opacity={90} />
    <Sprite picture="halo" width={WIDTH} height={620} color={0xffa62e} opacity={150} />
    <TitleRibbon nodeRef={part.titleNode} width={462} y={200} titleRef={part.title} />
    <Layout name="lines" nodeRef={part.lines} type="column" width={WIDTH} height={300} y={-10} gapY={4} />
    <Sparkles width={900} height={360} count={9} />
    <node ref={part.vipTips} y={-186} active={false}>
      <Sprite picture="icon-vip" width={44} height={44} x={-150} />
      <Label {...text.gold} string="VIP专享加赠已到账" />
    </node>
    <Label {...text.body} ref={part.tips} y={-226} wrap={900} />
    <PushButton
      nodeRef={part.btnNode}
      active={false}
      text="立即开启"
      y={-290}
      click={() => pop.onBtnClick()}
    />
    <Countdown ref={part.countDownLabel} active={false} write={String} size={40} x={300} y={200} />
  </node>
));
