/*
 * Shows a column of paid offers, and loads two more controls at run time: the calabash into the
 * column and the gift button into a holder at its foot. `start` sets off independent steps whose
 * replies and loads may arrive in any order. `refreshOffer` therefore runs after each event that
 * can affect the choice between the first charge and the calabash: an account refresh, the entry's
 * callback and the calabash's own load. The gift button's tip and the limited offer run on timers.
 */
import { CLICK, Component, having, Layout, type Node, screen, type Timer, TOUCH_END } from '#engine';
import { gx, isHostType, Linker, Popup, Prefaber, type ScriptOf, serverClock } from '#framework';
import { EVENT_REFRESH_ACCOUNT, isFirstToday } from '#platform';
import {
  BUTTON_SIZE,
  bareClock,
  CountdownLabel,
  colors,
  keepRequesting,
  notifyBadge,
  Panel,
  text,
  WidgetFix,
} from '#ui';
import {
  cardEntries,
  dailyGiftsEntry,
  firstChargeEntry,
  newerMultiEntry,
  newerMultiSeconds,
  TINTS,
} from './entries.ts';
import { EntryButton, isOffered, type MenuButton } from './menu-button.tsx';
import { Fold, type MenuFold } from './menu-fold.tsx';
import { TipBubble } from './tip-bubble.tsx';

/** The day on which the cards' badge was last checked. */
const CARD_CHECK_KEY = 'VIP_CARD_RED_POINT';
/** Accounts younger than this many seconds see the gift button's tip. */
const NEWCOMER_AGE = 259_200;
/** Seconds for which that tip shows, and for which it hides. */
const TIP_SECONDS = 10;
/** Sorts the cards above the calabash, which takes the first charge's place. */
const CARDS_ORDER = -2;
/**
 * Lies between the cards at -2 and the buttons that set no order of their own.
 */
const CALABASH_ORDER = -1;

/** The column of paid offers. */
export class MenuLeft extends Component {
  column!: Node;
  VipCardBtn!: MenuFold;
  FirstChargeBtn!: MenuButton;
  /**
   * Absent until its prefab has loaded, and for good on the host that `addCalabash` skips.
   */
  CalabashBtn?: ScriptOf<'CalabashBtnControl'>;
  NewerMultiBtn!: MenuButton;
  NewerMultiTimeLabel!: CountdownLabel;
  /** Holds the gift button, which the rooms have too. */
  superBagBtn!: Node;
  superBagTips!: Node;
  /**
   * The one pending switch of the tip, kept so that a touch can replace it.
   */
  private tipTimer?: Timer;

