import type { BaseConfig } from './configuration.ts';

export interface SkinRow {
  skinId: number | string;
  /** 4 for those from activities, 5 for those from the shop. */
  type: number;
  openSkill?: string;
}

export interface OwnedSkin {
  skinCannonId: number;
  /** A date, for a skin that is held for a while only. */
  useEndTime?: string;
}

/** The cannon's skins. */
export class BatteryConfig {
  initConfigData(_config: BaseConfig) {}

  /** Takes the skins that the player owns. */
  onRefreshBattery(_skins: OwnedSkin[]) {}

  setEquipBattery(_skinId: number) {}
}
