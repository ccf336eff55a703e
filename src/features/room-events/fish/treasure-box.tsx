/*
 * Runs the treasure box, a stationary boss that drops in, shows its largest prize and pays while
 * it lives. The server's drop messages reach onFishDrop, which sends coins to the winner and
 * updates the prize on the plate. One clip player handles all the looks, and its events trigger
 * the coin burst. Since the object is reused, onReady and onFinish must add and remove the message
 * listener as a pair, and reset must undo what the clips changed.
 */
import {
  build,
  type Clip,
  Clips,
  call,
  Digits,
  delay,
  easings,
  type Point,
  ramp,
  Sprite,
  sequence,
} from '#engine';
import { gx, type ResultOf, Sound } from '#framework';
import { Burst } from '#src/room/awards/burst.ts';
import type { Fish } from '#src/room/fish/fish.ts';
import type { KindInfo } from '#src/room/fish/tables.ts';
import { PirateBoxEventDropMsg } from '#src/room/messages/pirates.ts';
import { Panel } from '#ui';
import { BOATSTAYTIME } from '../pirates/terms.ts';
import { ORDER } from './special-fish.ts';
import { StationaryBoss } from './stationary-boss.ts';

/**
 * Matches the end of the death clip, whose fade starts at 0.8 s and takes 0.4 s.
 */
const DEATH_SECONDS = 1.2;
const DEATH_SCALE = 1.15;

/**
 * Spaces the angles 0.06 s apart: wobble(0, 3, -3, 0) has keys at 0, 0.06, 0.12 and 0.18.
 */
const wobble = (...degrees: number[]) => degrees.map((value, step) => [step * 0.06, value] as const);

/**
 * Events call a method of BoxClips by its name, and 'JieDian/baopen' is the path of the plate
 * built in init. Renaming either breaks the clips.
 */
const boxClips: Clip[] = [
  {
    name: 'baopen_daiji2',
    times: Number.POSITIVE_INFINITY,
    tracks: { 'JieDian/baopen/scale': [...ramp(0.8, 1, 1.06), [1.6, 1, easings.sine.in]] },
  },
  {
    name: 'baopen_diaoluo2',
    tracks: {
      y: [
        [0, 650],
        [0.9, 0, easings.bounce.out],
      ],
    },
  },
  { name: 'baopen_shouji2', tracks: { rotation: wobble(0, 3, -3, 0) } },
  {
    name: 'baopen_xiaobao2',
    tracks: { scale: [...ramp(0.1, 1, 1.14), [0.4, 1, easings.back.out]] },
    events: [{ at: 0, call: 'spill' }],
  },
  {
    name: 'baopen_dabao2',
    tracks: {
      rotation: wobble(0, 8, -8, 8, -8, 6, -6, 0),
      scale: ramp(0.4, 1, 1.4),
      opacity: ramp(0.4, 255, 0, 0.8),
    },
    events: [0, 0.4].map((at) => ({ at, call: 'spill' })),
  },
];

/** Plays the box's clips, and the coin burst that they trigger. */
class BoxClips extends Clips {
  burst!: Burst;

  spill() {
    this.burst.play({ x: 0, y: 60 });
  }
}

const piratePanel = () => gx.ControlManager?.menuLayer?.operationManager?.pirateCollect;

/** The box that a pirate boat brings. It shows its largest prize, pays on single hits, and is never frozen. */
export class TreasureBox extends StationaryBoss {
  readonly INTERVAL = 60;
  protected override drawOrder = ORDER.box;
  protected override readonly pinnedPoint: Point = { x: 0, y: -120 };
  private coinNumber!: Digits;
  private clips!: BoxClips;

  override init(info: KindInfo) {
    super.init(info);
    const { sprite } = this.anim;
    // The plate hangs on the sprite, so it falls, shakes and fades along with the box.
    const plate = sprite.addChild(
      build(
        <node name="JieDian" y={-100}>
          <Panel name="baopen" picture="purse" width={250} height={58}>
            <Sprite picture="coin" width={48} height={48} x={-98} />
            <Digits name="coinNumber" font="gold" size={38} fit={176} x={22} />
          </Panel>
        </node>,
      ),
    );
    this.coinNumber = plate.find('baopen/coinNumber', Digits)!;
    const look = { pictures: ['coin'], count: 12, size: 46, reach: 230, light: 0xffe27a };
    const burst = sprite.addChild(build(<Burst look={look} />)).getComponent(Burst)!;
    this.clips = sprite.addComponent(BoxClips, { clips: boxClips, burst });
  }

