import { pictures, type Sprite } from '#engine';
import { gx } from '#framework';

/** What a cannon looks like, and what it fires: the names of the pictures. */
export interface Skin {
  cannon: string;
  bullet: string;
  fishnet: string;
}

const skin = (name: string | number): Skin => ({
  cannon: `cannon-${name}`,
  bullet: `bullet-${name}`,
  fishnet: `fishnet-${name}`,
});

/** The look of a cannon that wears nothing. It gets more barrels with its level. */
export const getBaseSkin = (level: number): Skin =>
  skin(`base-${gx.AccountManager!.cannonConfig.getCannonCount(level)}`);

/** What there is of a skin. All else stays as it is without it. */
export const findSkin = (skinId: number | string): Partial<Skin> =>
  Object.fromEntries(Object.entries(skin(skinId)).filter(([, picture]) => pictures.has(picture)));

/** Fetches a skin's pictures, so that the first shot finds its bullet and its net. */
export function prepareSkin(skin: Skin) {
  for (const picture of Object.values(skin)) pictures.load(picture, () => {});
}

/** Shows a picture in its own size, whatever the sprite has shown before. */
export function showWhole(sprite: Sprite, picture: string, done?: () => void) {
  sprite.setPicture(picture, (isShown) => {
    const { texture, node } = sprite;
    if (!isShown || !texture) return;
    node.setSize(texture.width, texture.height);
    done?.();
  });
}
