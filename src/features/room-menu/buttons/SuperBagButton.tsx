/*
 * Runs a fold-out of offers whose entries mostly wait for a check before they show.
 * `checkChanceCountdown` stores the end of the chance offer in `chanceEnd`, `startCountdown` turns
 * that into a ticking counter, and each tick goes through `showChanceTime` to both labels and the
 * open popup. The calabash gives way while `chanceEnd` is set, so it is loaded only after the
 * first check, and `onHideChanceGift` clears `chanceEnd` before refreshing it. The fund and the
 * cards are requested independently of all this.
 */
import { Component, delay, forever, Label, type Node, scaleTo, screen } from '#engine';
import {
  BaseLinker,
  gx,
  isInRoom,
  Linker,
  newBuryingPoint,
  Popup,
  type ScriptOf,
  serverClock,
  Toast,
} from '#framework';
import {
  chanceSecondsLeft,
  EVENT_NEW_DAY,
  FIRST_CHARGED,
  isOn,
  isSuperFundOffered,
  openShopIfDeclined,
  type SuperFundInfo,
} from '#platform';
import { loadOnto, onClick } from '#src/room/menus/helpers.ts';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { FoldRow, type FoldRowPanel } from '#src/ui/menus/fold-row.tsx';
import { keepRequesting, minutesClock, notifyBadge, SecondsCounter, text } from '#ui';

/** Device key: whether the week card's auto fire was last seen on, or its lapse has been announced. */
const CARD_STATUS = { key: 'VIP_CARD_STATUS', on: '1', lapseTold: '2' };

const pulse = forever(scaleTo(0.35, 1.1), scaleTo(0.35, 1), delay(3));
/** The countdown pulses in the fifth minute before its end, and in the last. */
const isUrgent = (left: number) => (left > 240 && left <= 300) || (left > 0 && left <= 60);

const openVipCard = (kind: 'week' | 'month') => Popup('VipCardPop').show((pop) => pop.init(kind));

/** A fold-out of paid offers, in the rooms and in the lobby. */
export class SuperBagButton extends Component {
  foldPanel!: FoldRowPanel;
  firstChargeBtn!: Node;
  dailyGiftBtn!: Node;
  vipWeekCardBtn!: Node;
  vipMonthCardBtn!: Node;
  superFundBtn!: Node;
  chanceBtn!: Node;
  outerChanceCountdown!: Label;
  innerChanceCountdown!: Label;

  /** The open chance gift popup. Whoever opens it sets this, so that it gets the countdown. */
  chancePop?: ScriptOf<'ChanceGiftPop'>;
  calabashButtonScript?: ScriptOf<'CalabashBtnControl'>;
  fundData?: SuperFundInfo;
  /** The server's time, in milliseconds, at which the chance offer ends. */
  private chanceEnd?: number;
  private readonly chanceCounter = new SecondsCounter(this, (left) => this.showChanceTime(left));

  /** Seconds left of the chance offer, while it runs. */
  get chanceCountdown() {
    // Computed from a fixed end rather than counted down, so a countdown restarted later still
    // begins at the right value: an end 90,400 ms ahead gives 90.
    return this.chanceEnd === undefined ? undefined : Math.round((this.chanceEnd - serverClock.now) / 1000);
  }

  override onLoad() {
    this.checkChanceCountdown(() => {
      this.initCalabash();
      this.startCountdown();
      if (isInRoom()) this.onBuyFirstCharge();
    });
    this.initSuperFund();
    this.listen(gx.account, EVENT_NEW_DAY, () => this.initSuperFund());
    this.initVipCards();
  }

  // First charge and calabash

  /** Shows the first-charge entry while that offer stands, and the calabash after it. */
  onBuyFirstCharge() {
    this.refreshCalabashButton();
    this.firstChargeBtn.active = gx.account.showFirstChargeBtn;
  }

