/*
 * Withdraws the cash of one word-collection activity. The amount is either handed over in yuan
 * through `init` or fetched in fen through `initWithUrl`. Both keep the activity's id, which
 * `draw` needs for its request, so one of them must run before a withdrawal. CashOut calls `draw`
 * only after its own checks.
 */
import { screen } from '#engine';
import { closePopup, Linker, Toast } from '#framework';
import { FEN_PER_YUAN, loadContent } from '#ui';
import { CashOut, CashPacket, FAILED_TEXT, PAID_TEXT, reportRedPacket } from './cash-out.tsx';

/** Withdraws the player's share of the word collection's cash. */
export class CollectWordRedPacketPop extends CashOut {
  protected override rulePage = 'collectWordRedBagRule' as const;
  protected override minimum = 1;
  private activityId = 0;

  /** The amount is in yuan. */
  init(activityId: number, amount: string) {
    this.activityId = activityId;
    // Text that isn't a number becomes 0, which leaves the withdraw button disabled.
    this.showBalance(Number(amount) || 0);
  }

  /** Asks the server for the amount. */
  initWithUrl(activityId: number) {
    this.activityId = activityId;
    loadContent(this, Linker('GetRedPacketNumber', { activityId }), ({ cash }) =>
      this.showBalance(cash / FEN_PER_YUAN),
    );
  }

  protected draw() {
    this.send(
      Linker('GetRedPacketMoney', { activityId: this.activityId }),
      (reply) => {
        const isPaid = !reply?.mark;
        closePopup(this);
        Toast(isPaid ? PAID_TEXT : FAILED_TEXT).show();
        reportRedPacket(isPaid, this.moneyCount);
      },
      () => reportRedPacket(false, this.moneyCount),
    );
  }
}

export default screen(CollectWordRedPacketPop, (pop, part) => (
  <CashPacket pop={pop} part={part} title="集字红包" />
));
