/*
 * Shows the player's scratch cards by kind and lets the player use them, preview the prizes and
 * get more. `init` copies the server's info into the view; later changes of a count go through
 * `setCount`, which also updates the badge. Using cards sets `scraping`, which blocks further uses
 * and holds back account refreshes. `endUse` lifts that block once the awards or the scratch popup
 * have closed, and makes up for a refresh that came meanwhile.
 */
import { Button, bus, Component, having, Label, type Node, Sprite, screen, Toggle } from '#engine';
import { gx, Linker, Popup, Toast } from '#framework';
import { ACTIVITY, EVENT_REFRESH_ACCOUNT } from '#platform';
import {
  CheckBox,
  ClaimView,
  FeatureFrame,
  FrameWell,
  formatAmount,
  Glory,
  IconButton,
  NewsLine,
  notifyBadge,
  PushButton,
  type PushButtonProps,
  Sway,
  TextButton,
  text,
} from '#ui';
import { FRESH_SUPER_INFO } from '../recharge-drops/events.ts';
import { CARD_KINDS, CARD_NAMES, type CardKind, TypeMap } from './card-types.ts';
import type { ScratchInfo } from './endpoints.ts';
import { CARD_LOOKS, magicText } from './looks.ts';
import { type CardCounts, useCardsRequest } from './use-cards.ts';

const SKIP_KEY = 'SCROLL_SKIP_ANIM';
/**
 * One bit per kind, stored together as one number: 5 means that super and normal cards skip the
 * scratching. Changing a value would give stored settings another meaning.
 */
const SKIP_BITS = { super: 1, medium: 2, normal: 4 };

/**
 * `prizes` names the field of the info that holds the box's list. The order decides the place in
 * the grid and the index that `onBox` receives.
 */
const BOXES = [
  { prizes: 'oneProps', caption: '一等奖', picture: 'chest-gold' },
  { prizes: 'twoProps', caption: '二等奖', picture: 'chest-silver' },
  { prizes: 'threeProps', caption: '三等奖', picture: 'chest-wood' },
  { prizes: 'partakeProps', caption: '参与奖', picture: 'icon-gift' },
] as const;

/**
 * A missing or unreadable entry counts as 0, so no kind skips.
 */
const skipBits = () => Number(gx.GameManager.getLocalStorage(SKIP_KEY)) || 0;

/** The scratch-card event: the player's cards, the prizes, and the ways to get more cards. */
export class MysteriousShopPop extends Component implements CardCounts {
  readonly outsideClose = false;
  static readonly TypeMap = TypeMap;
  columns!: Node;
  boxes!: Node;
  price!: Label;
  rechargeStep!: Label;
  claim!: ClaimView;
  rule!: Node;
  /**
   * Unset until `init` has run; using, exchanging and the rules do nothing before that.
   */
  private info?: ScratchInfo;
  /**
   * Kept apart from `info`, because the badge needs the sum of all three whenever one changes.
   */
  private readonly counts = { super: 0, medium: 0, normal: 0 };
  /** True while cards are being used: from the press until its awards or its scratch popup have closed. */
  private scraping = false;
  /** Whether the account was refreshed meanwhile, as after a lost response. */
  private isStale = false;

