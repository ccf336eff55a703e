/*
 * Draws the ladder and repaints it from two numbers: the level reached, which sets locks and
 * arrows, and the level selected, which sets the glow. The refs in the layout fill `items` and
 * `arrows`, so `show` has an effect only once the row has been built. Presses are passed to
 * `onSelect`, and the row changes nothing until its owner calls `show` again.
 */
import { Button, Component, Label, type Node, Sprite, screen } from '#engine';
import { BadgeDot, colors, NotifyBadge, text } from '#ui';
import { Glow } from '../looks.tsx';

/**
 * An entry's index is its level number. `list` also serves as the button's name and the badge's
 * type, so renaming one affects both.
 */
export const LEVELS = [
  { list: 'upstar', title: '捕鱼新贵' },
  { list: 'doyen', title: '捕鱼达人' },
  { list: 'master', title: '捕鱼大师' },
  { list: 'king', title: '捕鱼王者' },
] as const;

const DARKENED = 0x787878;
const UNLIT = 0x9a80d0;
/**
 * Centres four levels 250 apart: 0 to 3 give -375, -125, 125 and 375. Arrows use half steps, so
 * 0.5 gives -250, midway between the first two.
 */
const xOf = (level: number) => 250 * level - 375;

/** One level of the newcomers' ladder. */
class SproutToggleItem extends Component {
  /**
   * Set by the layout, and compared with the numbers passed to both setters.
   */
  level = 0;

  setLockLevel(current: number) {
    // The current level itself is open. With `current` 1, levels 2 and 3 are locked and darkened.
    const isLocked = this.level > current;
    this.node.find('lock')!.active = isLocked;
    this.node.color = isLocked ? DARKENED : colors.white;
  }

  setSelectLevel(selected: number) {
    const isSelected = this.level === selected;
    this.node.find('glow')!.active = isSelected;
    this.node.find('ground', Sprite)!.picture = isSelected ? 'menu-round-gold' : 'menu-round-blue';
  }
}

/** The four levels with the arrows between them. */
export class LevelRow extends Component {
  readonly items: SproutToggleItem[] = [];
  readonly arrows: Node[] = [];
  /**
   * Called for locked levels too, so the owner must decide what selecting one does.
   */
  onSelect?: (level: number) => void;

  show(current: number, selected: number) {
    for (const item of this.items) {
      item.setLockLevel(current);
      item.setSelectLevel(selected);
    }
    // Arrow `index` leads from that level to the next, so it lights up once the next is reached:
    // with `current` 2, arrows 0 and 1 are gold and arrow 2 is unlit.
    for (const [index, arrow] of this.arrows.entries()) arrow.color = index < current ? colors.gold : UNLIT;
  }
}

/**
 * Dropping one level from the list gives three arrows for the gaps between four levels.
 */
export const LadderRow = screen(LevelRow, (row) => (
  <node scale={0.88}>
    {LEVELS.slice(1).map((_, index) => (
      <Sprite
        name={`arrow${index}`}
        picture="task-arrow"
        width={56}
        height={44}
        x={xOf(index + 0.5)}
        y={8}
        ref={({ node }) => row.arrows.push(node)}
      />
    ))}
    {LEVELS.map(({ list, title }, level) => (
      <SproutToggleItem level={level} x={xOf(level)} ref={(it) => row.items.push(it)}>
        <Glow name="glow" size={190} y={12} active={false} />
        <Sprite name="ground" picture="menu-round-blue" width={100} height={104} y={14} />
        <Button name={list} width={170} height={140} click={() => row.onSelect?.(level)}>
          <Sprite picture={`task-level-${level}`} width={70} height={70} y={18} />
          <Label {...text.gold} string={title} y={-48} />
        </Button>
        <Sprite name="lock" picture="icon-lock" width={44} height={44} x={46} y={-8} active={false} />
        <NotifyBadge notifyTypes={[list]} x={40} y={52}>
          <BadgeDot />
        </NotifyBadge>
      </SproutToggleItem>
    ))}
  </node>
));
