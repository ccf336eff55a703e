/*
 * Draws one prize with its price and remaining stock, and leaves the checks on the player to
 * `onChoose`. Only the stock is judged here: at zero or below, the button is disabled.
 */
import { Label } from '#engine';
import { FittedPicture, itemAmount, Panel, PushButton, propById, text } from '#ui';
import type { BountyPrize } from '../endpoints.ts';
import { Glow, onRed } from '../looks.tsx';

/** One of the prizes that vouchers are exchanged for. */
export function PrizeSlot({ prize, onChoose }: { prize: BountyPrize; onChoose: () => void }) {
  const { name, icon } = propById(prize.targetPropId);
  // Converted for display only. The popup compares the raw `sourcePropNum` with the player's
  // vouchers, so the two figures may differ.
  const price = itemAmount({ propId: prize.sourcePropId, propNum: prize.sourcePropNum });
  return (
    <Panel name={`prize${prize.id}`} picture="task-plate-red" width={300} height={380}>
      <Glow size={250} y={46} opacity={160} />
      <FittedPicture picture={icon} size={140} y={46} />
      <Label {...text.gold} string={name} size={34} y={150} fit={260} />
      <Label {...onRed} string={`${price}话费券`} size={26} y={-50} />
      <Label {...onRed} string={`剩余: ${prize.remindNum}件`} size={20} y={-82} />
      <PushButton text="兑 换" look="gold" disabled={prize.remindNum <= 0} y={-138} click={onChoose} />
    </Panel>
  );
}
