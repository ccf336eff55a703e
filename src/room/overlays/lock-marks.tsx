/*
 * Draws the marks of locked and unlocked cannon levels, each a small screen driven by a clip. The
 * notice for a locked level loops until its owner destroys it, whereas the flash and the banner
 * play once and destroy themselves through `removeAtEnd`. The clips address nodes by the path of
 * their names below the root, so a renamed node must be renamed in its tracks as well.
 */
import { type Clip, easings, FINISHED, Label, type Node, playing, Sprite, screen } from '#engine';
import { colors, SpeechBubble, text } from '#ui';

/**
 * Passed as `ref`, so it gets the node as soon as there is one. A clip that stops before its end
 * leaves the node in place.
 */
const removeAtEnd = (node: Node) => node.on(FINISHED, ({ detail }) => detail.completed && node.destroy());

/**
 * The lock shakes during the first 0.4 seconds, then hangs still while the notice finishes its
 * slow bob of 1.2 seconds.
 */
const nudge: Clip = {
  name: 'nudge',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    'notice/y': [
      [0, 0],
      [0.6, 10, easings.sine.inOut],
      [1.2, 0, easings.sine.inOut],
    ],
    'notice/lock/rotation': [
      [0, 0],
      [0.08, -14],
      [0.2, 14],
      [0.32, -8],
      [0.4, 0],
    ],
  },
};

/** Stays over the cannon while it is set to a level that is not unlocked yet. */
export const CannonStatusLocked = screen('CannonStatusLocked', () => (
  <node also={playing(nudge)}>
    <SpeechBubble name="notice" width={250} height={76}>
      <Sprite name="lock" picture="icon-lock" width={52} height={52} x={-86} y={3} />
      <Label {...text.gold} size={24} string="点击炮台解锁" x={26} y={2} />
    </SpeechBubble>
  </node>
));

const flash: Clip = {
  name: 'flash',
  tracks: {
    'glow/scale': [
      [0, 0.3],
      [0.25, 1.3, easings.quad.out],
    ],
    'glow/opacity': [
      [0.25, 255],
      [0.8, 0],
    ],
    'ring/scale': [
      [0, 0.2],
      [0.6, 1.6, easings.cubic.out],
    ],
    'ring/opacity': [
      [0.1, 255],
      [0.6, 0],
    ],
  },
};

/** Lights the cannon up when a level is unlocked. */
export const CannonStatusFlash = screen('CannonStatusFlash', () => (
  <node also={playing(flash)} ref={removeAtEnd}>
    <Sprite name="glow" picture="halo" width={340} height={340} color={0xfff0a0} />
    <Sprite name="ring" picture="ring" width={240} height={240} color={colors.gold} />
  </node>
));

/**
 * The banner shoots up from 150 below to 110 above in 0.4 seconds, drifts another 10 while it can
 * be read, and from 1.5 seconds on fades as it climbs to 170. The rays turn throughout.
 */
const rise: Clip = {
  name: 'rise',
  tracks: {
    'banner/y': [
      [0, -150],
      [0.4, 110, easings.back.out],
      [1.5, 120],
      [1.8, 170],
    ],
    'banner/scale': [
      [0, 0.2],
      [0.4, 1, easings.back.out],
    ],
    'banner/opacity': [
      [1.5, 255],
      [1.8, 0],
    ],
    'banner/rays/rotation': [
      [0, 0],
      [1.8, 120],
    ],
  },
};

/** Rises from the cannon when a level is unlocked, high enough to leave room for the max-level tip. */
export const CannonStatusUnlocked = screen('CannonStatusUnlocked', () => (
  <node also={playing(rise)} ref={removeAtEnd}>
    <node name="banner">
      <Sprite name="rays" picture="rays" width={300} height={300} color={colors.gold} />
      <Sprite picture="icon-key" width={84} height={84} y={52} />
      <Label {...text.gold} size={46} outline={{ color: colors.brown, width: 9 }} string="解锁成功" y={-12} />
    </node>
  </node>
));
