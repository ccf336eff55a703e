/*
 * Subscribes to four bonus messages on load and applies each to the seat at its place; an empty
 * seat gets nothing. Fortunate and mermaid prizes are credited in a `pay` callback, which goes to
 * the award manager if there is one and otherwise runs at once.
 */
import { Component } from '#engine';
import { gx, type ResultOf } from '#framework';
import { PEARL } from '#platform';
import { awardRow, openAwards } from '#src/platform/popups/awards.ts';
import { DiceAwardMsg, FortunateMsg, MermaidAwardMsg, PearlExchangeMsg } from '../messages/bonuses.ts';
import type { CannonManager } from './cannon-manager.ts';
import { CannonControl } from './control.ts';
import { onDiceAwardMsg } from './dice-game.ts';

/** The award list's title for an exchange. */
const EXCHANGED = 2;

/** Routes bonus prize messages to the seats. */
export class BonusMessages extends Component {
  seats!: CannonManager;

  override onLoad() {
    const link = gx.scene.WSLinkManager;
    link.on(PearlExchangeMsg, (exchange) => this.onPearlExchangeMsg(exchange), this);
    link.on(DiceAwardMsg, (award) => this.onDiceAwardMsg(award), this);
    link.on(FortunateMsg, (news) => this.onFortunateMsg(news), this);
    link.on(MermaidAwardMsg, (award) => this.onMermaidAwardMsg(award), this);
  }

  private onPearlExchangeMsg({ place, count }: ResultOf<typeof PearlExchangeMsg>) {
    const battery = this.seats.getOccupied(place);
    // The last pearl entry wins, because `propCount` is a new total and not a gain: entries of 500
    // and then 450 leave the seat at 450.
    const pearls = count.filter(({ propId }) => propId === PEARL).at(-1);
    if (battery && pearls) battery.coins = pearls.propCount;
    // Other players' seats only show the new total; the account and the award list concern the
    // local player.
    if (!battery?.isOwn) return;
    const account = gx.account;
    account.onPropsChange(count.map(({ propId, propCount }) => ({ propId, propNum: propCount })));
    if (pearls) account.pearls = pearls.propCount;
    // Entries with an `addCount` of 0 or below still update the account above, but are not listed
    // as awards.
    const gains = count.filter(({ addCount }) => addCount > 0);
    openAwards((pop) => {
      pop.init(EXCHANGED);
      pop.UpdatePop(gains.map(({ propId, addCount }) => awardRow(propId, addCount)));
    });
  }

  /** An older server omits the place; the award is then the local player's. */
  private onDiceAwardMsg(award: ResultOf<typeof DiceAwardMsg>) {
    const battery = award.place === undefined ? this.seats.own : this.seats.getOccupied(award.place);
    if (battery) onDiceAwardMsg(battery, award);
  }

  private onFortunateMsg({ infos }: ResultOf<typeof FortunateMsg>) {
    for (const { place, gainPearl } of infos) {
      const battery = this.seats.getOccupied(place);
      if (!battery || !gainPearl) continue;
      const pay = () => battery.purse.addCoins(gainPearl);
      if (gx.AwardManager) gx.AwardManager.playFortunatePop({ battery, gainPearl }, pay);
      else pay();
    }
  }

  private onMermaidAwardMsg(award: ResultOf<typeof MermaidAwardMsg>) {
    const battery = this.seats.getOccupied(award.place);
    if (!battery) return;
    const prize = { ...award, battery };
    // `totalsNow` is called only inside `pay`, so the totals are taken when the prize is paid, not
    // when the message arrives.
    const totalsNow = battery.purse.deferTotals({ coins: award.coins, jewels: battery.jewels });
    const pay = () => {
      gx.AwardManager?.playBigRichRatePop(prize);
      battery.onBulletHitFish({ ...totalsNow(), gainCoins: award.gainCoins, isCaught: 1 });
      // This comes after the totals: the setter redraws the coins from the account, which the seat
      // held back while `fakeShooting` was true.
      if (battery instanceof CannonControl) battery.fakeShooting = false;
    };
    if (gx.AwardManager) gx.AwardManager.playAwardMermaidsPop(prize, pay);
    else pay();
  }
}
