import { pictures, type Sprite } from '#engine';
import { gx } from '#framework';

/** The picture names of a cannon and of what it fires. */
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

/** The default skin of a level. Higher levels have more barrels. */
export const getBaseSkin = (level: number): Skin =>
  skin(`base-${gx.account.cannonConfig.getCannonCount(level)}`);

/** The pictures that a skin defines. The rest come from the underlying skin. */
export const findSkin = (skinId: number | string): Partial<Skin> =>
  Object.fromEntries(Object.entries(skin(skinId)).filter(([, picture]) => pictures.has(picture)));

/** Preloads a skin's pictures, so that its bullet and net are ready for the first shot. */
export function prepareSkin(skin: Skin) {
  for (const picture of Object.values(skin)) pictures.load(picture, () => {});
}

/** Shows a picture at its natural size, whatever the sprite showed before. */
export function showWhole(sprite: Sprite, picture: string, done?: () => void) {
  sprite.setPicture(picture, (isShown) => {
    const { texture, node } = sprite;
    if (!isShown || !texture) return;
    node.setSize(texture.width, texture.height);
    done?.();
  });
}
