/*
 * Shows the VIP levels page by page, above a bar with the progress to the next level. `onLoad`
 * picks the first page and draws both parts; after that, page turns, claims and a new day redraw
 * only the page. The levels and their claim states live in the account's VIP configuration, not in
 * the popup. A successful claim is therefore entered there first, and `drawPage` then reads the
 * result back.
 */
import {
  Component,
  easings,
  fadeIn,
  having,
  Label,
  Layout,
  moveTo,
  type Node,
  type NodeProps,
  type ProgressBar,
  RichText,
  redraw,
  Sprite,
  screen,
  together,
} from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup } from '#framework';
import { EVENT_NEW_DAY, type VipLevel } from '#platform';
import {
  AwardRow,
  CannonSkinsAssets,
  ClaimButton,
  type ClaimControl,
  colors,
  FeatureFrame,
  FrameWell,
  Glory,
  Meter,
  PageArrow,
  PushButton,
  parseAwards,
  ShowAction,
  Sparkles,
  Sway,
  TitleRibbon,
  text,
} from '#ui';
import { yuanUntil } from '../../store/VipProgress.tsx';

/** The recharge button's analytics action, by opener. */
const RECHARGE_ACTIONS = {
  home: 'A_VELQUIN0114000838',
  shop: 'A_VELQUIN0114000943',
  hunter: 'A_VELQUIN0117001021',
};
const DAILY_ACTION = 'A_VELQUIN0114000840';
const UPGRADE_ACTION = 'A_VELQUIN0114000839';

/** How far a page slides when it is turned. */
const PAGE_SLIDE = 30;

const vip = () => gx.account.vipConfig;
/**
 * Level n stands at index n - 1. Without data the list is empty, and neither the page nor the
 * progress is drawn.
 */
const levels = () => vip().data ?? [];

/** The VIP levels, one to a page, with their privileges and awards. A time-limited level doesn't count here. */
export class VipPrivilegeNewPop extends Component {
  /**
   * Set from outside by the opener. Without it, a click on recharge works but is not reported.
   */
  fromStr?: keyof typeof RECHARGE_ACTIONS;
  /** The level shown, from 1. */
  nowIndex = 1;
  page!: Node;
  leftButton!: Node;
  rightButton!: Node;
  privilegesTitle!: Label;
  privileges!: Node;
  dailyAwards!: AwardRow;
  dailyButton!: ClaimControl;
  cannonTitle!: Label;
  cannon!: Sprite;
  cannonName!: Label;
  upgradeAwards!: AwardRow;
  upgradeButton!: ClaimControl;
  currentLevel!: Label;
  nextLevel!: Label;
  tip!: Label;
  bar!: ProgressBar;
  barText!: Label;
  bottomWaysBtn!: Node;
  /**
   * The player's own level, read once in `onLoad`. It decides which upgrade awards can be claimed,
   * and where the progress bar stands.
   */
  private maxLevel = 0;

  override onLoad() {
    const { _vipLevel = 0, initConfig } = gx.account;
    this.maxLevel = _vipLevel;
    // Looks only at levels the player has reached, so an unclaimed award of a higher level does
    // not count.
    const unclaimed = levels().findIndex(({ upgradeStatus }, index) => !upgradeStatus && index < _vipLevel);
    // Opens on the lowest level with an unclaimed upgrade award: at VIP5, with VIP3 the first one
    // open, index 2 gives page 3. If all are claimed it opens on page 5, and at level 0 on page 1.
    this.nowIndex = unclaimed >= 0 ? unclaimed + 1 : Math.max(1, _vipLevel);
    this.bottomWaysBtn.active = Boolean(initConfig.vipRule);
    this.drawPage();
    this.drawProgress();
    // The daily award's status belongs to a day, so the page is drawn again when a new one begins.
    this.listen(gx.account, EVENT_NEW_DAY, () => this.drawPage());
  }

  turnPage(step: 1 | -1) {
    // The index of the target page. Before the first page (-1) or after the last there is no
    // level, and the page stays.
    if (!levels()[this.nowIndex + step - 1]) return;
    this.nowIndex += step;
    this.drawPage();
    const { page } = this;
    // On a quick second turn the first slide may still be running, and both would move the same
    // page.
    page.stopActions();
    // The new page comes from the side it is turned from: 30 to the right when going forward, 30
    // to the left when going back.
    page.x = step * PAGE_SLIDE;
    page.opacity = 60;
    page.run(together(moveTo(0.25, 0, page.y, easings.cubic.out), fadeIn(0.25)));
  }

