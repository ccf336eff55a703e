/*
 * Lets an award fish speak one random tip when it becomes ready, in one room and outside the shoal
 * state.
 */
import { gx, isInRoom, ROOM, rand } from '#framework';
import { FishAward } from '#src/room/fish/award.ts';

const TIP_SECONDS = 40;
const TIPS = [
  '炮倍越高，捕获我所获奖励越多哦!',
  '钻石可通过捕鱼掉落或在商城低价购买哦！',
  '为了您的账号安全，请及时绑定手机！还有奖励可以拿！',
  '使用弹头参与《弹头风暴》获得丰厚奖励',
];

/** An award fish that gives tips in the second classic room. */
export class GoldenShark extends FishAward {
  override onReady() {
    super.onReady();
    const manager = gx.scene.FishManager;
    const isTipsRoom = isInRoom(ROOM.shallows);
    // The upper bound is the last index, 3 for four tips.
    if (isTipsRoom && !manager.isState(manager.STATE.SHOAL))
      this.speak(TIPS[rand(0, TIPS.length - 1)]!, TIP_SECONDS);
  }
}
