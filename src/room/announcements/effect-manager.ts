import { Component, type Point, stage } from '#engine';
import { gx, Prefaber, Sound } from '#framework';
import type { FishKind } from '../fish/kinds.ts';
import { fishNames } from '../fish/names.ts';
import type { GodPlayer, RoomPlayer } from '../messages/players.ts';
import type { Arrival } from './BossComing.tsx';
import Timer, { type BossTimer } from './BossTimer.tsx';

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Announces arrivals in the room. */
    EffectManager?: EffectManager;
  }
}

declare module '#src/framework/scene-manager.ts' {
  interface RoomData {
    /** 1 when the player has already begun this match. */
    signMark?: number;
  }
}

const TIMER_ORDER = 10_000;
const ABOVE_ALL = 100_000;
/** Seconds from the summoning until the boss appears. */
const SUMMONING = 1.5;

const named = (fish: FishKind, arrives: string) => ({ title: fishNames[fish] + arrives, fish });

/** Shows banners one after the other. A player who arrives during the last banner doesn't wait for its end. */
class Queue<Player> {
  private readonly players: Player[] = [];

  constructor(
    private readonly manager: EffectManager,
    /** Shows a banner and calls back at its end. */
    private readonly welcome: (player: Player, next: () => void) => void,
  ) {}

  add(player: Player) {
    if (!this.players.length) this.manager.nextFrame(() => this.next());
    this.players.push(player);
  }

  private next() {
    const player = this.players.shift();
    if (player) this.welcome(player, () => this.next());
  }
}

/** Announces bosses, shoals and titled players, and shows how long a boss stays. */
export class EffectManager extends Component {
  bossTimer: BossTimer | undefined;
  PirateBoxTimer: BossTimer | undefined;
  /** Show the banners of bosses. The first one's banner is on the screen, and the others wait for its end. */
  private readonly arrivals: (() => void)[] = [];
  private readonly vipPlayers = new Queue<RoomPlayer>(this, (player, next) =>
    Prefaber('AnimVipEnter')
      .attachTo(this.node)
      .load((banner) => banner.init(player).play(next), next),
  );
  private readonly seaPlayers = new Queue<GodPlayer>(this, (player, next) =>
    Prefaber('SeaGodAnim')
      .attachTo(this.node, { x: 0, y: 35 }, ABOVE_ALL)
      .load((banner) => banner.init(player).play(next), next),
  );

  override onLoad() {
    this.node.keepsTime = true;
  }

  // Fish

  playWarning() {
    Sound.playSound('sWarning');
    Prefaber('AnimWarning')
      .attachTo(this.node)
      .load((warning) => warning.play());
  }

  /** Enters from the same side of the screen as the shoal. */
  onShoalComing() {
    const fishes = gx.FishManager;
    const isTurned = fishes?.isState(fishes.STATE.FLIPXY) ?? false;
    const edge = stage.screenBoundingBox.width / 2;
    Prefaber('AnimShoalComing')
      .attachTo(this.node, { x: isTurned ? edge : -edge, y: 0 })
      .load((banner) => {
        if (!isTurned) banner.mirror();
        banner.play();
      });
  }

  /** Announces a boss, with its value and kind. */
  onBossComing(value: number, fish?: FishKind) {
    this.announce({ title: `${fish ? fishNames[fish] : 'BOSS'}来袭`, fish, value, light: 0xff5a3c });
  }

  onXiaBingBossComing(_value: number) {
    this.announce({ ...named('fish_xiabing', '来袭'), light: 0xff7a4a });
  }

  onWarheadBossComing() {
    this.announce({ ...named('fish_nezha', '降临'), light: 0xffb02e });
  }

  onPokerBossComing() {
    this.announce({ ...named('fish_king', '驾到'), light: 0xc07cff });
  }

  onCrystalBossComing() {
    this.announce({ ...named('fish_zimojing', '现身'), light: 0xd07cff });
  }

  onPirateBossComing() {
    this.announce({ ...named('fish_haidao3', '来袭'), light: 0xff5a3c });
  }

  onPirateMysteriousEventComing(done?: () => void) {
    this.announce({ title: '神秘事件', fish: 'fish_baoxiang', light: 0x5ad8ff }, done);
  }

  onGuiChengXiangComing(done?: () => void) {
    this.announce({ ...named('fish_guichengxiang', '驾到'), light: 0x6aff9a }, done);
  }

  onMermaidComing(done?: () => void) {
    this.announce({ ...named('fish_meirenyu', '现身'), light: 0xff9ad8 }, done);
  }

  private announce(arrival: Arrival, done?: () => void) {
    const end = () => {
      this.arrivals.shift();
      this.arrivals[0]?.();
      done?.();
    };
    const show = () => {
      this.playWarning();
      Prefaber('BossComing')
        .attachTo(this.node)
        .load((banner) => banner.init(arrival).play(end), end);
    };
    if (this.arrivals.push(show) === 1) show();
  }

  /** Plays the dragon-ball summoning. The boss may arrive before the effect ends. */
  playLongZhu(done?: () => void) {
    Prefaber('AnimCallingNeZha')
      .attachTo(this.node)
      .load((balls) => {
        balls.play();
        if (done) this.after(SUMMONING, done);
      }, done);
  }

  /** Shows the seconds until a boss leaves; 0 hides the timer. */
  playBossTimer(seconds: number) {
    this.bossTimer = this.keepTimer(this.bossTimer, seconds);
    this.bossTimer?.playTime(seconds);
  }

  playPirateBoxTimer(seconds: number) {
    this.PirateBoxTimer = this.keepTimer(this.PirateBoxTimer, seconds);
    this.PirateBoxTimer?.playPirateTime(seconds);
  }

  private keepTimer(timer: BossTimer | undefined, seconds: number) {
    if (seconds > 0) return timer ?? this.node.addChild(Timer.create(), TIMER_ORDER).getScript<BossTimer>();
    timer?.node.destroy();
    return undefined;
  }

  // Players

  /** VIPs are not announced in a match. */
  onVipEnter(player: RoomPlayer) {
    if (!gx.SceneManager?.roomData.isFightRoom) this.vipPlayers.add(player);
  }

  onGodEnter(player: GodPlayer) {
    this.seaPlayers.add(player);
  }

  /** Plays a warhead's fall. Calls back once, on impact. */
  playWarhead(propId: number, target: Point, onImpact: () => void) {
    Prefaber('AnimWarheadLaunch')
      .attachTo(this.node)
      .load((warhead) => {
        warhead.setWarhead(propId);
        warhead.playAnim(target, onImpact);
      }, onImpact);
  }

  playFightStart() {
    if (gx.SceneManager?.roomData.signMark === 1) return;
    Prefaber('AnimFightStart')
      .attachTo(this.node)
      .load((start) => start.play());
  }
}
