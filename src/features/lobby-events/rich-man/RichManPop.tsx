/*
 * Shows the rich-man event and leads to its parts. Its data is loaded on opening and again
 * whenever the account refreshes, and `showInfo` spreads one reply over the labels, the claim
 * button and the level cards. Recharge progress also arrives over the bus and changes only the
 * coins and the bar. The cards read the balance from the fields here when a game starts, so each
 * new balance has to pass through `showCoins`. The other buttons open further popups, some with
 * data from the last reply.
 */
import {
  build,
  bus,
  type Children,
  Component,
  Label,
  Layout,
  type Node,
  type ProgressBar,
  Sprite,
  screen,
} from '#engine';
import {
  ActivityLinker,
  closePopup,
  dateOf,
  gx,
  isInRoom,
  Linker,
  newBuryingPoint,
  Popup,
  serverClock,
  Toast,
} from '#framework';
import { ACTIVITY, EVENT_REFRESH_ACCOUNT } from '#platform';
import {
  ClaimView,
  countText,
  FeatureFrame,
  FrameWell,
  formatAmount,
  HelpButton,
  ItemIcon,
  loadContent,
  Meter,
  NewsLine,
  notifyBadge,
  PushButton,
  parseAwards,
  rankText,
  text,
} from '#ui';
import { CHARGE_PROGRESS_CHANGE } from '../recharge-drops/events.ts';
import type { RichManInfo } from './endpoints.ts';
import { Purse } from './looks.tsx';
import LevelCard from './RichManGameItem.tsx';

/**
 * Compared with the server's message as well as shown to the player, so a change of wording would
 * stop `getData` from recognising a closed event.
 */
const CLOSED = '活动已关闭';
const CLAIM_COLORS = { ready: 0xc75e01, claimed: 0x666666 };

const dayText = (time: string | number) => dateOf(time).format('yyyy.MM.dd');

