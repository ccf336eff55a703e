import { screen } from '#engine';
import { gx, ROOM } from '#framework';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';

/** In ten thousands of coins, by room id. */
const POTS: Partial<Record<number, { payout: number; guaranteed: number; trigger: number }>> = {
  [ROOM.dragonBall]: { payout: 1000, guaranteed: 500, trigger: 1500 },
  [ROOM.vipDragonBall]: { payout: 2000, guaranteed: 1000, trigger: 3000 },
};

/** The rules of the shared pot of the room that the player is in. */
export class SharePotPrizeRulePop extends RulePop {
  readonly outsideClose = false;

  override onLoad() {
    this.showRulesOf(gx.account.roomConfig.enterRoomId);
  }

  showRulesOf(roomId: number) {
    const pot = POTS[roomId];
    if (!pot) return;
    this.showPoints([
      `每期瓜分${pot.payout}万金币。奖池保底${pot.guaranteed}万金币，达到${pot.trigger}万金币时立即开奖。`,
      '每发射1万金币的炮弹，奖池增加100金币。您在本期发射的金币占比越高，分得的奖励越多。',
      '奖池和排名的数据可能稍有延迟，请以实际到账为准。',
    ]);
  }
}

export default screen(SharePotPrizeRulePop, (_, part) => <RuleFrame part={part} />);
