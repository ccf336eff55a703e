/*
 * Clones a loaded screen after changing it, and checks that the copy has the same state but its
 * own nodes and components. Cell keeps references in a plain field, an array, a record and a set,
 * next to shared game data, so several kinds of values are covered.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { Button, Component, clone, type Label, Node, screen, stage, Label as Text } from '#engine';

/** Game data, which clones must share with the original. */
const ware = { price: 6 };

class Cell extends Component {
  title!: Label;
  stars!: Node[];
  byName!: { title: Label; ware: typeof ware };
  seen!: Set<Node>;
  ware = ware;
  bought = 0;

  override onLoad() {
    this.stars = [...this.node.children].filter((child) => child.name === 'star');
    // Mixes a component with plain data: the clone needs a new record, yet with the same ware in
    // it.
    this.byName = { title: this.title, ware };
    this.seen = new Set(this.stars);
  }

  onBuy() {
    this.bought++;
    this.title.string = '已购买';
  }
}

const CellScreen = screen(Cell, (it, part) => (
  <node>
    <Text ref={part.title} string="礼包" />
    <node name="star" />
    <node name="star" />
    <node name="buy" width={100} height={50} click={() => it.onBuy()} />
  </node>
));

let original: Cell;
let copy: Cell;

beforeEach(() => {
  const scene = new Node();
  stage.showScene(scene);
  original = scene.addChild(CellScreen.create()).getScript<Cell>() as Cell;
  original.title.string = '金币';
  original.title.updateCountText(0, 100, 1);
  (original.stars[0] as Node).x = 12;
  // A freshly built CellScreen has no such child, so the clone has to create it separately.
  original.node.addChild(new Node('added'));
  copy = clone(original.node).getScript<Cell>() as Cell;
  scene.addChild(copy.node);
});
afterEach(() => stage.scene?.destroy());

test('a clone looks like the original, and its references point to its own nodes and components', () => {
  expect(copy.title).toBe(copy.node.find('Label', Text));
  expect(copy.title.string).toBe('0');
  expect(copy.stars).toEqual(copy.node.children.filter((child) => child.name === 'star'));
  expect(copy.stars[0]?.x).toBe(12);
  expect(copy.byName.title).toBe(copy.title);
  expect([...copy.seen]).toEqual(copy.stars);
  expect([copy.ware, copy.byName.ware]).toEqual([ware, ware]);
  // The toEqual above would also accept an equal copy; toBe proves that the object itself is
  // shared.
  expect(copy.ware).toBe(ware);
  expect(copy.node.children.map((child) => child.name)).toEqual(
    original.node.children.map((child) => child.name),
  );
});

test('changing a clone does not affect the original', () => {
  copy.title.cancelUpdateText();
  copy.node.find('buy', Button)?.press();
  stage.step(0.2);
  stage.step(0.2);
  expect([copy.bought, copy.title.string]).toEqual([1, '已购买']);
  // After 0.4 s the original's count from 0 to 100 in 1 s is at 40, although the copy's was
  // cancelled.
  expect([original.bought, original.title.string]).toEqual([0, '40']);
});
