import { gx } from '#framework';
import { type Award, type CannonBattery, GAIN_DELAY } from '#src/room/seats/battery.ts';

/** Pays the prize of a turtle or a pot, whose amount is shown larger than that of a catch. */
export function onBulletHitFishTortoise(battery: CannonBattery, award: Award) {
  battery.onBulletHitFish({ ...award, gainCoins: 0 });
  if (award.gainCoins > 0) flyGainCoinsTortoise(battery, award.gainCoins, GAIN_DELAY);
}

/** Floats a large number up from the barrel. */
export function flyGainCoinsTortoise(battery: CannonBattery, amount: number, delay: number) {
  battery.after(delay, () => {
    const { x, y } = battery.getCannonPosition();
    gx.AwardManager?.textsLayer.floatLabelBig({ x, y: battery.rotation ? y - 80 : y }, amount);
  });
}
