import {
  Button,
  bus,
  EditBox,
  GAME_HIDE,
  GAME_SHOW,
  KEY_UP,
  type Node,
  type Point,
  rectsOverlap,
  stage,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  touches,
  world,
} from '#engine';
import { gx, oneOf, Popup, Transfer } from '#framework';
import { hit } from '#server/room/shooting.ts';
import { rooms } from '#server/tables/rooms.ts';
import { middleOf } from '#src/dev/handle.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import { PropItem } from '#ui';
import { withLuck } from './catching.ts';
import type { Session } from './session.ts';

/** Seconds within which a player must get out of any state. A room's idle timeout must not be what frees them. */
const TIMEOUT = 200;
const TUTORIAL_TIMEOUT = 900;
const BROKEN_TEXT = /NaN|undefined|\[object|\bnull\b|Infinity/;
const TYPED_TEXTS = ['', '0', '7', '123456', '13800138000', '海边的猫', '<b>&"', '9'.repeat(40)];

export const isLikely = (chance: number) => world.random() < chance;

const openPopups = () => [...Popup.getScript().requests.keys()];
const pathOf = (node: Node): string => (node.parent ? `${pathOf(node.parent)}/${node.name}` : '');
const listenersIn = (node: Node): Node[] =>
  node.active
    ? [
        ...(node.hasListener(TOUCH_START) || node.hasListener(TOUCH_END) ? [node] : []),
        ...node.children.flatMap(listenersIn),
      ]
    : [];

/** The nodes that a touch would reach now. */
const touchables = () =>
  listenersIn(stage.root).filter(
    (node) =>
      rectsOverlap({ ...middleOf(node), width: 1, height: 1 }, stage.screenBoundingBox) &&
      touches.reach(node),
  );

function anyPoint({ x, y, width, height } = stage.screenBoundingBox): Point {
  return { x: x + width * world.random(), y: y + height * world.random() };
}

/** A player who touches whatever can be touched, preferring what they have touched least. */
export class Wanderer {
  /** What they did, to explain a failure. */
  readonly trail: string[] = [];
  private readonly touchCounts = new WeakMap<Node, number>();
  private readonly visits = new Map<string, number>();

  constructor(private readonly session: Session) {}

  /** Makes so many moves, some of them faster than the game answers. */
  async wander(moves: number) {
    for (let move = 0; move < moves; move++) {
      this.move();
      await this.wait(isLikely(0.02) ? 10 : oneOf([0.05, 0.2, 0.4, 0.4, 0.6, 1]));
    }
  }

  /** Goes on, by touches and the back key alone, until nothing covers the lobby, the room or the duel. */
  async findWayOn() {
    const timeout = stage.scene?.name === 'GuideScene' ? TUTORIAL_TIMEOUT : TIMEOUT;
    for (const end = stage.time + timeout; !this.isFree(); await this.wait(0.5)) {
      if (stage.time > end) {
        throw new Error(`No way on in ${stage.scene?.name} [${openPopups()}]: ${this.screenText}`);
      }
      if (openPopups().length && isLikely(0.6)) this.goBack();
      else this.move();
    }
  }

  private get screenText() {
    return this.session.game.texts().join(' | ');
  }

  private isFree() {
    const scene = stage.scene?.name ?? '';
    if (!['HomeScene', 'GameScene', 'AbyssDuelScene'].includes(scene)) return false;
    if (Transfer.transfer || openPopups().length || gx.AccountManager?.isOpenPayCalled) return false;
    if (scene !== 'HomeScene' && !gx.CannonManager?.own?.data) return false;
    // A guide or an overlay leaves one or two buttons.
    return touchables().filter((node) => node.getComponent(Button)).length > 3;
  }

  private async wait(seconds: number) {
    await this.session.game.step(seconds);
    const broken = this.session.game.texts().find((text) => BROKEN_TEXT.test(text));
    if (broken) throw new Error(`"${broken}" is shown in [${openPopups()}]: ${this.screenText}`);
  }

  private move() {
    const page = this.session.game.world.pages.find(({ url, isClosed }) => url && !isClosed);
    if (page) this.visitPage(page);
    else if (stage.scene?.name === 'LoginScene' && !Transfer.transfer && isLikely(0.2)) this.logInAgain();
    else if (this.hasSeenEnough()) this.goBack();
    else if (isLikely(0.005)) this.lookAway();
    else if (isLikely(0.05)) this.drag(anyPoint(), anyPoint(), anyPoint());
    else if (gx.CannonManager?.own?.data && !openPopups().length && isLikely(0.4)) this.shoot();
    else this.touch();
  }

  /** The more moves they have spent in a popup, the sooner they leave it. */
  private hasSeenEnough() {
    const popup = openPopups().at(-1);
    const moves = popup ? this.countVisit(popup) : 0;
    return isLikely(Math.min(0.02 + moves / 50, 0.6));
  }

  private countVisit(name: string) {
    const count = (this.visits.get(name) ?? 0) + 1;
    this.visits.set(name, count);
    return count;
  }

  private note(move: string) {
    this.trail.push(`${stage.time.toFixed(1)} ${stage.scene?.name} [${openPopups()}] ${move}`);
  }

  private touch() {
    const { game } = this.session;
    // The tutorial would otherwise be skipped within its first few moves.
    const nodes = touchables().filter(({ name }) => name !== 'guideSkipBtn' || isLikely(0.02));
    const choices = nodes.map((node) => {
      // A screen that opens again has new nodes, so they are also known by their place and caption.
      const name = `${pathOf(node)} ${node.getComponent(Button) ? (game.texts(node)[0] ?? '') : ''}`;
      const count = (this.visits.get(name) ?? 0) / 2 + (this.touchCounts.get(node) ?? 0);
      // Shadows and close buttons come last, or few popups would be explored.
      const isExit = !node.getComponent(Button) || /close/i.test(node.name);
      // Item cells are many, and all open the same bubble.
      const isItem = node.getComponent(PropItem) || node.awardData;
      return { node, name, rank: (count + (isItem ? 5 : isExit ? 3 : 1)) * world.random() ** 0.5 };
    });
    const [choice] = choices.sort((a, b) => a.rank - b.rank);
    if (!choice) return;
    const { node, name } = choice;
    this.note(`touches ${name}`);
    this.countVisit(name);
    this.touchCounts.set(node, (this.touchCounts.get(node) ?? 0) + 1);
    const point = middleOf(node);
    const box = node.getComponent(EditBox);
    if (box) box.type(oneOf(TYPED_TEXTS));
    // A scratch card, a slider or a list wants a stroke.
    else if (node.hasListener(TOUCH_MOVE) && isLikely(0.7))
      this.drag(point, anyPoint(node.worldBox), anyPoint(node.worldBox));
    else game.tap(point);
    if (isLikely(0.1)) game.tap(point);
  }

  /** The finger stays down, and so keeps firing, until the next move. */
  private shoot() {
    this.note('shoots');
    const fish = gx.FishManager?.getMaxValueFish();
    touches.start(1, fish?.position ?? anyPoint());
    // The room's rare fish and what they drop would not be seen in a short walk without some luck.
    const seat = this.session.server.game.rooms.seatOf(this.session.player);
    const room = rooms[gx.AccountManager!.roomConfig.enterRoomId];
    if (stage.scene?.name !== 'GameScene' || !seat || !room) return;
    const stars = Object.keys(room.stars) as FishName[];
    if (stars.length && isLikely(0.3)) seat.table.sea.call(oneOf(stars));
    if (fish?.data && isLikely(0.4)) {
      this.note(`catches ${fish.info.name}`);
      const shot = { fishId: fish.data.id, fishOrder: fish.order, level: seat.level };
      seat.shoot();
      withLuck(this.session, 0, () => hit(seat, shot));
    }
  }

  private drag(from: Point, via: Point, to: Point) {
    this.note('drags');
    touches.start(1, from);
    touches.move(1, via);
    touches.move(1, to);
    touches.end(1, to);
  }

  private lookAway() {
    this.note('looks away');
    bus.emits(GAME_HIDE);
    this.session.game.world.advance(oneOf([3000, 90_000]));
    bus.emits(GAME_SHOW);
  }

  private goBack() {
    this.note('goes back');
    bus.emits(KEY_UP, 'Escape');
  }

  private visitPage(page: { url: string; close(): void }) {
    const pays = isLikely(0.7);
    this.note(`${pays ? 'confirms' : 'leaves'} ${page.url}`);
    bus.emits(GAME_HIDE);
    this.session.server.game.showPage(page.url, pays);
    page.close();
    bus.emits(GAME_SHOW);
  }

  private logInAgain() {
    this.note('logs in again');
    const { server, player } = this.session;
    gx.GameManager!.onGetToken({ accessToken: server.tokenOf(player) });
  }
}