  onFirstChargeClick() {
    newBuryingPoint('A_VELQUIN0120001100');
    Popup('FirstChargePop').show(undefined, (result) => {
      // The popup can outlast this menu, so the entry is refreshed only while the menu is valid;
      // the call about the shop follows either way.
      if (this.isValid) this.onBuyFirstCharge();
      openShopIfDeclined(result === FIRST_CHARGED);
    });
  }

  private initCalabash() {
    // Runs once the control has loaded, by when the chance offer may have begun or ended, so it
    // looks at `chanceEnd` itself. The control starts hidden, and `initPic` is called only when no
    // chance offer runs.
    const setUp = (control: ScriptOf<'CalabashBtnControl'>) => {
      this.calabashButtonScript = control;
      control.node.active = false;
      onClick(control.node, () => Popup('CalabashPop').show((pop) => pop.initData(), openShopIfDeclined));
      if (this.chanceEnd === undefined) control.initPic();
    };
    loadOnto('CalabashBtnControl', this.foldPanel.menuPanel, setUp, -1);
  }

  /**
   * Three conditions must hold: no chance offer, no first-charge offer, and the calabash switched
   * on. Before the control has loaded this does nothing, and its set-up then makes its own check.
   */
  refreshCalabashButton() {
    const offersFirstCharge = gx.account.showFirstChargeBtn && isOn('firstCharge');
    if (this.chanceEnd === undefined && !offersFirstCharge && isOn('calabash'))
      this.calabashButtonScript?.initPic();
  }

  // The chance gift

  /** Requests the server's time to check whether the offer is running. Calls back also when the request fails. */
  checkChanceCountdown(then: () => void) {
    BaseLinker('HttpHeartBeat')
      .for(this)
      .finally(this.whileValid(then))
      .request(({ timestamp = gx.account.serverTimestamp } = {}) => {
        const left = chanceSecondsLeft(timestamp);
        // The remaining seconds become a moment on the server's clock: 120 left gives now plus
        // 120,000 ms. With none left, the offer counts as ended. A failed request doesn't get
        // here, so the earlier `chanceEnd` stands.
        this.chanceEnd = left > 0 ? serverClock.now + left * 1000 : undefined;
      }, 'ignore');
  }

  onShowChanceGift() {
    this.checkChanceCountdown(() => this.startCountdown());
  }

  onHideChanceGift() {
    this.chanceEnd = undefined;
    this.chanceCounter.stop();
    this.drawCountdown('', false);
    this.chanceBtn.active = false;
    this.refreshCalabashButton();
  }

  /**
   * Handles three states: a running offer shows its entry and counts down; an offer that has gone
   * while its entry still shows is cleaned up; with neither, as on a first load without an offer,
   * nothing happens.
   */
  private startCountdown() {
    const left = this.chanceCountdown;
    if (left !== undefined) {
      this.chanceBtn.active = true;
      this.chanceCounter.countDown(left, () => this.onHideChanceGift(), { showsZero: true });
    } else if (this.chanceBtn.active) {
      this.onHideChanceGift();
    }
  }

  private showChanceTime(left: number) {
    const time = minutesClock(left);
    this.drawCountdown(time, isUrgent(left));
    if (this.chancePop?.isValid) this.chancePop.updateCountdown(time);
    // Checked on every tick: a response that was pending when the offer began shows the calabash again.
    if (this.calabashButtonScript) this.calabashButtonScript.node.active = false;
  }

  private drawCountdown(time: string, pulses: boolean) {
    const { node } = this.outerChanceCountdown;
    this.outerChanceCountdown.string = this.innerChanceCountdown.string = time;
    // Called on each tick, so a pulse already running is kept; otherwise another would be started
    // on top of it every time.
    if (pulses && !node.actionCount) node.run(pulse);
    if (pulses) return;
    node.stopActions();
    // A pulse stopped midway would leave the label at some size between 1 and 1.1.
    node.scale = 1;
  }

