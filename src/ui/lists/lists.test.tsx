/*
 * Checks the virtualised lists and the jump button by comparing the row nodes on the stage with
 * positions computed separately from the scroll offset. Entries are plain numbers, so a row's text
 * tells which entry it was filled for. Paged lists get their data either from a simulated loader
 * with random delays or from requests that are collected and answered by hand, which lets a test
 * choose the order of answers and failures.
 */
import { beforeEach, expect, test } from 'vitest';
import { build, Component, Label, Layout, Node, screen, stage, touches, world } from '#engine';
import { play } from '../../../test/play.ts';
import { FreeListView } from './free-list-view.ts';
import ListViewButtons, { type ListViewButtons as Buttons } from './ListViewButtons.tsx';
import { ListView } from './list-view.ts';

/** A view of 200 units shows five rows of 40 with a gap, or parts of six. */
const HEIGHT = 200;

class Row extends Component {
  label!: Label;

  show(entry: number) {
    this.label.string = entry;
  }
}

const RowScreen = screen(Row, (_, part) => (
  <node width={100} height={36}>
    <Label ref={part.label} />
  </node>
));

let game: Awaited<ReturnType<typeof play>>;
beforeEach(async () => {
  game = await play();
  stage.showScene(new Node('scene'));
});

/** The visible rows' texts from top to bottom. Gaps and overlapping rows change the result. */
const shown = (list: ListView) =>
  list.content.children
    .map((row) => ({ text: Number(row.getScript<Row>()!.label.string), y: row.toWorld().y }))
    .filter(({ y }) => Math.abs(y) < (HEIGHT + 36) / 2)
    .sort((a, b) => b.y - a.y);

/** The expected result of `shown`. */
function expected({ offset, totalCount }: ListView) {
  // The top edge is at HEIGHT / 2. From there an entry's centre is a gap of 4 and half a row, 18,
  // further down, plus 40 for each entry before it. At offset 0, entry 0 is at 78 and entry 4 at
  // -82, while entry 5 at -122 is outside the limit of 118.
  const rows = Array.from({ length: totalCount }, (_, text) => ({
    text,
    y: HEIGHT / 2 + offset.y - 4 - 18 - 40 * text,
  }));
  return rows.filter(({ y }) => Math.abs(y) < (HEIGHT + 36) / 2);
}

async function fling(distance: number) {
  touches.start(1, { x: 0, y: 0 });
  for (let i = 1; i <= 3; i++) {
    touches.move(1, { x: 0, y: (distance * i) / 3 });
    await game.step();
  }
  touches.end(1, { x: 0, y: distance });
  // The random wait varies the moment at which the rows are checked after the touch ends.
  await game.step(world.random() * 0.5);
}

interface Question {
  page: number;
  count: number;
  ok(entries: number[]): void;
  fail(): void;
}

/** A paged list whose requests the test answers by hand. */
function pagedList(pageSize: number) {
  const requests: Question[] = [];
  const node = build(
    <FreeListView
      itemTemplate={RowScreen}
      itemSpace={4}
      width={100}
      height={HEIGHT}
      loadPage={(page, count, ok, fail) => requests.push({ page, count, ok, fail })}
      updateItem={(row: Row, entry: number) => row.show(entry)}
    />,
  );
  const list = stage.scene!.addChild(node).getComponent(FreeListView)!;
  // The page size has to be set before the first `refreshView`, which passes it on to `loadPage`.
  list.setPageItems(pageSize);
  return { list, requests };
}

const numbers = (from: number, to: number) => Array.from({ length: to - from }, (_, index) => from + index);

test('during erratic scrolling each row shows its own entry, with few row nodes and a page that fails', async () => {
  const { list } = pagedList(30);
  const requested: number[] = [];
  list.loadPage = (page, count, ok, fail) => {
    requested.push(page);
    world.after(50 + world.random() * 300, () => {
      // Only the first request for page 3 fails. Page 7 has the last 20 entries, and page 8 would
      // run from 210 to 200, a negative length that gives an empty array.
      if (page === 3 && requested.filter((each) => each === 3).length === 1) fail();
      else ok(numbers((page - 1) * count, Math.min(200, page * count)));
    });
  };
  list.refreshView();
  // Further pages are requested only after the first one has arrived, so the flings wait for it.
  await game.until(() => list.totalCount);
  for (let i = 0; i < 120; i++) {
    // The distances run from -210 to 390, so the list moves back and forth but drifts towards its
    // end.
    await fling((world.random() - 0.35) * 600);
    expect(shown(list)).toEqual(expected(list));
    // Six is the most that a height of 200 needs at 40 per row: five, and one more for rows that
    // are partly visible.
    expect(list.content.children.length).toBeLessThanOrEqual(6);
  }
  expect(list.itemData).toEqual(numbers(0, 200));
  // Page 3 appears twice because of its failure. The short page 7 does not end the list, as only
  // an empty later page does, so page 8 is requested too.
  expect(requested).toEqual([1, 2, 3, 3, 4, 5, 6, 7, 8]);
});

