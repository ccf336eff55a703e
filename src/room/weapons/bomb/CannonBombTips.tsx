/*
 * Fills the drill's tips layout with the bomb's plate, icon and texts; the class adds nothing to
 * CannonDrillTips.
 */
import { screen } from '#engine';
import { CannonDrillTips, WeaponTips } from '../drill/CannonDrillTips.tsx';

export class CannonBombTips extends CannonDrillTips {}

export default screen(CannonBombTips, (_, part) => (
  <WeaponTips
    part={part}
    plate="plate-fire"
    icon={{ picture: 'weapon-bomb', width: 84, height: 84 }}
    title="炸弹炮"
    hint="点击鱼群投掷"
    guide="点击屏幕可在点击处投掷炸弹， 鱼越多奖励越多！"
  />
));
