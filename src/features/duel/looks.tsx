import {
  type Action,
  build,
  type Element,
  easings,
  fadeTo,
  forever,
  Label,
  type Node,
  type NodeProps,
  type PropsOf,
  removeSelf,
  Sprite,
  sequence,
} from '#engine';
import { gx } from '#framework';
import { colors, FittedPicture, text } from '#ui';
import { WINNER_TYPES, type WinnerType, winnerTypeOf } from './constants.ts';

/** How each outcome is shown. */
export const LOOKS = {
  red: { picture: 'duel-mermaid', light: 0xff5a3c, mark: '红', title: '人鱼胜' },
  blue: { picture: 'duel-naga', light: 0x3cb4ff, mark: '蓝', title: '娜迦胜' },
  even: { picture: 'duel-crown-0', light: 0xc88cff, mark: '平', title: '平局' },
} satisfies Record<WinnerType, object>;

/** The colour of outlines and shades. */
export const NIGHT = 0x1c0a44;

export const captionText = { ...text.count, outline: { color: NIGHT, width: 5 } };
export const bannerText = { ...text.gold, size: 84, outline: { color: colors.brown, width: 14 } };

export const getDuleConfigById = (id: number) => gx.account.duelConfig.find((entry) => entry.id === id);

export const pictureOfBet = (id: number) =>
  id > WINNER_TYPES.length ? `duel-weapon-${id}` : LOOKS[winnerTypeOf(id) ?? 'red'].picture;

/** A bet's picture, fitted into a square. */
export const BetPicture = ({ id, size, ...place }: NodeProps & { id: number; size: number }) => (
  <FittedPicture {...place} picture={pictureOfBet(id)} size={size} />
);

/** A small badge for an outcome. */
export const OutcomeMark = ({ type, ...place }: NodeProps & { type: WinnerType }) => (
  <Sprite {...place} picture={`duel-plate-${type}`} width={56} height={56}>
    <Label {...captionText} size={28} string={LOOKS[type].mark} y={1} />
  </Sprite>
);

/** A picture that adds its light to what lies below. */
export const Light = ({ nodeRef, ...sprite }: PropsOf<Sprite>) => (
  <Sprite
    picture="halo"
    {...sprite}
    nodeRef={(node) => {
      node.view.blendMode = 'add';
      nodeRef?.(node);
    }}
  />
);

export const shimmer = forever(fadeTo(0.3, 120, easings.sine.inOut), fadeTo(0.3, 255, easings.sine.inOut));

/** Adds an effect that performs the actions in turn and then removes itself. */
export function playEffect(parent: Node, effect: Element, ...actions: Action[]): Node {
  const node = parent.addChild(build(effect));
  node.run(sequence(...actions, removeSelf()));
  return node;
}
