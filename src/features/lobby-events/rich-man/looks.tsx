import { clamp, Label, type NodeProps, type PropsOf, Sprite } from '#engine';
import { Panel, text } from '#ui';

const LEVELS = [
  { title: '初级场', outline: 0x1374c2 },
  { title: '高级场', outline: 0x7e24d7 },
  { title: '终极场', outline: 0xb04606 },
];

/** A level's name, colour and pictures. A level beyond the known ones looks like the last. */
export function lookOf(level: number) {
  const number = clamp(level, 1, LEVELS.length);
  return {
    ...LEVELS[number - 1]!,
    card: `rich-card-${number}`,
    building: `rich-level-${number}`,
    square: `rich-square-${number}`,
    litSquare: `rich-square-${number}-lit`,
  };
}

interface PurseProps extends NodeProps {
  picture: string;
  caption: string;
  ref: PropsOf<Label>['ref'];
}

/** The player's rich-man coins or points. `ref` gives the amount's label. */
export const Purse = ({ picture, caption, ref, ...rest }: PurseProps) => (
  <Panel picture="purse" width={220} height={48} {...rest}>
    <Sprite picture={picture} width={54} height={54} x={-92} />
    <Label {...text.count} string={caption} anchorX={1} x={6} />
    <Label {...text.gold} ref={ref} anchorX={0} x={10} fit={88} />
  </Panel>
);
