/*
 * Sends a draw for the selected lottery and plays the reply on a ring of cells. A single prize
 * gets a run that slows down onto its cell; several prizes get a fast run each and collect in the
 * middle. Whichever way the show ends, `present` restores the controls, updates the counts and
 * opens the award window. While a draw runs, the tabs are locked, and balance events and reloads
 * are held back, so that nothing gives the result away or replaces the cells under the light.
 */
import {
  build,
  bus,
  Digits,
  easings,
  Label,
  Layout,
  type Node,
  redraw,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { ActivityLinker, CLOSE, gx, Linker, Sound, Toast } from '#framework';
import {
  COIN,
  EVENT_COINS_CHANGE,
  EVENT_JEWELS_CHANGE,
  EVENT_PROPS_CHANGE,
  JEWEL,
  RECEIVE_WORD,
} from '#platform';
import {
  FittedPicture,
  ItemCell,
  itemAmount,
  loadContent,
  PrizeRing,
  PushButton,
  propById,
  ringPlaces,
  type TabBar,
  text,
} from '#ui';
import { PageFrame, Plate } from '../activity-page.tsx';
import type { GiftLottery, LotteryPrize } from '../endpoints.ts';
import { ChasingLights, LotteryPage, LotteryTabs, PrizeCell, placesInRow } from './lottery-page.tsx';

const SINGLE = 1;
/**
 * Sent to the server as `lotteryType`, so these two values are part of the protocol.
 */
const MULTI = 2;

const CELL = { width: 208, height: 136 };
/**
 * The border of a grid of 4 by 3 has ten places, which limits the number of prizes shown.
 */
const PLACES = ringPlaces(4, 3, 220, 144);

// The seconds before each step of the light. The slowdown is one whole lap.
const RUN_UP = [0.2, 0.15, 0.12, 0.09, 0.06];
/**
 * Ten delays for ten cells. After the full-speed run has reached the prize, this lap passes each
 * cell once and comes back to it.
 */
const SLOWDOWN = [0.04, 0.08, 0.12, 0.16, 0.2, 0.22, 0.25, 0.28, 0.32, 0.4];
const SINGLE_STEP = 0.04;
/**
 * Half the delay of a single draw, because a multi-draw runs once for every prize.
 */
const MULTI_STEP = 0.02;
/** The light takes more than this many steps at full speed. */
const LEAST_STEPS = 20;

/**
 * Undefined when the account has no word settings, so no prize counts as a word then.
 */
const isWord = ({ propId }: LotteryPrize) => gx.account.initConfig.wordTagInitConfig?.words?.includes(propId);

/** Lotteries of ten prizes, whose draws cost diamonds, coins or an item. */
export class RandomGiftNode extends LotteryPage {
  tabs!: TabBar;
  ring!: PrizeRing;
  guarantee!: Node;
  drawCount!: Label;
  controls!: Node;
  buttons!: Node;
  balance!: Label;
  awardPanel!: Node;
  /**
   * Starts empty, so the `lottery` getter is undefined and the other methods return early until
   * the reply arrives.
   */
  private lotteries: GiftLottery[] = [];
  /**
   * Keeps several words won in one visit from registering several listeners on the centre.
   */
  private isEmitGetWordEvent = false;

  private get lottery(): GiftLottery | undefined {
    return this.lotteries[this.tabs.selected];
  }

  initUI() {
    this.showHeading();
    this.tabs.mayChange = () => !this.isDrawing;
    for (const change of [EVENT_COINS_CHANGE, EVENT_JEWELS_CHANGE, EVENT_PROPS_CHANGE]) {
      // Updating the balance during a draw would reveal the prize.
      this.listen(gx.account, change, () => this.isDrawing || this.showCounts());
    }
    this.loadLotteries();
    // A draw brings its own count.
    this.reloadOnChanges(() => this.isDrawing || this.loadLotteries());
  }

  private loadLotteries() {
    const { activityId, activityType, tabs } = this;
    loadContent(
      this,
      ActivityLinker(5, { activityId, activityType, pageCount: 0, pageNum: 0 }).showLoading(true),
      ({ LotteryConfigResponses: lotteries = this.lotteries }) => {
        // The request may have been sent before the draw began. Taking its reply now would
        // exchange the cells during the run.
        if (this.isDrawing) return;
        // A reply without a list keeps the lotteries on show, through the default in the
        // parameter.
        this.lotteries = lotteries;
        tabs.setTabs(
          lotteries.map(({ lotteryName }) => lotteryName),
          tabs.selected < lotteries.length ? tabs.selected : 0,
        );
        // Draws the page anew even if the selected tab is the same, since prices and counts may
        // have changed.
        this.onBtnTab();
      },
    );
  }

  onBtnTab() {
    const { lottery, ring } = this;
    if (!lottery) return;
    const prizes = lottery.rewardConfigs.slice(0, PLACES.length);
    // Passes the current index back, so the light stays on its cell when the prizes change.
    ring.reset(ring.index);
    redraw(
      ring.node,
      prizes.map((prize, index) => {
        const { name, icon } = propById(prize.propId);
        const look = { icon, iconSize: 75, caption: `${name}x${itemAmount(prize)}`, rarity: prize.propLv };
        return <PrizeCell {...CELL} {...PLACES[index]} {...look} propId={prize.propId} />;
      }),
    );
    redraw(this.guarantee, <Guarantee lottery={lottery} />);
    // The buttons are built anew for each lottery, as prices, currency and the size of the
    // multi-draw all depend on it.
    redraw(
      this.buttons,
      ([SINGLE, MULTI] as const).map((type) => (
        <DrawButton {...{ lottery, type }} click={() => this.onBtnStart(type)} />
      )),
    );
    this.showCounts();
  }

  private showCounts() {
    if (!this.lottery) return;
    const { consumePropId, lotteriedTime } = this.lottery;
    const { jewels, coins } = gx.account;
    const { name, propNum } = propById(consumePropId);
    const currencies: Record<number, string> = {
      [JEWEL]: `我的钻石数:${jewels}`,
      [COIN]: `我的金币数:${coins}`,
    };
    this.drawCount.string = `累计抽奖:${lotteriedTime}次`;
    // Diamonds and coins have texts of their own. Any other price falls back to the name and
    // number of the item.
    this.balance.string = currencies[consumePropId] ?? `我的${name}数:${propNum}`;
  }

  onBtnStart(lotteryType: typeof SINGLE | typeof MULTI) {
    const { lottery } = this;
    // A second tap during a draw ends here, so it can't send or pay for another one.
    if (!lottery || this.isDrawing) return;
    Linker('GetLotteryDraw', { lotteryId: lottery.lotteryId, lotteryType })
      .showLoading(true)
      .finally(this.lockDraws())
      .request(({ lotteryTime, rewardIds }) => {
        // Stored at once but shown only by `present`, so the label changes together with the
        // prizes.
        lottery.lotteriedTime = lotteryTime;
        const { rewardConfigs } = lottery;
        // Ids without a cell are dropped: [3, 99] leaves the prize of id 3 alone.
        const prizes = rewardIds.flatMap((id) => rewardConfigs.find(({ rewardId }) => rewardId === id) ?? []);
        // Counts the ids and not the prizes found, so a multi-draw with a single known prize is
        // still played and presented as one.
        const isMulti = rewardIds.length > 1;
        const cells = prizes.map((prize) => rewardConfigs.indexOf(prize));
        const play = () => {
          if (!prizes.length) this.endShow();
          else if (isMulti) this.runToEach(prizes, cells);
          else this.runTo(cells[0]!);
        };
        // `present` is handed over separately from the run, so the prizes are shown even if the
        // run is cut short.
        this.startShow(play, () => this.present(prizes, isMulti));
      });
  }

  /** The step delays of a full-speed run to a cell, starting `stepsBefore` steps after the current one. */
  private fullSpeed(cell: number, seconds: number, stepsBefore = 0) {
    // From cell 2 to cell 5 it is 3 steps, less 5 for the run-up gives -2. Adding laps of ten
    // gives 8, 18 and then 28, the first number above 20. Run-up, 28 steps and the last lap make
    // 43, and 2 + 43 = 45 ends on cell 5.
    let steps = this.ring.stepsTo(cell) - stepsBefore;
    while (steps <= LEAST_STEPS) steps += this.ring.count;
    return Array<number>(steps).fill(seconds);
  }

  private runTo(cell: number) {
    // Takes as many delays as the ring has cells, so with eight cells it is still exactly one lap
    // and ends on the prize.
    const lap = SLOWDOWN.slice(-this.ring.count);
    const delays = [...RUN_UP, ...this.fullSpeed(cell, SINGLE_STEP, RUN_UP.length), ...lap];
    this.ring.step(delays, () => this.during(0.2, () => this.endShow()));
  }

  private runToEach(prizes: LotteryPrize[], cells: number[], index = 0) {
    const prize = prizes[index];
    // Calls itself with the next index after each prize and ends the show when the list is used
    // up.
    if (!prize) return this.endShow();
    // The won prizes appear where the buttons are. `present` brings the buttons back.
    this.controls.active = false;
    this.ring.step(this.fullSpeed(cells[index]!, MULTI_STEP), () => {
      // Up to seven prizes are spaced 410 / 7, about 59 apart; ten are squeezed to 41. The
      // alternating height keeps neighbours from covering each other.
      const { x } = placesInRow(prizes.length, 410 / Math.max(prizes.length, 7))[index]!;
      const cell = (
        <ItemCell item={prize} size={68} quality="legend" x={x} y={index % 2 ? -30 : 30} scale={0} />
      );
      this.awardPanel.addChild(build(cell)).run(scaleTo(0.3, 1, easings.back.out));
      Sound.playSound('sAwardTipsSingleItem');
      this.during(1, () => this.runToEach(prizes, cells, index + 1));
    });
  }

  private present(prizes: LotteryPrize[], isMulti: boolean) {
    // Leaving early gets here with the light still running, so it is stopped where it is.
    if (this.ring.isSpinning) this.ring.reset(this.ring.index);
    this.controls.active = true;
    // Empties the panel for the next draw, whose prizes would otherwise land on top of these.
    this.awardPanel.destroyChildren();
    this.showCounts();
    const word = prizes.find(isWord);
    const announce = word && this.whileValid(() => this.announceWordOnClose());
    // No prize found gives a message, and a single word gets its own card. A word won in a
    // multi-draw appears in the common list, with the same announcement attached.
    if (!prizes.length) Toast('奖励已发放到您的账号').show();
    else if (word && !isMulti) gx.PopupManager.showSpringFestivalAwardHaveShadow(word, announce);
    else gx.PopupManager.showAwardItems(prizes, announce);
  }

  /** The activity centre covers the New Year button, so the event is emitted again when the centre closes. */
  private announceWordOnClose() {
    if (this.isEmitGetWordEvent) return;
    this.isEmitGetWordEvent = true;
    // The page doesn't know how deep it sits in the window, so it climbs until the name matches.
    // If it finds none, nothing is registered.
    let centre = this.node.parent;
    while (centre && centre.name !== 'ActivityPop') centre = centre.parent;
    centre?.once(CLOSE, () => bus.emits(RECEIVE_WORD));
  }
}

function Guarantee({ lottery: { mustTime, mustRewardId, rewardConfigs } }: { lottery: GiftLottery }) {
  const prize = rewardConfigs.find(({ rewardId }) => rewardId === mustRewardId);
  // An empty node stands in when the guaranteed prize is not among the cells. Otherwise the text
  // counts the draws before it: a `mustTime` of 30 reads as 29.
  if (!prize) return <node />;
  return (
    <Layout width={560} height={44} gapX={4} alignX="left">
      <Label {...text.body} string={`累计抽${mustTime - 1}次,下次必得`} />
      <FittedPicture picture={propById(prize.propId).icon} size={56} />
      <Digits font="gold" size={28} string={`:${itemAmount(prize)}`} />
    </Layout>
  );
}

function DrawButton({ lottery, type, click }: { lottery: GiftLottery; type: number; click: () => void }) {
  const { consumePropId, consumePropNum, consumePropManyNum, lotteryNum } = lottery;
  // Chooses the price, the number of draws, the colour and the side: single on the left, multi on
  // the right.
  const isSingle = type === SINGLE;
  return (
    <PushButton
      look={isSingle ? 'green' : 'main'}
      click={click}
      width={200}
      height={88}
      x={isSingle ? -104 : 104}
    >
      <FittedPicture picture={propById(consumePropId).icon} size={45} x={-56} y={5} />
      <Digits
        font="white"
        string={`:${isSingle ? consumePropNum : consumePropManyNum}`}
        size={26}
        x={22}
        y={18}
        fit={112}
      />
      <Label {...text.count} string={`(${isSingle ? 1 : lotteryNum}次)`} size={20} x={22} y={-10} />
    </PushButton>
  );
}

/**
 * Mirroring the lower row of lights makes the chain go one way along the top and back along the
 * bottom, so it closes into a loop. The panel for won prizes comes after the controls and is
 * therefore drawn above them.
 */
export default screen(RandomGiftNode, (page, part) => (
  <PageFrame {...{ page, part }} color={0x9a45f0} title={{ fit: 230 }}>
    <LotteryTabs ref={part.tabs} change={() => page.onBtnTab()} width={480} x={110} y={243} />
    <Plate width={868} height={44} y={180}>
      <node nodeRef={part.guarantee} x={-136} />
      <Label {...text.body} ref={part.drawCount} anchorX={1} x={416} fit={260} />
    </Plate>
    <node y={-64}>
      <Sprite picture="halo" color={0xff8ae0} width={620} height={300} />
      <Plate width={428} height={136} />
      <ChasingLights
        ref={part.lights}
        places={[70, -68].flatMap((y) => placesInRow(12, 36).map(({ x }) => ({ x: x * Math.sign(y), y })))}
      />
      <PrizeRing ref={part.ring} />
      <node nodeRef={part.controls}>
        <node nodeRef={part.buttons} y={14} />
        <Label {...text.count} ref={part.balance} size={20} y={-44} fit={400} />
      </node>
      <node name="won" nodeRef={part.awardPanel} />
    </node>
  </PageFrame>
));
