/*
 * Checks how a screen's own tree combines with the attributes of the tag that uses it: what the
 * script finds in onFilled, and which zOrder wins.
 */
import { expect, test } from 'vitest';
import { build, Component, Label, screen } from '#engine';

class Cell extends Component {
  title!: Label;
  count = 0;
  /**
   * A second call of onFilled would append three more entries and fail the comparison.
   */
  seen: unknown[] = [];

  override onFilled() {
    this.seen.push(this.title.string, this.count, this.node.width);
  }
}

const CellScreen = screen(Cell, (_, part) => (
  <node width={80}>
    <Label ref={part.title} string="金币" />
  </node>
));

test('a nested screen receives its attributes before its single call of onFilled', () => {
  let cell!: Cell;
  const list = build(
    <node>
      <CellScreen name="first" width={90} count={3} ref={(it) => (cell = it)} />
    </node>,
  );
  expect(cell.seen).toEqual(['金币', 3, 90]);
  expect(list.find('first', Cell)).toBe(cell);
  expect(CellScreen.create().getScript<Cell>()?.seen).toEqual(['金币', 0, 80]);
});

test('zOrder applies to roots and children alike, and the outer tag overrides the inner one', () => {
  const Dot = () => <node zOrder={1} />;
  const Raised = screen('Raised', () => <node zOrder={2} />);
  // The last tag's outer 0 still replaces the inner 2, since only undefined counts as unset.
  const tags = [<node zOrder={3} />, <Label zOrder={4} />, <Dot />, <Raised />, <Raised zOrder={0} />];
  expect(tags.map((tag) => build(tag).zOrder)).toEqual([3, 4, 1, 2, 0]);
  expect(build(<node>{tags}</node>).children.map(({ zOrder }) => zOrder)).toEqual([0, 1, 2, 3, 4]);
});
