import {
  Clips,
  Component,
  type ComponentClass,
  call,
  clamp,
  delay,
  easings,
  FINISHED,
  moveBy,
  moveTo,
  Node,
  type Point,
  removeSelf,
  rotateBy,
  Sprite,
  scaleTo,
  sequence,
  stage,
  together,
} from '#engine';
import { gx, Prefaber, type ResultOf, Sound } from '#framework';
import type { ItemCount } from '#ui';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import { JinLiAwardMsg } from '../messages/bonuses.ts';
import type { CannonBattery } from '../seats/battery.ts';
import type { HitResult } from '../seats/hit-result.ts';
import { Burst, type BurstLook } from './burst.ts';
import { CoinsLayer, distance } from './coins.ts';
import { TextsLayer } from './labels.tsx';
import PrizePop, { type PrizePop as Pop, type Prize } from './PrizePop.tsx';
import { PropsLayer } from './props.tsx';
import { COIN_FLIGHT_DELAY, roomAwards } from './rooms.ts';
import { WheelsLayer } from './wheels.tsx';

declare module '#src/framework/gx.ts' {
  interface SceneManagers {
    /** Shows what players win. Every callback runs once, whether or not anything is shown. */
    AwardManager: AwardManager;
  }
}

/** The minimum distance of awards from the screen's edges. */
const MARGIN = 100;
/** The scale of other players' prizes. */
const OTHERS_SCALE = 0.3;
/** How many pieces of phone credit fly at once. */
const PIECES = 6;

const bursts = {
  coin: { pictures: ['coin'], count: 18, size: 52, reach: 260, light: 0xffe27a },
  pearl: { pictures: ['pearl'], count: 18, size: 48, reach: 260, light: 0xcfeaff },
  AwardBoomCrystal: { pictures: ['magicCrystal'], count: 14, size: 60, reach: 260, light: 0xd59aff },
  MoJingYu_BaoJiang: {
    pictures: ['magicCrystal', 'sparkle'],
    count: 24,
    size: 64,
    reach: 380,
    light: 0xd59aff,
  },
  AwardBoomPoker: {
    pictures: ['pokerSpades', 'pokerHearts', 'pokerClubs', 'pokerDiamonds'],
    count: 16,
    size: 64,
    reach: 320,
    light: 0xffffff,
  },
  drillHit: { pictures: ['sparkle'], count: 8, size: 30, reach: 120, light: 0x9fe6ff, isFrequent: true },
  drill: { pictures: ['sparkle'], count: 18, size: 48, reach: 320, light: 0x9fe6ff },
} satisfies Record<string, BurstLook>;

const deliveries = {
  drill: { picture: 'drill-1', width: 96, height: 160, light: 0x9fe6ff, seconds: 2, degrees: 1800 },
  bomb: { picture: 'weapon-bomb', width: 130, height: 130, light: 0xffa64a, seconds: 1.5, degrees: 900 },
};

interface Prizewinner {
  battery: CannonBattery;
  gainCoins: number;
}

/**
 * Shows what a hit or a catch pays: the fish's death, its drops, the coins that fly to the seat, and big-prize
 * celebrations. Other modules use its layers too: the "local" ones are at the seats' depth, the rest above the room.
 */
export class AwardManager extends Component {
  coinsLayer!: CoinsLayer;
  textsLayer!: TextsLayer;
  propsLayer!: PropsLayer;
  localCoinsLayer!: CoinsLayer;
  localTextsLayer!: TextsLayer;
  localPropsLayer!: PropsLayer;
  wheelsLayer!: WheelsLayer;
  /** Level-up awards that are waiting to be shown. */
  readonly propList: ItemCount[][] = [];
  /** The koi prize being shown. Other prizes wait for its end. */
  isHaveJinLiEffect: ResultOf<typeof JinLiAwardMsg> | undefined;
  private boomCoins!: Burst;
  /** The player's last big prize. */
  private celebration?: Node;

  override onLoad() {
    const over = this.node;
    over.keepsTime = true;
    const among = gx.scene.CannonManager.node;
    const layer = <Layer extends Component>(parent: Node, type: ComponentClass<Layer>, zOrder = 0) =>
      parent.addChild(new Node(type.name), zOrder).addComponent(type);
    this.coinsLayer = layer(over, CoinsLayer);
    this.textsLayer = layer(over, TextsLayer);
    this.propsLayer = layer(over, PropsLayer);
    this.localCoinsLayer = layer(among, CoinsLayer, 1);
    // The seats, which are added later, stay above the numbers and the wheels, which would cover the player's menu.
    this.localTextsLayer = layer(among, TextsLayer);
    this.localPropsLayer = layer(among, PropsLayer, 1);
    this.wheelsLayer = layer(among, WheelsLayer);
    const look = bursts[gx.account.roomConfig.currency];
    this.boomCoins = among.addChild(new Node('boomCoins')).addComponent(Burst, { look });
    gx.WSLinkManager?.on(JinLiAwardMsg, (award) => this.playJinLiDeadAnim(award), this);
  }

