import { stage } from '#engine';
import { gx, ROOM } from '#framework';
import type { Fish } from '../fish/fish.ts';
import type { HitResult } from '../seats/hit-result.ts';
import type { AwardManager } from './award-manager.ts';
import { collectionOf } from './props.tsx';

/** Seconds after a catch at which its coins and drops start to fly. */
export const COIN_FLIGHT_DELAY = 0.6;

/** The height above the lower edge of the screen that the seats and the row of props take up, with a number over them. */
const SEAT_HEIGHT = 210;

/** The pirates' box, if its own fish class has been loaded. */
interface TreasureBox extends Fish {
  fishAnimaPlay?(clip: string): void;
}

/** Presents a hit in a room with special awards. */
type RoomAward = (awards: AwardManager, hit: HitResult) => void;

/** Matches show points; the daily match pays nothing else. */
const inMatch: RoomAward = (awards, hit) => {
  const { battery, score, fish } = hit;
  const gainCoins = gx.SceneManager.roomData.type === 'daily' ? 0 : hit.gainCoins;
  const scoreAdd = score === undefined ? 0 : score - battery.score;
  battery.onBulletHitFishInFightRoom({ ...hit, scoreAdd });
  const position = awards.present({ ...hit, gainCoins });
  if (!position || !scoreAdd) return;
  if (gainCoins > 0 && fish.info.type !== 'NORMAL')
    awards.wheelsLayer.playAwardWheelFight({ battery, scoreAdd });
  const { x, y } = position;
  // Clear of the coins, if it pays any, and of dropped diamonds over them. Near the lower edge, the seats and props are below.
  const isLow = y - stage.screenBoundingBox.y < SEAT_HEIGHT;
  const height = gainCoins <= 0 ? -20 : isLow ? 160 : -78;
  awards.after(COIN_FLIGHT_DELAY, () => awards.textsLayer.floatScoreLabel({ x, y: y + height }, scoreAdd));
};

/** Fish drop stones and ranking points. */
const withStones: RoomAward = (awards, hit) => {
  const { battery, score, stoneID, stoneNum = 0, stoneScore, stoneScoreAdd: bonus } = hit;
  const position = awards.present(hit);
  if (!position || !(stoneID || stoneScore)) return;
  const x = position.x - (stoneScore ? 60 : 0);
  const y = position.y + 100;
  const target = collectionOf(battery);
  awards.after(COIN_FLIGHT_DELAY, () => {
    const { propsLayer } = awards;
    if (stoneID && stoneNum) propsLayer.flyCollectPropItem(stoneID, stoneNum, 0, { x, y }, target);
    if (stoneScore) propsLayer.flyCollectPropItem('stoneScore', stoneScore, bonus, { x: x - 120, y }, target);
    if (stoneNum > 1 && score)
      propsLayer.flyCollectPropItem('pokerTopScore', score, bonus, { x: x + 120, y }, target);
  });
};

/** Pirates show their drops themselves. */
const inPirateRoom: RoomAward = (awards, hit) => {
  const { fish, gainCoins, isCaught } = hit;
  const { type } = fish.info;
  if (type === 'PIRATE' && isCaught) gx.FishManager?.playShake();
  if (type === 'PIRATEBOX')
    (fish as TreasureBox).fishAnimaPlay?.(gainCoins > 0 ? 'baopen_xiaobao2' : 'baopen_shouji2');
  awards.present(type === 'PIRATE' ? { ...hit, props: [] } : hit);
};

const withCrystals: RoomAward = (awards, hit) => {
  const { battery, crystalScore, crystalScoreAdd } = hit;
  if (!awards.present(hit) || !crystalScore) return;
  const { x, y } = battery.getAwardAnimPosition();
  awards.propsLayer.flyScoreItem(
    crystalScore,
    crystalScoreAdd,
    // Above the caption of a ticket that drops meanwhile.
    { x, y: y + 10 },
    battery.getCannonPosition(),
  );
};

export const roomAwards: Partial<Record<number, RoomAward>> = {
  [ROOM.crystal]: withCrystals,
  [ROOM.stone]: withStones,
  [ROOM.pirate]: inPirateRoom,
  [ROOM.dailyMatch]: inMatch,
  [ROOM.awardMatch]: inMatch,
};
