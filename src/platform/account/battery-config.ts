import { dateOf, gx, Linker } from '#framework';
import type { BaseConfig } from './configuration.ts';
import { EVENT_REFRESH_BATTERY, EVENT_REFRESH_WQUIPMENT } from './events.ts';

/** A skin for the cannon, its bullets and its nets. */
export interface SkinRow {
  skinId: number | string;
  /** 4 for those from activities, 5 for those from the shop. */
  type: number;
  cannonName: string;
  cannonDesc: string;
}

export interface OwnedSkin {
  skinCannonId: number;
  /** The expiry date of a temporary skin. */
  useEndTime?: string;
}

/** A skin in the player's bag. */
export interface BagSkin extends Pick<SkinRow, 'cannonName' | 'cannonDesc'>, Pick<OwnedSkin, 'useEndTime'> {
  skinId: number;
  /** Unlocked by the player's levels. */
  isSystem?: boolean;
}

/** The skins that the client treats specially. */
export const SKIN_IDS = { base: 0, noble: 1001, level: 3001, pioneer: 5004, firstCharge: 5005 } as const;

const BASE_SKIN: BagSkin = {
  skinId: SKIN_IDS.base,
  cannonName: '星星之火',
  cannonDesc: '系统免费赠送获得',
  isSystem: true,
};
const LEVEL_SKIN: BagSkin = {
  skinId: SKIN_IDS.level,
  cannonName: '银河战舰',
  cannonDesc: '解锁20倍炮获得',
  isSystem: true,
};
export const LEVEL_OF_LEVEL_SKIN = 20;
const NOBLE_SKIN = { skinId: SKIN_IDS.noble, cannonName: '贵族礼炮' };
/** One for each VIP level from 1 on. */
const VIP_SKINS = [
  '激情风暴',
  '碧玉无双',
  '激战时刻',
  '万象之力',
  '紫金麒麟',
  '寒冰之刃',
  '无尽之刃',
  '天上人间',
].map(
  (cannonName, index): BagSkin => ({
    skinId: index + 1,
    cannonName,
    cannonDesc: `通过VIP${index + 1}获得`,
    isSystem: true,
  }),
);

/** Skins that can be previewed in the shop, in the order of their pictures. */
const SHOWN_IN_SHOP = [5001, 5002, 5003, 5005];

/** The cannon skins: all that exist, those owned, and the one equipped. */
export class BatteryConfig {
  data: SkinRow[] = [];
  private owned: OwnedSkin[] = [];
  private equipped = -1;
  private hasTable = false;

  initConfigData({ cannon }: Pick<BaseConfig, 'cannon'>) {
    this.data = cannon;
    this.hasTable = true;
    gx.AccountManager?.emits(EVENT_REFRESH_BATTERY);
  }

  /** Requests the table of skins, unless it was loaded at login. Does not call back after a failure. */
  refreshData(done?: () => void) {
    if (this.hasTable) {
      done?.();
      return;
    }
    Linker('GetBatteryList')
      .showMessage(false)
      .request((reply) => {
        this.initConfigData(reply);
        done?.();
      }, 'ignore');
  }

  /** Stores the skins that the player owns. */
  onRefreshBattery(skins: OwnedSkin[]) {
    this.owned = skins;
  }

  setEquipBattery(skinId: number) {
    const { AccountManager: account } = gx;
    this.equipped = skinId;
    if (account) account.cannonConfig.skinId = skinId;
    account?.emits(EVENT_REFRESH_WQUIPMENT);
  }

  /** The equipped skin: the base skin if it has expired, -1 before the status has loaded. */
  getEquipBattery() {
    const skin = this.owned.find(({ skinCannonId }) => skinCannonId === this.equipped);
    return skin && hasExpired(skin) ? BASE_SKIN.skinId : this.equipped;
  }

  /** Unequips the skin if it has expired. */
  refreshEquipedBattery() {
    this.equipped = this.getEquipBattery();
  }

  /** All skins that the player was ever granted, including expired ones. */
  gethasBattery(): readonly OwnedSkin[] {
    return this.owned;
  }

  checkIsHave(skinId: number) {
    return this.owned.some(({ skinCannonId }) => skinCannonId === skinId);
  }

  /** The player's own skin of that id, unless it has expired. */
  getHasBatteryById(skinId: number) {
    return this.owned.find((skin) => skin.skinCannonId === skinId && !hasExpired(skin));
  }

  getBatteryById(skinId: number) {
    return this.data.find((row) => Number(row.skinId) === skinId);
  }

  /** Empty for an unknown skin. */
  getSkinName(skinId: number) {
    const given = [BASE_SKIN, LEVEL_SKIN, NOBLE_SKIN, ...VIP_SKINS].find((skin) => skin.skinId === skinId);
    return (given ?? this.getBatteryById(skinId))?.cannonName ?? '';
  }

  getResourceIndexById(skinId: number) {
    const index = SHOWN_IN_SHOP.indexOf(skinId);
    return index < 0 ? undefined : index;
  }

  /** All skins that the player can equip, the equipped one first. */
  getBagBattery(): BagSkin[] {
    const { ownCannonLevel, vipLevel } = gx.account;
    const equipped = this.getEquipBattery();
    const given = [
      BASE_SKIN,
      ...(ownCannonLevel >= LEVEL_OF_LEVEL_SKIN ? [LEVEL_SKIN] : []),
      ...VIP_SKINS.slice(0, vipLevel),
    ];
    const bought = this.owned.flatMap((skin) => {
      const { skinCannonId: skinId, useEndTime } = skin;
      const row = this.getBatteryById(skinId);
      const isGiven = !row && given.some((other) => other.skinId === skinId);
      if (isGiven || hasExpired(skin)) return [];
      // A skin that the table lacks has no texts, but can still be equipped.
      return { cannonName: '', cannonDesc: '', ...row, skinId, useEndTime };
    });
    const place = ({ skinId }: BagSkin) => (skinId === equipped ? 0 : 1);
    return [...bought, ...given].sort((a, b) => place(a) - place(b));
  }
}

const hasExpired = ({ useEndTime }: OwnedSkin) =>
  Boolean(useEndTime) && dateOf(useEndTime).getTime() < gx.account.serverTimestamp * 1000;
