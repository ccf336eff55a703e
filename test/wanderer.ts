import { vi } from 'vitest';
import {
  Button,
  bus,
  Component,
  EditBox,
  GAME_HIDE,
  GAME_SHOW,
  type HttpOutcome,
  KEY_UP,
  type Node,
  type Point,
  rectsOverlap,
  stage,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  Toggle,
  touches,
  world,
} from '#engine';
import { gx, oneOf, Popup, Transfer } from '#framework';
import { hit } from '#server/room/shooting.ts';
import { rooms } from '#server/tables/rooms.ts';
import { seas } from '#server/tables/spawns.ts';
import { middleOf } from '#src/dev/handle.ts';
import { ActivityTab } from '#src/features/activities/centre/ActivityTab.tsx';
import { ScrapingCardPlayerPop } from '#src/features/lobby-events/scratch-cards/ScrapingCardPlayerPop.tsx';
import type { Fish } from '#src/room/fish/fish.ts';
import type { FishName } from '#src/room/fish/tables.ts';
import { Guide } from '#src/ui/guides/guide-shadow.ts';
import { ClaimView, PropItem, TabBar } from '#ui';
import { withLuck } from './catching.ts';
import { envelope } from './local-server.ts';
import { closedLocks, closedLocksIn } from './locks.ts';
import type { Session } from './session.ts';

