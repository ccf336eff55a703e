import type { Award } from '#src/platform/pay/goods.ts';
import { ITEM_AWARD } from '../../kit/mall.ts';
import { skins } from '../../tables/skins.ts';

/** The row of a product's `awardsList` for a cannon skin. The client reads the id from the remark. */
export function skinAward(skinId: number): Award {
  const { cannonName, cannonDesc } = skins.find((skin) => skin.skinId === skinId)!;
  return {
    awardsType: ITEM_AWARD,
    awardsNum: 1,
    awardsName: cannonName,
    awardsImage: `cannon-${skinId}`,
    remark: `${skinId}#${cannonDesc}`,
  };
}

/** The row for a raised cannon level. */
export const cannonAward = (level: number, remark: string): Award => ({
  awardsType: ITEM_AWARD,
  awardsNum: level,
  awardsName: '炮倍直升',
  awardsImage: 'cannon-base-3',
  remark,
});
