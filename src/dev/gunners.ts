/*
 * Answers the game's messages inside the page by replacing `send` on the link and delivering the
 * replies to that same link. Loading seats four players and then starts a firing timer for three
 * of them. The player's hits arrive through `send` and those of the others through
 * `bulletHitFish`, and `hit` decides both.
 */
import { Component, world } from '#engine';
import { type AnyMessage, gx } from '#framework';
import type { Fish } from '../room/fish/fish.ts';
import { CannonBrokenMsg, CannonFireMsg, CannonLevelMsg } from '../room/messages/cannons.ts';
import { BulletHitFishMsg } from '../room/messages/fish.ts';
import type { Bullet } from '../room/weapons/bullet.ts';

/**
 * The fields that `answer` reads from a message. The cast in `onLoad` checks nothing, and a
 * message about the level is only read for `level`.
 */
interface Target {
  fishId: number;
  fishOrder: number;
  level: number;
}

/** Who sits in the room; the first one is the player. */
const players = [
  { level: 20, coins: 20_000, skinId: 0 },
  { level: 100, coins: 99_999, skinId: 0 },
  { level: 900, coins: 5_000_000, skinId: 0 },
  { level: 1000, coins: 1_234_567_890, skinId: 3 },
];

/** Seats three others beside the player, who fire without pause, and judges all hits in the server's place. */
export class Gunners extends Component {
  override onLoad() {
    gx.WSLinkManager!.send = (message: AnyMessage, ...[fields]: unknown[]) =>
      this.answer(message, fields as Target);
    gx.CannonManager!.onEnterRoomMsg({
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
    // The seats must be filled first, since `letFire` looks up the cannon at its place. Place 0 is
    // left out because the player fires there.
    for (const place of [1, 2, 3]) this.letFire(place);
  }

  /** Makes a seat fire in changing directions. */
  private letFire(place: number) {
    const seat = gx.CannonManager!.batterys![place]!;
    seat.bulletHitFish = ({ cannonLevel }: Bullet, { data, order }: Fish) =>
      data && this.hit(place, { fishId: data.id, fishOrder: order, level: cannonLevel });
    let rotation = 0;
    this.every(0.2, () => {
      // Each step adds a random turn of up to 15 either way and takes back 5% of the current
      // angle, so the cannon wanders but is drawn to the middle. At 40 the pull is 2, and the next
      // change lies between -17 and 13.
      rotation += (world.random() - 0.5) * 30 - rotation * 0.05;
      gx.WSLinkManager!.deliver(CannonFireMsg, { place, rotation });
    });
  }

  private answer(message: AnyMessage, fields: Target) {
    const link = gx.WSLinkManager!;
    if (message === CannonLevelMsg) link.deliver(CannonLevelMsg, { place: 0, level: fields.level });
    if (message === CannonBrokenMsg) link.deliver(CannonBrokenMsg, { place: 0 });
    if (message === BulletHitFishMsg) this.hit(0, fields);
  }

  private hit(place: number, target: Target) {
    const value = gx.FishManager?.getFishById(target.fishId, target.fishOrder)?.info.value ?? 0;
    // The chance is about 1 in `value`: a fish worth 20 is caught by one hit in 20. As a catch
    // pays `value` times the level, gains and costs balance on average. A fish that isn't found
    // has the value 0 and counts as caught, but pays nothing.
    const isCaught = world.random() * value < 1;
    const gainCoins = isCaught ? value * target.level : 0;
    const { coins, jewels } = gx.CannonManager!.batterys![place]!;
    // The shot is paid for here, together with its result. With 20,000 coins at level 20, catching
    // a fish worth 10 gives 20,000 + 200 - 20 = 20,180, and a miss leaves 19,980.
    const answer = {
      ...target,
      place,
      gainCoins,
      isCaught: Number(isCaught),
      coins: coins + gainCoins - target.level,
      jewels,
      props: [],
    };
    gx.WSLinkManager!.deliver(BulletHitFishMsg, answer as never);
  }
}