  // Hits and catches

  /** Presents a hit in the current room's style. */
  onBulletHitFish(hit: HitResult) {
    const presentHere = roomAwards[gx.account.roomConfig.kind];
    if (presentHere) presentHere(this, hit);
    else this.present(hit);
  }

  /** Presents what all rooms have in common. Returns where the awards of a catch are shown. */
  present(result: HitResult): Point | undefined {
    const { battery, fish, gainCoins } = result;
    const { type, spawnType, ladder } = fishKinds[fish.info.name as FishKind];
    const place = fish.position;
    const position = this.getAwardPosition(fish.position);
    const hit = { ...result, position };
    if (!hit.isCaught) {
      this.localPropsLayer.onDropProps(hit);
      return undefined;
    }
    if (battery.isOwn) fish.collect?.(hit);
    fish.showDie(hit);
    const isOver = battery.isOwn && (type === 'POKER' || spawnType === 'WARHEAD');
    // The phone-credit fish animates its own pieces for the local player.
    if (type !== 'HUAFEI' || !battery.isOwn)
      (isOver ? this.propsLayer : this.localPropsLayer).onDropProps(hit, 1);
    if (gainCoins <= 0) return position;
    if (type !== 'NORMAL') gx.FishManager?.playShake(type === 'BOSS');
    if (type === 'AWARD') {
      this.playBoomCoins(place);
      this.after(0.3, () => this.wheelsLayer.playAwardWheel(hit));
    } else if (type === 'SPECIAL' && !ladder) {
      this.wheelsLayer.playAwardJinLiWheel(hit);
    } else if (type === 'BOSS') {
      this.after(0.3, () => this.playBigWinPop(hit));
    }
    this.after(COIN_FLIGHT_DELAY, () => {
      (isOver ? this.coinsLayer : this.localCoinsLayer).onGainCoins(hit);
      this.localTextsLayer.onCaughtFish(hit);
    });
    return position;
  }

  /** Moves a point away from the screen's edges. */
  getAwardPosition(point: Point): Point {
    const { x, y, width, height } = stage.screenBoundingBox;
    point.x = clamp(point.x, x + MARGIN, x + width - MARGIN);
    point.y = clamp(point.y, y + MARGIN, y + height - MARGIN);
    return point;
  }

  // Bursts

  playBoomCoins(point: Point) {
    Sound.playSound('sCoinsBoom');
    this.boomCoins.play(point);
  }

  playBoomCrystal(point: Point, look: 'AwardBoomCrystal' | 'MoJingYu_BaoJiang' = 'AwardBoomCrystal') {
    Sound.playSound('sCoinsBoom');
    gx.FishManager?.playShake();
    this.playBurst(bursts[look], point);
  }

  playBoomPoker(point: Point) {
    Sound.playSound('sCoinsBoom');
    this.playBurst(bursts.AwardBoomPoker, point);
  }

  /** Plays a drill's hit on a fish. */
  playDrillHitAnim(point: Point) {
    this.playBurst(bursts.drillHit, point);
  }

  private playBurst(look: BurstLook, point: Point) {
    const node = this.node.addChild(new Node('burst'));
    node.addComponent(Burst, { look }).play(point, () => node.destroy());
  }

  // Big prizes

  /** Whether the player's own prize fills the middle of the screen. */
  get isCelebrating() {
    return this.celebration?.isValid === true;
  }

  playBigWinPop(prize: Prizewinner) {
    this.celebrate('bigWin', prize.battery, prize.gainCoins);
  }

  playBigRichPop(prize: Prizewinner) {
    this.celebrate('bigRich', prize.battery, prize.gainCoins);
  }

  /** Calls back as soon as the prize shows. */
  playFortunatePop(
    { battery, gainPearl }: { battery: CannonBattery; gainPearl: number },
    shown?: () => void,
  ) {
    this.celebrate('fortunate', battery, gainPearl);
    shown?.();
  }

  playBigRichRatePop({
    battery,
    gainCoins,
    awardRate,
    poolRate,
  }: Prizewinner & { awardRate: number; poolRate: number }) {
    if (!battery.data) return;
    const rate = `${awardRate}倍奖励${poolRate ? `+${poolRate}%奖金` : ''}`;
    battery.awardAnim = this.celebrate('mermaid', battery, gainCoins, rate);
  }

  /** Full screen for the local player, small and at the seat for others. */
  private celebrate(prize: Prize, battery: CannonBattery, amount: number, rate?: string) {
    const node = this.node.addChild(PrizePop.create(), -1);
    if (battery.isOwn) {
      this.celebration = node;
    } else {
      node.scale = OTHERS_SCALE;
      node.setPosition(battery.getAwardAnimPosition());
    }
    node.getScript<Pop>()!.show(prize, amount, battery.isOwn, rate);
    return node;
  }

