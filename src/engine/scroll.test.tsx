/*
 * Tests scroll and page views with simulated touches and fixed time steps. Each test builds its
 * view through `show`, moves it with `swipe` or direct calls, then lets `wait` run the frames in
 * which coasting, springing back and animation happen. Row clicks and view events share the
 * `events` log, so their order and number can be checked too.
 */
import { beforeEach, expect, test } from 'vitest';
import { build, Layout, Node, PageView, type Point, p, ScrollView, stage, touches } from '#engine';
import { PAGE_TURNING } from './pageview.ts';
import { SCROLL_ENDED } from './scroll.ts';

let events: string[];
const FRAME = 1 / 60;

beforeEach(() => {
  events = [];
  stage.showScene(new Node('scene'));
});

function show<View extends ScrollView>(view: Parameters<typeof build>[0], type: new () => View) {
  const node = (stage.scene as Node).addChild(build(view));
  node.on(SCROLL_ENDED, () => events.push('scroll-ended'));
  node.on(PAGE_TURNING, () => events.push('page-turning'));
  return node.getComponent(type) as View;
}

/** Ten rows of height 50 in a view of height 200. A click on a row logs its number. */
const list = () =>
  show(
    <ScrollView width={100} height={200}>
      <Layout type="column" grows>
        {Array.from({ length: 10 }, (_, row) => (
          <node width={100} height={50} click={() => events.push(`row ${row}`)} />
        ))}
      </Layout>
    </ScrollView>,
    ScrollView,
  );

function wait(seconds: number) {
  for (let time = 0; time < seconds; time += FRAME) stage.step(FRAME);
}

/** Moves a finger evenly for some frames and lifts it. */
function swipe(from: Point, to: Point, frames = 6) {
  touches.start(1, from);
  // The view measures drag speed in its frame update, so each move needs a step; without them,
  // lifting the finger would leave no speed to coast with.
  for (let i = 1; i <= frames; i++) {
    touches.move(1, p(from.x + ((to.x - from.x) * i) / frames, from.y + ((to.y - from.y) * i) / frames));
    stage.step(FRAME);
  }
  touches.end(1, to);
}

test('rows are aligned to the top, and stay in place when more are appended', () => {
  const view = list();
  expect(view.offset).toEqual(p(0, 0));
  expect(view.maxOffset).toEqual(p(0, 300));
  view.scrollToOffset(p(0, 120));
  const [row] = view.content.children as [Node];
  const place = row.toWorld().y;
  view.content.addChild(new Node().setSize(100, 500));
  expect(row.toWorld().y).toBe(place);
  expect(view.maxOffset.y).toBe(800);
  view.scrollToBottom();
  expect(view.offset.y).toBe(800);
  // The limit falls back to 500 - 200 = 300, and the content's size change pulls the offset in
  // from 800.
  view.content.children.at(-1)?.destroy();
  expect(view.offset.y).toBe(300);
  view.scrollToOffset(p(0, 120));
  view.node.height = 300;
  // The limit is now 200, so 120 stays. The view's top edge is at 150, and the row's centre lies
  // 25 below the content's top.
  expect([view.offset.y, view.content.children[0]?.toWorld().y]).toEqual([120, 150 + 120 - 25]);
});

test('a tap clicks a row; a drag scrolls the list, which coasts and then stops', () => {
  const view = list();
  // Five units stay below the take-over distance of 12, so the row keeps its click.
  swipe(p(0, -80), p(0, -75));
  expect(events).toEqual(['row 3']);
  swipe(p(0, -80), p(0, 0));
  expect(view.offset.y).toBeCloseTo(80, 0);
  expect(view.isScrolling).toBe(true);
  wait(3);
  expect(view.offset.y).toBeGreaterThan(150);
  expect(events).toEqual(['row 3', 'scroll-ended']);
});

test('content dragged past its edge springs back', () => {
  const view = list();
  swipe(p(0, 0), p(0, -90));
  // The first 15 units count fully because the offset is still 0; the other five steps count 0.4
  // each: -15 - 5 * 6 = -45.
  expect(view.offset.y).toBeLessThan(-20);
  expect(view.offset.y).toBeGreaterThan(-60);
  wait(1);
  expect(view.offset.y).toBe(0);
  expect(events).toEqual(['scroll-ended']);
});

test('a touch stops a moving list without a click', () => {
  const view = list();
  swipe(p(0, -80), p(0, 0));
  wait(0.1);
  touches.start(1, p(0, 0));
  const caught = view.offset.y;
  wait(0.5);
  touches.end(1, p(0, 0));
  wait(0.5);
  expect(view.offset.y).toBe(caught);
  // Catching the list turns the flick into a drag without ending the scroll, so both share one
  // event.
  expect(events).toEqual(['scroll-ended']);
});

test('code can animate a scroll, even in a locked view, and stop it midway', () => {
  const view = list();
  view.locked = true;
  swipe(p(0, -80), p(0, 0));
  expect(view.offset.y).toBe(0);
  view.scrollToOffset({ y: 9999 }, 0.5);
  wait(0.25);
  // Halfway through, cubic easing has covered 1 - 0.5³ = 0.875 of 300, about 262; even motion
  // would only reach 150.
  expect(view.offset.y).toBeGreaterThan(150);
  expect(events).toEqual([]);
  wait(0.3);
  expect(view.offset.y).toBe(300);
  view.scrollToTop(0.5);
  wait(0.1);
  view.stop();
  // `stop` leaves `isScrolling` set. The next update clears it and emits the event.
  wait(0.1);
  expect(view.offset.y).toBeGreaterThan(0);
  expect(view.isScrolling).toBe(false);
  expect(events).toEqual(['scroll-ended', 'scroll-ended']);
});

test('new content replaces the old and starts at offset 0', () => {
  const view = list();
  view.scrollToBottom();
  const other = (stage.scene as Node).addChild(
    build(
      <Layout type="column" grows>
        <node width={100} height={700} />
      </Layout>,
    ),
  );
  view.content = other;
  expect(view.offset.y).toBe(0);
  expect(view.maxOffset.y).toBe(500);
  // The content's top is at 100 and the child's centre 350 below it.
  expect(other.children[0]?.toWorld().y).toBe(-250);
});

test('pages turn by a flick, by code and when the current one is removed; a list on a page still scrolls its own way', () => {
  const view = show(
    <PageView width={100} height={200}>
      <node>
        <node>
          <ScrollView width={100} height={200}>
            <node width={100} height={600} />
          </ScrollView>
        </node>
        <node />
      </node>
    </PageView>,
    PageView,
  );
  // The page view is itself a `ScrollView` and comes first.
  const inner = view.node.getComponentsBelow(ScrollView)[1] as ScrollView;
  view.addPage(new Node());
  swipe(p(0, 0), p(-10, 60));
  wait(2);
  // The inner list captures on the second 10-unit move, so dragging yields just 50 and the rest
  // must come from coasting.
  expect([view.offset.x, inner.offset.y > 50]).toEqual([0, true]);
  swipe(p(20, 0), p(-20, 5));
  expect(view.currentPage).toBe(1);
  wait(0.5);
  expect(view.offset.x).toBe(100);
  view.turnTo(7);
  wait(0.5);
  expect([view.currentPage, view.offset.x]).toEqual([2, 200]);
  view.pages[2]?.destroy();
  // No `wait` here: removing the page must correct the offset at once.
  expect([view.currentPage, view.offset.x]).toEqual([1, 100]);
  swipe(p(20, 0), p(15, 0));
  wait(0.5);
  expect(view.currentPage).toBe(1);
  expect(events.filter((event) => event === 'page-turning')).toHaveLength(3);
});
