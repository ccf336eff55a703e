/*
 * Lets the player pick a conversion and a count, and sends the request to the room's server. A tab
 * filters the configured conversions by type, choose selects one of them and redraws both cells,
 * and setCount derives the amounts from it. doExchange then sends the request and blocks another
 * until an answer for the player's own seat, an error or a timeout arrives. The owned figure is
 * read again from the account whenever pearls change or an own answer comes.
 */
import {
  Component,
  clamp,
  easings,
  Label,
  type Node,
  type NodeProps,
  Sprite,
  scaleTo,
  screen,
  type Timer,
} from '#engine';
import { gx, type ResultOf, Toast } from '#framework';
import { EVENT_PEARLS_CHANGE } from '#platform';
import { ErrorCodeMsg, PearlExchangeMsg } from '#src/room/messages/index.ts';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  Bubbles,
  FeatureFrame,
  FrameWell,
  PageArrow,
  PushButton,
  propById,
  Showpiece,
  Stepper,
  TabBar,
  text,
} from '#ui';
import type { Conversion } from './endpoints.ts';
import { noteGuideSeen } from './guide-seen.ts';

const FROM_WARHEADS = 1;
const FROM_PEARLS = 2;
const MAX_COUNT = 99;
const ANSWER_SECONDS = 5;

/** Converts warheads into pearls, and pearls back into warheads. */
export class PearlExchangePop extends Component {
  readonly outsideClose = false;
  exchangeNode!: Node;
  exchangeToNode!: Node;
  ownedTitle!: Label;
  owned!: Label;
  ownedIcon!: Sprite;
  amount!: Label;
  gain!: Label;
  gainIcon!: Sprite;
  /** How many times the conversion is made. */
  count = 1;
  /**
   * The conversions of the chosen tab, in configuration order; index points into this list and
   * starts over with each tab.
   */
  private entries: Conversion[] = [];
  private index = 0;
  /** Runs while a conversion is unanswered. */
  private answerTimeout?: Timer;

  override onLoad() {
    gx.WSLinkManager?.on(PearlExchangeMsg, (answer) => this.onAnswer(answer), this);
    // The handler doesn't look at which request failed, so an error from another action in the
    // room also ends the wait.
    gx.WSLinkManager?.on(ErrorCodeMsg, () => this.stopWaiting(), this);
    this.listen(gx.account, EVENT_PEARLS_CHANGE, () => this.showOwned());
    // Matches the first tab of the TabBar, and fills the labels that are still blank.
    this.onTitleClick(FROM_WARHEADS);
  }

  /** Absent when the server offers no conversion of the chosen type. */
  get entry(): Conversion | undefined {
    return this.entries[this.index];
  }

  onTitleClick(type: number) {
    const all = gx.account.initConfig?.propExchangess ?? [];
    this.entries = all.filter((entry) => entry.type === type);
    this.ownedTitle.string = type === FROM_PEARLS ? '我的珍珠' : '我的弹头';
    // Prefers the last conversion whose source the player owns. With owned numbers 0, 3, 0 the
    // result is 1; with none owned lastIndexOf gives -1, which the next line turns into 0.
    const lastOwned = this.entries
      .map(({ sourcePropId }) => propById(sourcePropId).propNum > 0)
      .lastIndexOf(true);
    this.choose(Math.max(0, lastOwned));
  }

  reshExchange(step: -1 | 1) {
    this.choose(this.index + step);
  }

  exchangeAdd(step: -1 | 1) {
    // Wraps at both ends by counting from zero: 1 with step -1 gives (0 - 1 + 99) % 99 + 1 = 99,
    // and 99 with step 1 gives 198 % 99 + 1 = 1.
    this.setCount(((this.count - 1 + step + MAX_COUNT) % MAX_COUNT) + 1);
  }

  exchangeMax() {
    const { entry } = this;
    // Owning 7 at 2 per conversion gives 3. Owning less than one conversion needs gives 0, which
    // setCount raises to 1, so doExchange still has to compare the cost with what is owned.
    if (entry) this.setCount(Math.floor(propById(entry.sourcePropId).propNum / entry.sourcePropNum));
  }

  doExchange() {
    const { entry, count } = this;
    // A running timer means a request is still unanswered, which makes the second of two quick
    // taps do nothing.
    if (!entry || this.answerTimeout) return;
    const source = propById(entry.sourcePropId);
    if (count * entry.sourcePropNum > source.propNum) return Toast(`${source.name}不足`).show();
    // Without this limit a lost answer would leave the button blocked for as long as the popup is
    // open.
    this.answerTimeout = this.after(ANSWER_SECONDS, () => this.stopWaiting());
    gx.WSLinkManager?.send(PearlExchangeMsg, { excId: entry.id, excNum: count });
  }

  private stopWaiting() {
    this.answerTimeout?.cancel();
    // Clearing the field matters as much as cancelling, because doExchange tests the field and not
    // the timer's state.
    this.answerTimeout = undefined;
  }

