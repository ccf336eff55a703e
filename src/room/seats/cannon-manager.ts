import { Component, type ComponentClass, type EventType, Node, type Point, RESIZE, stage } from '#engine';
import { BREAKOFF, gx, type ResultOf } from '#framework';
import type { Fish } from '../fish/fish.ts';
import {
  CannonBrokenMsg,
  CannonFireMsg,
  CannonLevelMsg,
  CannonLocateMsg,
  CannonPropMsg,
  CannonSkinMsg,
} from '../messages/cannons.ts';
import { ChangeRoomMsg, EnterRoomMsg, type RoomEntry } from '../messages/entry.ts';
import { BulletHitFishMsg } from '../messages/fish.ts';
import type { GodPlayer, RoomPlayer } from '../messages/players.ts';
import type { FishTarget } from '../messages/records.ts';
import { RobotControl } from '../robots/robot-control.ts';
import { BulletLayer } from '../weapons/bullet-layer.ts';
import { CannonBattery } from './battery.ts';
import { BonusMessages } from './bonus-messages.ts';
import CannonSeat from './CannonAssets.tsx';
import { CannonControl } from './control.ts';
import { DiceGame, onBulletHitDiceFish } from './dice-game.ts';
import { ROBOT_CONTROL, ROBOT_RELEASE } from './events.ts';
import type { HitResult } from './hit-result.ts';
import { WeaponMessages } from './weapon-messages.ts';

declare module '#src/framework/gx.ts' {
  interface SceneManagers {
    CannonManager: CannonManager;
  }
}

/** The horizontal distance of the seats from the centre of the screen. */
const SEAT_X = 340;

/** Seconds after entry before shots and hits are shown: earlier ones concern fish the player hasn't seen. */
const FIRST_SHOTS = 2;

const PLACES = [0, 1, 2, 3];

type SeatList = Pick<RoomEntry, 'roomPlayers' | 'godPlayers'>;

/**
 * The four seats of a room. It routes each message to its seat, and moves all bullets after the fish have moved. The
 * duel extends it with its own seats.
 */
export class CannonManager extends Component {
  /** Indexed by the server's places; undefined until the room has been entered. */
  batterys: CannonBattery[] | undefined;
  bulletLayer!: BulletLayer;
  protected bulletLayerType: ComponentClass<BulletLayer> = BulletLayer;
  /** The drills and bombs of the seats. */
  private weapons?: WeaponMessages;
  /** Whether the player sits on the far side, so that the room is shown rotated. */
  private isTurned = false;

  override onLoad() {
    const { WSLinkManager: link } = gx;
    this.node.keepsTime = true;
    this.bulletLayer = this.node.addChild(new Node('BulletLayer')).addComponent(this.bulletLayerType);
    this.bindEntryEvents();
    if (link) this.listen(link.node, BREAKOFF, () => this.onWebsocketBreakoff());
    this.listen(stage.root, RESIZE, () => this.placeBatterys());
  }

  /** Listens to the messages that carry the seat list. */
  protected bindEntryEvents() {
    gx.WSLinkManager?.on(EnterRoomMsg, (room) => this.onEnterRoomMsg(room), this);
    gx.WSLinkManager?.on(ChangeRoomMsg, (room) => this.onChangeRoomMsg(room), this);
  }

  /** Listens to the messages that only seated players receive. */
  bindCannonEvents() {
    const link = gx.scene.WSLinkManager;
    this.weapons = this.node.addComponent(WeaponMessages, { seats: this });
    this.node.addComponent(BonusMessages, { seats: this });
    link.on(CannonLevelMsg, ({ place, level }) => this.getOccupied(place)?.onLevelChange(level), this);
    link.on(CannonSkinMsg, (skin) => this.onCannonSkinMsg(skin), this);
    link.on(CannonPropMsg, (prop) => this.getOccupied(prop.place)?.onUseProp(prop), this);
    link.on(CannonLocateMsg, ({ place, targets }) => this.getOccupied(place)?.onLocateFish(targets), this);
    link.on(CannonBrokenMsg, ({ place }) => this.getOccupied(place)?.onBroken(), this);
    this.after(FIRST_SHOTS, () => {
      link.on(CannonFireMsg, ({ place, rotation }) => this.getOccupied(place)?.onFire(rotation), this);
      link.on(BulletHitFishMsg, (hit) => this.onBulletHitFishMsg(hit), this);
    });
  }

