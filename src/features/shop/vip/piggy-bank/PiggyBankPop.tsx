/*
 * Shows yesterday's savings ready to be taken or, if there are none, what has been saved today.
 * `start` begins two independent loads, the savings and the limits for each VIP level; both end in
 * `draw`, so they may arrive in either order. Taking the coins draws straight from its reply,
 * which carries the new savings along with the gains. Closing has two steps: the close button
 * moves out first, and the popup closes after it.
 */
import {
  Component,
  Digits,
  delay,
  easings,
  having,
  Label,
  Layout,
  moveTo,
  type Node,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { closePopup, gx, Linker, newBuryingPoint, Popup } from '#framework';
import { EVENT_REFRESH_ACCOUNT } from '#platform';
import type { PiggyBankInfo } from '#src/platform/account/endpoints.ts';
import { ask } from '#src/platform/ask.ts';
import {
  ClaimView,
  CloseButton,
  FeatureFrame,
  FrameWell,
  Glory,
  HelpButton,
  keepLoading,
  loadContent,
  notifyBadge,
  PushButton,
  Sparkles,
  Sway,
  text,
} from '#ui';
import type { PiggyBankLimit } from '../endpoints.ts';

const TAKE_ACTION = 'A_VELQUIN0114000872';
/** The close button drops in from above the screen, and leaves the same way. */
const CLOSE_BUTTON = { shownY: 307, hiddenY: 807 };

/** The coins of a VIP's missed shots, which can be taken out on the next day. */
export class PiggyBankPop extends Component {
  coins!: Digits;
  vipBadge!: Label;
  stateRecive!: Node;
  stateTomorrow!: Node;
  ownLimit!: Label;
  nextLimit!: Label;
  takeButton!: ClaimView;
  closeButton!: Node;
  /**
   * The savings drawn last, kept so that limits arriving later can be added to them.
   */
  private bank?: PiggyBankInfo;
  /**
   * Empty until loaded. `limitOf` then finds nothing, and the popup shows the savings without a
   * limit.
   */
  private limits: PiggyBankLimit[] = [];
  /**
   * The amount on display, which is also what `onTake` reports.
   */
  private shownCoins = 0;
  /**
   * Set by the first click on the close button and not reset, since the popup closes afterwards.
   */
  private isClosing = false;

  override start() {
    // Only the first opening stores the mark and clears the badge.
    if (!gx.GameManager.getItem('PIGGY_BANK_CLICK')) {
      gx.GameManager.setItem('PIGGY_BANK_CLICK', true);
      notifyBadge('piggy', false);
    }
    this.load();
    // If the limits arrive before the savings, there is nothing to draw yet, and the later `draw`
    // from `load` picks them up.
    keepLoading(
      this,
      (done, failed) => this.loadLimits(done, failed),
      () => this.bank && this.draw(this.bank),
    );
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.load());
    const { closeButton } = this;
    // The screen places the button at its final height, so it has to be moved out of sight before
    // it can drop in.
    closeButton.y = CLOSE_BUTTON.hiddenY;
    closeButton.run(sequence(delay(0.1), moveTo(0.5, closeButton.x, CLOSE_BUTTON.shownY, easings.back.out)));
  }

  /** The savings show also without the limits. */
  private loadLimits(done: () => void, failed: () => void) {
    const keep = (limits: PiggyBankLimit[]) => {
      // Sorted for the table in the rules popup; `limitOf` searches by level and does not need the
      // order. The copy leaves the reply as it was.
      this.limits = [...limits].sort((a, b) => a.vipLevel - b.vipLevel);
      done();
    };
    ask(Linker('GetMoneyLimit').showMessage(false).for(this), keep, failed);
  }

  onTake() {
    const report = (state: 0 | 1) =>
      newBuryingPoint(TAKE_ACTION, { Receive_state: state, Gold_numb: this.shownCoins });
    Linker('GetPiggyBankMoney')
      .showLoading(true)
      .holding(this.takeButton.lock)
      .request(
        (reply) => {
          // Reported before drawing, because `draw` overwrites `shownCoins`: after taking 500, it
          // may already hold the 80 saved today.
          report(1);
          if (this.isValid) this.draw(reply);
          notifyBadge('piggy', false);
          gx.PopupManager.showAwardTipsByData(reply);
        },
        () => report(0),
      );
  }

  onDetails() {
    newBuryingPoint('A_VELQUIN0114000873');
    Popup('PiggyBankRulePop')
      .slideIn(650)
      .slideOut(650)
      .show((pop) => pop.init(this.limits));
  }

  onUpgradeVip() {
    newBuryingPoint('A_VELQUIN0114000871');
    Popup('VipPrivilegeNewPop').show();
  }

  onClose() {
    // A second click would start the way out from the beginning.
    if (this.isClosing) return;
    this.isClosing = true;
    // The button may still be dropping in, and that movement would pull against the one that takes
    // it out.
    this.closeButton.stopActions();
    // The popup closes only when the move has run to its end, after one second.
    this.closeButton.run(
      moveTo(1, this.closeButton.x, CLOSE_BUTTON.hiddenY, easings.back.out),
      (isFinished) => isFinished && closePopup(this),
    );
  }

  private load() {
    loadContent(this, Linker('GetPiggyBank').showLoading(true), (bank) => this.draw(bank));
  }

  private draw(bank: PiggyBankInfo) {
    this.bank = bank;
    const { yesterdayMoney, todayMoney } = bank;
    const { _vipLevel: level = 0, vipConfig } = gx.account;
    // Decides between the two states. Coins from yesterday go first, and today's savings are shown
    // only when there are none.
    const canTake = yesterdayMoney > 0;
    const limit = this.limitOf(level);
    // Looked up only while a higher level exists: with 8 levels, level 5 looks up level 6, and
    // level 8 has no next limit.
    const nextLimit = level < (vipConfig.data?.length ?? 0) ? this.limitOf(level + 1) : undefined;
    // With 5000 from yesterday and a limit of 3000, 3000 is shown. While the limit is unknown, the
    // full 5000 is shown.
    this.shownCoins = canTake ? Math.min(yesterdayMoney, limit ?? yesterdayMoney) : todayMoney;
    this.coins.string = `:${this.shownCoins}`;
    this.vipBadge.string = `VIP${level}`;
    this.stateRecive.active = canTake;
    this.stateTomorrow.active = !canTake;
    this.takeButton.state = canTake ? 'ready' : 'locked';
    // An unknown limit leaves the line empty; a limit of 0 would be printed.
    this.ownLimit.string = limit === undefined ? '' : `明日最多可领取${limit}`;
    this.nextLimit.string = nextLimit === undefined ? '' : `成为VIP${level + 1}最多可领${nextLimit}`;
  }

  private limitOf(level: number) {
    return this.limits.find(({ vipLevel }) => vipLevel === level)?.moneyBoxLimit;
  }
}

