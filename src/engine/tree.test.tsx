import { expect, test } from 'vitest';
import { build, Component, Label, screen } from '#engine';

class Cell extends Component {
  title!: Label;
  count = 0;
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