  // The seats

  /** Rebuilds all seats, and seats the current players. */
  setupBatterys({ roomPlayers, playerPlace = 0 }: Pick<RoomEntry, 'roomPlayers' | 'playerPlace'>) {
    if (this.batterys) this.clearBatterys();
    else this.bindCannonEvents();
    this.isTurned = playerPlace > 1;
    this.batterys = PLACES.map((place) => {
      const player = roomPlayers.find((each) => each.place === place);
      const seat = this.node.addChildByClone(CannonSeat);
      seat.init(this.getBatteryPosition(place));
      const battery = this.createBattery(seat.node, player !== undefined && place === playerPlace);
      if (player) player.isEnterRoom = true;
      battery.setData(player);
      return battery;
    });
  }

  /** Adds the script that controls a new seat. The duel overrides it. */
  createBattery(seat: Node, isOwn: boolean): CannonBattery {
    if (isOwn) return seat.addComponent(CannonControl);
    const battery = seat.addComponent(CannonBattery);
    battery.robot = seat.addComponent(RobotControl, { battery });
    return battery;
  }

  /**
   * The player always sits at the bottom: for those on the far side, the room is rotated. The seats stand on the screen's
   * edge, to the left and right of a phone's home bar.
   */
  getBatteryPosition(place: number): Point {
    const slot = this.isTurned ? 3 - place : place;
    const { y, height } = stage.screenBoundingBox;
    return { x: slot % 2 ? SEAT_X : -SEAT_X, y: slot > 1 ? y + height : y };
  }

  private placeBatterys() {
    for (const place of PLACES) this.batterys?.[place]?.assets.place(this.getBatteryPosition(place));
  }

  private clearBatterys() {
    for (const battery of this.batterys ?? []) {
      battery.cleanProps();
      battery.cleanDrill();
      battery.node.destroy();
    }
  }

  /** The seat at a place, while somebody sits there. */
  getOccupied(place: number): CannonBattery | undefined {
    const battery = this.batterys?.[place];
    return battery?.data && battery;
  }

  /** The number of occupied seats, including robots. */
  getPlayerCount() {
    return PLACES.filter((place) => this.getOccupied(place)).length;
  }

  get own() {
    return this.batterys?.find((battery): battery is CannonControl => battery.isOwn);
  }

  // Joining and leaving

  onEnterRoomMsg(room: RoomEntry) {
    this.setupBatterys(room);
    this.weapons?.setDrills(room.drills);
    this.setRobotControl(room.roomPlayers);
  }

  onChangeRoomMsg({ roomPlayers, godPlayers }: SeatList) {
    if (!this.batterys) return;
    this.batterys.forEach((battery, place) => {
      const player = roomPlayers.find((each) => each.place === place);
      // The connection is still open, so a list without the player is wrong: they keep their seat.
      if (battery.isOwn && !player) return;
      if (battery.setData(player)) {
        battery.cleanDrill();
        battery.cleanAwardAnim();
        if (player) this.welcome(player, godPlayers);
      } else if (player) {
        battery.onBulletHitFish(player);
      }
    });
    this.setRobotControl(roomPlayers);
  }

  /** After a reconnect, updates the seats from the server's list. */
  onReconnectMsg(room: RoomEntry) {
    this.onChangeRoomMsg(room);
    for (const player of room.roomPlayers) this.getOccupied(player.place)?.onResume(player);
    this.weapons?.setDrills(room.drills);
    // The messages that end a dice game may have been lost.
    this.own?.node.getComponent(DiceGame)?.close();
  }