  onRecharge() {
    if (this.fromStr) newBuryingPoint(RECHARGE_ACTIONS[this.fromStr]);
    closePopup(this);
    gx.PopupManager.showShopPop();
  }

  onOtherWays() {
    Popup('VipOtherGetWaysPop').slideIn(650, 0.4, 0.1).slideOut(650, 0.4, easings.back.out).show();
  }

  private drawPage() {
    const { nowIndex } = this;
    const level = levels()[nowIndex - 1];
    this.leftButton.active = nowIndex > 1;
    this.rightButton.active = nowIndex < levels().length;
    // The arrows are set before this check, so without any levels both are hidden.
    if (!level) return;
    this.privilegesTitle.string = `VIP${nowIndex}特权`;
    // The server separates the privileges with line breaks, and each one gets its own frame.
    // Without a description the column is emptied, so nothing remains from the page before.
    const lines = level.desc?.split('<br/>') ?? [];
    redraw(
      this.privileges,
      lines.map((line) => <Privilege line={line} />),
    );
    this.cannonTitle.string = `VIP${level.vipLevel}专属炮台`;
    this.cannon.loadPropImage(CannonSkinsAssets.getCannonSkin(level.vipLevel), 220, 220);
    this.cannonName.string = CannonSkinsAssets.getNewVipName(level.vipLevel);
    this.drawDailyAward(level);
    this.drawUpgradeAward(level);
  }

  private drawDailyAward(level: VipLevel) {
    const { dailyStatus, dailyAward, vipLevel } = level;
    this.dailyAwards.awards = parseAwards(dailyAward);
    // Status 0 can be claimed and 2 has been claimed; any other value, or none, leaves the button
    // locked.
    this.dailyButton.setClaim({
      state: dailyStatus === 0 ? 'ready' : dailyStatus === 2 ? 'claimed' : 'locked',
      request: () => Linker('GetReceiveVipDailyAward'),
      onClaimed: () => {
        // Must come before `showClaimed`, which redraws the page from the configuration. Level and
        // award are those of the page on which the claim was made, even if the player has turned
        // it since.
        vip().onDailyClaimed(vipLevel);
        this.showClaimed(DAILY_ACTION, dailyAward);
      },
      onFailed: () => newBuryingPoint(DAILY_ACTION, { Receive_state: 0 }),
    });
  }

  private drawUpgradeAward(level: VipLevel) {
    const { upgradeStatus, upgradeAward, vipLevel } = level;
    this.upgradeAwards.awards = parseAwards(upgradeAward);
    // A claimed award stays claimed whatever the level. Otherwise the page number decides: for a
    // VIP3 player, page 2 is ready and page 4 locked.
    this.upgradeButton.setClaim({
      state: upgradeStatus ? 'claimed' : this.nowIndex <= this.maxLevel ? 'ready' : 'locked',
      // The level is sent along because several reached levels can have an open upgrade award at
      // once.
      request: () => Linker('GetReceiveVipUpgradeAward', { level: vipLevel }),
      onClaimed: () => {
        vip().onUpgradeClaimed(vipLevel);
        this.showClaimed(UPGRADE_ACTION, upgradeAward);
      },
      onFailed: () => newBuryingPoint(UPGRADE_ACTION, { Receive_state: 0 }),
    });
  }

  private showClaimed(action: string, awards?: string[]) {
    newBuryingPoint(action, { Receive_state: 1 });
    // The reply may come after the popup has closed. The page is then left alone, but the award is
    // still shown.
    if (this.isValid) this.drawPage();
    gx.PopupManager.showAwardItems(parseAwards(awards));
  }

  private drawProgress() {
    const { maxLevel } = this;
    const isTop = maxLevel >= levels().length;
    // The entry of the level to reach: at VIP3, index 3 holds VIP4. At the top there is no such
    // entry, and the last one is used in its place.
    const next = levels().at(isTop ? -1 : maxLevel);
    if (!next) return;
    // At the top level the goal itself stands in for the experience, so the bar is full and its
    // text shows two equal numbers. Below it, 300 of 1200 fills a quarter.
    const experience = isTop ? next.recharge : gx.account.vipExp;
    this.currentLevel.string = `VIP${maxLevel}`;
    this.nextLevel.string = isTop ? '' : `VIP${maxLevel + 1}`;
    this.tip.string = isTop
      ? '您已经达到最高等级'
      : `再充值${yuanUntil(next)}元，即可升级到VIP${maxLevel + 1}`;
    this.bar.progress = experience / next.recharge;
    this.barText.string = `${experience}/${next.recharge}`;
  }
}

