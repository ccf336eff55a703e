import { Label, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';

/** The red dot that marks something new, at the corner of its button. */
export const BadgeDot = (props: NodeProps) => (
  <Sprite name="badge" picture="badge" width={32} height={32} zOrder={1} {...props} />
);

/** A section title between two fading lines. */
export function SectionHeading({ title, width = 520, ...rest }: NodeProps & { title: string }) {
  const line = (width - title.length * text.heading.size - 40) / 2;
  const x = (width - line) / 2;
  return (
    <node {...rest} width={width} height={40}>
      <Sprite picture="fading-line" width={line} height={12} x={-x} />
      <Label {...text.heading} name="title" string={title} />
      <Sprite picture="fading-line" width={line} height={12} x={x} scaleX={-1} />
    </node>
  );
}

/** The placeholder for an empty list. The label's node is called "notice". */
export const EmptyNotice = ({ notice, ...rest }: NodeProps & { notice: string }) => (
  <node {...rest}>
    <Sprite picture="empty" width={130} height={130} y={40} />
    <Label {...text.body} name="notice" string={notice} y={-62} />
  </node>
);