/** The rich-man event: its three levels, the player's standing, and the ways to earn its coins. */
export class RichManPop extends Component {
  readonly outsideClose = false;
  declare closeResult: 'hide';
  period!: Label;
  coinsLabel!: Label;
  scoreLabel!: Label;
  rankLabel!: Label;
  rankPrize!: Node;
  noPrize!: Node;
  cards!: Node;
  claimButton!: ClaimView;
  rechargeLine!: Label;
  fishingLine!: Label;
  progressBar!: ProgressBar;
  progressLabel!: Label;
  /**
   * Read by the level cards, which pass both numbers on to the board.
   */
  userCoin = 0;
  userScore = 0;
  private info?: RichManInfo;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0114000142');
    // Carries the new progress and balance itself, so nothing has to be loaded. Progress that
    // comes before the first reply is not drawn, for want of the step to measure it by.
    this.listen(bus, CHARGE_PROGRESS_CHANGE, ({ detail }) => {
      this.showProgress(detail.curProgress);
      this.showCoins(detail.userCoin);
      notifyBadge('RICHMAN', detail.userCoin);
    });
    this.getData();
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.getData());
  }

  getData() {
    const account = gx.account;
    loadContent(
      this,
      ActivityLinker(ACTIVITY.richMan, {
        activityId: account.richManActivityId,
        activityType: ACTIVITY.richMan,
      }),
      (info) => this.showInfo(info),
      (message) => {
        // Other failures leave the popup open; only a closed event takes it away.
        if (message !== CLOSED) return;
        // The next status refresh sets it again if the event is still running.
        account.richManActivityId = 0;
        closePopup(this, 'hide');
      },
    );
  }

  private showInfo(info: RichManInfo) {
    // Stored first, because `showProgress` below takes the recharge step from it.
    this.info = info;
    // Sorted in place, so the order holds for the cards and for the scores that `onRuleClick`
    // passes on.
    info.richGame.sort((a, b) => a.seq - b.seq);
    // An event past its end is still shown in full; the player is only told.
    if (serverClock.now >= dateOf(info.endTime).getTime()) Toast(CLOSED).show();
    this.period.string = `活动时间:${dayText(info.startTime)} - ${dayText(info.endTime)}`;
    this.showCoins(info.userCoin);
    notifyBadge('RICHMAN', info.userCoin);
    this.userScore = info.selfScore;
    this.scoreLabel.string = `:${info.selfScore}`;
    this.showRank(info);
    // Only status 0 lets the player claim.
    this.claimButton.state = info.drawStatus === 0 ? 'ready' : 'claimed';
    this.rechargeLine.string = `(每累充${info.dropRichCoinRecharge}元得1个)`;
    this.fishingLine.string = `(每消耗${formatAmount(info.dropRichCoinHitFish, 'wWhole')}金币得1个)`;
    this.showProgress(info.userRechargeProgress);
    // New cards each time, since a card's `init` adds an icon and an animation and would double
    // them on a second call.
    this.cards.destroyChildren();
    for (const level of info.richGame) this.cards.addChildByClone(LevelCard).init(level, this);
  }

  private showCoins(coins: number) {
    this.userCoin = coins;
    this.coinsLabel.string = `:${coins}`;
  }

  /**
   * Also runs on every reload, so the old prize is removed before the new one is built. Without a
   * readable prize the "暂无奖励" text stands in its place.
   */
  private showRank({ selfRank, userAward }: RichManInfo) {
    const [prize] = parseAwards(userAward);
    this.rankLabel.string = `排名：${rankText(selfRank)}`;
    this.noPrize.active = !prize;
    this.rankPrize.destroyChildren();
    if (!prize) return;
    this.rankPrize.addChild(
      build(
        <ItemIcon propId={prize.propId} size={30}>
          <Label {...text.gold} string={countText(prize, 'plain')} size={22} anchorX={0} x={18} fit={110} />
        </ItemIcon>,
      ),
    );
  }

  private showProgress(paid: number) {
    const step = this.info?.dropRichCoinRecharge;
    // A missing step, or one of 0, leaves the bar as it is and avoids a division by zero.
    if (!step) return;
    // Paying 30 towards a step of 50 fills the bar to 0.6 and reads "30/50".
    this.progressBar.progress = paid / step;
    this.progressLabel.string = `${paid}/${step}`;
  }

  onFreeDrawClick() {
    newBuryingPoint('A_VELQUIN0114000147');
    // A refresh of the account may show the new balance before the response comes.
    const { userCoin: before } = this;
    // The button's own lock is held during the request, so a double press claims once.
    Linker('DrawRichFreeCoin', { activityId: gx.account.richManActivityId })
      .holding(this.claimButton.lock)
      .request(({ userCoin }) => {
        // The reply holds the new balance, not the gain: from 12 to 13 coins shows 1. The award
        // and the badge come before the validity check, because they matter even if the popup has
        // been closed meanwhile.
        gx.PopupManager.showAwardTips([{ propImg: 'rich_man_coin', propNumAdd: userCoin - before }]);
        notifyBadge('RICHMAN', userCoin);
        if (!this.isValid) return;
        this.claimButton.state = 'claimed';
        this.showCoins(userCoin);
      });
  }

  onChargeClick() {
    newBuryingPoint('A_VELQUIN0114000148');
    Popup('ShopPop').show();
  }

  onGoFishClick() {
    newBuryingPoint('A_VELQUIN0114000149');
    // In a room, closing the popup is enough to go on fishing; from elsewhere the default room is
    // entered.
    if (isInRoom()) closePopup(this);
    else gx.SceneManager.enterGameRoom(gx.account.roomConfig.defaultRoomId);
  }

  onRuleClick() {
    newBuryingPoint('A_VELQUIN0114000145');
    const { info } = this;
    // Without data there are no rules to fill in, so the press tries to load it again.
    if (!info) return this.getData();
    // `scoreData` lists one score per level, in the order of the cards.
    Popup('RichManRulePop').show((pop) =>
      pop.init({ ...info, scoreData: info.richGame.map(({ score }) => score) }),
    );
  }

  onRankClick() {
    newBuryingPoint('A_VELQUIN0114000146');
    Popup('RichManRankPop').show();
  }

  onAwardPreviewClick() {
    newBuryingPoint('A_VELQUIN0114000144');
    const { info } = this;
    if (!info) return this.getData();
    Popup('RichManPreviewPop').show((pop) => pop.init(info.awardPreview));
  }

  onCloseClick() {
    newBuryingPoint('A_VELQUIN0114000150');
    closePopup(this);
  }
}

