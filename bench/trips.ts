import { bus, type Emitter, loop, Node, pictures, stage } from '#engine';
import { CLOSE, gx, Popup, type ScreenName, Transfer } from '#framework';
import { samples } from '#src/dev/samples.ts';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { screenFiles } from '#src/screens.gen.ts';
import { arriveInLobby, type Session } from '../test/session.ts';
import type { Benchmark } from '../tools/benchmark.ts';

const EARLY = 3;
const LATE = 30;

/** Each trip leads into the next of these rooms, so both counts follow a visit to the same one. */
const ROOMS = [10, 4, 7];

// A sample resolves a picture's address against the page's.
Object.assign(globalThis, { location: new URL('http://localhost/') });

const popups = (Object.keys(screenFiles) as ScreenName[]).filter((name) => name.endsWith('Pop'));

const countNodes = (node: Node): number => node.children.reduce((sum, child) => sum + countNodes(child), 1);

// The engine keeps its lists private, and nothing but this benchmark needs their sizes.
const sizeOf = (owner: object, list: string): number => {
  const items = Reflect.get(owner, list);
  return items.length ?? items.size;
};

const countListeners = (emitter: Emitter): number =>
  [...(Reflect.get(emitter, 'listeners')?.values() ?? [])].flat().length;

/** The catalogue's pictures are left out: each is loaded once, on first use, and some are first used late. */
function countTextures() {
  const catalogue: Map<string, unknown> = Reflect.get(pictures, 'sources');
  return [...Reflect.get(pictures, 'ready').keys()].filter((name) => !catalogue.has(name)).length;
}

function count({ game, account }: Session) {
  return {
    nodes: countNodes(stage.root),
    listeners: countListeners(bus) + countListeners(account),
    timers: sizeOf(loop, 'schedules') + sizeOf(loop, 'performances') + sizeOf(game.world, 'timers'),
    textures: countTextures(),
  };
}

async function openEveryPopup({ game }: Session) {
  for (const name of popups) {
    let opened: Node | undefined;
    Popup(name).show((pop) => {
      opened = pop instanceof Node ? pop : pop.node;
      samples[name]?.(pop);
    });
    const node = await game.until(() => opened, 10, `${name} opens`);
    // Long enough for its requests to be answered.
    await game.step(0.1);
    node.emits(CLOSE);
  }
  await game.closePopups();
}

async function makeTrip(session: Session, roomId: number) {
  const { game } = session;
  await openEveryPopup(session);
  goToRoom(roomId);
  await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  for (let shot = 0; shot < 5; shot++) {
    game.tap({ x: 0, y: 100 });
    await game.step(0.5);
  }
  await openEveryPopup(session);
  gx.SceneManager!.loadScene('HomeScene');
  await game.until(() => game.find('HomeLayer') && !Transfer.transfer);
  await game.closePopups();
}

async function travel() {
  const session = await arriveInLobby({ as: 'veteran' });
  let trips = 0;
  const countAfter = async (total: number) => {
    for (; trips < total; trips++) await makeTrip(session, ROOMS[trips % ROOMS.length]!);
    // Toasts, requests and the table that was left need a while to end.
    await session.game.step(60);
    return count(session);
  };
  return { early: await countAfter(EARLY), late: await countAfter(LATE) };
}

let counts: ReturnType<typeof travel> | undefined;

export default (['nodes', 'listeners', 'timers', 'textures'] as const).map((what) => ({
  name: `${what} after ${LATE} trips between lobby and rooms with every popup opened, against after ${EARLY}`,
  async measure() {
    counts ??= travel();
    const { early, late } = await counts;
    return late[what] / early[what];
  },
  unit: 'times',
  aim: 1,
})) satisfies Benchmark[];
