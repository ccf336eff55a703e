/*
 * Withdraws one of three kinds of money, each by its own request, through the steps shared in
 * CashOut. `initView` prepares a prize, while `initRedPacketView` prepares the master's reward or
 * the balance; one of them must run before the player can withdraw. `draw` then picks the request
 * from what was stored. Balances are kept in fen for requests and reports, and turned into yuan
 * only for display and for the minimum.
 */
import { screen } from '#engine';
import { closePopup, gx, Linker, newBuryingPoint } from '#framework';
import { REFRESH_REMIND } from '#platform';
import { FEN_PER_YUAN } from '#ui';
import type { SynthesisEntry } from '../exchange/endpoints.ts';
import { prizeRow } from '../exchange/exchange-cell.tsx';
import { refreshAfterSynthesis, synthesisRequest } from '../exchange/synthesis.ts';
import { AFTER_POPUP, toastLater } from '../prizes/receiver.ts';
import { CashOut, CashPacket, FAILED_TEXT, PAID_TEXT, reportRedPacket } from './cash-out.tsx';

interface CashPrize {
  entry: SynthesisEntry;
  /** The exchange shop's cell that it was chosen from. */
  cell: { updateSurplusTimes(): void };
}

/** Withdraws a cash prize of the exchange shop, the master's reward or the red-packet balance. */
export class RedPacketPop extends CashOut {
  readonly outsideClose = false;
  private prize?: CashPrize;
  /** The balance, in the modes without a prize. */
  private fen = 0;

  initView(entry: SynthesisEntry, cell: CashPrize['cell']) {
    this.prize = { entry, cell };
    // The minimum stays 0 for a prize, so any positive amount can be withdrawn.
    this.showAmount(entry.rmbAmount);
  }

  initRedPacketView({ propNum }: { propNum: number }, isMaster: boolean) {
    this.fen = propNum;
    this.isReceiveMaster = isMaster;
    // In yuan, like the shown amount: for a master 4999 fen are 49.99 and refused, while 5000 fen
    // pass.
    this.minimum = isMaster ? 50 : 1;
    this.rulePage = isMaster ? 'ReceiveMasterRule' : 'RedPacketRuleNewYear';
    if (isMaster) this.title.string = '收徒奖励';
    this.showBalance(propNum / FEN_PER_YUAN);
  }

  protected draw() {
    if (this.prize) this.drawPrize(this.prize);
    else if (this.isReceiveMaster) this.drawMasterReward();
    else this.drawBalance();
  }

  private drawPrize({ entry, cell }: CashPrize) {
    // After a success `send` leaves the button locked, so a second tap can't send the prize again
    // before the popup closes.
    this.send(synthesisRequest(entry), () => {
      refreshAfterSynthesis();
      cell.updateSurplusTimes();
      gx.PopupManager.showAwardTips([prizeRow(entry)], () => {
        closePopup(this);
        toastLater(AFTER_POPUP, PAID_TEXT);
      });
    });
  }

  private drawMasterReward() {
    const report = (isPaid: boolean) =>
      newBuryingPoint('A_VELQUIN0114000878', { extract_state: Number(isPaid), extract_money: this.fen });
    this.send(
      Linker('GetGameRecruitDrawCash'),
      (reply) => {
        const restMoney = reply?.restMoney ?? 0;
        const isPaid = restMoney >= 0;
        report(isPaid);
        toastLater(AFTER_POPUP, isPaid ? PAID_TEXT : FAILED_TEXT);
        // The request itself succeeded, so `send` doesn't unlock the button. Without this the
        // popup would stay open with a dead button.
        if (!isPaid) return this.unlock();
        this.node.emits(REFRESH_REMIND, restMoney);
        closePopup(this);
      },
      () => report(false),
    );
  }

  private drawBalance() {
    this.send(
      Linker('DrawCashRedPacket', { cash: this.fen }),
      (reply) => {
        const isPaid = !reply?.mark;
        // Closes whether or not the money was paid, so no unlock is needed here, unlike for the
        // master's reward.
        closePopup(this);
        toastLater(AFTER_POPUP, isPaid ? PAID_TEXT : FAILED_TEXT);
        reportRedPacket(isPaid, this.fen);
      },
      () => reportRedPacket(false, this.fen),
    );
  }
}

export default screen(RedPacketPop, (pop, part) => <CashPacket pop={pop} part={part} title="现金红包" />);