/** This event's claim button has its own text colours. */
class FreeClaimView extends ClaimView {
  override texts = { locked: '领取', claimed: '领取' };
  protected override readyLook = 'plain' as const;

  /**
   * The base class draws first, so that its colours don't replace the ones set here.
   */
  protected override draw() {
    super.draw();
    const label = this.node.find('face/text', Label);
    if (!label) return;
    // Everything but 'ready' is grey, a locked button included.
    label.color = this.state === 'ready' ? CLAIM_COLORS.ready : CLAIM_COLORS.claimed;
    label.outline = { color: 0xffffff, width: 5 };
  }
}

/** One of the three ways to earn coins. */
const Way = ({ title, x, children }: { title: string; x: number; children?: Children }) => (
  <FrameWell width={360} height={136} x={x} y={-228}>
    <Label {...text.gold} string={title} size={24} anchorX={0} x={-162} y={38} />
    {children}
  </FrameWell>
);

/**
 * Shared by the three ways, so that their buttons line up.
 */
const wayButton = { width: 128, height: 66, x: 104, y: -22 };
/**
 * The text may reach from -162 to 34, just short of the button, whose left edge is at 40.
 */
const wayLine = { ...text.body, size: 18, anchorX: 0, x: -162, fit: 196 };
const bar = { width: 190, height: 28 };

/**
 * Three cards of 244 with two gaps of 16 take 764 of the row's 780 units; a wider card or a fourth
 * level wouldn't fit.
 */
export default screen(RichManPop, (pop, part) => (
  <FeatureFrame
    look="royal"
    title="欢乐大富翁"
    width={1180}
    height={664}
    y={-14}
    onClose={() => pop.onCloseClick()}
  >
    <Purse picture="rich_man_coin" caption="活动币" ref={part.coinsLabel} x={-430} y={246} />
    <Purse picture="star" caption="积分" ref={part.scoreLabel} x={-194} y={246} />
    <Label {...text.body} ref={part.period} size={21} anchorX={1} x={430} y={248} />
    <HelpButton name="rules" click={() => pop.onRuleClick()} x={480} y={254} />
    <Layout nodeRef={part.cards} width={780} height={310} gapX={16} alignX="center" x={-166} y={56} />
    <FrameWell width={310} height={310} x={395} y={56}>
      <Sprite picture="icon-rank" width={84} height={84} x={-100} y={82} />
      <Label {...text.heading} ref={part.rankLabel} anchorX={0} x={-48} y={104} fit={186} />
      <Label {...text.body} string="奖励：" size={20} anchorX={0} x={-48} y={60} />
      <Label {...text.hint} nodeRef={part.noPrize} string="暂无奖励" anchorX={0} x={12} y={60} />
      <node nodeRef={part.rankPrize} x={22} y={60} />
      <PushButton
        look="plain"
        text="积分排行"
        click={() => pop.onRankClick()}
        width={250}
        height={72}
        y={-20}
      />
      <PushButton
        look="plain"
        text="奖励预览"
        click={() => pop.onAwardPreviewClick()}
        width={250}
        height={72}
        y={-102}
      />
    </FrameWell>
    <NewsLine link={() => Linker('GetRichManHorseLampMsg')} width={1100} height={42} y={-130} />
    <Way title="1.免费领取一次" x={-370}>
      <Sprite picture="icon-gift" width={68} height={68} x={-110} y={-20} />
      <Sprite picture="rich_man_coin" width={56} height={56} x={-40} y={-22} />
      <FreeClaimView {...wayButton} ref={part.claimButton} onClaim={() => pop.onFreeDrawClick()} />
    </Way>
    <Way title="2.累充赠送" x={0}>
      <Label {...wayLine} ref={part.rechargeLine} y={2} />
      <Meter ref={part.progressBar} progress={0} look="gold" {...bar} x={-68} y={-34}>
        <Label {...text.count} ref={part.progressLabel} size={18} />
      </Meter>
      <PushButton {...wayButton} look="green" text="去充值" click={() => pop.onChargeClick()} />
    </Way>
    <Way title="3.捕鱼获取" x={370}>
      <Label {...wayLine} ref={part.fishingLine} y={-18} />
      <PushButton {...wayButton} look="green" text="去捕鱼" click={() => pop.onGoFishClick()} />
    </Way>
  </FeatureFrame>
));
