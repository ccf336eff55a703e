/*
 * Shows a new player's gift for the current one of three days and claims it once. `onLoad` sets
 * the day's texts and refreshes the gift list; after that, `showGift` draws the awards and a timer
 * starts. The button, the back key and the timer all lead to `onReceiveBtn`, which lets only the
 * first of them through. A successful claim updates the account and hands the awards over to be
 * shown, with closing as the follow-up; any other outcome closes the popup at once.
 */
import {
  Component,
  delay,
  forever,
  having,
  Label,
  Layout,
  type Node,
  redraw,
  repeat,
  Sprite,
  scaleTo,
  screen,
  stage,
} from '#engine';
import { closePopup, gx, Linker, newBuryingPoint } from '#framework';
import { COIN, type Gains, type ThreeDayGift } from '#platform';
import { isMeizuLayout } from '#src/platform/login/edition-title.tsx';
import {
  AwardCell,
  Bubbles,
  countText,
  FeatureFrame,
  FrameWell,
  Glory,
  type ItemCount,
  isInYuan,
  Panel,
  PushButton,
  propById,
  Sparkles,
  Sway,
  text,
} from '#ui';

const AUTO_CLAIM_SECONDS = 8;
/** Where the popup waits while the awards are shown. */
const OUT_OF_SIGHT = 10_000;
const ROW_WIDTH = 560;
const CELL = { size: 116, gap: 20 };

const DAYS = [
  { title: '起航礼包', bubble: '连续三天，天天有礼！' },
  { title: '扬帆礼包', bubble: '明天还有一份大礼！' },
  { title: '远航礼包', bubble: '最后一份，满载而归！' },
];

const isMoney = ({ propId }: ItemCount) => isInYuan(propId);

/** Moves phone credit and shopping cards to the middle of the row, where they catch the eye. */
export function withMoneyInMiddle(awards: ItemCount[]) {
  const others = awards.filter((award) => !isMoney(award));
  // Money goes in after this many of the other awards. Four others give floor(3 / 2) = 1, so A B C
  // D with money M and N becomes A N M B C D. Without others the floor is -1, which is raised to
  // 0.
  const middle = Math.max(0, Math.floor((others.length - 1) / 2));
  return [...others.slice(0, middle), ...awards.filter(isMoney).reverse(), ...others.slice(middle)];
}

/** A new player's gift on each of the first three days. It is claimed on a press, or by itself. */
export class SailPackagePop extends Component {
  readonly outsideClose = false;
  title!: Label;
  content!: Node;
  goonButton!: Node;
  dayLabel!: Label;
  timeBubble!: Label;
  grandPrize!: Sprite;
  /** Absent until the list of gifts has arrived. */
  private gift?: ThreeDayGift;
  /** Never reset: the popup closes after its only claim, whatever the outcome. */
  private isClaiming = false;

  override onLoad() {
    const { threeDaySign: day, threeDayConfig } = gx.account;
    // Days count from 1, so day 2 takes the second entry. A day outside 1 to 3 falls back to the
    // first entry.
    const { title, bubble } = DAYS[day - 1] ?? DAYS[0]!;
    this.title.string = title;
    this.dayLabel.string = `第${day || 1}天登录奖励`;
    this.timeBubble.string = bubble;
    if (isMeizuLayout()) this.grandPrize.picture = 'huaWei';
    this.goonButton.run(forever(delay(2), repeat(2, scaleTo(0.8, 1.15), scaleTo(0.8, 1))));
    newBuryingPoint('A_VELQUIN0001000193');
    threeDayConfig.refreshData(
      this.whileValid(() => {
        // This is the same object as in the account's list, not a copy, so the status set after a
        // claim shows there too.
        const gift = threeDayConfig.threeDayList?.[day - 1];
        if (gift) this.showGift(gift);
        // The timer starts only now, so the player has the full eight seconds to see the gift. It
        // also starts when no gift was found, so the popup doesn't stay open for good.
        this.after(AUTO_CLAIM_SECONDS, () => this.onReceiveBtn('auto'));
      }),
    );
  }

