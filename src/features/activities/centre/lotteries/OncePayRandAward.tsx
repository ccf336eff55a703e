/*
 * Turns wheels whose draws are bought with gifts. The lotteries and the gifts load independently;
 * the selected tab picks a lottery, and from it follow the matching gift, the cells and the count
 * of draws left. A start is accepted once the start button is enabled; the reply then decides the
 * cell, the ring spins to it, and the prize is presented when the show ends. The new count is
 * stored with the reply but shown only at the end, so the label doesn't run ahead of the wheel. A
 * payment discards the lotteries until fresh ones arrive.
 */
import {
  Button,
  delay,
  easings,
  forever,
  Label,
  type Node,
  redraw,
  Sprite,
  scaleTo,
  screen,
  sequence,
  world,
} from '#engine';
import { ActivityLinker, gx, Linker, Popup, rand, readList, Toast } from '#framework';
import { COIN, type MallProduct } from '#platform';
import { ask } from '#src/platform/ask.ts';
import {
  COIN_MULTIPLIER,
  colors,
  IconButton,
  itemAmount,
  keepLoading,
  keepRequesting,
  loadContent,
  notifyBadge,
  PrizeRing,
  PushButton,
  propById,
  RANDOM_PRIZE,
  type TabBar,
  type TextButton,
  text,
} from '#ui';
import { Hero, Icon, PageFrame, Plate } from '../activity-page.tsx';
import type { ChargeLottery, Granted, LotteryPrize } from '../endpoints.ts';
import { ChasingLights, IDLE_SPEED, LotteryPage, LotteryTabs, PrizeCell } from './lottery-page.tsx';

/** The code with which the calabash offers are refused to a player who has never paid. */
const NEVER_CHARGED = 101;
/**
 * Prizes beyond this number get no cell. `spinTo` ends the show at once if one of them is drawn.
 */
const CELLS = 8;
/** Seconds between steps at full speed. Each step of speeding up or slowing down changes the delay by as much. */
const STEP = 0.05;
/**
 * With this value a spin starts from 0.05 × 6 = 0.3 seconds and needs five steps to come down to
 * the full speed of 0.05.
 */
const RUN_UP_STEPS = 5;

/** Evenly spaced places on a circle, clockwise from the top. */
const placesOnCircle = (count: number, radius: number) =>
  Array.from({ length: count }, (_, index) => {
    // Sine for x and cosine for y put index 0 at the top and go clockwise. Of eight places with
    // radius 168, index 2 is at (168, 0), on the right.
    const angle = (index / count) * Math.PI * 2;
    return { x: Math.sin(angle) * radius, y: Math.cos(angle) * radius };
  });

const PLACES = placesOnCircle(CELLS, 168);

/**
 * One badge name for each lottery, shared by the tabs and the calls that switch it on and off.
 */
const tabBadge = ({ lotteryId }: ChargeLottery) => `oncePayTab${lotteryId}`;

/** The delay before each step of a spin, in seconds. It speeds up first, and slows down over the last `tail` steps. */
function spinDelays(steps: number, tail: number) {
  let seconds = STEP * (RUN_UP_STEPS + 1);
  // For 30 steps and a tail of 12, step 0 has no delay, steps 1 to 5 go from 0.25 down to 0.05,
  // steps 6 to 18 stay there, and steps 19 to 29 climb to 0.6. The run-up is tested first, so in a
  // short spin it wins over the tail and the delay can't fall below full speed.
  return Array.from({ length: steps }, (_, made) => {
    if (made === 0) return 0;
    if (made <= RUN_UP_STEPS) seconds -= STEP;
    else if (made > steps - tail) seconds += STEP;
    return seconds;
  });
}

function lookOf(prize: LotteryPrize) {
  // Returns before the lookup, because a random prize has its own picture and no amount or rarity
  // to show.
  if (prize.propId === RANDOM_PRIZE) return { icon: 'prize-random', caption: '随机奖励' };
  const isMultiplier = prize.propId === COIN_MULTIPLIER;
  const { name, icon, propLv } = propById(isMultiplier ? COIN : prize.propId);
  // A multiplier borrows the name and icon of coins. An amount of 1.5 becomes "金币X1.5倍", and 2
  // becomes "2.0倍".
  const amount = isMultiplier ? `${itemAmount(prize).toFixed(1)}倍` : itemAmount(prize);
  return { icon, caption: `${name}X${amount}`, rarity: propLv };
}