/**
 * The frame's own close button is turned off, because closing has to go through `onClose` and its
 * animation.
 */
export default screen(PiggyBankPop, (pop, part) => (
  <FeatureFrame look="rose" title="存钱罐" width={920} height={610} closable={false}>
    <node x={-226} y={30}>
      <Glory size={470} />
      <Sprite picture="coins-3" width={170} height={170} x={-110} y={-140} />
      <Sprite picture="coins-2" width={150} height={150} x={124} y={-146} />
      <Sprite
        picture="coin"
        width={70}
        height={70}
        x={-36}
        y={150}
        also={having(Sway, { y: 16, seconds: 1.6 })}
      />
      <Sprite
        picture="piggy-bank"
        width={376}
        height={310}
        y={-14}
        also={having(Sway, { turn: 2.5, seconds: 2.4 })}
      />
      <Sparkles width={380} height={340} />
    </node>
    <Label {...text.heading} string="没打中的金币，明天还给你" x={-226} y={-226} />
    <FrameWell width={420} height={370} x={206} y={44}>
      <Sprite picture="icon-vip" width={60} height={60} x={-160} y={144} />
      <Label {...text.gold} ref={part.vipBadge} size={34} anchorX={0} x={-122} y={138} />
      <HelpButton name="details" size={68} x={164} y={140} click={() => pop.onDetails()} />
      <Layout gapX={10} width={390} height={64}>
        <Sprite picture="coin" width={64} height={64} />
        <Digits ref={part.coins} font="gold" size={62} fit={300} />
      </Layout>
      <node ref={part.stateRecive} active={false}>
        <Label {...text.heading} string="昨日存入，今日可领" size={28} y={70} />
        <Label {...text.body} string="今晚24点清空，记得领取哦" y={-104} />
      </node>
      <node ref={part.stateTomorrow} active={false}>
        <Label {...text.heading} string="今日已存入" size={28} y={70} />
        <Label {...text.body} ref={part.ownLimit} y={-84} fit={380} />
        <Label {...text.gold} ref={part.nextLimit} y={-132} fit={380} />
      </node>
    </FrameWell>
    <PushButton text="提升VIP" look="gold" x={98} y={-208} click={() => pop.onUpgradeVip()} />
    <ClaimView
      ref={part.takeButton}
      texts={{ locked: '领取' }}
      width={200}
      height={76}
      x={314}
      y={-208}
      onClaim={() => pop.onTake()}
    />
    <CloseButton nodeRef={part.closeButton} x={445} y={CLOSE_BUTTON.shownY} click={() => pop.onClose()} />
  </FeatureFrame>
));
