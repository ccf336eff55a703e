/*
 * Turns a payment into a series of award displays for the running events. `initChargeHandler`
 * builds a chain with one step per event, and a step works out its drop with the shared rules,
 * shows it and calls `next`. The scratch-card step relies on progress fetched in advance and
 * updated here, whereas the rich-man step asks the server at the time of the payment. A path that
 * didn't call `next` would stall the rest of the chain.
 */
import { bus, pictures } from '#engine';
import { ActivityLinker, dateOf, gx, Linker, MiddleWare } from '#framework';
import { ACTIVITY, type MallProduct } from '#platform';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { notifyBadge } from '#ui';
import { NEW_YEAR, readCondition } from '../new-year/words.ts';
import type { ScratchInfo } from '../scratch-cards/endpoints.ts';
import { addPayment, progressBefore, wordForPrice } from './drop-rules.ts';
import { CHARGE_PROGRESS_CHANGE, FRESH_SUPER_INFO } from './events.ts';

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Instantiated for each new account. */
    ChargeHandler?: typeof ChargeHandler;
  }
}

type Paid = Pick<MallProduct, 'price'>;
type Next = () => void;

/**
 * `now` is in seconds and a date's time in milliseconds, hence the division. At the exact end time
 * the event still counts as running.
 */
const hasEnded = (endTime: string | number, now: number) => now > dateOf(endTime).getTime() / 1000;

/** Shows one award row. `next` runs exactly once, also when the picture is missing or the scene changes. */
function showDrop(row: AwardTipEntry & { propImg: string }, next: Next) {
  pictures.load(row.propImg, (texture) => {
    if (texture) gx.PopupManager.showAwardTips([row]).finally(() => next());
    else next();
  });
}

/** Shows what the running events drop for a payment, one after the other. The server has granted it all already. */
export class ChargeHandler {
  /** One step per running event. The time is the server's, in seconds. */
  handler?: MiddleWare<[goods: MallProduct, now: number]>;
  /** A local copy that each payment adds to, until the next rebuild replaces it. */
  scrapData?: Pick<ScratchInfo, 'dropRechargeAmount' | 'userRechargeProgress' | 'endTime'>;

  /** Rebuilds the chain from the activity list. A run that is under way keeps its own chain. */
  initChargeHandler() {
    const chain = new MiddleWare<[goods: MallProduct, now: number]>();
    this.handler = chain;
    const account = gx.AccountManager;
    if (!account?.initConfig.activity?.length) return;
    let steps = 0;
    for (const { activityType, activityId } of account.initConfig.activity) {
      if (activityType === ACTIVITY.scratchCards) {
        this.initScrapProgress(activityId);
        steps = chain.use((...step) => this.chargeScrapCardReward(...step));
      } else if (activityType === NEW_YEAR) {
        steps = chain.use((...step) => this.chargeWordReward(...step));
      }
    }
    // Added after the loop, so that the coin comes after the words and cards, whatever the order
    // of the activity list.
    if (account.richManActivityId) steps = chain.use((...step) => this.chargeRichManReward(...step));
    if (!steps) this.handler = undefined;
  }

  /**
   * Until the reply arrives, `scrapData` keeps its previous value; if it has none, the
   * scratch-card step passes straight on.
   */
  initScrapProgress(activityId: number | undefined) {
    if (!activityId) return;
    Linker('GetGuaGuaKaUrl', { activityId, activityType: ACTIVITY.scratchCards }).request((info) => {
      const { dropRechargeAmount, userRechargeProgress, endTime } = info;
      this.scrapData = { dropRechargeAmount, userRechargeProgress, endTime };
      notifyBadge(
        'SCROLL_NUMS',
        info.userSupperScratchNum + info.userMiddleScratchNum + info.userCommonScratchNum,
      );
    }, 'ignore');
  }

  chargeWordReward({ price }: Paid, now: number, next: Next) {
    const config = gx.AccountManager?.initConfig.wordTagInitConfig;
    if (!config?.wordTagStatus || config.endTime < now) return next();
    // A condition without a minimum is dropped, which includes malformed text, as that reads as an
    // empty condition. A missing maximum becomes 0, so such a band matches no ordinary price.
    const bands = config.rechargeCondition.flatMap(({ wordTag, wordCondition }) => {
      const { rechargeMoneyMin, rechargeMoneyMax = 0 } = readCondition(wordCondition);
      return rechargeMoneyMin === undefined ? [] : { wordTag, rechargeMoneyMin, rechargeMoneyMax };
    });
    const word = wordForPrice(bands, price);
    if (word) gx.PopupManager.showSpringFestivalAwardHaveShadow(word, () => next());
    else next();
  }

  chargeScrapCardReward({ price }: Paid, now: number, next: Next) {
    const data = this.scrapData;
    if (!data || hasEnded(data.endTime, now)) return next();
    const { count, rest } = addPayment(data.userRechargeProgress, price, data.dropRechargeAmount);
    // Stored even when no card drops, so that small payments add up. With a step of 50 and a
    // progress of 40, paying 5 leaves 45; paying 10 more gives one card and leaves 5.
    data.userRechargeProgress = rest;
    if (!count) return next();
    bus.emits(FRESH_SUPER_INFO, { addNum: count, restGress: rest });
    showDrop({ propImg: 'scratchCard', propDesc: `X${count}`, name: '中级' }, next);
  }

  chargeRichManReward({ price }: Paid, now: number, next: Next) {
    const activityId = gx.AccountManager?.richManActivityId;
    if (!activityId) return next();
    // Set by the reply and read in `finally`. It stays 0 after a failure or for an ended event,
    // and the chain then goes on without a display.
    let coins = 0;
    ActivityLinker(ACTIVITY.richMan, { activityId })
      .finally(() => (coins ? showDrop({ propImg: 'rich_man_coin', propNumAdd: coins }, next) : next()))
      .request(({ endTime, userRechargeProgress, dropRichCoinRecharge: step, userCoin }) => {
        if (hasEnded(endTime, now)) return;
        // The reply's progress already includes this payment, so the earlier progress is worked
        // out first. With a step of 50, a payment of 30 and a reported 20, the progress before was
        // 40; 40 + 30 then gives one coin and leaves 20.
        const { count, rest } = addPayment(progressBefore(userRechargeProgress, price, step), price, step);
        coins = count;
        bus.emits(CHARGE_PROGRESS_CHANGE, { curProgress: rest, userCoin });
      }, 'ignore');
  }
}