  override start() {
    this.checkCardBadge();
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.refreshOffer());
    this.addCalabash();
    this.addSuperBag();
    this.checkNewerMulti();
  }

  private checkCardBadge() {
    if (!this.VipCardBtn.node.active) return;
    // Added before the daily check, so a click clears the badge on later visits of the day too.
    this.listen(this.VipCardBtn.clickBtn!.node, CLICK, () => notifyBadge('VIP_CARD', false));
    if (!isFirstToday(CARD_CHECK_KEY, 'server')) return;
    // Only a `mark` of 1 keeps the badge down; a reply without data raises it.
    Linker('EnableAutoFire')
      .showMessage(false)
      .request(({ mark } = {}) => notifyBadge('VIP_CARD', mark !== 1), 'ignore');
  }

  /** The calabash takes the place of the first charge. */
  refreshOffer() {
    // The account event and the prefab's load can come after the menu is gone.
    if (!this.isValid) return;
    // `show` settles whether the first charge is visible, and the lines below read the result, so
    // it has to run first.
    this.FirstChargeBtn.show();
    if (!this.CalabashBtn) return;
    if (this.FirstChargeBtn.node.active) this.CalabashBtn.node.active = false;
    else this.CalabashBtn.initPic();
  }

  private addCalabash() {
    if (isHostType('WEIXIN_IOS')) return;
    Prefaber('CalabashBtnControl')
      .attachTo(this.column, CALABASH_ORDER)
      .load((control) => {
        // Stored before the refresh, which returns early without it. Hidden first as well, so that
        // it does not stand beside a visible first charge.
        this.CalabashBtn = control;
        control.node.active = false;
        this.listen(control.node, CLICK, () => Popup('CalabashPop').show((pop) => pop.initData()));
        this.refreshOffer();
      });
  }

  private addSuperBag() {
    const { superBagBtn, superBagTips } = this;
    Prefaber('SuperBagButton')
      .attachTo(superBagBtn, { x: 0, y: 0 })
      .load(() => {
        // The holder starts inactive and appears with its button. The tip is its child, so it
        // cannot show earlier either.
        superBagBtn.active = true;
      });
    // `createTime` is in milliseconds and the server's clock in seconds, hence the division. The
    // limit equals three days: an account aged 172,800 seconds gets the tip, one aged exactly
    // 259,200 does not.
    if (serverClock.timestamp - gx.account.createTime / 1000 >= NEWCOMER_AGE) return;
    this.tipTimer = this.after(1, () => this.showTip(true));
    // A touch while the tip is hidden leaves its timer alone, so it does not delay the next
    // showing.
    this.listen(superBagBtn, TOUCH_END, () => superBagTips.active && this.showTip(false));
  }

  /**
   * Each call plans the opposite one, so the tip alternates for as long as the timers run. The old
   * timer is cancelled first: after a touch 4 seconds into a showing, it would otherwise fire 6
   * seconds later and start a second alternation.
   */
  private showTip(shows: boolean) {
    this.superBagTips.active = shows;
    this.tipTimer?.cancel();
    this.tipTimer = this.after(TIP_SECONDS, () => this.showTip(!shows));
  }

  private checkNewerMulti() {
    // Players to whom the offer does not apply cause no request.
    if (!isOffered(newerMultiEntry)) return;
    const link = Linker('GetNewerMultiData').showMessage(false);
    // A reply without data or without a `mark` leaves the button as it is.
    keepRequesting(this, link, (reply) => reply?.mark && this.countNewerMulti());
  }

  private countNewerMulti() {
    this.NewerMultiBtn.show();
    // The remaining seconds are computed when the reply arrives, so time spent waiting for it is
    // not added to the countdown. At its end the button hides.
    this.NewerMultiTimeLabel.countDown(newerMultiSeconds(), () => this.NewerMultiBtn.show(false), {
      showsZero: true,
    });
  }
}

/**
 * The first charge's entry gets a callback into `refreshOffer`, so a change there can bring in the
 * calabash. The gift button's holder stands outside the `Layout`, which would otherwise stack it
 * with the offers.
 */
export default screen(MenuLeft, (menu, part) => (
  <node
    left={16}
    top={122}
    bottom={110}
    width={BUTTON_SIZE}
    zOrder={1}
    also={having(WidgetFix, { fixType: 'IPHONE_X_FIX' })}
  >
    <Layout
      name="column"
      nodeRef={part.column}
      type="column"
      alignY="top"
      top={0}
      width={BUTTON_SIZE}
      height={384}
      gapY={12}
    >
      <Fold
        name="VipCardBtn"
        ref={part.VipCardBtn}
        look={{ icon: 'lobby-month-card', caption: '贵族卡', color: TINTS.orange }}
        entries={cardEntries}
        badges={['VIP_CARD']}
        zOrder={CARDS_ORDER}
      />
      <EntryButton
        name="FirstChargeBtn"
        ref={part.FirstChargeBtn}
        entry={firstChargeEntry(() => menu.refreshOffer())}
      />
      <EntryButton name="DailyGiftsBtn" entry={dailyGiftsEntry} />
      <EntryButton name="NewerMultiBtn" ref={part.NewerMultiBtn} entry={newerMultiEntry}>
        <Panel picture="purse" width={92} height={24} y={-13}>
          <CountdownLabel
            {...text.hint}
            write={bareClock}
            ref={part.NewerMultiTimeLabel}
            size={16}
            color={colors.gold}
            fit={80}
          />
        </Panel>
      </EntryButton>
    </Layout>
    {/* At the foot of the column, so that its tip lies below the mode cards. */}
    <node
      name="superBagBtn"
      ref={part.superBagBtn}
      bottom={0}
      width={BUTTON_SIZE}
      height={BUTTON_SIZE}
      active={false}
    >
      <TipBubble
        nodeRef={part.superBagTips}
        tip="超值礼包都在这里！"
        points="left"
        x={44}
        y={-19}
        zOrder={-1}
      />
    </node>
  </node>
));
