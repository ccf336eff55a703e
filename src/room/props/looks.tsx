import { type Clip, easings, Label, type NodeProps, playing, Sprite } from '#engine';
import { text } from '#ui';

const endless = (tracks: Clip['tracks']): Clip => ({ name: 'loop', times: Number.POSITIVE_INFINITY, tracks });

export const spin = (seconds: number, degrees = 360) =>
  endless({
    rotation: [
      [0, 0],
      [seconds, degrees],
    ],
  });

export const throb = (seconds: number, scale: number) =>
  endless({
    scale: [
      [0, 1],
      [seconds / 2, scale, easings.sine.inOut],
      [seconds, 1, easings.sine.inOut],
    ],
  });

/** A ring that widens and fades, again and again. */
export const ripple = (seconds: number) =>
  endless({
    scale: [
      [0, 0.6],
      [seconds, 1.5, easings.quad.out],
    ],
    opacity: [
      [0, 255],
      [seconds, 0],
    ],
  });

/** How far a title that stays moves aside: what the seat wins shows in its first place. */
const ASIDE = -130;

/** Slams a title in, and then shrinks it so that it hides few fish while it stays. */
const entrance = (staysAt: number): Clip => ({
  name: 'enter',
  tracks: {
    'title/x': [
      [0, 0],
      [1.3, 0],
      [1.6, staysAt ? ASIDE : 0, easings.quad.inOut],
    ],
    'title/scale': [
      [0, 2.6],
      [0.25, 1, easings.back.out],
      [1.3, 1.06],
      [1.6, staysAt, easings.quad.inOut],
    ],
    'title/opacity': [
      [0, 0],
      [0.12, 255],
    ],
    'title/rays/rotation': [
      [0, 0],
      [1.6, 70],
    ],
    'title/rays/opacity': [
      [0.9, 255],
      [1.5, 0],
    ],
  },
});

interface TitleProps extends NodeProps {
  icon: string;
  title: string;
  /** The colours of the letters, their outline and the glow behind them. */
  color: number;
  outline: number;
  glow: number;
  /** Whether it stays after its entrance. */
  stays?: boolean;
}

const LETTER = 58;
const ICON = 84;

/** The name of a prop, as it shows in front of the seat that uses it. */
export const PropTitle = ({ icon, title, color, outline, glow, stays }: TitleProps) => {
  const letters = title.length * LETTER;
  return (
    <node also={playing(entrance(stays ? 0.55 : 0))}>
      <node name="title">
        <Sprite name="rays" picture="rays" width={400} height={400} color={glow} />
        <Sprite picture="halo" width={letters + 260} height={170} color={glow} />
        <Sprite picture="prop-face" width={ICON + 16} height={ICON + 16} x={-letters / 2} color={outline} />
        <Sprite picture={icon} width={ICON} height={ICON} x={-letters / 2} also={playing(throb(0.7, 1.15))} />
        <Label
          {...text.title}
          string={title}
          size={LETTER}
          x={ICON / 2}
          color={color}
          outline={{ color: outline, width: 12 }}
          shadow={{ color: outline, distance: 4 }}
        />
      </node>
    </node>
  );
};