  onReceiveBtn(mode?: 'auto') {
    // The timer isn't cancelled by a press; when it fires later, it ends here. The flag is set
    // before the request, so a second press while waiting is dropped as well.
    if (this.isClaiming) return;
    this.isClaiming = true;
    Linker('GetThreeDaysGift')
      .finally((end) => end !== 'success' && this.close())
      .request((reply) => {
        gx.account.isThreeDaySign = true;
        if (this.gift) this.gift.status = 1;
        this.presentAwards(reply, mode);
      });
  }

  /** The back key claims the gift, since closing the popup would lose it. */
  onGameBack() {
    this.onReceiveBtn();
  }

  private get awards() {
    return withMoneyInMiddle(this.gift?.award ?? []);
  }

  showGift(gift: ThreeDayGift) {
    this.gift = gift;
    const { awards, content } = this;
    // Shrinks a row that is too wide, and never enlarges one. Four awards take 4 * 136 = 544 and
    // keep scale 1; five take 680 and get 560 / 680, about 0.82. With no awards the division gives
    // infinity, so the scale is 1.
    content.scale = Math.min(1, ROW_WIDTH / (awards.length * (CELL.size + CELL.gap)));
    redraw(
      content,
      awards.map((award) => <SailPackageItem award={award} />),
    );
  }

  private presentAwards(reply: Gains | undefined, mode?: 'auto') {
    const { awards } = this;
    const { scene } = stage;
    const coins = awards.find(({ propId }) => propId === COIN);
    // The coins are reported only if the gift has some, under a different key for an automatic
    // claim than for a press.
    if (coins) {
      newBuryingPoint(mode === 'auto' ? 'A_VELQUIN0114000815' : 'A_VELQUIN0114000816', {
        Receive_money: coins.propNum,
      });
    }
    const isTutorial = scene?.name === 'GuideScene';
    if (isTutorial) newBuryingPoint('A_VELQUIN0001000023');
    // The popup can't close yet, since closing is the follow-up of the award display, so it is
    // moved out of view. Outside the tutorial and the home screen it stays where it is.
    if (isTutorial || scene?.find('HomeLayer')) this.node.y = OUT_OF_SIGHT;
    const close = () => this.close();
    // A known gift is shown from the list, in the same order as on the popup. If the list never
    // brought one, the reply's own data is shown.
    if (this.gift) gx.PopupManager.showAwardItems(awards, close);
    else gx.PopupManager.showAwardTipsByData(reply, close);
  }

  private close() {
    // This can run long after the claim, when the popup may already be gone.
    if (this.isValid) closePopup(this);
  }
}

/**
 * Money awards stand out by a higher quality and carry the yuan unit after the amount.
 */
const SailPackageItem = ({ award }: { award: ItemCount }) => (
  <AwardCell
    item={award}
    caption={propById(award.propId).name}
    count={countText(award, 'plain') + (isMoney(award) ? '元' : '')}
    quality={isMoney(award) ? 'legend' : 'epic'}
    size={CELL.size}
  />
);

export default screen(SailPackagePop, (pop, part) => (
  <FeatureFrame look="sky" titleRef={part.title} closable={false} width={1060} height={560} y={-10}>
    <Bubbles width={960} height={480} />
    <node x={-310} y={-10}>
      <Glory size={480} />
      <Sprite picture="boat" width={300} height={300} x={-30} y={20} also={having(Sway, { y: 6, turn: 3 })} />
      <Sprite
        ref={part.grandPrize}
        picture="IphoneXS"
        width={170}
        height={170}
        x={110}
        y={-84}
        rotation={14}
      />
      <Sprite picture="chest-gold-open" width={190} height={190} x={-30} y={-130} />
      <Sparkles width={340} height={380} />
      <Panel picture="bubble" width={290} height={58} y={196} also={having(Sway, { y: 4, seconds: 2 })}>
        <Label {...text.gold} ref={part.timeBubble} size={24} fit={260} />
      </Panel>
    </node>
    <Label {...text.gold} ref={part.dayLabel} size={50} x={186} y={160} />
    <FrameWell width={590} height={210} x={186} y={0}>
      <Layout
        nodeRef={part.content}
        gapX={CELL.gap}
        alignX="center"
        width={ROW_WIDTH}
        height={CELL.size}
        y={16}
      />
    </FrameWell>
    <node ref={part.goonButton} x={186} y={-180}>
      <PushButton text="立即领取" width={300} height={92} click={() => pop.onReceiveBtn()} />
    </node>
  </FeatureFrame>
));
