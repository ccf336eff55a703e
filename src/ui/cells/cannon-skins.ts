import { pictures } from '#engine';
import { gx } from '#framework';

/** Pictures and names of cannon skins, for menus. */
export const CannonSkinsAssets = {
  /**
   * The picture's name. The base skin (0) depends on the cannon level, and is the fallback for skins without a picture.
   */
  getCannonSkin(skinId: number, level?: number): string {
    const picture = `cannon-${skinId}`;
    if (pictures.has(picture)) return picture;
    return `cannon-base-${gx.account.cannonConfig.getCannonCount(level)}`;
  },

  /** The skin's display name. */
  getCannonName: (skinId: number): string => gx.account.batteryConfig.getSkinName(skinId),

  /** The name of the skin that comes with a VIP level. */
  getNewVipName: (vipLevel: number): string => CannonSkinsAssets.getCannonName(vipLevel),
};