/** Wheels of eight prizes, whose draws come with the purchase of a gift. */
export class OncePayRandAward extends LotteryPage {
  tabs!: TabBar;
  ring!: PrizeRing;
  startButton!: Node;
  remaining!: Label;
  offer!: Node;
  offerDraws!: Label;
  offerCoins!: Label;
  buyButton!: TextButton;
  shopButton!: Node;
  /**
   * Undefined until the first reply and again after a payment, which is different from an empty
   * list: `startRandAward` loads again only when it is undefined.
   */
  private lotteries?: ChargeLottery[];
  private gifts?: MallProduct[];
  /**
   * Goes from disabled through arming to enabled in `judeCouldRandCount`. Draws start only when
   * enabled, so a tap during the pop-in does nothing.
   */
  private startState: 'disabled' | 'arming' | 'enabled' = 'disabled';

  private get lottery(): ChargeLottery | undefined {
    return this.lotteries?.[this.tabs.selected];
  }

  /** The gift whose purchase gives draws in the selected lottery. */
  private get gift() {
    // Both ends of the price range are included. If several gifts fit, the last one in the
    // server's order is taken.
    const { lottery } = this;
    return (
      lottery &&
      this.gifts?.filter(({ price }) => price >= lottery.minMoney && price <= lottery.maxMoney).at(-1)
    );
  }

  override onLoad() {
    const pulse = sequence(scaleTo(0.8, 1.2), scaleTo(0.8, 1));
    this.shopButton.run(forever(delay(2), pulse, pulse));
    // Refuses a change of tab during a draw and tells the player why.
    this.tabs.mayChange = () => this.checkIdle();
    // Needs a label named 'caption' in each cell, which must be there when the light reaches it.
    this.ring.onLight = (cell, isLit) => {
      cell.find('caption', Label)!.color = isLit ? colors.gold : colors.white;
    };
  }

  initUI() {
    this.showHeading();
    this.loadLotteries();
    this.loadGifts();
    // A payment and a draw bring the new counts themselves.
    this.reloadOnChanges(() => {
      if (!this.isDrawing && !gx.account.isOpenPayCalled) this.loadLotteries();
    });
  }

  /**
   * A getter, so that each load and each payment builds a request of its own.
   */
  private get link() {
    return ActivityLinker(12, { activityId: this.activityId }).showLoading(true);
  }

  private loadLotteries() {
    loadContent(this, this.link, (info) => this.showLotteries(info.LotteryConfigResponses));
  }

  private showLotteries(lotteries: ChargeLottery[] = []) {
    // A late reply would end the spin, and a draw brings its own count.
    if (this.lotteries && this.isDrawing) return;
    // Sorts a copy by id, so the tabs keep their order whatever the order of the reply.
    this.lotteries = [...lotteries].sort((a, b) => a.lotteryId - b.lotteryId);
    this.buildTabs();
  }

  /** The lotteries show also without the gifts, since draws may be left. */
  private loadGifts() {
    const load = (done: () => void, failed: () => void, showsMessage: boolean) => {
      const take = (reply: MallProduct[]) => {
        this.gifts = readList(reply);
        // A reply that `readList` can't turn into a list counts as a failure, just like a failed
        // request.
        (this.gifts ? done : failed)();
      };
      ask(Linker('GetOncePayDrawGift').showMessage(showsMessage).for(this), take, failed);
    };
    keepLoading(this, load, () => this.showGift());
  }

  private buildTabs() {
    const { lotteries, tabs } = this;
    if (!lotteries) return;
    // Ends a running show before its cells are replaced.
    this.endShow();
    // Lights the badge of each wheel with draws left, including the selected one, which
    // `showLottery` clears half a second later.
    for (const lottery of lotteries) if (lottery.restTicket > 0) notifyBadge(tabBadge(lottery), true);
    tabs.badges = lotteries.map((lottery) => [tabBadge(lottery)]);
    // Keeps the selected tab if it still exists. Otherwise the first one is selected, so the
    // `lottery` getter stays within the list.
    tabs.setTabs(
      lotteries.map(({ lotteryName }) => lotteryName),
      tabs.selected < lotteries.length ? tabs.selected : 0,
    );
    this.showLottery(0.5);
  }

