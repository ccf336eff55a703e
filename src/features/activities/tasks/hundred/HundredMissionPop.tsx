/*
 * Fills three tabs from three separate replies. `loadInfo` supplies the missions and the side
 * panel; its first reply also supplies the pictures and starts `loadPack`, which needs that
 * reply's `productCode`. The prizes wait until the exchange tab is shown. Claims, payments and
 * account refreshes lead back to `loadInfo`, so rows are rebuilt from the server's figures instead
 * of being patched, while an exchange redraws the slots from its own reply. `info`, `pack`,
 * `isBought` and `hasPrizes` record what has arrived, and so decide what a change of tab requests
 * again.
 */
import { Label, Layout, type Node, RichText, redraw, Sprite, screen } from '#engine';
import { BaseLinker, gx, Linker, Popup, RequestLock, SdkLinker, Toast } from '#framework';
import { EVENT_REFRESH_ACCOUNT, type MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import {
  AwardRow,
  inTenths,
  itemAmount,
  loadContent,
  PagedList,
  type PagedListView,
  Panel,
  PopupFrame,
  PushButton,
  propById,
  propIds,
  Showpiece,
  Sparkles,
  TabBar,
  type TextButton,
  text,
} from '#ui';
import type { BountyInfo, BountyPrize, BountyTask } from '../endpoints.ts';
import { Glow, onRed } from '../looks.tsx';
import { updateBadge } from './badge.ts';
import { MISSION_ROW, type Mission, MissionRow, missionsOf, shortAmount } from './mission-row.tsx';
import { PrizeSlot } from './prize-slot.tsx';
import { Title, type TitlePicture } from './title-picture.tsx';

/**
 * These numbers must match the order of the captions in the tab bar and of the children of
 * `views`, because `showTab` compares them with a child's index.
 */
const TABS = { missions: 0, pack: 1, exchange: 2 };
const PRIZE_SLOTS = 2;

/** A timed offer: turnover completes tasks, a pack unlocks their awards, and those are exchanged for one of two prizes. */
export class HundredMissionPop extends OfferPop {
  tabs!: TabBar;
  views!: Node;
  panelTitle!: TitlePicture;
  turnover!: Label;
  vouchers!: Label;
  missions!: PagedListView<Mission>;
  packTitle!: TitlePicture;
  packSubtitle!: TitlePicture;
  packPicture!: Sprite;
  packText!: RichText;
  packAwards!: AwardRow;
  buyButton!: TextButton;
  slots!: Layout;
  /**
   * The latest reply. Its absence marks the next one as the first, and makes a change of tab
   * request it again.
   */
  private info?: BountyInfo;
  /** Absent until the mall has answered. */
  private pack?: MallProduct;
  /**
   * Goes from false to true only, either by the mall's `buyFlag` or by a payment made here.
   */
  private isBought = false;
  /**
   * Stays false after an empty reply, so that the next visit to the exchange tab asks again.
   */
  private hasPrizes = false;
  /**
   * Shared by the rows of all missions, so the lock covers claims as a whole and not one task.
   */
  private readonly claiming = new RequestLock();
  private readonly exchanging = new RequestLock();

  override start() {
    this.loadInfo();
    // A refreshed account may bring new turnover or vouchers. The pictures and the pack are not
    // loaded again, as `info` is already set by then.
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.loadInfo());
  }

  override onDestroy() {
    // Asks for a fresh heartbeat on closing, so that the badge reflects what was claimed here
    // without waiting for the next regular beat.
    BaseLinker('HttpHeartBeat').request(updateBadge, 'ignore');
  }

  /** Shows a tab, and requests any of its data that hasn't loaded yet. */
  showTab(tab: number) {
    for (const [index, view] of this.views.children.entries()) view.active = index === tab;
    // A missing `info` is requested alone, even on the pack tab, because its first reply goes on
    // to load the pack.
    if (!this.info) this.loadInfo();
    else if (tab === TABS.pack && !this.pack) this.loadPack();
    // Stands apart from the chain above, since the prizes don't depend on `info`.
    if (tab === TABS.exchange && !this.hasPrizes) this.loadPrizes();
  }

  // Missions

  private loadInfo() {
    loadContent(this.missions, Linker('GetBountyInfo').showLoading(true), (info) => {
      // Must be read before `info` is assigned, or no reply would count as the first.
      const isFirst = !this.info;
      this.info = info;
      this.turnover.string = shortAmount(info.flow);
      this.showVouchers(info.fee);
      this.missions.show(missionsOf(info));
      if (!isFirst) return;
      this.showPresentation(info);
      this.loadPack();
    });
  }

  private showVouchers(propNum: number) {
    this.vouchers.string = String(itemAmount({ propId: propIds.phoneVoucher, propNum }));
  }

  /** If the mall has not said whether the pack is bought, the game server decides. */
  claim({ id, bountyTaskAward }: BountyTask) {
    // An unbought pack sends the player to its tab instead of claiming.
    if (this.pack && !this.isBought) {
      this.tabs.selected = TABS.pack;
      return;
    }
    Linker('DrawBountyAward', { bountyTaskId: id })
      .holding(this.claiming)
      .showLoading(true)
      .request(() => {
        // The reload moves the claimed row to its new place. The awards below are shown even if
        // the popup has been closed meanwhile, because they have been paid.
        if (this.isValid) this.loadInfo();
        gx.PopupManager.showAwardItems(bountyTaskAward);
      });
  }

  // The unlock pack

  private showPresentation({ panelTitle, title, content, gift, awardFee }: BountyInfo) {
    // A title without a picture keeps the words that the layout gave it.
    this.panelTitle.show(panelTitle);
    this.packTitle.show(title);
    this.packSubtitle.show(content);
    if (gift) this.packPicture.loadPropImage(gift, PACK_SIZE, PACK_SIZE);
    this.packText.string = `<b>购买解锁任务权限，完成额外领取<color=#fff666>${Number(awardFee)}元话费</></>`;
  }

  private loadPack() {
    loadContent(this.packAwards, SdkLinker('InversionGift').showLoading(true), ({ list = [] }) => {
      // Prefers the product that the mission names and falls back on the first one. With an empty
      // list `pack` stays undefined, `showPack` returns early, and the next visit to the pack tab
      // requests it again.
      const pack = list.find(({ productCode }) => productCode === this.info?.productCode) ?? list[0];
      // The first award is always phone credit, whatever type the mall gives it.
      const [credit, ...others] = pack?.awardsList ?? [];
      // Copies the product, so that the mall's object keeps its own awards. A pack without awards
      // gets an undefined `awardsList`, which `showPack` treats as empty.
      this.pack = pack && { ...pack, awardsList: credit && [inTenths(credit), ...others] };
      // A `buyFlag` of 0 means bought. `||=` keeps a payment already noted by `buyPack` from being
      // undone by a mall reply that still says otherwise.
      this.isBought ||= this.pack?.buyFlag === 0;
      this.showPack();
    });
  }

  private showPack() {
    const { pack, isBought, buyButton } = this;
    if (!pack) return;
    // Skips the first award: it is the phone credit, which the text above the cells announces.
    this.packAwards.awards = pack.awardsList?.slice(1) ?? [];
    // The button is laid out inactive, and appears only now that there is a product with a price
    // to show on it.
    buyButton.node.active = true;
    buyButton.disabled = isBought;
    buyButton.text = isBought ? '已购买' : `￥${pack.price} 解锁`;
  }

  buyPack() {
    if (!this.pack) return;
    const onPaid = () => {
      // Set before `showPack`, which reads it to turn the button into its bought state. From here
      // on `claim` sends its request instead of switching tabs.
      this.isBought = true;
      this.showPack();
      this.loadInfo();
    };
    // Payment may outlast the popup, and `onPaid` touches its nodes, so the callback is bound to
    // the popup's validity.
    gx.account.openPay(this.pack, this.whileValid(onPaid));
  }

  // The exchange

  private loadPrizes() {
    loadContent(this.slots, Linker('GetBountyExchangeConfig').showLoading(true), ({ config }) =>
      this.showPrizes(config),
    );
  }

  /**
   * Runs for the first load and again after an exchange, whose reply carries the new stock.
   * Without a `config` the slots are emptied.
   */
  private showPrizes(prizes: BountyPrize[] = []) {
    // Sorts a copy, because `sort` would reorder the reply's own array. Prizes with `seq` 3, 1 and
    // 2 leave 1 and 2 on show.
    const shown = [...prizes].sort((a, b) => a.seq - b.seq).slice(0, PRIZE_SLOTS);
    this.hasPrizes = shown.length > 0;
    redraw(
      this.slots.node,
      shown.map((prize) => <PrizeSlot prize={prize} onChoose={() => this.choose(prize)} />),
    );
  }

  /**
   * The first step of an exchange, followed by the confirmation, the phone form and the request.
   * Nothing is sent before the form delivers a number.
   */
  private choose(prize: BountyPrize) {
    if (this.exchanging.isHeld) return;
    if (gx.account.isVisitor) Toast('您是游客状态，需要先绑定账号才能兑奖哦').show();
    else if (vouchersFor(prize) < prize.sourcePropNum) Toast('话费券不足').show();
    else
      Popup('ToastDialogPop').show((dialog) =>
        dialog
          .setContent('只能选择1个奖品进行兑换，是否继续兑换？')
          .setCancelBtnTxt('我再想想')
          .setEnsureBtnTxt('继续兑换')
          .onEnsure(() => this.askForPhone(prize)),
      );
  }

  private askForPhone(prize: BountyPrize) {
    Popup('ChangeUserAddr').show((form) =>
      form.onUpdateUserInfo(({ phone }) => this.exchange(prize, phone)).init(true),
    );
  }

  private exchange(prize: BountyPrize, phone: string) {
    Linker('DrawBountyExchange', { id: prize.id, phone })
      .holding(this.exchanging)
      .request(({ mark, msg, config }) => {
        // A refusal arrives as an ordinary reply, so `mark` has to be checked before anything is
        // redrawn or announced.
        if (mark !== 1) {
          Toast(msg).show();
          return;
        }
        // Only the redrawing needs a living popup; the prize is announced either way.
        if (this.isValid) {
          this.showPrizes(config);
          this.showVouchers(vouchersFor(prize));
        }
        gx.PopupManager.showAwardTips([{ propId: prize.targetPropId, propNumAdd: 1 }]);
      });
  }
}