  override onLoad() {
    // The event carries the number of cards added, not the new total.
    this.listen(bus, FRESH_SUPER_INFO, ({ detail }) =>
      this.setCount('medium', this.counts.medium + detail.addNum),
    );
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.reload());
  }

  private reload() {
    const activityId = gx.account.getActivityIdByType(ACTIVITY.scratchCards);
    // Set before the early return: a refresh during a use is remembered for `endUse`, and any
    // other clears the mark.
    this.isStale = this.scraping;
    if (activityId === undefined || this.scraping) return;
    // The reply is dropped if a use has begun since the request, because its counts may be older
    // than that use.
    Linker('GetGuaGuaKaUrl', { activityId, activityType: ACTIVITY.scratchCards })
      .for(this)
      .showMessage(false)
      .request((info) => info && !this.scraping && this.init(info), 'ignore');
  }

  init(info: ScratchInfo) {
    // Must come before the counts: `setCount` reads the limit per use from it.
    this.info = info;
    this.setCount('super', info.userSupperScratchNum);
    this.setCount('medium', info.userMiddleScratchNum);
    this.setCount('normal', info.userCommonScratchNum);
    for (const kind of CARD_KINDS) this.skipToggle(kind).isChecked = (skipBits() & SKIP_BITS[kind]) !== 0;
    this.price.string = formatAmount(info.coinConvertAmount, 'wanAbove');
    this.rechargeStep.string = `充值每满${info.dropRechargeAmount}元/张`;
    // A claim is open while the info holds a number other than 0; that number is also the amount
    // shown after claiming.
    this.claim.state = info.DayGetCommonScratchNum ? 'ready' : 'locked';
    this.rule.active = Boolean(info.rulesImg);
  }

  setCount(kind: CardKind, count: number) {
    const { counts, columns } = this;
    // The count and the badge are updated even when the popup has closed, as a reply can arrive
    // late. Just the nodes below need a living popup.
    counts[kind] = count;
    notifyBadge('SCROLL_NUMS', counts.super + counts.medium + counts.normal);
    if (!this.isValid) return;
    const most = this.info?.openScratchMaxCount ?? 1;
    // The paths join the column's name, which is the kind, with the names given in `CardColumn`.
    const many = columns.find(`${kind}/many`, TextButton)!;
    // With a limit of 10, a player with 12 cards reads "使用10张" and one with 7 reads "使用全部".
    many.text = count >= most ? `使用${most}张` : '使用全部';
    many.disabled = count <= 0;
    columns.find(`${kind}/one`, TextButton)!.disabled = count <= 0;
    columns.find(`${kind}/count`, Label)!.string = String(count);
  }

  private skipToggle(kind: CardKind) {
    return this.columns.find(`${kind}/skip`, Toggle)!;
  }

  /**
   * Changes one bit and keeps the others: from 5, ticking medium stores 7, and unticking super
   * stores 4.
   */
  onSkip(kind: CardKind, skips: boolean) {
    gx.GameManager.setLocalStorage(
      SKIP_KEY,
      skips ? skipBits() | SKIP_BITS[kind] : skipBits() & ~SKIP_BITS[kind],
    );
  }

  onUse(kind: CardKind, amount: 'one' | 'many') {
    if (this.scraping || !this.info) return;
    if (this.counts[kind] <= 0) return Toast('数量不足').show();
    // Set before anything is requested or opened, so a second press is ignored. Every path from
    // here must end in `endUse`, or the buttons stay dead.
    this.scraping = true;
    // Several cards are used without scratching, whatever the skip box says, and never more than
    // the limit: 12 cards with a limit of 10 use 10. A single card follows the box.
    if (amount === 'many') this.useAtOnce(kind, Math.min(this.counts[kind], this.info.openScratchMaxCount));
    else if (this.skipToggle(kind).isChecked) this.useAtOnce(kind, 1);
    else
      Popup('ScrapingCardPlayerPop')
        .finally(() => this.endUse())
        .show((pop) => pop.init(kind, this));
  }

  private useAtOnce(kind: CardKind, count: number) {
    // A failed request ends the use here. After a success it lasts until the award popup has
    // closed.
    useCardsRequest(kind, count)
      .showLoading(true)
      .finally((end) => end !== 'success' && this.endUse())
      .request((reply) => {
        gx.PopupManager.showScraptCardAward(reply).finally(() => this.endUse());
        // The reply's count replaces the local one for the kind just used, whichever that is.
        this.setCount(kind, reply.userCommonScratchNum);
      });
  }

  private endUse() {
    // Must be cleared first: `reload` would otherwise return early and just mark the info as stale
    // again.
    this.scraping = false;
    if (this.isStale && this.isValid) this.reload();
  }

  onClaim() {
    // Read before the request, so the awards show the amount that was on offer at the press, even
    // if the info is replaced meanwhile.
    const count = this.info?.DayGetCommonScratchNum;
    Linker('GetGuaGuaKaReciveUrl')
      .holding(this.claim.lock)
      .showLoading(true)
      .request(({ userCommonScratchNum }) => {
        this.setCount('normal', userCommonScratchNum);
        gx.PopupManager.showAwardTips([
          { propImg: CARD_LOOKS.normal.picture, propDesc: `X${count}`, name: '魔法卷轴' },
        ]);
        // The popup may have closed before the reply came; `setCount` checks that for itself.
        if (this.isValid) this.claim.state = 'locked';
      });
  }

  onExchange() {
    const { info } = this;
    if (!info) return;
    Popup('ScratcherExchangePop').show((pop) => pop.init(info.coinConvertAmount, this));
  }

  onRule() {
    const address = this.info?.rulesImg;
    if (address) Popup('WideRulePop').show((pop) => pop.init(address));
  }

  onBox(index: number) {
    // Before the info has arrived, the box opens with an empty list.
    const prizes = this.info?.[BOXES[index]!.prizes] ?? [];
    Popup('ScratcherBoxInfo')
      .shadowOpacity(120)
      .show((pop) => pop.init(this.boxes.children[index]!, prizes, index));
  }
}

const PITCH = 276;
/**
 * Centres four columns around 0: the indexes 0 to 3 give -414, -138, 138 and 414.
 */
const placeX = (index: number) => (index - 1.5) * PITCH;

/**
 * The names `one`, `many`, `count` and `skip` are looked up by the popup, so renaming one here
 * breaks `setCount` or `skipToggle`.
 */