  /** Spins three reels that reveal a mermaid's payout. Calls back when they have stopped. */
  playAwardMermaidsPop(
    { battery, imageNum }: { battery: CannonBattery; imageNum: number },
    done: () => void,
  ) {
    if (!battery.data) {
      done();
      return;
    }
    Prefaber('AnimMermaidsPop')
      .attachTo(this.node, -1)
      .load((reels) => {
        const { node } = reels;
        if (!battery.isOwn) {
          node.scale = OTHERS_SCALE;
          node.setPosition(battery.getAwardAnimPosition());
        }
        battery.awardAnim = node;
        reels.init(imageNum, battery.isOwn);
        node.once(FINISHED, () => {
          battery.awardAnim = undefined;
          node.destroy();
          done();
        });
        node.getComponent(Clips)!.play();
      }, done);
  }

  // Weapons

  playDrillBulletAnim(from: Point, battery: CannonBattery, onArrival: () => void) {
    gx.FishManager?.playShake();
    this.playBurst(bursts.drill, from);
    this.deliver(deliveries.drill, from, battery.getCannonPosition(), onArrival);
  }

  playBombBulletAnim(from: Point, battery: CannonBattery, onArrival: () => void) {
    const seat = battery.getCannonPosition();
    this.after(1, () => this.deliver(deliveries.bomb, from, seat, onArrival));
  }

  /** Flies a glowing weapon from its fish to the seat. */
  private deliver(look: typeof deliveries.drill, from: Point, to: Point, onArrival: () => void) {
    const { picture, width, height, light, seconds, degrees } = look;
    const weapon = this.node.addChild(new Node('weapon').setPosition(from));
    const rays = weapon.addChild(new Node('rays').setSize(380, 380));
    rays.addComponent(Sprite, { picture: 'rays' });
    rays.color = light;
    weapon.addChild(new Node('picture').setSize(width, height)).addComponent(Sprite, { picture });
    weapon.scale = 0;
    weapon.run(
      sequence(
        together(
          moveTo(seconds, to.x, to.y, easings.cubic.in),
          rotateBy(seconds, degrees, easings.quad.in),
          sequence(scaleTo(0.4, 1.2, easings.back.out), scaleTo(seconds - 0.4, 0.7, easings.cubic.in)),
        ),
        call(() => this.playBurst({ ...bursts.drillHit, reach: 200, light }, to)),
        call(onArrival),
        removeSelf(),
      ),
    );
  }

  // Extra awards

  /** Flies pieces of phone credit from a burst at one point to another. Calls back when the last has arrived. */
  playHuaFeiPieces(from: Point, to: Point, done?: () => void) {
    const seconds = distance(from, to) * 0.0005;
    let left = PIECES;
    for (let i = 0; i < PIECES; i++) {
      const angle = (i / PIECES) * Math.PI * 2;
      const piece = this.node.addChild(new Node('piece').setSize(56, 56).setPosition(from));
      piece.addComponent(Sprite, { picture: 'cardHF' });
      const land = () => {
        if (--left === 0) done?.();
      };
      piece.run(
        sequence(
          moveBy(0.45, Math.cos(angle) * 90, Math.sin(angle) * 90, easings.back.out),
          delay(0.3 + 0.08 * i),
          moveTo(seconds, to.x, to.y, easings.sine.in),
          call(land),
          removeSelf(),
        ),
      );
    }
  }

  /** Celebrates a new player level and its awards. */
  onLevelUpgrade(props: ItemCount[]) {
    gx.ChannelManager.reportUserInfo('role_upgrade');
    this.propList.push(props);
    this.after(2, () => {
      const awards = this.propList.shift();
      Prefaber('AccountUpgradePop')
        .attachTo(this.node)
        .load((pop) => pop.show(awards));
    });
  }

  /** Shows the ladder that a koi's prize climbs. The effect clears `isHaveJinLiEffect` when it ends. */
  playJinLiDeadAnim(award: ResultOf<typeof JinLiAwardMsg>) {
    this.isHaveJinLiEffect = award;
    Prefaber('JinLiDeadEffect')
      .attachTo(this.node)
      .load(
        (effect) => effect.init(award),
        () => {
          this.isHaveJinLiEffect = undefined;
        },
      );
  }

  /** Destroys the pooled nodes. */
  clear() {
    for (const layer of [
      this.coinsLayer,
      this.textsLayer,
      this.propsLayer,
      this.localCoinsLayer,
      this.localTextsLayer,
      this.localPropsLayer,
      this.wheelsLayer,
    ])
      layer.clearPool();
  }
}
