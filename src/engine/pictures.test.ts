/*
 * Drives the shared `pictures` cache, and the sprites that use it, through late, failed, repeated
 * and abandoned loads. The reader set up before each test holds a request open until `arrive`
 * settles it, so a test decides the order of arrival. `pictures` is one object for all tests here,
 * and its cache and recorded failures outlive each of them, so a new test needs URLs that no other
 * test uses.
 */
import { Texture, TextureSource } from 'pixi.js';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, Node, pictures, Sprite, world } from '#engine';
import { TestWorld } from '../../test/world.ts';

const blank = (width: number, height: number) =>
  new Texture({ source: new TextureSource({ width, height }) });

/** Pending loads by URL. A test resolves or rejects each one. */
let pending: Record<string, (texture?: Texture) => void>;
let sprite: Sprite;

beforeEach(() => {
  pending = {};
  pictures.read = (url) =>
    new Promise((resolve, reject) => {
      pending[url] = (texture) => (texture ? resolve(texture) : reject(new Error('lost')));
    });
  sprite = new Node().addComponent(Sprite);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

async function arrive(url: string, texture?: Texture) {
  pending[url]?.(texture);
  // `setImmediate` fires after the chained promise callbacks between reader and sprite have run,
  // so the outcome has been delivered when this returns.
  await new Promise(setImmediate);
}

test('a picture that loads late never replaces one requested after it', async () => {
  const done = vi.fn();
  const [early, late] = [blank(10, 10), blank(20, 20)];
  sprite.loadImage('far/early', 100, 100, done);
  sprite.loadImage('far/late', 100, 100, done);
  await arrive('far/late', late);
  await arrive('far/early', early);
  expect(sprite.texture).toBe(late);
  // The early picture still enters the cache, but its request was superseded, so its callback
  // stays silent.
  expect(done.mock.calls).toEqual([[late]]);
});

test('an item’s picture falls back to the remote file; if both fail, the old picture stays', async () => {
  pictures.add({ 'shop/gem': 'near/gem' });
  const [done, failed, old] = [vi.fn(), vi.fn(), blank(5, 5)];
  sprite.texture = old;
  sprite.loadPropImage('shop/gem.png', 50, 50, done, failed);
  // Without a texture the request is rejected. This first failure only starts the second request,
  // so `failed` must wait for both.
  await arrive('near/gem');
  expect(failed).not.toHaveBeenCalled();
  await arrive('shop/gem.png');
  expect(sprite.texture).toBe(old);
  expect([done.mock.calls.length, failed.mock.calls.length]).toEqual([0, 1]);
});

test('a picture that failed to load is retried only after some seconds', async () => {
  const read = vi.spyOn(pictures, 'read');
  const done = vi.fn();
  pictures.load('far/broken', done);
  await arrive('far/broken');
  // This falls within the ten seconds after the failure, so it is answered at once with
  // `undefined` and without a second read.
  pictures.load('far/broken', done);
  expect([read.mock.calls.length, done.mock.calls]).toEqual([1, [[undefined], [undefined]]]);
  vi.spyOn(world, 'now').mockReturnValue(world.now() + 20_000);
  pictures.load('far/broken', done);
  await arrive('far/broken', blank(3, 3));
  expect(done.mock.lastCall?.[0]?.width).toBe(3);
});

test('after a lost connection a sprite gets its picture, and whoever waits for one request is told', async () => {
  const game = new TestWorld();
  let isOnline = false;
  pictures.read = vi.fn(async () => {
    // `fetch` rejects with a `TypeError` when the network fails. Such a failure isn't final, so
    // whoever still wants the picture goes on waiting.
    if (!isOnline) throw new TypeError('Failed to fetch');
    return blank(7, 7);
  });
  const pass = async (seconds: number) => {
    game.advance(seconds * 1000);
    await new Promise(setImmediate);
  };
  const [once, leaving] = [vi.fn(), new Node().addComponent(Sprite)];
  sprite.picture = 'far/lost';
  leaving.picture = 'far/unwanted';
  // This shares the sprite's request but passes no `isWanted`, so the first lost connection ends
  // it with `undefined`.
  pictures.load('far/lost', once);
  await pass(0);
  expect(once.mock.calls).toEqual([[undefined]]);
  leaving.node.destroy();
  await pass(1);
  isOnline = true;
  await pass(2);
  // The four reads cover both URLs. More would mean that the destroyed sprite's picture is still
  // being requested.
  expect([sprite.texture?.width, vi.mocked(pictures.read).mock.calls.length]).toEqual([7, 4]);
});

test('forgetting remote pictures blanks no sprite and loses no download', async () => {
  pictures.add({ own: 'near/own' });
  const read = vi.spyOn(pictures, 'read');
  const [head, late] = [blank(4, 4), blank(6, 6)];
  const other = new Node().addComponent(Sprite);
  sprite.picture = 'far/head';
  other.picture = 'far/slow';
  pictures.load('own', () => {});
  await arrive('far/head', head);
  await arrive('near/own', blank(2, 2));
  // At this point `far/head` is cached and `far/slow` is still loading. Only the cached one is
  // dropped; the other enters the cache when it arrives.
  pictures.forgetRemote();
  await arrive('far/slow', late);
  expect([sprite.texture, other.texture]).toEqual([head, late]);
  expect([pictures.has('own'), pictures.has('far/head'), pictures.has('far/slow')]).toEqual([
    true,
    false,
    true,
  ]);
  pictures.load('far/head', () => {});
  expect(read.mock.calls.map(([url]) => url)).toEqual(['far/head', 'far/slow', 'near/own', 'far/head']);
});

test('a destroyed sprite shows nothing and calls no callback', async () => {
  const done = vi.fn();
  sprite.loadImage('far/orphan', 50, 50, done, done);
  sprite.node.destroy();
  await arrive('far/orphan', blank(9, 9));
  expect(done).not.toHaveBeenCalled();
});

// The columns are the picture's size, the box and the expected node size. The smaller ratio sets
// the scale: 200 × 100 into 50 × 80 gives min(0.25, 0.8), hence 50 × 25.
test.each([
  ['wide, into a box', [200, 100], [50, 80], [50, 25]],
  ['high, into a box', [100, 200], [50, 80], [40, 80]],
  ['square, into a wide box', [256, 256], [150, 100], [100, 100]],
  ['small, into a given box: it grows', [10, 10], [50, 50], [50, 50]],
  ['small, into the node: it doesn’t grow', [10, 10], undefined, [10, 10]],
  ['large, into the node', [300, 150], undefined, [60, 30]],
])('a picture is fitted whole into its box: %s', (_, [width, height], box, size) => {
  // This size serves as the box only in the rows without one.
  sprite.node.setSize(60, 40);
  sprite.autoSetImage(blank(width as number, height as number), box?.[0], box?.[1]);
  expect([sprite.node.width, sprite.node.height]).toEqual(size);
});

test('the clone of a sprite whose picture is still loading shows it too', async () => {
  sprite.loadImage('far/shared', 50, 50);
  const copy = clone(sprite.node).getComponent(Sprite) as Sprite;
  const picture = blank(100, 50);
  await arrive('far/shared', picture);
  // The clone takes over the box as well: 100 × 50 fitted into 50 × 50 is 25 high.
  expect([copy.texture, copy.node.height]).toEqual([picture, 25]);
});
