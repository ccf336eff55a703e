import { world } from '#engine';
import { BaseLinker, gx, Popup, type PopupEnd, type SinglePopup, Sound, Toast } from '#framework';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { AWARD_TYPES, awardAmount, bonusText } from '#ui';
import { COIN, JEWEL } from '../account/props-config.ts';
import { isOn } from '../account/switch-config.ts';
import { bridge } from '../host/proxy.ts';
import { openAwards } from '../popups/awards.ts';
import { ACTIVITY_TYPES, type Award, type MallProduct, vipBonusOf } from './goods.ts';

/** Milliseconds before calling back a caller that shows the awards itself. */
const OWN_AWARDS_DELAY = 500;

/** Platform messages after which paying again is pointless. */
const LIMITS = ['首充礼包只能购买一次', '尚未到下次购买时间', '您今天已购买过此礼包'];

/** Shows a payment's awards, and then any event bonuses. Always calls back. */
export function showChargeTips(goods: MallProduct, done: () => void) {
  const { awardsList = [], awardSkinId, dontShowAward } = goods;
  if (!awardsList.length) {
    done();
    return;
  }
  if (dontShowAward) {
    world.after(OWN_AWARDS_DELAY, done);
    return;
  }
  const extra = extraFor(goods);
  const rows = [...awardsList.map((award) => rowFor(award, goods)), ...extra];
  // After a scene change the payment still completes, but without the events' popups.
  const proceed = (end: PopupEnd) => (end === 'cleared' ? done() : runEvents(goods, done));
  if (awardSkinId) {
    Popup('AwardSkinTipsPop')
      .inTurn()
      .finally(proceed)
      .show((pop) => {
        pop.init(rows, awardSkinId);
        Sound.playSound('sAcceptAward');
      });
  } else {
    openAwards((pop) => {
      pop.init(1);
      pop.UpdatePop(rows);
      pop.showVipTips(extra.length > 0);
    }).finally(proceed);
  }
}

function rowFor(award: Award, { amount, cornerDesc, activityType }: MallProduct): AwardTipEntry {
  const { awardsNum, awardsImage, awardsType, propId } = award;
  const propDesc = bonusText(award);
  if (propDesc) return { propImg: awardsImage, propDesc };
  if (awardsType === AWARD_TYPES.phoneCredit) gx.AccountManager?.phoneConfig.refreshData();
  const bonus = Number(amount) > 0 && Number(cornerDesc) > 0 ? Number(amount) : 0;
  const count = (awardsNum + bonus) * (activityType === ACTIVITY_TYPES.double ? 2 : 1);
  return { propId, propImg: awardsImage, propNumAdd: awardAmount({ ...award, awardsNum: count }) };
}

function extraFor(goods: MallProduct): AwardTipEntry[] {
  if (!isOn('vipSend')) return [];
  const { jewel, coin } = vipBonusOf(goods, gx.account.vipLevel);
  if (jewel) return [{ propId: JEWEL, propNumAdd: jewel }];
  return coin ? [{ propId: COIN, propNumAdd: coin }] : [];
}

/** Runs the events that give something for every payment. */
function runEvents(goods: MallProduct, done: () => void) {
  const { AccountManager: account } = gx;
  const events = account?.chargeHandler?.handler;
  if (!events) {
    done();
    return;
  }
  let now: number | undefined;
  BaseLinker('HttpHeartBeat')
    .finally(() => events.start(goods, now ?? account.serverTimestamp, () => done()))
    .request(({ timestamp } = {}) => {
      now = timestamp;
    }, 'ignore');
}

/** Shows that a payment was cancelled or failed, and offers to pay again. Always calls one of the callbacks. */
export function showChargeCancelOrFail(
  reason: string,
  goods: MallProduct,
  paid: () => void,
  failed: () => void,
) {
  if (LIMITS.some((limit) => reason.includes(limit))) {
    Toast(reason).show();
    failed();
    return;
  }
  let paysAgain = false;
  const { failPopup } = goods;
  const argument = failPopup ? goods : reason.includes('取消') ? 'cancel' : 'fail';
  const popup: SinglePopup = Popup(failPopup ?? 'ChargeTipsPop');
  popup
    .finally(() => {
      if (paysAgain) bridge('gameOpenPay', goods, paid, failed).called();
      else failed();
    })
    .show(
      (pop) => pop.init(argument),
      (answer) => {
        paysAgain = Boolean(answer);
      },
    );
}
