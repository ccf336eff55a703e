import { gx } from '#framework';
import { PHONE_CREDIT, type Task } from '#platform';
import { RECEIVE } from '#src/room/scene/control-manager.ts';
import { itemAmount, propIds } from '#ui';
import { awardsOf, showTaskAwards } from '../claims.ts';

/** How far below the top edge the award appears. */
const DEPTH = 300;
const FREE_USES: number[] = [propIds.crazyFree, propIds.cloneFree];

/** Animates a newbie task's first award flying to the player, or lists all of them if the player has no seat. */
export function showAward(task: Task) {
  const [award] = awardsOf(task);
  if (!award) return;
  const { propId } = award;
  if (propId === PHONE_CREDIT) gx.account.phoneConfig.refreshData();
  const awards = gx.AwardManager;
  const seat = gx.CannonManager?.own;
  if (!awards || !seat) return showTaskAwards([task]);
  const from = { x: 0, y: awards.node.height / 2 - DEPTH };
  if (propId === PHONE_CREDIT) {
    const menu = gx.ControlManager?.menuLayer;
    const to = menu?.getExchangeButtonPosition?.() ?? seat.getCannonPosition();
    awards.playHuaFeiPieces(from, to, () => menu?.node?.emits(RECEIVE));
    return;
  }
  const { propsLayer } = awards;
  const kind = FREE_USES.includes(propId) ? 'AwardPropFreeUse' : 'AwardPropItem';
  const item = propsLayer.produce(kind).init(propId).setCount(itemAmount(award));
  item.flyToBattery(seat, from, () => propsLayer.reclaim(item, kind));
}