  onChanceClick() {
    Popup('ChanceGiftPop')
      .finally((end) => {
        // An unopened popup never stored itself in `chancePop`, so what is there may belong to one
        // that is open.
        if (end !== 'unopened') this.chancePop = undefined;
      })
      .show((pop) => {
        // Stored before the countdown restarts, so that its ticks reach the new popup.
        this.chancePop = pop;
        this.startCountdown();
      });
  }

  // The fund and the cards

  private initSuperFund() {
    keepRequesting(this, Linker('GetSuperFundInfo'), (info = {}) => {
      this.superFundBtn.active = isSuperFundOffered(info);
      this.fundData = info;
    });
  }

  onSuperFundClick() {
    const { fundData } = this;
    if (!fundData) return;
    // Lets the popup hand back changed data, so that reopening it before the next reply starts
    // from that.
    const keep = (info: SuperFundInfo) => {
      this.fundData = info;
    };
    Popup('SuperFundPop').show(
      (pop) => pop.init(fundData, keep),
      this.whileValid(() => this.initSuperFund()),
    );
  }

  private initVipCards() {
    this.vipMonthCardBtn.active = isOn('monthCard');
    this.vipWeekCardBtn.active = isOn('weekCard');
    if (!isOn('weekCard')) return;
    Linker('EnableAutoFire')
      .for(this)
      .request(({ mark } = {}) => {
        const game = gx.GameManager;
        if (mark === 1) {
          // Arms the notice: only a lapse that follows this value is announced.
          game.setLocalStorage(CARD_STATUS.key, CARD_STATUS.on);
        } else if (game.getLocalStorage(CARD_STATUS.key) === CARD_STATUS.on) {
          // Written before the toast shows, so a lapse is announced once: the next load finds '2'
          // instead of '1' and stays silent until auto fire has been seen on again.
          game.setLocalStorage(CARD_STATUS.key, CARD_STATUS.lapseTold);
          Toast('您的自动开炮特权已失效，是否续费？')
            .dialogStyle()
            .show(
              () => openVipCard('week'),
              () => {},
            );
        }
      }, 'ignore');
  }
}

const clockStyle = { ...text.gold, size: 22, y: 32 };

/**
 * The entries that start inactive wait for the checks above to turn them on, while the daily gift
 * shows from the start. Both countdown labels carry the same text, but only the outer one pulses.
 */
export default screen(SuperBagButton, (it, part) => (
  <FoldRow
    ref={part.foldPanel}
    button={
      <MenuButton
        name="button"
        icon="menu-super-bag"
        caption="超值礼包"
        tone="red"
        badges={['VIP_CARD']}
        click={() => notifyBadge('VIP_CARD', false)}
      >
        <Label {...clockStyle} ref={part.outerChanceCountdown} />
      </MenuButton>
    }
  >
    <MenuButton
      nodeRef={part.firstChargeBtn}
      icon="menu-first-charge"
      caption="首充"
      tone="red"
      active={false}
      zOrder={-2}
      click={() => it.onFirstChargeClick()}
    />
    <MenuButton
      nodeRef={part.chanceBtn}
      icon="menu-chance"
      caption="转运礼包"
      tone="purple"
      active={false}
      click={() => it.onChanceClick()}
    >
      <Label {...clockStyle} ref={part.innerChanceCountdown} />
    </MenuButton>
    <MenuButton
      nodeRef={part.dailyGiftBtn}
      icon="icon-gift"
      caption="每日礼包"
      tone="gold"
      click={() => Popup('DailyGiftbagPop').show()}
    />
    <MenuButton
      nodeRef={part.vipWeekCardBtn}
      icon="icon-card"
      caption="周卡"
      active={false}
      click={() => openVipCard('week')}
    />
    <MenuButton
      nodeRef={part.vipMonthCardBtn}
      icon="menu-month-card"
      caption="月卡"
      tone="purple"
      active={false}
      click={() => openVipCard('month')}
    />
    <MenuButton
      nodeRef={part.superFundBtn}
      icon="menu-fund"
      caption="超级基金"
      tone="green"
      active={false}
      click={() => it.onSuperFundClick()}
    />
  </FoldRow>
));
