/*
 * Checks what a paged list, a ranking and tabbed pages show when their loads succeed, fail, come
 * back empty or arrive too late. Most tests put a list on the stage, answer its requests by hand
 * and compare all label texts below its node, notices included. The requests are kept in the order
 * of sending, so a test can answer a newer one before an older one.
 */
import { beforeEach, expect, test } from 'vitest';
import { Button, build, type Element, Label, Node, stage } from '#engine';
import { Linker } from '#framework';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { TabbedPages } from '../kit/tabbed-pages.tsx';
import { type ListSource, PagedList, type PagedListView } from './paged-list.tsx';
import { fromReply, Pending } from './pending.ts';
import { type RankEntry, RankingList, type RankingView, rankColumns } from './ranking-list.tsx';

let game: Awaited<ReturnType<typeof play>>;
/** The requests that a list has sent. Answering without entries is a failure. */
let requests: { page: number; answer(entries?: string[]): void }[];

beforeEach(async () => {
  game = await play();
  stage.showScene(new Node('scene'));
  requests = [];
});

/**
 * `settle` gets a function that returns the entries, which lets a test see whether an answer was
 * read at all. Without entries it gets undefined, the failure. An empty array is truthy and
 * therefore a successful answer.
 */
const loadByHand = (page: number) =>
  new Pending<string[]>((settle) =>
    requests.push({ page, answer: (entries) => settle(entries && (() => entries)) }),
  );

let list: PagedListView<string>;
const List = (source: ListSource<string>) => (
  <PagedList
    {...source}
    width={200}
    height={100}
    rowHeight={50}
    row={(entry) => <Label string={entry} />}
    ref={(it) => {
      // The latest list that was built replaces the one before it.
      list = it;
    }}
  />
);

async function show(element: Element) {
  const node = stage.scene!.addChild(build(element));
  // Some content is built only in the first frame, such as the first page of `TabbedPages`, so a
  // frame has to pass before requests or texts are read.
  await game.step(0.1);
  return node;
}

/**
 * Texts come in tree order, a node's own before those of its children, so the expected arrays
 * depend on the order of the children.
 */
const textsOf = (node: Node): string[] => [
  ...(node.getComponent(Label) ? [String(node.getComponent(Label)!.string)] : []),
  ...node.children.flatMap(textsOf),
];

test('a failed page is requested again, and the list ends at its limit', async () => {
  await show(<List load={loadByHand} pageSize={4} limit={8} />);
  requests[0]!.answer(['a', 'b', 'c', 'd']);
  list.view.scrollToBottom();
  await game.step();
  requests[1]!.answer();
  // Scrolling away and back makes the list notice again that it is near its end, which is what
  // repeats the failed page.
  list.view.scrollToTop();
  await game.step();
  list.view.scrollToBottom();
  await game.step();
  requests[2]!.answer(['e', 'f', 'g', 'h']);
  list.view.scrollToBottom();
  await game.step();
  // The second page is full, so it is the limit of 8 that keeps page 3 from being requested.
  expect(requests.map(({ page }) => page)).toEqual([1, 2, 2]);
  expect(list.entries.join('')).toBe('abcdefgh');
});

test('a page that arrives after a restart is dropped unread', async () => {
  const read: string[][] = [];
  const load = (page: number) =>
    loadByHand(page).map((entries) => {
      read.push(entries);
      return entries;
    });
  const node = await show(<List load={load} pageSize={4} />);
  list.restart();
  // The newer request is answered first, so the old answer arrives last and would replace the new
  // entry if it were accepted.
  requests[1]!.answer(['new']);
  requests[0]!.answer(['old']);
  expect(textsOf(node)).toEqual(['new']);
  expect(read).toEqual([['new']]);
});

test('a failed first page offers a retry, and only an empty one shows the empty notice', async () => {
  const servers = new LocalServer();
  servers.intercept('HttpHeartBeat', () => envelope({ code: 46 }));
  game = await play({ servers });
  stage.showScene(new Node('scene'));
  // The first load is a request that fails, so its 'never' must not show up. The retry takes the
  // empty array, which needs no waiting.
  const sources = [fromReply(Linker('HttpHeartBeat'), () => ['never']), []];
  const node = await show(<List load={() => sources.shift()} />);
  await game.until(() => textsOf(node).includes('重新加载'));
  node.children.at(-1)!.getComponent(Button)!.press();
  // The exact match also proves that the retry button's text is gone.
  expect(textsOf(node)).toEqual(['暂无记录']);
  list.show(['a']);
  expect(textsOf(node)).toEqual(['a']);
});

test('a list that is loaded again keeps its entries when the reply leaves it out, but not when it is empty', async () => {
  // For a reload, undefined means that the reply says nothing about the entries, while an empty
  // array means that there are none.
  const replies = [['a'], undefined, []];
  const node = await show(<List load={() => replies.shift()} />);
  list.reload();
  expect(textsOf(node)).toEqual(['a']);
  list.reload();
  expect(textsOf(node)).toEqual(['暂无记录']);
});

test('a ranking that is loaded again is empty when the reply has no rows', async () => {
  // Unlike in the test above, the second reply does exist and only its rows are missing, which
  // counts as an empty ranking.
  const replies = [{ rows: [{ rank: 1, userName: '小鱼' }] }, { rows: undefined, own: {} }];
  const columns = [rankColumns.name()];
  let ranking!: RankingView<RankEntry>;
  const take = (it: RankingView<RankEntry>) => {
    ranking = it;
  };
  const node = await show(
    <RankingList<RankEntry>
      {...{ columns }}
      width={400}
      height={300}
      load={() => replies.shift()}
      ref={take}
    />,
  );
  expect(textsOf(node)).toContain('小鱼');
  ranking.list.reload();
  expect(textsOf(node)).not.toContain('小鱼');
  expect(textsOf(node)).toContain('暂无排行');
});

test('the response for the previous tab does not reach the next one', async () => {
  const pages = ['one', 'two'].map((title) => ({ title, page: () => <List load={loadByHand} /> }));
  const node = await show(<TabbedPages width={400} height={200} pages={pages} />);
  node.find('TabBar/two', Button)!.press();
  // The second tab's list needs this time to send its request, which then becomes `requests[1]`.
  await game.step(0.1);
  requests[1]!.answer(['second']);
  // The first tab's page is already destroyed when its answer arrives.
  requests[0]!.answer(['first']);
  // The tab titles come first because the bar is added to the node before the page.
  expect(textsOf(node)).toEqual(['one', 'two', 'second']);
});
