/*
 * Sells one crystal offer: a tap checks the balance and the exchange count, a popup asks for
 * confirmation, and the exchange is sent. `isExchange` is held throughout, so that further taps do
 * nothing.
 */
import { gx, Linker, Popup, passesChecks } from '#framework';
import { crystalPrizeOf } from './crystal-prize.ts';
import type { CrystalEntry } from './endpoints.ts';
import { countRefusal, ExchangeCell } from './exchange-cell.tsx';

/** An item that costs crystals. */
export class CrystalItem extends ExchangeCell {
  itemData!: CrystalEntry;

  init(entry: CrystalEntry) {
    this.itemData = entry;
    const { amount, isYuan, name, picture } = crystalPrizeOf(entry);
    this.showCard({
      look: 'epic',
      title: `${amount}${isYuan ? '元' : ''} ${name}`,
      picture,
      price: `${entry.crystalNum}魔晶`,
      onBuy: () => this.onCrystal(),
    });
  }

  onCrystal() {
    if (this.isExchange) return;
    const { crystalInfo } = gx.account.crystalConfig;
    // Until the balance is known, the server decides.
    const isShort = crystalInfo !== undefined && crystalInfo.crystalNum < this.itemData.crystalNum;
    // A check that doesn't apply is `false`; a text refuses. Holding 30 crystals against a price
    // of 50 gives the first text.
    if (!passesChecks(isShort && '魔晶余额不足，快去打魔晶鱼获取魔晶吧！', countRefusal())) return;
    // Released by `unlock` when the player declines, by `send` on failure, and by `showAward`
    // after success.
    this.isExchange = true;
    // Set by the result callback and read when the popup has ended, so closing it without a result
    // frees the cell.
    let isConfirmed = false;
    Popup('CrystalExchangeTip')
      .finally(() => (isConfirmed ? this.exchange() : this.unlock()))
      .show(
        (pop) => pop.init(this.itemData),
        (result) => {
          isConfirmed = result === true;
        },
      );
  }

  private exchange() {
    this.send(Linker('GetCrystalOut', { exchangeId: this.itemData.id }).showLoading(true), () => {
      const { propId, amount } = crystalPrizeOf(this.itemData);
      this.showAward({ propId, propNumAdd: amount });
      gx.account.propsConfig.updateUserProp();
    });
  }
}
