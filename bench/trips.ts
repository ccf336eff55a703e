import { addFigures, bus, type Emitter, GLYPH_SHEET_LABEL, loop, type Node, pictures, stage } from '#engine';
import { CLOSE, gx, Transfer } from '#framework';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { allocated, createBlindRenderer } from '../test/blind-renderer.ts';
import { arriveInLobby, type Session } from '../test/session.ts';
import type { Benchmark } from '../tools/benchmark.ts';
import { popupNames, showSample } from './support/popups.ts';

const EARLY = 3;
const LATE = 30;

/** Each trip leads into the next of these rooms, so both counts follow a visit to the same one. */
const ROOMS = [10, 4, 7];

// One screen's sample data resolves a picture URL against `location`, which Node lacks.
Object.assign(globalThis, { location: new URL('http://localhost/') });

// The real renderer on a fake graphics card, which records what is allocated on it.
addFigures();
const renderer = await createBlindRenderer();
const draw = () => renderer.render(stage.root.view);

const countNodes = (node: Node): number => node.children.reduce((sum, child) => sum + countNodes(child), 1);

// The engine keeps its lists private, and nothing but this benchmark needs their sizes.
const sizeOf = (owner: object, list: string): number => {
  const items = Reflect.get(owner, list);
  return items.length ?? items.size;
};

const countListeners = (emitter: Emitter): number =>
  [...(Reflect.get(emitter, 'listeners')?.values() ?? [])].flat().length;

const countNodeListeners = (node: Node): number =>
  node.children.reduce((sum, child) => sum + countNodeListeners(child), countListeners(node));

/**
 * The textures on the graphics card: texts, downloaded and generated pictures. Two caches of limited size are left out,
 * because a rare fish or prize may first appear on a late trip: the catalogue's pictures and the digit fonts' sheets.
 */
function countTextures() {
  const catalogue: Map<string, unknown> = Reflect.get(pictures, 'sources');
  const sources = new Set([...catalogue.keys()].map((name) => pictures.get(name)?.source));
  const cached = renderer.texture.managedTextures.filter(
    (source) => source && (sources.has(source) || source.label === GLYPH_SHEET_LABEL),
  );
  return allocated.textures.size - cached.length;
}

function count({ game, account }: Session) {
  return {
    nodes: countNodes(stage.root),
    listeners: countListeners(bus) + countListeners(account) + countNodeListeners(stage.root),
    timers: sizeOf(loop, 'schedules') + sizeOf(loop, 'actionRuns') + sizeOf(game.world, 'timers'),
    textures: countTextures(),
    'vertex buffers': allocated.buffers.size,
  };
}

async function openEveryPopup({ game }: Session) {
  for (const name of popupNames) {
    const opened = showSample(name);
    const node = await game.until(() => opened.node, 10, `${name} opens`);
    // Long enough for its requests to be answered.
    await game.step(0.1);
    draw();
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
    draw();
  }
  await openEveryPopup(session);
  gx.SceneManager.loadScene('HomeScene');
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
    draw();
    return count(session);
  };
  return { early: await countAfter(EARLY), late: await countAfter(LATE) };
}

let counts: ReturnType<typeof travel> | undefined;

export default (['nodes', 'listeners', 'timers', 'textures', 'vertex buffers'] as const).map((what) => ({
  name: `${what} after ${LATE} trips between lobby and rooms with every popup opened, against after ${EARLY}`,
  async measure() {
    counts ??= travel();
    const { early, late } = await counts;
    return { value: late[what] / early[what], detail: `${late[what]} against ${early[what]}` };
  },
  unit: 'times',
  aim: 1,
})) satisfies Benchmark[];
