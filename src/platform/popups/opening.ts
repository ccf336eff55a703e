import { bus, defineEvent, stage } from '#engine';
import { CCGlobal, gx, isHostType, Linker, Popup, type ReplyOf, Sound } from '#framework';
import { ACTIVITY } from '../account/activity-types.ts';
import { isOn } from '../account/switch-config.ts';
import { ask } from '../ask.ts';
import { PRIZE_CHANNEL } from '../host/edition.ts';
import { isFirstTime, isFirstToday, timesToday } from '../once.ts';
import { fillActivityPop } from './activities.ts';
import { type Next, PopupChain } from './chain.ts';
import type { SignInInfo } from './endpoints.ts';
import {
  checkContinueNewerWarheadStormGuide,
  isStormNewToOldUser,
  setStormGuideStep,
} from './storm-guide.ts';

/** Emitted on the bus when the last of the lobby's greeting popups has closed. */
export const EVENT_LOGIN_POPUP_ALL_CLOSE = defineEvent('EVENT_LOGIN_POPUP_ALL_CLOSE');

/** Stores the server's date, and how often the greetings were completed on it. */
const COUNT_KEY = 'TODAY_SIGN_INFO';
/** How often a day offers and activities are shown. */
const OFFERS_A_DAY = 2;

/** Shows the greeting popups in turn, unless they are already running. The closing event is emitted in any case. */
export function initLoginPopups() {
  const { scene } = stage;
  if (!scene || scene.getComponent(OpeningPopups)) return;
  if (checkContinueNewerWarheadStormGuide()) bus.emits(EVENT_LOGIN_POPUP_ALL_CLOSE);
  else scene.addComponent(OpeningPopups);
}

class OpeningPopups extends PopupChain {
  override onLoad() {
    const runs = timesToday(COUNT_KEY);
    const steps = [this.loginOldUserGuideWarheadStorm, this.loginSail, this.loginSign];
    if (runs.times < OFFERS_A_DAY) {
      steps.push(
        this.loginActivity,
        gx.account.showFirstChargeBtn ? this.loginFirstCharge : this.loginDailyGift,
      );
    }
    if (runs.times === 0) steps.push(this.loginGuideDL);
    this.run(steps, () => {
      runs.add();
      this.destroy();
    });
  }

  override onDestroy() {
    bus.emits(EVENT_LOGIN_POPUP_ALL_CLOSE);
  }

  /** A player who accepts the warhead storm guide is led there instead. */
  private loginOldUserGuideWarheadStorm(next: Next) {
    if (!isStormNewToOldUser()) {
      next();
      return;
    }
    this.open(Popup('WarheadStormOldGuidePop'), (answer) => {
      if (answer !== 'skip') {
        this.destroy();
        return;
      }
      setStormGuideStep('ended');
      next();
    });
  }

  /** The sail package of a player's first three days. On the first day the first room follows it. */
  private loginSail(next: Next) {
    const { threeDaySign, isThreeDaySign, roomConfig } = gx.account;
    if (!threeDaySign || isThreeDaySign || !isOn('sailPackage')) {
      next();
      return;
    }
    const enterRoom = this.whileValid(() => {
      this.destroy();
      gx.SceneManager.enterGameRoom(roomConfig.defaultRoomId);
    });
    showNewPlayerSailPackagePop(undefined, threeDaySign === 1 ? enterRoom : next, next);
  }

  private loginSign(next: Next) {
    const { isTodaySigned } = gx.account;
    if (isTodaySigned || !isOn('sign')) {
      next();
      return;
    }
    const show = (info: SignInInfo) =>
      this.open(calendarFor(info), next, (pop) => {
        pop.init(info);
        if (isFirstToday('sFirstSign', 'device')) Sound.playSound('sFirstSign');
      });
    ask(requestCalendar().for(this), show, next);
  }

  /** Shows the first event that the player hasn't seen yet, or else all of them. */
  private loginActivity(next: Next) {
    const account = gx.account;
    const { initConfig, richManActivityId } = account;
    const activityId = account.getActivityIdByType(ACTIVITY.scratchCards);
    if (initConfig.wordTagInitConfig && isFirstToday('LOGIN_COLLECT', 'device')) {
      this.open(Popup('NewYearPop'), next);
    } else if (richManActivityId && isFirstTime('LOGIN_RICHMAN', richManActivityId)) {
      this.open(Popup('RichManPop'), next);
    } else if (activityId !== undefined && isFirstTime('LOGIN_SCRATCH', activityId)) {
      ask(
        Linker('GetGuaGuaKaUrl', { activityId, activityType: ACTIVITY.scratchCards })
          .showLoading(true)
          .for(this),
        (reply) => (reply ? this.open(Popup('MysteriousShopPop'), next, (pop) => pop.init(reply)) : next()),
        next,
      );
    } else {
      this.open(Popup('ActivityPop'), next, fillActivityPop);
    }
  }

  private loginFirstCharge(next: Next) {
    const { showFirstChargeBtn } = gx.account;
    if (showFirstChargeBtn && isOn('firstCharge')) {
      this.open(Popup('FirstChargePop'), next);
    } else {
      next();
    }
  }

  private loginDailyGift(next: Next) {
    this.open(Popup('DailyGiftbagPop'), next);
  }

  /** Offers the app download on some channels. */
  private loginGuideDL(next: Next) {
    if (isHostType('BAIDU_ANDROID') && gx.account.canBindPhone) {
      this.open(Popup('GuideDownloadIntroPop'), next);
    } else if (CCGlobal.appChannel === PRIZE_CHANNEL && !gx.GameManager.getItem('GUIDE_DL_END')) {
      this.open(Popup('GuideDownloadAwardPop'), next);
    } else {
      next();
    }
  }
}

/** The sea god's gift, as a step of the greetings; no run includes it at present. Its popup ends the run. */
export function loginSeaGod(next: Next, abort: () => void) {
  if (!isOn('seaGod')) {
    next();
    return;
  }
  const offer = (gift: ReplyOf<'GetSeaGodCoin'>) => {
    if (gift?.awardCoin)
      Popup('SeaGodPop')
        .finally(() => abort())
        .show((pop) => pop.init(gift));
    else next();
  };
  ask(Linker('GetSeaGodCoin'), offer, next);
}

export const requestCalendar = () => Linker('GetSignInInfo').showLoading(true);

export const calendarFor = ({ isNewSevenSign }: SignInInfo) =>
  Popup(isNewSevenSign === undefined ? 'SignInPop' : 'NewStarPlanPop');

/** Lets the player sign in for today. */
export function signPop() {
  requestCalendar().request((info) => calendarFor(info).show((pop) => pop.init(info)), 'ignore');
}

/**
 * Claims a new player's gift of the day, in a popup or silently. Calls `done` when it is claimed, or `failed` if it
 * can't be.
 */
export function showNewPlayerSailPackagePop(
  shown: (() => void) | undefined,
  done: () => void,
  failed = done,
) {
  const account = gx.account;
  if (account.isThreeDaySign) {
    done();
  } else if (isOn('quietSail')) {
    const take = () => {
      account.isThreeDaySign = true;
      done();
    };
    ask(Linker('GetThreeDaysGift').showMessage(false), take, failed);
  } else {
    Popup('NewPlayerSailPackagePop')
      .finally((end) => {
        // If the player has left the scene, don't continue.
        if (end === 'unopened') failed();
      })
      .show(shown, done);
  }
}
