/*
 * Gives the coin panel the bomb's pictures, while its behaviour comes whole from CannonDrillCoin.
 * The digits bound to `part.coins` show 0 at first.
 */
import { Digits, Sprite, screen } from '#engine';
import { Panel } from '#ui';
import { CannonDrillCoin } from '../drill/CannonDrillCoin.tsx';

/** What another player's bomb has won. */
export class CannonBombCoin extends CannonDrillCoin {}

export default screen(CannonBombCoin, (_, part) => (
  <node>
    <Sprite picture="halo" width={420} height={170} color={0xff6a2a} />
    <Panel picture="plate-fire" width={270} height={68} />
    <Sprite picture="weapon-bomb" width={84} height={84} x={-122} y={6} />
    <Digits name="coins" ref={part.coins} font="gold" size={42} string="0" fit={190} x={18} />
  </node>
));
