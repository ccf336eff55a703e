/*
 * Draws one card in a row of sign-in days, and defines the sizes and the cannon's ids that its
 * users share. The card keeps no state: the caller passes the day's data and state, which decide
 * the background, glow, price, tick and button, and a press goes back through `onClaim`. To show a
 * new state, the caller draws the card again.
 */
import { Label, type NodeProps, Sprite } from '#engine';
import type { RequestLock } from '#framework';
import type { SignRow } from '#platform';
import {
  AwardRow,
  ClaimView,
  countText,
  FrameWell,
  Glory,
  Panel,
  PushButton,
  propById,
  propIds,
  Sparkles,
  text,
} from '#ui';

export type DayState = 'future' | 'signed' | 'canRecive' | 'missed';

/** The last day's cannon skin, and the item that stands for it among the awards. */
export const CANNON_SKIN = 4002;
export const CANNON_ITEM = propIds.beimingpao;
/** A card's width with the gap beside it. */
export const CARD_PITCH = 244;
export const CARD_HEIGHT = 420;
/**
 * The card is 12 narrower than the pitch, 244 - 12 = 232, which leaves the gap between neighbours.
 */
const SIZE = { width: CARD_PITCH - 12, height: CARD_HEIGHT };

/**
 * Both kinds of button share this place and size, so the button doesn't move when the state
 * changes.
 */
const BUTTON = { width: 184, height: 68, y: -158 };
/**
 * `missed` has no entry because the card draws a separate button for it. Any other new state needs
 * one here.
 */
const CLAIM_STATES = { future: 'locked', canRecive: 'ready', signed: 'claimed' } as const;

interface NewStarPlanItemProps extends NodeProps {
  row: SignRow;
  /** Its place in the row, from 0. */
  index: number;
  state: DayState;
  lock: RequestLock;
  /** Claims today, or makes up a missed day. */
  onClaim: () => void;
}

/** One day of the new-star plan: a main award, up to two more, and a button for its state. */
export function NewStarPlanItem({ row, index, state, lock, onClaim, ...rest }: NewStarPlanItemProps) {
  // The first award is the large one and the rest go to the small row, so their order matters.
  // Without a list, the card still shows its day and button.
  const [main, ...others] = row.propInfos ?? [];
  // Only the first price is shown, and without its sign: a `propNum` of -500 reads as 500.
  const [price] = row.mendCondition ?? [];
  const isCannon = main?.propId === CANNON_ITEM;
  const isLit = state === 'signed' || state === 'canRecive';
  // The cannon's card shines in every state but `signed`, even before its day or after it was
  // missed. Other cards shine only while they can be claimed.
  const shines = state === 'canRecive' || (isCannon && state !== 'signed');
  return (
    <node name={`day${index + 1}`} {...SIZE} {...rest}>
      <Panel picture={isLit ? 'card-gold' : isCannon ? 'card-epic' : 'card'} {...SIZE} />
      {shines && <Glory size={250} y={84} />}
      <Label {...text.title} string={`第${index + 1}天`} size={32} y={172} />
      {main && (
        <Sprite
          y={88}
          ref={(it) =>
            it.loadPropImage(
              isCannon ? `cannon-${CANNON_SKIN}` : propById(main.propId).icon,
              isCannon ? 152 : 110,
              110,
            )
          }
        />
      )}
      {main && (
        <Label
          {...text.gold}
          string={isCannon ? '史诗' : countText(main, 'plain')}
          size={32}
          y={14}
          fit={200}
        />
      )}
      <AwardRow awards={others} max={2} size={80} amountStyle="plain" quality="epic" y={-54} />
      {price && state === 'missed' && (
        <Label
          {...text.count}
          string={`补签(${Math.abs(price.propNum)}${propById(price.propId).name})`}
          size={20}
          y={-110}
        />
      )}
      {shines && <Sparkles count={4} width={180} height={140} y={84} />}
      {state === 'signed' && <FrameWell {...SIZE} y={2} />}
      {state === 'signed' && <Sprite picture="tick" width={110} height={110} y={84} />}
      {state === 'missed' ? (
        <PushButton {...BUTTON} text="补签" look="gold" click={onClaim} />
      ) : (
        <ClaimView
          name="Button"
          {...BUTTON}
          state={CLAIM_STATES[state]}
          texts={{ locked: '未开启' }}
          lock={lock}
          onClaim={onClaim}
        />
      )}
    </node>
  );
}
