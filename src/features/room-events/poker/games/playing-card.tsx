import { Label, type NodeProps, Sprite } from '#engine';

export const CARD_SIZE = { width: 140, height: 190 };

const RANKS = ['A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const INKS = [0x0f1a38, 0xd41433];

/** The face of a card. They are numbered from 1: ace to king of spades, then hearts, clubs and diamonds. */
export function PlayingCard({ number, ...rest }: NodeProps & { number: number }) {
  const suit = Math.floor((number - 1) / RANKS.length) % 4;
  const sign = `poker-sign-${suit}`;
  return (
    <Sprite name={`card-${number}`} picture="poker-face" {...CARD_SIZE} {...rest}>
      <Label
        string={RANKS[(number - 1) % RANKS.length]}
        size={44}
        bold
        color={INKS[suit % 2]}
        x={-38}
        y={62}
      />
      <Sprite picture={sign} width={30} height={30} x={-38} y={24} />
      <Sprite picture={sign} width={88} height={88} x={14} y={-34} />
    </Sprite>
  );
}
