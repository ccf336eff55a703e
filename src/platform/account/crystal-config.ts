import { defineEvent, Emitter } from '#engine';
import { Linker, usableRows } from '#framework';
import { ask, requestOnce } from '../ask.ts';

export interface CrystalInfo {
  /** Crystals that the player has. */
  crystalNum: number;
  /** How many exchanges are allowed per day, and how many were made today. */
  exchangeNum: number;
  usedExchangeNum: number;
  /** Each token allows one more exchange. */
  exchangeToken: number;
}

/** What crystals can be exchanged for. */
export interface CrystalOffer {
  id: number;
  seq: number;
  /** The price. */
  crystalNum: number;
  /** Items and counts, as "27,1#3,50". */
  normalExchange: string;
}

/** A fish that drops crystals. */
export interface CrystalFish {
  id: number;
  description: string;
  rate: number;
}

/** Emitted when the player's crystal status has been reloaded. */
export const REFRESH_USER_INFO = defineEvent('REFRESH_USER_INFO');
/** Emitted when a catch has changed the number of crystals. */
export const HIT_CRYSTAL_FISH = defineEvent('HIT_CRYSTAL_FISH');

/** The player's magic crystals and their exchange offers. Each part is loaded on demand. */
export class UserCrystalConfig extends Emitter {
  crystalInfo?: CrystalInfo;
  crystalConfig?: CrystalOffer[];
  crystalHandbook?: CrystalFish[];

  get amount() {
    return this.crystalInfo?.crystalNum ?? 0;
  }

  /** Ignored until the crystal status has loaded. */
  set amount(count: number) {
    if (!this.crystalInfo || count === this.amount) return;
    this.crystalInfo.crystalNum = count;
    this.emits(HIT_CRYSTAL_FISH);
  }

  refreshCrystalInfo(done?: () => void, failed?: () => void, showsMessage = true) {
    const keep = (info?: CrystalInfo) => {
      if (!info) return failed?.();
      this.crystalInfo = info;
      done?.();
      this.emits(REFRESH_USER_INFO);
    };
    ask(Linker('GetCrystalInfo').showMessage(showsMessage), keep, failed);
  }

  refreshCrystalConfig(done?: () => void, failed?: () => void) {
    const keep = (offers: CrystalOffer[]) => {
      this.crystalConfig = usableRows(offers)?.sort((a, b) => a.seq - b.seq);
    };
    requestOnce(() => this.crystalConfig, Linker('GetCrystalConfig'), keep, done, failed);
  }

  refreshCrystalHandbook(done?: () => void, failed?: () => void) {
    const keep = (fishes: CrystalFish[]) => {
      this.crystalHandbook = usableRows(fishes)?.sort((a, b) => a.id - b.id);
    };
    requestOnce(() => this.crystalHandbook, Linker('GetCrystalHandbook'), keep, done, failed);
  }
}
