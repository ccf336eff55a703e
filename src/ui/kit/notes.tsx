import { Label, type NodeProps, Sprite } from '#engine';
import { text } from '../theme.ts';

/** The red dot that calls a player to something new, at the corner of what it belongs to. */
export const BadgeDot = (props: NodeProps) => (
  <node width={32} height={32} {...props}>
    <Sprite picture="badge" width={32} height={32} />
  </node>
);

/** The name of a part of a screen, between two fading lines. */
export const SectionHeading = ({ title, ...rest }: NodeProps & { title: string }) => (
  <node height={40} {...rest}>
    <Label {...text.heading} name="title" string={title} />
  </node>
);

/** Stands where a list has nothing to show. */
export const EmptyNotice = ({ notice, ...rest }: NodeProps & { notice: string }) => (
  <node {...rest}>
    <Sprite picture="empty" width={140} height={140} y={40} opacity={200} />
    <Label {...text.hint} name="notice" size={24} string={notice} y={-60} />
  </node>
);
