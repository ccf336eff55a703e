import { Component, type Point, stage } from '#engine';
import { gx, Prefaber, Sound } from '#framework';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import type { GodPlayer, RoomPlayer } from '../messages/players.ts';
import type { Arrival } from './BossComing.tsx';
import Timer, { type BossTimer } from './BossTimer.tsx';

declare module '#src/framework/gx.ts' {
  interface SceneManagers {
    /** Announces arrivals in the room. */
    EffectManager: EffectManager;
  }
}

declare module '#src/platform/rooms/scene-manager.ts' {
  interface RoomData {
    /** 1 when the player has already begun this match. */
    signMark?: number;
  }
}

/** Above the room's menu, whose rows open across the middle of the screen, and below the drawer. */
const OVER_MENU = 300;
const TIMER_ORDER = 10_000;
const ABOVE_ALL = 100_000;
/** Seconds from the summoning until the boss appears. */
const SUMMONING = 1.5;

const named = (fish: FishKind, arrives: string) => ({ title: fishKinds[fish].name + arrives, fish });

/** Announces bosses, shoals and titled players, and shows how long a boss stays. */
export class EffectManager extends Component {
  bossTimer: BossTimer | undefined;
  PirateBoxTimer: BossTimer | undefined;
  /** The banners for the middle of the screen. The first one is showing; the others wait until it has ended. */
  private readonly banners: ((end: () => void) => void)[] = [];

  /** While this is true, hints leave the middle of the screen to a banner, or to a treasure box. */
  get isAnnouncing() {
    return this.banners.length > 0 || this.PirateBoxTimer !== undefined;
  }

  /** `show` runs when the previous banners have ended, and calls back when its own has. */
  private showInTurn(show: (end: () => void) => void) {
    if (this.banners.push(show) === 1) this.showNext();
  }

  private showNext() {
    this.banners[0]?.(() => {
      this.banners.shift();
      this.showNext();
    });
  }

  private get overMenu() {
    return gx.ControlManager?.node ?? this.node;
  }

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
    this.showInTurn((end) =>
      Prefaber('AnimShoalComing')
        .attachTo(this.overMenu, { x: isTurned ? edge : -edge, y: 0 }, OVER_MENU)
        .load((banner) => {
          if (!isTurned) banner.mirror();
          banner.play(end);
        }, end),
    );
  }

  /** Announces a boss, with its value and kind. */
  onBossComing(value: number, fish?: FishKind) {
    this.announce({ title: `${fish ? fishKinds[fish].name : 'BOSS'}来袭`, fish, value, light: 0xff5a3c });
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
    this.showInTurn((next) => {
      const end = () => {
        next();
        done?.();
      };
      this.playWarning();
      Prefaber('BossComing')
        .attachTo(this.overMenu, OVER_MENU)
        .load((banner) => banner.init(arrival).play(end), end);
    });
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
    if (gx.SceneManager.roomData.isFightRoom) return;
    this.showInTurn((end) =>
      Prefaber('AnimVipEnter')
        .attachTo(this.node)
        .load((banner) => banner.init(player).play(end), end),
    );
  }

  onGodEnter(player: GodPlayer) {
    this.showInTurn((end) =>
      Prefaber('SeaGodAnim')
        .attachTo(this.node, { x: 0, y: 35 }, ABOVE_ALL)
        .load((banner) => banner.init(player).play(end), end),
    );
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
    // A player who has missed the result gets it as soon as they are back.
    const isOver = gx.ControlManager?.menuLayer?.fightMenu?.isFightFinish;
    if (isOver || gx.SceneManager.roomData.signMark === 1) return;
    Prefaber('AnimFightStart')
      .attachTo(this.node)
      .load((start) => start.play());
  }
}