test('only the latest request counts, and a list whose first page fails is empty', () => {
  const { list, requests } = pagedList(10);
  list.refreshView();
  list.refreshView();
  const [first, second] = requests as [Question, Question];
  // Seven entries are fewer than the page size of 10, so the list ends here and requests no second
  // page.
  second.ok(numbers(50, 57));
  first.ok(numbers(0, 10));
  // A request counts once: after its `ok`, its `fail` must not empty the list.
  second.fail();
  expect(shown(list).map(({ text }) => text)).toEqual([50, 51, 52, 53, 54]);
  list.refreshView();
  requests[2]!.fail();
  expect([list.container.children, list.maxOffset.y, requests.length]).toEqual([[], 0, 3]);
});

test('the next page is loaded while the view is not full', () => {
  const { list, requests } = pagedList(2);
  list.refreshView();
  // Each answer makes the list request the next page at once, so `requests[page]` exists by the
  // time it is read. Two entries are 84 high and four are 164, both less than the 240 of the view
  // and one more row. Six are 244, which is enough.
  for (let page = 0; page < 3; page++) requests[page]!.ok(numbers(page * 2, page * 2 + 2));
  expect(requests.map(({ page }) => page)).toEqual([1, 2, 3]);
  expect(shown(list)).toEqual(expected(list));
});

test('a list of known length can grow and shrink while scrolled, and fills every row', async () => {
  const node = build(
    <ListView
      itemTemplate={RowScreen}
      itemSpace={4}
      width={100}
      height={HEIGHT}
      updateItemEvent={(row, entry) => row.getScript<Row>()!.show(entry)}
    />,
  );
  const list = stage.scene!.addChild(node).getComponent(ListView)!;
  // Each later count meets a list that is scrolled to the end of the previous one. Going from 40
  // to 7 shortens the content above the old offset, and 0 removes all rows, so 12 has to create
  // them again.
  for (const count of [3, 10, 40, 7, 0, 12]) {
    list.setTotalCount(count);
    expect(shown(list)).toEqual(expected(list));
    list.scrollToBottom();
    await game.step();
    expect(shown(list)).toEqual(expected(list));
  }
});

test('the jump button fetches the ranking down to the player’s own row, shows it, and goes back', async () => {
  const { list, requests } = pagedList(10);
  list.refreshView();
  requests[0]!.ok(numbers(1, 11));
  const button = stage.scene!.addChild(ListViewButtons.create());
  const buttons = button.getScript<Buttons>()!;
  buttons.scroller = list;
  // Rank 12 is below the 4 rows given as visible, so the button's target is the player's own row.
  buttons.initView(12, 4);
  // This moves the button clear of the list, which is 100 wide, so that the taps reach it.
  button.x = 300;
  game.tap(button);
  // The count is the rank plus the 5 rows to load beyond it.
  expect(requests[1]).toMatchObject({ page: 1, count: 17 });
  // A failed load does not count as a jump: the list stays at the top, and the next tap sends the
  // request again.
  requests[1]!.fail();
  expect(shown(list)[0]?.text).toBe(1);
  game.tap(button);
  requests[2]!.ok(numbers(1, 18));
  await game.step();
  // The jump scrolls to 40 * (12 - 4 + 1) = 360, which puts rank 10 at the top and rank 12 in the
  // middle.
  expect(shown(list).map(({ text }) => text)).toContain(12);
  game.tap(button);
  await game.step();
  expect([shown(list)[0]?.text, requests.length]).toEqual([1, 3]);
});

test("a list that can't place its rows reports why", () => {
  // The template has no height and the list no `itemSpace`, so the distance between rows is 0.
  const list = build(<ListView itemTemplate={screen('Flat', () => <node />)} />).getComponent(ListView)!;
  expect(() => list.init(3)).toThrow('未设置itemHeight');
  // A template with a height gets `init` past its first check, so that the second one can throw.
  list.setItemNode(RowScreen);
  list.content.addComponent(Layout);
  expect(() => list.init(3)).toThrow('不能有Layout组件');
});