/**
 * Reads the item's current count at each call, so `exchange` shows the count as it stands after
 * the reply.
 */
const vouchersFor = ({ sourcePropId }: BountyPrize) => propById(sourcePropId).propNum;

/**
 * The methods above may use this constant although it is declared below them, because they run
 * only after the module has been evaluated.
 */
const PACK_SIZE = 230;
const VIEW = { width: 764, height: 474 };

export default screen(HundredMissionPop, (pop, part) => (
  <PopupFrame title="百元任务" width={1120} height={640}>
    <Panel picture="task-plate-red" width={276} height={548} x={-386} y={-12}>
      <Showpiece picture="phoneVoucher" size={170} y={166} />
      <Title ref={part.panelTitle} words="赢百元话费" size={44} width={250} y={50} />
      <Panel picture="task-well-red" width={240} height={180} y={-78}>
        <Label {...onRed} string="我的流水：" size={20} y={62} />
        <Label {...text.gold} ref={part.turnover} size={32} y={26} fit={210} />
        <Label {...onRed} string="我的话费券：" size={20} y={-16} />
        <Label {...text.gold} ref={part.vouchers} size={32} y={-52} fit={210} />
      </Panel>
      <PushButton
        text="兑 奖"
        look="gold"
        y={-218}
        click={() => {
          pop.tabs.selected = TABS.exchange;
        }}
      />
    </Panel>
    <TabBar
      ref={part.tabs}
      tabs={['任务', '解锁礼包', '兑换奖品']}
      width={VIEW.width + 8}
      x={144}
      y={228}
      change={(tab) => pop.showTab(tab)}
    />
    <Panel picture="task-well-red" {...VIEW} x={144} y={-49} />
    <node ref={part.views} x={144} y={-48}>
      <PagedList<Mission>
        ref={part.missions}
        width={MISSION_ROW.width}
        height={VIEW.height - 22}
        rowHeight={MISSION_ROW.height}
        gap={4}
        row={(mission) => <MissionRow {...mission} onClaim={() => pop.claim(mission.task)} />}
      />
      <node name="pack" active={false}>
        <Glow size={360} x={-210} y={-50} opacity={170} />
        <Sprite ref={part.packPicture} x={-210} y={-50} />
        <Sparkles width={PACK_SIZE} height={PACK_SIZE} x={-210} y={-50} />
        <Title ref={part.packTitle} words="任务解锁礼包" size={50} width={520} y={180} />
        <RichText {...text.body} ref={part.packText} size={26} y={116} />
        <Title ref={part.packSubtitle} words="购买立得" size={28} width={340} x={160} y={50} />
        <AwardRow ref={part.packAwards} size={104} width={380} quality="legend" x={160} y={-36} />
        <PushButton
          ref={part.buyButton}
          look="green"
          width={260}
          height={84}
          x={160}
          y={-160}
          active={false}
          click={() => pop.buyPack()}
        />
      </node>
      <node name="exchange" active={false}>
        <Layout ref={part.slots} gapX={50} width={VIEW.width} height={380} y={26} />
        <Label
          {...onRed}
          string="两个奖品只能任选其一，兑换后请到兑奖记录的奖品信息页面查看"
          size={20}
          y={-198}
        />
      </node>
    </node>
  </PopupFrame>
));
