/*
 * Draws the title plate of the dice game and a full-size note that reuses the table's picture and
 * plate. A note starts inactive and swallows touches once shown. It does not hide itself: the
 * close button calls onClose, and the owner must switch the node off.
 */
import { type Children, Label, type Node, Sprite } from '#engine';
import { CloseButton, text } from '#ui';

/** The text on the table's plate. */
export const DiceTitle = ({ title }: { title: string }) => (
  <Label
    {...text.title}
    outline={{ color: 0x4e0812, width: 10 }}
    color={0xfff3a8}
    size={50}
    string={title}
    y={254}
  />
);

interface DiceNoteProps {
  ref: (node: Node) => void;
  title: string;
  /**
   * Joined with line breaks, and each entry may still wrap at a width of 740.
   */
  lines: string[];
  align: Label['align'];
  onClose: () => void;
  children?: Children;
}

/** An explanation that covers the dice table and blocks its buttons. */
export const DiceNote = ({ ref, title, lines, align, onClose, children }: DiceNoteProps) => (
  <node ref={ref} width={960} height={620} active={false} swallowsTouches>
    <Sprite picture="dice-table" width={960} height={620} />
    <DiceTitle title={title} />
    <Label
      {...text.body}
      string={lines.join('\n')}
      size={30}
      lineHeight={52}
      wrap={740}
      align={align}
      y={-16}
    />
    {children}
    <CloseButton x={430} y={230} click={onClose} />
  </node>
);
