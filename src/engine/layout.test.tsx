/*
 * Checks the positions and sizes that `Layout` computes for plain boxes. Child positions are
 * relative to the parent's centre, with y pointing up. Most expectations follow a change directly,
 * without a step, because the layout updates synchronously.
 */
import { beforeEach, expect, test } from 'vitest';
import { build, Layout, Node, stage } from '#engine';

let scene: Node;

beforeEach(() => {
  scene = new Node('scene');
  stage.showScene(scene);
});

const boxes = (...sizes: [number, number][]) =>
  sizes.map(([width, height]) => <node width={width} height={height} />);

function show(layout: ReturnType<typeof boxes>[number]) {
  const node = scene.addChild(build(layout));
  return { node, layout: node.getComponent(Layout) as Layout };
}

/** The positions of a node's children. */
const places = (node: Node) => node.children.map((child) => [child.x, child.y]);

test('rows, columns and grids place their children by gaps, padding and alignment', () => {
  const row = show(
    <Layout width={400} height={100} gapX={10} padding={{ left: 40 }} alignX="left" alignY="bottom">
      {boxes([100, 100], [50, 20])}
    </Layout>,
  );
  // The content starts at -200 + 40 = -160, so the first centre is at -110 and the second at -160
  // + 100 + 10 + 25 = -25. The lower box rests on the bottom edge: -50 + 10 = -40.
  expect(places(row.node)).toEqual([
    [-110, 0],
    [-25, -40],
  ]);
  const column = show(
    <Layout type="column" gapY={10} alignX="right">
      {boxes([100, 30], [50, 30])}
    </Layout>,
  );
  expect(places(column.node)).toEqual([
    [-50, 20],
    [-25, -20],
  ]);
  const grid = show(
    <Layout type="grid" width={130} gapX={10} gapY={5} grows>
      {boxes([60, 20], [60, 20], [60, 20])}
    </Layout>,
  );
  // Two boxes fill the width exactly, 60 + 10 + 60 = 130, so the third wraps: 20 + 5 + 20 = 45.
  expect(grid.node.height).toBe(45);
  expect(places(grid.node)).toEqual([
    [-35, 12.5],
    [35, 12.5],
    [-35, -12.5],
  ]);
});

test('a layout updates on every change, and so does its parent layout', () => {
  const { node, layout } = show(
    <Layout gapX={10} grows>
      <Layout type="column" width={40} grows>
        {boxes([40, 40])}
      </Layout>
      {boxes([20, 20], [20, 20])}
    </Layout>,
  );
  const [inner, second, third] = node.children as [Node, Node, Node];
  expect(node.width).toBe(100);
  second.active = false;
  expect(node.width).toBe(70);
  inner.width = 100;
  inner.addChild(new Node().setSize(10, 60));
  // The inner layout's width is now 100, and the second child is still hidden: 100 + 10 + 20 =
  // 130.
  expect(node.width).toBe(130);
  expect(inner.height).toBe(100);
  layout.gapX = 50;
  layout.padding = { right: 30 };
  expect(node.width).toBe(200);
  scene.addChild(third);
  // Only the inner layout and the padding remain: 100 + 30. It starts at -65, so its centre is at
  // -15.
  expect(node.width).toBe(130);
  expect(inner.x).toBe(-15);
});

test('a background pinned to its edges grows with it', () => {
  const { node } = show(
    <Layout height={40} padding={{ left: 10, right: 10 }} grows>
      <node fill />
      {boxes([100, 20])}
    </Layout>,
  );
  stage.step(0.01);
  // The background is left out of the sum: 10 + 100 + 10.
  expect(node.width).toBe(120);
  expect(node.children.map((child) => child.width)).toEqual([120, 100]);
});

test('children can have a custom sort order', () => {
  const { node, layout } = show(<Layout alignX="left">{boxes([10, 10], [10, 10], [10, 10])}</Layout>);
  const rank = new Map(node.children.map((child, index) => [child, [2, 3, 1][index] as number]));
  layout.sortBy = (child) => rank.get(child) as number;
  // `sortBy` is a plain field, so setting it doesn't update the layout.
  layout.updateLayout();
  expect(node.children.map((child) => child.x)).toEqual([15, 25, 5]);
});
