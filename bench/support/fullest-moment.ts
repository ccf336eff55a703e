import { gx, Popup, rand, Transfer } from '#framework';
import type { Table } from '#server/room/table.ts';
import { robots } from '#server/tables/robots.ts';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { fishKinds } from '#src/room/fish/kinds.ts';
import { SHOAL_DURATION } from '#src/room/fish/shoals.ts';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import type { PropName } from '#ui';
import type { Veteran } from './veteran.ts';

/** The dragon ball room: its boss is one of the few that stay while a shoal passes. */
const ROOM = 4;
/** The shoal with the most fish on the screen at once, and the seconds after which it fills the screen. */
const SHOAL = 'fish_shoal_3';
const FILLING = 32;
/** It shows about 70 fish, depending on how many have been caught. */
const FEWEST_FISH = 40;
/** Seconds from a robot's decision to use a prop until it fires with it. */
const PROP_START = 6;
const ROBOT_PROPS = ['clone', 'crazy', 'locate'] as const;

/** The moment is played in rounds. All of them fit into the shortest prop's time. */
const ROUNDS = 29;
export const ROUND_FRAMES = 28;

/**
 * The fullest moment of a real room: the player and the server's three robots fire with props at the fullest shoal and
 * a boss. Only the timing and the targets are arranged; client and server play as they always do.
 */
export class FullestMoment {
  private table!: Table;

  constructor(private readonly veteran: Veteran) {}

  /** Enters the room and waits for the robots and the boss. */
  async enter() {
    const { game, server, player } = this.veteran;
    // The robots and the boss must stay for the whole measurement.
    robots.visit = Number.POSITIVE_INFINITY;
    robots.shots = 20_000;
    Object.assign(fishKinds.fish_nezha, { totalWorth: Number.POSITIVE_INFINITY });
    server.game.rooms.robotsPerTable = robots.perTable;
    goToRoom(ROOM);
    await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
    this.table = server.game.rooms.seatOf(player)!.table;
    this.useProp('dragonBall');
    await game.until(() => this.robots.length === robots.perTable);
    await game.closePopups();
  }

  /**
   * Sets up the moment and calls `playRound` for each round, which plays `ROUND_FRAMES` frames and at most two more.
   * Throws if a part of the moment is missing, since the results would then look better than they are.
   */
  async play<Result>(playRound: () => Result): Promise<Result[]> {
    await this.begin();
    const results: Result[] = [];
    const firing = new Set<unknown>();
    for (let round = 0; round < ROUNDS; round++) {
      // A large catch opens a popup, which would hide the room.
      Popup.getScript().clearPopups();
      this.aim();
      await this.veteran.game.step();
      results.push(playRound());
      this.checkComplete();
      for (const seat of gx.scene.CannonManager.batterys!) if (seat.bullets.length) firing.add(seat);
    }
    if (firing.size < 4) throw new Error('In the fullest moment, not all four seats have fired.');
    return results;
  }

  /** Plays one frame of the client and the server, without drawing it. */
  step() {
    this.veteran.game.runFrame();
  }

  /** Sends the shoal and starts the props. */
  private async begin() {
    const { game } = this.veteran;
    const fishes = gx.scene.FishManager;
    await game.until(() => !fishes.isState(fishes.STATE.SHOAL), SHOAL_DURATION);
    await game.step(2);
    this.table.sea.call(SHOAL);
    await this.keepRobotsFromProps(FILLING - PROP_START);
    this.useProp('clone');
    for (const [index, robot] of this.robots.entries()) robot.switchAction(ROBOT_PROPS[index]);
    for (let second = 0; second < PROP_START; second++) {
      this.aim();
      await game.step(1);
    }
  }

  /** A prop that a robot chose by itself would end at the wrong time. */
  private async keepRobotsFromProps(seconds: number) {
    const { game } = this.veteran;
    for (let second = 0; second < seconds; second++) {
      for (const robot of this.robots) robot.switchAction('fire');
      await game.step(1);
    }
    await game.until(() => [...this.table.seats].every((seat) => !seat.runningProp));
  }

  /**
   * Requests a target for each seat's idle cannon, since robots would otherwise pause for seconds. Only the player is
   * given small fish: four seats would catch the shoal faster than it comes.
   */
  private aim() {
    const fishes = this.fishInView.filter(({ anim }) => anim.boxed);
    for (const { locate, isOwn } of gx.scene.CannonManager.batterys!) {
      if (!locate?.aims.some((aim) => !aim.getLocateFish())) continue;
      locate.onFishTouch(isOwn ? fishes[rand(0, fishes.length - 1)] : gx.scene.FishManager.getMaxValueFish());
    }
  }

  useProp(name: PropName) {
    const { propId } = gx.account.propsConfig.getPropByName(name);
    gx.scene.WSLinkManager.send(CannonPropMsg, { propId });
  }

  private checkComplete() {
    const { batterys = [] } = gx.scene.CannonManager;
    const { menuLayer, drawerMenu, cannonStatus } = gx.scene.ControlManager;
    const fishes = this.fishInView;
    const required = {
      'its menus': menuLayer?.node?.isRunning && drawerMenu && cannonStatus,
      'a live connection': gx.scene.WSLinkManager.connected,
      'three robots': this.robots.length === 3 && this.table.isFull,
      'a prop at every seat': batterys.filter((seat) => seat.locate).length === 4,
      'a boss': fishes.some(({ info }) => info.type === 'BOSS'),
      'the full shoal': fishes.filter(({ data }) => data!.name === SHOAL).length >= FEWEST_FISH,
    };
    const missing = Object.entries(required).flatMap(([name, isThere]) => (isThere ? [] : name));
    if (missing.length) throw new Error(`The fullest moment lacks ${missing.join(', ')}.`);
  }

  private get robots() {
    return (gx.scene.CannonManager.batterys ?? []).flatMap(({ robot }) => (robot?.action ? robot : []));
  }

  private get fishInView() {
    return gx.scene.FishManager.fishLayer.fishes.filter(
      (fish) => fish.data && !fish.caught && fish.anim.visible,
    );
  }
}