  showLottery(badgeDelay = 0) {
    const { lottery, ring } = this;
    if (!lottery) return;
    // Uses the lottery selected now, so changing the tab during the delay still clears the right
    // badge.
    this.after(badgeDelay, () => notifyBadge(tabBadge(lottery), false));
    this.showGift();
    // Passes the current index back, so that the light keeps its place while the cells below are
    // exchanged.
    ring.reset(ring.index);
    redraw(
      ring.node,
      lottery.rewardConfigs
        .slice(0, CELLS)
        .map((prize, index) => (
          <PrizeCell
            {...PLACES[index]}
            {...lookOf(prize)}
            propId={prize.propId}
            width={114}
            height={112}
            iconSize={58}
          />
        )),
    );
    this.judeCouldRandCount();
  }

  private showGift() {
    const { lottery, gift } = this;
    // Both loads lead here. Whichever reply comes second fills in the offer, and the first one
    // returns at this line.
    if (!lottery || !this.gifts) return;
    this.offer.active = gift !== undefined;
    this.offerDraws.string = `赠送${lottery.addNum}次抽奖`;
    this.offerCoins.string = `立得${gift?.awardsList?.[0]?.awardsNum ?? 0}金币`;
    this.buyButton.text = gift ? `￥${gift.price}` : '暂未开放';
    this.buyButton.disabled = !gift;
  }

  /** Shows the draws left, and enables the start button when there are some. */
  judeCouldRandCount() {
    const { startButton, lights } = this;
    const left = this.lottery?.restTicket ?? 0;
    this.remaining.string = `剩余次数:${left}`;
    if (left < 1) {
      this.startState = 'disabled';
      startButton.stopActions();
      // Stopping the pulse can leave the button at a size between 1 and 1.07, so the scale is set
      // back.
      startButton.scale = 1;
      lights.speed = IDLE_SPEED;
    } else if (this.startState === 'disabled') {
      // Set before the animation starts, so further calls meanwhile don't restart it.
      this.startState = 'arming';
      lights.speed = 1;
      startButton.run(sequence(scaleTo(0.15, 1.25), scaleTo(0.25, 1, easings.back.out)), (isFinished) => {
        // The action also reports when it was cut short. Enabling the button then would undo the
        // disabled state that stopped it.
        if (!isFinished) return;
        this.startState = 'enabled';
        lights.speed = IDLE_SPEED;
        startButton.run(forever(scaleTo(0.6, 1.07), scaleTo(0.6, 1)));
      });
    }
  }

  /** Returns false and shows a toast while a draw is running. */
  private checkIdle() {
    if (this.isDrawing) Toast('正在进行抽奖，请稍后...').show();
    return !this.isDrawing;
  }

  startRandAward() {
    const { lottery } = this;
    // If the lotteries are missing, a press asks for them again. The next line then returns, since
    // there is no lottery to draw from.
    if (!this.lotteries) this.loadLotteries();
    if (!lottery || !this.checkIdle()) return;
    if (lottery.restTicket < 1) return Toast('抽奖次数不足').show();
    if (this.startState !== 'enabled') return;
    Linker('GetActivityOncePayLotteryDraw', { lotteryId: lottery.lotteryId })
      .finally(this.lockDraws())
      .request((reply) => {
        // Only stored for now. `present` shows it after the spin through `judeCouldRandCount`.
        lottery.restTicket = reply.restTicket;
        // An unknown id gives -1. `spinTo` then ends at once, and `present` gets no prize and
        // relies on the reply.
        const cell = lottery.rewardConfigs.findIndex(({ rewardId }) => rewardId === reply.rewardId);
        this.startShow(
          () => this.spinTo(cell),
          () => this.present(lottery.rewardConfigs[cell], reply),
        );
      });
  }

  private spinTo(cell: number) {
    const { ring } = this;
    if (cell < 0 || cell >= ring.count) return this.endShow();
    // From cell 6 to cell 2 with four laps of eight it takes 32 + 2 - 6 = 28 steps, and 6 + 28 =
    // 34 is cell 2 again. Three laps or more keep the number positive even when the target lies
    // behind the light.
    const steps = rand(3, 8) * ring.count + cell - ring.index;
    // The random tail of 10 to 16 steps varies how long the wheel takes to slow down. The light
    // then rests on the prize for half a second.
    ring.step(spinDelays(steps, Math.floor(10 + 7 * world.random())), () =>
      this.during(0.5, () => this.endShow()),
    );
  }