  private choose(index: number) {
    const { length } = this.entries;
    // Pages in a circle: with three entries, -1 becomes 2 and 3 becomes 0. An empty list gives 0
    // instead of the NaN that a remainder by zero would produce.
    this.index = length && (index + length) % length;
    const { entry } = this;
    // The getter reads the index set just above, so it must come after that line. With no entry
    // both cells hide.
    this.exchangeNode.active = this.exchangeToNode.active = entry !== undefined;
    if (!entry) return;
    fillCell(this.exchangeNode, entry.sourcePropId, entry.sourcePropNum);
    fillCell(this.exchangeToNode, entry.targetPropId, entry.targetPropNum);
    this.ownedIcon.loadPropImage(propById(entry.sourcePropId).icon, 50, 50);
    this.gainIcon.loadPropImage(propById(entry.targetPropId).icon, 50, 50);
    this.setCount(1);
    this.showOwned();
  }

  private setCount(count: number) {
    // The steppers still work on a tab without conversions; the zero defaults then make both
    // amounts 0.
    const { sourcePropNum = 0, targetPropNum = 0 } = this.entry ?? {};
    this.count = clamp(count, 1, MAX_COUNT);
    this.amount.string = String(this.count * sourcePropNum);
    this.gain.string = String(this.count * targetPropNum);
  }

  private showOwned() {
    if (this.entry) this.owned.string = String(propById(this.entry.sourcePropId).propNum);
  }

  private onAnswer({ place }: ResultOf<typeof PearlExchangeMsg>) {
    // Comes before the seat check, so another player's conversion also counts as having seen one.
    noteGuideSeen();
    // Answers for other seats arrive here too, and must not release the player's own pending
    // request.
    if (!gx.CannonManager?.getOccupied(place)?.isOwn) return;
    this.stopWaiting();
    this.showOwned();
  }
}

/**
 * Finds its parts by the names that Cell gives them, so the two must change together. Stopping the
 * old action first keeps fast paging from running two scale animations on one cell.
 */
function fillCell(cell: Node, propId: number, count: number) {
  const { icon, name } = propById(propId);
  cell.find('icon', Sprite)!.loadPropImage(icon, 104, 104);
  cell.find('name', Label)!.string = name;
  cell.find('count', Label)!.string = `x${count}`;
  cell.stopActions();
  cell.scale = 0.8;
  cell.run(scaleTo(0.25, 1, easings.back.out));
}

const Cell = ({ glow, ...rest }: NodeProps & { glow: number }) => (
  <node {...rest}>
    <Showpiece size={130} glow={glow} />
    <Sprite name="icon" y={6} />
    <Label {...offerText.line} name="name" y={80} fit={200} />
    <Label {...text.gold} name="count" size={30} y={-72} fit={200} />
  </node>
);

const line = { ...offerText.line, size: 26, x: -290 };
const figure = { ...text.gold, size: 30, fit: 240, x: 20 };

/**
 * The three arrows grow more opaque towards the target: x of -24, 0 and 24 gives opacities of 130,
 * 190 and 250.
 */
export default screen(PearlExchangePop, (pop, part) => (
  <FeatureFrame title="珍珠宝阁" width={860} height={650} y={-16} look={0x2fb8c9}>
    <Bubbles width={780} height={520} count={8} />
    <TabBar
      tabs={['弹头转化', '珍珠转化']}
      width={460}
      y={220}
      change={(index) => pop.onTitleClick(index ? FROM_PEARLS : FROM_WARHEADS)}
    />
    <node y={78}>
      <PageArrow side={-1} x={-350} click={() => pop.reshExchange(-1)} />
      <Cell nodeRef={part.exchangeNode} glow={0x9fe6ff} x={-170} />
      {[-24, 0, 24].map((x) => (
        <Sprite picture="arrow" width={28} height={36} x={x} opacity={190 + x * 2.5} />
      ))}
      <Cell nodeRef={part.exchangeToNode} glow={0xffe27a} x={170} />
      <PageArrow side={1} x={350} click={() => pop.reshExchange(1)} />
    </node>
    <FrameWell width={760} height={184} y={-112} />
    <node y={-52}>
      <Label {...line} ref={part.ownedTitle} />
      <Sprite ref={part.ownedIcon} x={-160} />
      <Label {...figure} ref={part.owned} />
    </node>
    <node y={-112}>
      <Label {...line} string="转化数量" />
      <Stepper gap={292} x={20} onStep={(step) => pop.exchangeAdd(step)}>
        <FrameWell width={260} height={56} />
      </Stepper>
      <Label {...figure} ref={part.amount} />
      <PushButton text="最大" look="gold" width={120} height={64} x={304} click={() => pop.exchangeMax()} />
    </node>
    <node y={-172}>
      <Label {...line} string="转化获得" />
      <Sprite ref={part.gainIcon} x={-160} />
      <Label {...figure} ref={part.gain} />
    </node>
    <PushButton text="转化" width={260} y={-256} click={() => pop.doExchange()} />
  </FeatureFrame>
));