const Privilege = ({ line }: { line: string }) => (
  <FrameWell width={300} height={64}>
    <Sprite picture="star" width={30} height={30} x={-124} />
    <RichText {...text.body} string={line} anchorX={0} x={-100} fit={240} />
  </FrameWell>
);

/**
 * Keeps the daily and the upgrade awards alike. The caller's props are spread last, so they
 * override these defaults.
 */
const Awards = (props: NodeProps & { ref: (it: AwardRow) => void }) => (
  <AwardRow
    size={84}
    gap={8}
    width={204}
    x={-62}
    align="left"
    quality="legend"
    amountStyle="plain"
    {...props}
  />
);

const CLAIM_TEXTS = { locked: '领取' };
/** The headings of the three columns stand in one line. */
const HEADING = { size: 30, y: 180 };

/**
 * Only the `page` node slides when turned; the progress strip, the arrows and the ribbon lie
 * outside it and stay put. The daily frame is centred at y 99, so its heading is set to 180 - 99 =
 * 81 to line up with the headings of the other two columns, which are centred at 0.
 */
export default screen(VipPrivilegeNewPop, (pop, part) => (
  <FeatureFrame look="royal" width={1100} height={630} y={-22}>
    <node ref={part.page} y={46}>
      <node x={-350}>
        <Glory size={400} y={-6} opacity={190} />
        <Label {...text.gold} ref={part.cannonTitle} {...HEADING} />
        <Sprite picture="halo" width={300} height={90} y={-116} color={colors.gold} />
        <Sprite ref={part.cannon} also={having(Sway, { y: 8, seconds: 3 })} />
        <Sparkles width={260} height={260} />
        <Label {...text.title} ref={part.cannonName} size={40} y={-164} fit={280} />
      </node>
      <FrameWell width={330} height={420} x={-22}>
        <Label {...text.gold} ref={part.privilegesTitle} {...HEADING} />
        <Layout
          nodeRef={part.privileges}
          type="column"
          alignY="top"
          gapY={10}
          width={290}
          height={320}
          y={-18}
        />
      </FrameWell>
      <FrameWell width={360} height={222} x={333} y={99}>
        <Label {...text.gold} string="每日福利" {...HEADING} y={HEADING.y - 99} />
        <Awards ref={part.dailyAwards} />
        <ClaimButton name="dailyButton" ref={part.dailyButton} texts={CLAIM_TEXTS} width={114} x={105} />
        <Label {...text.hint} string="( 只可领取当前VIP等级每日福利 )" color={0xe0c8ff} y={-80} fit={336} />
      </FrameWell>
      <FrameWell width={360} height={188} x={333} y={-116}>
        <Label {...text.gold} string="升级礼包" {...HEADING} y={64} />
        <Awards ref={part.upgradeAwards} y={-20} />
        <ClaimButton
          name="upgradeButton"
          ref={part.upgradeButton}
          texts={CLAIM_TEXTS}
          width={114}
          x={105}
          y={-20}
        />
      </FrameWell>
    </node>
    <FrameWell width={1026} height={104} y={-228}>
      <Label {...text.gold} ref={part.currentLevel} size={38} x={-446} y={-2} fit={100} />
      <Label {...text.body} ref={part.tip} x={-170} y={24} fit={430} />
      <Meter ref={part.bar} look="gold" width={430} x={-170} y={-18} />
      <Label {...text.count} ref={part.barText} x={-170} y={-17} />
      <Label {...text.gold} ref={part.nextLevel} size={38} x={104} y={-2} fit={100} />
      <PushButton
        nodeRef={part.bottomWaysBtn}
        text="其他途径"
        look="plain"
        width={160}
        height={68}
        x={248}
        click={() => pop.onOtherWays()}
      />
      <PushButton text="充值" width={156} x={417} click={() => pop.onRecharge()} />
    </FrameWell>
    <PageArrow side={-1} nodeRef={part.leftButton} round x={-572} y={40} click={() => pop.turnPage(-1)} />
    <PageArrow side={1} nodeRef={part.rightButton} round x={572} y={40} click={() => pop.turnPage(1)} />
    <TitleRibbon
      title="VIP特权"
      y={312}
      also={having(ShowAction, { direction: 'DOWN', delay: 0.25, duration: 0.25 })}
    />
  </FeatureFrame>
));