  private present(prize: LotteryPrize | undefined, granted: Granted) {
    // The show can end before the wheel has stopped, so the ring is halted where it is.
    if (this.ring.isSpinning) this.ring.reset(this.ring.index);
    this.judeCouldRandCount();
    // The actual awards of a multiplier or a random prize are only in the reply.
    if (prize && prize.propId !== RANDOM_PRIZE && prize.propId !== COIN_MULTIPLIER) {
      gx.PopupManager.showAwardItems([prize]);
    } else if (granted.props?.length || granted.propertyChange?.propertys?.length) {
      gx.PopupManager.showAwardTipsByData(granted);
    } else {
      // Neither the wheel nor the reply says what was won, so the player at least learns that it
      // has been granted.
      Toast('奖励已发放到您的账号').show();
    }
  }

  toPay() {
    const { gift } = this;
    const account = gx.account;
    // Without a gift the tap is ignored, and a running draw gives a toast. Only after that is the
    // account asked whether it may buy.
    if (!gift || !this.checkIdle() || !account.onIsCanBuy(gift)) return;
    account.openPay(
      gift,
      this.whileValid(() => {
        // How many draws are left now is unknown until the lotteries have arrived.
        this.lotteries = undefined;
        this.remaining.string = '';
        // Repeats the request until the lotteries arrive. Until then the `lottery` getter is
        // undefined, so no draw can start on an old count.
        keepRequesting(this, this.link, (info) => this.showLotteries(info!.LotteryConfigResponses));
        this.loadGifts();
      }),
    );
  }

  ShopPop() {
    // Runs without messages, since nobody asked for these offers. An empty list shows nothing, and
    // of the errors only `NEVER_CHARGED` opens a window.
    const offerMore = () =>
      Linker('GetCalabash')
        .showMessage(false)
        .for(this)
        .request(
          (offers) => offers?.length && Popup('CalabashPop').show((pop) => pop.initData(offers)),
          (_, code) => code === NEVER_CHARGED && Popup('FirstChargePop').show(),
        );
    Popup('ShopPop').show(undefined, offerMore);
  }
}

/**
 * The refs fill the fields that the class declares without a value. The offer starts hidden and
 * its button disabled, and `showGift` changes that once both lists are there.
 */
export default screen(OncePayRandAward, (page, part) => (
  <PageFrame {...{ page, part }} color={0xf0384f} title={{ x: 116, fit: 240 }}>
    <Sprite picture="activity-wheel" width={560} height={560} x={-174}>
      <ChasingLights ref={part.lights} places={placesOnCircle(24, 256)} />
      <PrizeRing ref={part.ring} />
      <Button name="start" width={150} height={150} click={() => page.startRandAward()}>
        <Sprite nodeRef={part.startButton} picture="wheel-button" width={136} height={136}>
          <Label {...text.title} string="开始" outline={{ color: 0x8d0f2f, width: 7 }} y={2} />
        </Sprite>
      </Button>
    </Sprite>
    <node x={278}>
      <LotteryTabs ref={part.tabs} change={() => page.showLottery()} width={342} y={166} />
      <Plate width={332} height={316} y={-34}>
        <Hero size={190} y={72}>
          <Icon picture="chest-gold-open" size={140} />
        </Hero>
        <node nodeRef={part.offer} active={false}>
          <Label {...text.gold} ref={part.offerCoins} size={28} y={-14} fit={300} />
          <Label {...text.body} ref={part.offerDraws} y={-50} fit={300} />
        </node>
        <PushButton
          name="buy"
          ref={part.buyButton}
          look="green"
          disabled
          click={() => page.toPay()}
          width={230}
          y={-110}
        />
      </Plate>
      <Plate width={226} height={56} x={-53} y={-236}>
        <Label {...text.gold} ref={part.remaining} fit={200} />
      </Plate>
      <node nodeRef={part.shopButton} x={116} y={-230}>
        <IconButton
          name="GoShop"
          icon="icon-shop"
          caption="商城"
          round
          click={() => page.ShopPop()}
          width={70}
          height={70}
        />
      </node>
    </node>
  </PageFrame>
));