/** Seconds within which a player must get out of any state. A room's idle timeout must not be what frees them. */
const TIMEOUT = 200;
const TUTORIAL_TIMEOUT = 900;
/** Seconds within which an overlay must close. The red-packet rain, the longest, takes about 30. */
const OVERLAY_TIMEOUT = 90;
/** Seconds within which every request, payment and draw must have ended once the network is good. */
const LOCK_TIMEOUT = 90;
/** Seconds after which a request has ended in one way or another. */
const REQUEST_TIMEOUT = 11;
/** Seconds within which a button must work again after its request has failed. */
const RETRY_TIMEOUT = 10;
const FAILURES: HttpOutcome[] = ['offline', 'timeout', envelope({ code: 500, message: '服务器繁忙' })];
const EXIT_BUTTONS = ['残忍离开', '直接退出'];
const BROKEN_TEXT = /NaN|undefined|\[object|\bnull\b|Infinity/;
const TYPED_TEXTS = ['', '0', '7', '123456', '13800138000', '海边的猫', '<b>&"', '9'.repeat(40)];

export const isLikely = (chance: number) => world.random() < chance;

const openPopups = () => [...Popup.getScript().requests.keys()];
const pathOf = (node: Node): string => (node.parent ? `${pathOf(node.parent)}/${node.name}` : '');
/** The cannon's menu closes by shrinking to nothing. */
const isShown = (node?: Node): boolean =>
  node === stage.root || Boolean(node?.isRunning && node.scaleX && node.scaleY && isShown(node.parent));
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

const touchableButtons = () => touchables().filter((node) => node.getComponent(Button));

/** Changes when another tab is selected. */
const selectedTabs = () =>
  stage.root.getComponentsBelow(Component).flatMap((it) => {
    if (it instanceof TabBar) return it.selected;
    if (it instanceof ActivityTab) return Number(it.checkMark.active);
    return it instanceof Toggle ? Number(it.isChecked) : [];
  });

const isPlayScene = () => ['HomeScene', 'GameScene', 'AbyssDuelScene'].includes(stage.scene?.name ?? '');

/** Whether something other than a popup blocks the scene. A guide or an overlay leaves one or two buttons at most. */
const isUnderOverlay = () =>
  isPlayScene() && !Transfer.transfer && !openPopups().length && touchableButtons().length <= 3;

const fishInView = () =>
  gx.FishManager?.fishLayer.fishes.filter(({ data, caught, anim }) => data && !caught && anim.visible) ?? [];

/** A room's advertised fish, and those that not every room has. */
function rareFishOf(roomId: number) {
  const common = seas[1]!.map((spawner) => JSON.stringify(spawner));
  const special = seas[roomId]?.filter((spawner) => !common.includes(JSON.stringify(spawner))) ?? [];
  return [...(rooms[roomId]?.stars ?? []), ...special.flatMap(({ fish }) => Object.keys(fish))] as FishName[];
}

function anyPoint({ x, y, width, height } = stage.screenBoundingBox): Point {
  return { x: x + width * world.random(), y: y + height * world.random() };
}

/** A player who touches whatever can be touched, preferring what they have touched least. */
export class Wanderer {
  /** The moves so far, to explain a failure. */
  readonly trail: string[] = [];
  /** Whether some taps have their requests fail, and are then repeated. */
  failsTaps = false;
  /** How likely a move is an absence. */
  absences = 0.005;
  private readonly touchCounts = new WeakMap<Node, number>();
  private readonly visits = new Map<string, number>();

  /** The names of the nodes and scripts that are seen on the way are added to `seenNames`. */
  constructor(
    private readonly session: Session,
    private readonly seenNames: Set<string>,
  ) {}

  /** Makes a number of moves, some of them faster than the game responds. */
  async wander(moves: number) {
    for (let move = 0; move < moves; move++) {
      // At other times they carry on beneath the overlay, or leave while it is there.
      if (isLikely(0.3)) await this.passOverlay();
      await this.move();
      await this.wait(isLikely(0.02) ? 10 : oneOf([0.05, 0.2, 0.4, 0.4, 0.6, 1]));
    }
  }

  /** Uses only touches and the back key until nothing covers the lobby, the room or the duel. */
  async findWayOn() {
    const timeout = stage.scene?.name === 'GuideScene' ? TUTORIAL_TIMEOUT : TIMEOUT;
    for (const end = stage.time + timeout; !this.isFree(); await this.wait(0.5)) {
      if (stage.time > end) {
        throw new Error(`No way on in ${stage.scene?.name} [${openPopups()}]: ${this.screenText}`);
      }
      await this.passOverlay();
      if (openPopups().length && isLikely(0.6)) this.goBack();
      else await this.move();
    }
  }

  /** An overlay must close by itself or by touches. Leaving the scene by the back key would remove any overlay. */
  async passOverlay() {
    for (const end = stage.time + OVERLAY_TIMEOUT; isUnderOverlay(); await this.wait(0.5)) {
      if (stage.time > end) throw new Error(`An overlay stays in ${stage.scene?.name}: ${this.screenText}`);
      if (this.openPage) this.visitPage(this.openPage);
      else await this.touch();
    }
  }

  /** Leaves the room or the duel as a player does, by the back key and the dialog that it opens. */
  async returnToLobby() {
    for (const end = stage.time + TIMEOUT; stage.scene?.name !== 'HomeScene'; ) {
      if (stage.time > end) throw new Error(`No way back from ${stage.scene?.name}: ${this.screenText}`);
      this.goBack();
      await this.wait(1);
      const exit = this.session.game.texts().find((text) => EXIT_BUTTONS.includes(text));
      if (exit) this.session.game.tap(exit);
      await this.wait(2);
      await this.findWayOn();
    }
  }

  /**
   * Waits until each lock that is closed now has opened. The top popup's own locks must open without a touch. Any other
   * may be waiting for that popup, as a payment waits for its dialog, so the player then closes it.
   */
  async expectLocksToOpen() {
    touches.cancelAll();
    const start = stage.time;
    const stillClosed = (locks: string[], now: string[]) => locks.filter((lock) => now.includes(lock));
    for (let locks = closedLocks(); locks.length; locks = stillClosed(locks, closedLocks())) {
      const waited = stage.time - start;
      if (waited > LOCK_TIMEOUT) throw new Error(`Still locked in [${openPopups()}]: ${locks.join(', ')}`);
      const popup = Popup.getScript()
        .node.children.filter(({ name }) => name === 'popup')
        .at(-1);
      if (this.openPage) this.visitPage(this.openPage);
      // A guide over the popup takes the back key, and goes on only by its own button.
      else if (touchables().some(({ name }) => name === 'ground')) await this.touch();
      // A scratch card that the player has begun closes only when it has been scratched.
      else if (popup?.getComponentsBelow(ScrapingCardPlayerPop)[0]?.close.disabled) {
        const { x, y, width, height } = popup.find('ScrapingCardPlayerPop/area')!.worldBox;
        this.drag({ x: x + 9, y: y + 9 }, { x, y }, { x: x + width - 9, y: y + height - 9 });
      } else if (popup && waited > REQUEST_TIMEOUT && !stillClosed(locks, closedLocksIn(popup)).length) {
        // The shop and the offers ignore the back key during a payment, whose dialog may lie under them.
        const close = waited > LOCK_TIMEOUT / 2 && touchables().find(({ name }) => name === 'close');
        if (close) this.tapClose(close);
        else this.goBack();
      }
      await this.wait(0.7);
    }
  }

  /** Puts the game into the background for a while. */
  async lookAway() {
    this.note('looks away');
    bus.emits(GAME_HIDE);
    await this.session.game.sleep(oneOf([3, 90]));
    bus.emits(GAME_SHOW);
  }

  private get openPage() {
    return this.session.game.world.pages.find(({ url, isClosed }) => url && !isClosed);
  }

  private get screenText() {
    return this.session.game.texts().join(' | ');
  }

  private isFree() {
    if (!isPlayScene() || Transfer.transfer || openPopups().length || isUnderOverlay()) return false;
    if (gx.AccountManager?.isOpenPayCalled) return false;
    return stage.scene?.name === 'HomeScene' || Boolean(gx.CannonManager?.own?.data);
  }

  private async wait(seconds: number) {
    await this.session.game.step(seconds);
    this.noteNames(stage.root);
    const broken = this.session.game.texts().find((text) => BROKEN_TEXT.test(text));
    if (broken) throw new Error(`"${broken}" is shown in [${openPopups()}]: ${this.screenText}`);
  }

  private noteNames(node: Node) {
    if (!node.active) return;
    this.seenNames.add(node.script?.constructor.name ?? node.name).add(node.name);
    for (const child of node.children) this.noteNames(child);
  }

  private async move() {
    const page = this.openPage;
    if (page) this.visitPage(page);
    else if (stage.scene?.name === 'LoginScene' && !Transfer.transfer && isLikely(0.2)) this.logInAgain();
    else if (this.hasSeenEnough()) this.goBack();
    else if (isLikely(this.absences)) await this.lookAway();
    else if (isLikely(0.05)) this.drag(anyPoint(), anyPoint(), anyPoint());
    else if (gx.CannonManager?.own?.data && !openPopups().length && isLikely(0.4)) this.shoot();
    else await this.touch();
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

  private async touch() {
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
    // A scratch card, a slider or a list needs a drag.
    else if (node.hasListener(TOUCH_MOVE) && isLikely(0.7))
      this.drag(point, anyPoint(node.worldBox), anyPoint(node.worldBox));
    else if (this.failsTaps && node.getComponent(Button) && isLikely(0.3)) await this.tapAndRetry(node);
    else game.tap(point);
    if (isLikely(0.1)) game.tap(point);
  }

  /** Fails the requests that a tap sends. Unless its screen has gone, the button must be able to send them again. */
  async tapAndRetry(tapped: Node) {
    // A claim button replaces its face, which takes the touches, with every change of state.
    const button = tapped.parent?.getComponent(ClaimView) ? tapped.parent : tapped;
    const face = () => (button !== tapped && button.find('face')) || button;
    const popups = String(openPopups());
    const tabs = String(selectedTabs());
    const buttons = touchableButtons();
    const failed = this.tapWithFailure(face());
    // A tab that is already selected does nothing, so a second tap would prove nothing.
    if (!failed.length || String(selectedTabs()) !== tabs) return;
    this.note(`waits after the failure of ${failed}`);
    await this.wait(1);
    await this.expectLocksToOpen();
    // A guide or the red-packet rain may start at any time. `passOverlay` checks that it ends.
    const isCovered = () =>
      !touches.reach(face()) &&
      (Popup.getScript().node.find('ground') || stage.root.getComponentsBelow(Guide).length);
    // A button that turns the page may hide itself.
    const isReplaced = () => !button.isRunning && touchableButtons().some((it) => !buttons.includes(it));
    const isGone = () =>
      !isShown(button.parent) ||
      isReplaced() ||
      String(openPopups()) !== popups ||
      Transfer.transfer ||
      isCovered();
    for (const end = stage.time + RETRY_TIMEOUT; !isGone(); await this.wait(1)) {
      if (stage.time > end)
        throw new Error(`${pathOf(button)} is dead after the failure of ${failed}: ${this.screenText}`);
      if (button.isRunning && this.tapWithFailure(face()).length) return;
    }
  }

  /** Returns the addresses of the requests that the tap has sent. */
  private tapWithFailure(button: Node) {
    const post = vi
      .spyOn(world, 'post')
      .mockImplementation((_, done) => world.after(300, () => done(oneOf(FAILURES))));
    this.session.game.tap(button);
    const urls = post.mock.calls.map(([{ url }]) => url);
    post.mockRestore();
    return urls;
  }

  /** The finger stays down, and so keeps firing, until the next move. */
  private shoot() {
    this.note('shoots');
    const fish = fishInView().sort((a, b) => this.timesCaught(a) - this.timesCaught(b))[0];
    touches.start(1, fish?.position ?? anyPoint());
    // The room's rare fish and what they drop would not be seen in a short walk without some luck.
    const seat = this.session.server.game.rooms.seatOf(this.session.player);
    if (stage.scene?.name !== 'GameScene' || !seat) return;
    const rare = rareFishOf(gx.account.roomConfig.enterRoomId);
    if (rare.length && isLikely(0.5)) seat.table.sea.call(oneOf(rare));
    if (fish?.data && isLikely(0.5)) {
      this.note(`catches ${fish.info.name}`);
      this.countVisit(fish.info.name);
      const shot = { fishId: fish.data.id, fishOrder: fish.order, level: seat.level };
      seat.shoot();
      withLuck(this.session, 0, () => hit(seat, shot));
    }
  }

  /** Common fish count as caught already, so that rare ones come first. */
  private timesCaught({ info: { name } }: Fish) {
    const isRare = rareFishOf(gx.account.roomConfig.enterRoomId).some((rare) => rare === name);
    return (this.visits.get(name) ?? 0) + (isRare ? 0 : 2);
  }

  private drag(from: Point, via: Point, to: Point) {
    this.note('drags');
    touches.start(1, from);
    touches.move(1, via);
    touches.move(1, to);
    touches.end(1, to);
  }

  private goBack() {
    this.note('goes back');
    bus.emits(KEY_UP, 'Escape');
  }

  private tapClose(button: Node) {
    this.note(`touches ${pathOf(button)}`);
    this.session.game.tap(button);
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
    gx.GameManager.onGetToken({ accessToken: server.tokenOf(player) });
  }
}
