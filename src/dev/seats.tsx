import { Component, Node, world } from '#engine';
import { type AnyMessage, gx, WebSocketLink } from '#framework';
import { AccountManager } from '#platform';
import { SeaBackdrop } from '#ui';
import { AwardManager } from '../room/awards/manager.ts';
import type { Fish } from '../room/fish/fish.ts';
import { CannonBrokenMsg, CannonFireMsg, CannonLevelMsg } from '../room/messages/cannons.ts';
import { BulletHitFishMsg } from '../room/messages/fish.ts';
import { ControlManager } from '../room/scene/control-manager.ts';
import { CannonManager } from '../room/seats/manager.ts';
import type { Bullet } from '../room/weapons/bullet.ts';
import { Sea } from './sea.tsx';

const FILL = { left: 0, right: 0, top: 0, bottom: 0 };

interface Target {
  fishId: number;
  fishOrder: number;
  level: number;
}

/** Who sits there; the first one is the player. */
const players = [
  { level: 20, coins: 20_000, skinId: 0 },
  { level: 100, coins: 99_999, skinId: 0 },
  { level: 900, coins: 5_000_000, skinId: 0 },
  { level: 1000, coins: 1_234_567_890, skinId: 3 },
];

/** Four seats over a full sea, with a little in the place of the server. */
class Seats extends Component {
  private link!: WebSocketLink;

  override onLoad() {
    const { node } = this;
    this.link = node.addComponent(WebSocketLink);
    this.link.send = (message: AnyMessage, ...[fields]: unknown[]) => this.answer(message, fields as Target);
    gx.WSLinkManager = this.link;
    gx.AccountManager = new AccountManager();
    gx.AccountManager.cannonLevel = 1000;
    gx.ControlManager = node.addComponent(ControlManager);
    gx.CannonManager = node.addComponent(CannonManager);
    gx.AwardManager = node.addChild(new Node('AwardManager'), 2).addComponent(AwardManager);
    gx.CannonManager.onEnterRoomMsg({
      code: 0,
      playerId: 1,
      playerPlace: 0,
      roomId: 1,
      timestamp: 0,
      freezeTime: 0,
      fishes: [],
      roomPlayers: players.map((player, place) => ({
        ...player,
        id: place + 1,
        place,
        jewels: 88,
        name: '海风船长',
        photo: '1',
        vipLevel: 0,
        vipSkin: 0,
      })),
    });
    for (const place of [1, 2, 3]) this.letFire(place);
  }

  /** Lets somebody fire without pause, now here and now there. */
  private letFire(place: number) {
    const seat = gx.CannonManager!.batterys![place]!;
    seat.bulletHitFish = ({ cannonLevel }: Bullet, { data, order }: Fish) =>
      data && this.hit(place, { fishId: data.id, fishOrder: order, level: cannonLevel });
    let rotation = 0;
    this.every(0.2, () => {
      rotation += (world.random() - 0.5) * 30 - rotation * 0.05;
      this.link.deliver(CannonFireMsg, { place, rotation });
    });
  }

  private answer(message: AnyMessage, fields: Target) {
    if (message === CannonLevelMsg) this.link.deliver(CannonLevelMsg, { place: 0, level: fields.level });
    if (message === CannonBrokenMsg) this.link.deliver(CannonBrokenMsg, { place: 0 });
    if (message === BulletHitFishMsg) this.hit(0, fields);
  }

  private hit(place: number, target: Target) {
    const value = gx.FishManager?.getFishById(target.fishId, target.fishOrder)?.info.value ?? 0;
    const isCaught = world.random() * value < 1;
    const gainCoins = isCaught ? value * target.level : 0;
    const { coins, jewels } = gx.CannonManager!.batterys![place]!;
    const answer = {
      ...target,
      place,
      gainCoins,
      isCaught: Number(isCaught),
      coins: coins + gainCoins - target.level,
      jewels,
      props: [],
    };
    this.link.deliver(BulletHitFishMsg, answer as never);
  }
}

export const seats = () => (
  <node {...FILL}>
    <SeaBackdrop />
    <Sea {...FILL} />
    <Seats {...FILL} />
  </node>
);