  welcomeOwn({ godPlayers }: RoomEntry) {
    if (this.own?.data) this.welcome(this.own.data, godPlayers);
  }

  /** Announces titled players and VIPs. Titles are ignored in a match. */
  private welcome(player: RoomPlayer, godPlayers: GodPlayer[] = []) {
    const god = godPlayers.find(({ userId, title }) => userId === player.id && title > 0);
    if (god && !gx.SceneManager.roomData.isFightRoom) gx.EffectManager?.onGodEnter(god);
    else if (player.vipLevel > 0) gx.EffectManager?.onVipEnter(player);
  }

  /**
   * The client of the player with the highest id controls the robots. Robot ids are 0 or below. This uses the server's
   * list, since a newcomer's seat may still be sliding out with the robot that it replaces.
   */
  private setRobotControl(players: RoomPlayer[]) {
    const highest = Math.max(0, ...players.map(({ id }) => id));
    this.emitToSeats(highest > 0 && highest === this.own?.data?.id ? ROBOT_CONTROL : ROBOT_RELEASE);
  }

  onWebsocketBreakoff() {
    this.emitToSeats(ROBOT_RELEASE);
  }

  private emitToSeats(event: EventType) {
    for (const { node } of this.batterys ?? []) node.emits(event);
  }

  // Shots and hits

  /** Moves the bullets of every seat, the oldest first. */
  override lateUpdate(seconds: number) {
    for (const { bullets } of this.batterys ?? []) {
      for (let i = bullets.length - 1; i >= 0; i--) {
        const bullet = bullets[i];
        if (bullet) this.bulletLayer.updateBullet(bullet, i, seconds);
      }
    }
  }

  /** The fish that a message refers to, unless it has left or been caught meanwhile, or has not appeared yet. */
  getTarget({ fishId, fishOrder }: FishTarget, isCaught: boolean): Fish | undefined {
    const fish = gx.FishManager?.getFishById(fishId, fishOrder);
    if (!fish && isCaught) gx.FishManager?.fishLayer.noteEarlyCatch(fishId, fishOrder);
    return fish?.caught && !fish.isArriving ? undefined : fish;
  }

  onBulletHitFishMsg(answer: Omit<HitResult, 'fish' | 'battery'>) {
    const battery = this.getOccupied(answer.place);
    const fish = this.getTarget(answer, Boolean(answer.isCaught));
    if (!battery || !fish) return;
    const hit: HitResult = { ...answer, fish, battery };
    if (hit.isCaught && this.onCaughtPrize(hit)) return;
    battery.onBulletHitFish(hit);
    gx.AwardManager?.onBulletHitFish(hit);
  }

  /** Some fish start a game or an animation that pays later. Returns whether this is one of them. */
  private onCaughtPrize(hit: HitResult): boolean {
    const { fish, battery } = hit;
    const { type } = fish.info;
    const isShow = type === 'MERMAID' || (type === 'TORTOISE' && gx.account.roomConfig.isPearl());
    if (type !== 'DICE' && !isShow) return false;
    if (type === 'DICE') {
      onBulletHitDiceFish(battery, hit);
    } else {
      // The show pays the coins, but not the diamonds that have dropped.
      battery.onBulletHitFish({ jewels: hit.jewels });
      if (battery instanceof CannonControl) battery.fakeShooting = true;
    }
    gx.AwardManager?.playBoomCoins(fish.position);
    fish.showDie(hit);
    return true;
  }

  private onCannonSkinMsg({ place, skinId }: ResultOf<typeof CannonSkinMsg>) {
    const battery = this.getOccupied(place);
    if (battery?.isOwn) gx.account.setEquipBattery(skinId);
    battery?.onSkin(skinId);
  }

  // Clean-up

  clearBullets() {
    for (const battery of this.batterys ?? []) battery.clearBullets();
  }

  /** Removes all bullets from the room. */
  clear() {
    this.clearBullets();
    this.bulletLayer.clearPool();
  }
}