  /**
   * The prize is set here and not in init, so that a reused box shows the one of its new spawn.
   */
  override parse(...args: Parameters<Fish['parse']>) {
    this.refreshFishState(args[0]);
    this.anim.setScale(1, 1);
    super.parse(...args);
  }

  /**
   * Zero is shown like any other number; a missing value keeps the old one.
   */
  refreshFishState({ maxReward }: { maxReward?: number }) {
    if (maxReward !== undefined) this.coinNumber.string = maxReward;
  }

  override onReady() {
    this.stopped = false;
    // Takes the waiting time off the age: with 13 s, a box met at 30 s stands at 17 and has 60 -
    // 17 = 43 s left.
    this.timestamp -= BOATSTAYTIME;
    gx.WSLinkManager?.on(PirateBoxEventDropMsg, (drop) => this.onFishDrop(drop), this);
  }

  /**
   * Replaces the inherited beginning, so it must report to the manager itself.
   */
  override onBegin() {
    gx.scene.FishManager.onFishBegin(this);
    gx.EffectManager?.playPirateBoxTimer(this.secondsLeft);
    this.fishAnimaPlay('baopen_diaoluo2');
    piratePanel()?.updateCalledBtn(false);
  }

  override updateMove(seconds: number) {
    gx.EffectManager?.playPirateBoxTimer(this.secondsLeft);
    super.updateMove(seconds);
  }

  /**
   * Empty, like resume, so that a freeze cannot stop the clock of the box.
   */
  override pause() {}

  override resume() {}

  /** Plays a clip over those that run, and then returns to the idle one. */
  fishAnimaPlay(clip: string, done?: () => void) {
    // done runs even if the clip was cut short. The idle clip follows a completed one, and not
    // after the catch, when it would disturb the death.
    const onEnd = (completed: boolean) => {
      done?.();
      if (completed && !this.caught) this.clips.playOver('baopen_daiji2');
    };
    this.clips.playOver(clip, { onEnd });
  }

  onFishDrop(drop: ResultOf<typeof PirateBoxEventDropMsg>) {
    const { AwardManager: awards, CannonManager: seats } = gx;
    const winner = seats?.getOccupied(drop.place);
    const { x, y } = this.pinnedPoint;
    // An empty seat gets no coins, but the prize on the plate is still updated below.
    if (winner) awards?.coinsLayer.flyMatrixCoins({ x: x - 200, y }, winner.getCannonPosition(), 8, 2);
    if (seats?.own) awards?.textsLayer.jumpLabel(seats.own.getCannonPosition(), drop.coinNumber);
    this.refreshFishState(drop);
  }

  override showDie() {
    Sound.playSound(this.info.name);
    this.popup?.hide();
    // Set before the clip starts, because fishAnimaPlay checks it when the clip ends.
    this.caught = true;
    this.node.scale *= DEATH_SCALE;
    this.fishAnimaPlay('baopen_dabao2');
    this.node.run(
      sequence(
        delay(DEATH_SECONDS),
        call(() => this.onFinish()),
      ),
    );
  }

  override onFinish() {
    super.onFinish();
    gx.EffectManager?.playPirateBoxTimer(0);
    piratePanel()?.updateCalledBtn();
    // Removes the listener by its owner; otherwise each reuse would add another and one drop would
    // pay out twice on screen.
    gx.WSLinkManager?.off(PirateBoxEventDropMsg, this);
  }

  override reset() {
    // Stops the clips first, so that none can overwrite the values restored below. A drop cut
    // short leaves y above 0, and the death leaves the opacity at 0.
    this.clips.stop();
    super.reset();
    this.anim.sprite.y = 0;
    this.anim.sprite.opacity = 255;
  }
}
