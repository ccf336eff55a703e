/*
 * Describes the two gift chests and draws either of them with its animations. `Chest` holds an
 * idle clip, which depends on whether the chest is open, and an opening clip that is played by its
 * name in `CHESTS`. The tracks address the nodes named `box` and `light` inside `Chest`, so a
 * renamed node needs the same change in the tracks.
 */
import { type Clip, Clips, easings, type NodeProps, Sprite } from '#engine';
import { Glory, Sparkles } from '#ui';

/** The gift tabs: 1 is the silver chest, 2 the gold one. */
export type ChestTab = 1 | 2;

/**
 * `picture` names the closed chest, and with `-open` added the open one, so both pictures must
 * exist for each entry.
 */
export const CHESTS = {
  1: { picture: 'chest-silver', glow: 0xbfeaff, opening: 'GXLB_BaoXiang_Yin_DaKAI' },
  2: { picture: 'chest-gold', glow: 0xffd84a, opening: 'GXLB_BaoXiang_Jin_DaKAI' },
} as const;

const FOREVER = Number.POSITIVE_INFINITY;

/** An open chest floats. */
const floating: Clip = {
  name: 'floating',
  times: FOREVER,
  tracks: {
    'box/y': [
      [0, 0],
      [1.2, 12, easings.sine.inOut],
      [2.4, 0, easings.sine.inOut],
    ],
  },
};

/** A closed chest rattles now and then. */
const rattling: Clip = {
  name: 'rattling',
  times: FOREVER,
  seconds: 2.2,
  tracks: {
    'box/rotation': [
      [0.6, 0],
      [0.7, -5],
      [0.85, 5],
      [1, -3],
      [1.1, 0],
    ],
  },
};

/**
 * The picture changes at 0.45, just after the box has shrunk to 0.85 and before it springs to 1.2
 * at 0.7, so the swap falls into the movement.
 */
const openingOf = ({ opening, picture }: (typeof CHESTS)[ChestTab]): Clip => ({
  name: opening,
  seconds: 1.2,
  tracks: {
    'box/rotation': [
      [0, 0],
      [0.1, -8],
      [0.2, 8],
      [0.3, -8],
      [0.4, 0],
    ],
    'box/scale': [
      [0, 1],
      [0.4, 0.85],
      [0.7, 1.2, easings.back.out],
    ],
    'box/picture': [
      [0, picture],
      [0.45, `${picture}-open`],
    ],
    'light/scale': [
      [0.4, 1],
      [0.8, 1.6, easings.back.out],
    ],
  },
});

interface ChestProps extends NodeProps {
  tab: ChestTab;
  isOpen?: boolean;
  ref?: (it: Clips) => void;
}

/** A chest in turning rays. `ref` gives its clips, among them the `opening` of `CHESTS`. */
export function Chest({ tab, isOpen, ...rest }: ChestProps) {
  const chest = CHESTS[tab];
  const { picture, glow } = chest;
  return (
    <Clips name="Chest" clips={[isOpen ? floating : rattling, openingOf(chest)]} playsOnLoad {...rest}>
      <node name="light">
        <Sprite picture="halo" width={400} height={400} color={glow} opacity={210} />
        <Glory size={400} color={glow} />
      </node>
      <Sprite name="box" picture={isOpen ? `${picture}-open` : picture} width={288} height={252} />
      <Sparkles width={280} height={240} />
    </Clips>
  );
}