function CardColumn({ pop, kind, x }: { pop: MysteriousShopPop; kind: CardKind; x: number }) {
  const { picture, glow } = CARD_LOOKS[kind];
  return (
    <FrameWell name={kind} width={264} height={408} x={x}>
      <Sprite picture="halo" width={250} height={230} y={96} color={glow} />
      {kind === 'super' && <Glory size={210} y={96} />}
      <Sprite
        picture={picture}
        width={132}
        height={132}
        y={94}
        also={having(Sway, { y: 5, turn: 3, seconds: 3 })}
      />
      <Label {...magicText} string={CARD_NAMES[kind]} size={26} y={178} />
      <Label {...magicText} string="拥有" size={20} anchorX={1} x={-4} y={14} />
      <Label {...text.gold} name="count" string="0" size={28} anchorX={0} x={4} y={14} fit={110} />
      <PushButton
        name="one"
        text="使用1张"
        look="green"
        width={210}
        height={66}
        y={-42}
        click={() => pop.onUse(kind, 'one')}
      />
      <PushButton
        name="many"
        text="使用全部"
        look="green"
        width={210}
        height={66}
        y={-110}
        click={() => pop.onUse(kind, 'many')}
      />
      <CheckBox
        name="skip"
        text="跳过刮奖"
        width={190}
        y={-172}
        toggle={({ isChecked }) => pop.onSkip(kind, isChecked)}
      />
    </FrameWell>
  );
}

const SOURCE_BUTTON = { width: 220, height: 66 };
const SOURCES_Y = -262;
const TERMS_Y = 52;

/** A way to get cards: a button, with its terms above it as its children. */
const Source = ({ x, children, ...button }: PushButtonProps) => (
  <node x={x} y={SOURCES_Y}>
    <node y={TERMS_Y}>{children}</node>
    <PushButton look="gold" {...SOURCE_BUTTON} {...button} />
  </node>
);

const goFishing = () => gx.SceneManager.enterGameRoom(gx.account.roomConfig.defaultRoomId);
const terms = { ...magicText, size: 20 };

/**
 * The card columns fill the places from the left and the prizes take the fourth. The ways to get
 * cards below use the same `placeX`, so they stay aligned with the columns.
 */
export default screen(MysteriousShopPop, (pop, part) => (
  <FeatureFrame look="royal" title="魔法卷轴" width={1170} height={660} y={-14}>
    <Sprite picture="scratch-wizard" width={120} height={120} x={-510} y={300} />
    <NewsLine link={() => Linker('GetGuaGuaKaHorseUrl')} width={760} height={42} y={250} />
    <node nodeRef={part.columns} y={18}>
      {CARD_KINDS.map((kind, index) => (
        <CardColumn pop={pop} kind={kind} x={placeX(index)} />
      ))}
    </node>
    <FrameWell width={264} height={408} x={placeX(3)} y={18}>
      <Label {...magicText} string="奖励预览" size={26} y={178} />
      <node nodeRef={part.boxes}>
        {BOXES.map(({ caption, picture }, index) => (
          <Button
            name={`box-${index}`}
            width={112}
            height={116}
            x={index % 2 ? 60 : -60}
            y={index < 2 ? 94 : -30}
            click={() => pop.onBox(index)}
          >
            <Sprite picture="halo" width={130} height={130} y={10} color={0xffd66a} opacity={150} />
            <Sprite picture={picture} width={88} height={88} y={12} />
            <Label {...text.gold} string={caption} size={21} y={-44} />
          </Button>
        ))}
      </node>
      <IconButton
        icon="icon-tasks"
        caption="记录"
        width={76}
        height={76}
        x={-60}
        y={-148}
        click={() => Popup('ScratcherAwardDetailPop').show()}
      />
      <IconButton
        nodeRef={part.rule}
        icon="icon-rules"
        caption="规则"
        width={76}
        height={76}
        x={60}
        y={-148}
        click={() => pop.onRule()}
      />
    </FrameWell>
    <Source text="兑换获得" x={placeX(0)} click={() => pop.onExchange()}>
      <Sprite picture="coin" width={30} height={30} x={-36} />
      <Label {...terms} ref={part.price} anchorX={0} x={-16} />
    </Source>
    <Source text="充值获得" x={placeX(1)} click={() => Popup('ShopPop').show()}>
      <Label {...terms} ref={part.rechargeStep} />
    </Source>
    <ClaimView
      {...SOURCE_BUTTON}
      ref={part.claim}
      texts={{ locked: '点击领取', ready: '点击领取' }}
      x={placeX(2)}
      y={SOURCES_Y}
      onClaim={() => pop.onClaim()}
    >
      <Label {...terms} string="每日免费领取" y={TERMS_Y} />
    </ClaimView>
    <Source text="捕鱼获得" x={placeX(3)} click={goFishing}>
      <Label {...terms} string="捕鱼掉落卷轴" />
    </Source>
  </FeatureFrame>
));
