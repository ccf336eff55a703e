import { pictures } from '#engine';
import { gx } from '#framework';

/** How menus show the cannon's skins. */
export const CannonSkinsAssets = {
  /** The picture's name. The base skin, 0, follows the cannon level; it also stands in for a skin without a picture. */
  getCannonSkin(skinId: number, level?: number): string {
    const picture = `cannon-${skinId}`;
    if (pictures.has(picture)) return picture;
    return `cannon-base-${gx.AccountManager!.cannonConfig.getCannonCount(level)}`;
  },

  /** The skin's name, as a text. */
  getCannonName: (skinId: number): string => gx.AccountManager!.batteryConfig.getSkinName(skinId),

  /** The name of the skin that comes with a VIP level. */
  getNewVipName: (vipLevel: number): string => CannonSkinsAssets.getCannonName(vipLevel),
};
