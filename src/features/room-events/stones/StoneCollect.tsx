/*
 * Runs the stone room's panel, which shows the pool, the counts of stones and keys, and the
 * forging animation. Messages from the room's connection and the HTTP heartbeat come in, counts go
 * through the shared stone model, and the model's refresh events redraw the labels. A forging is
 * held back until its animation ends, and a draw clears the model. A win replaces the pool figure
 * with a banner, which stays until the player opens the treasure popup.
 */
import {
  bus,
  type Clip,
  Clips,
  Component,
  Digits,
  easings,
  having,
  Label,
  type Node,
  ramp,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { gx, newBuryingPoint, ON_BEAT_HTTP_RECEIVED, Popup, type ResultOf, rand, Sound } from '#framework';
import { PropsChangeMsg, StoneAwardsMsg, StoneChangeMsg } from '#src/room/messages/index.ts';
import { RECONNECTED } from '#src/room/scene/GameScene.tsx';
import { FrameWell, Glory, Panel, parseAwards, Sparkles, Sway, text } from '#ui';
import { SlotPlate } from '../slot-plate.tsx';
import { type PoolFigure, PoolLine } from './pool-figure.tsx';
import { REFRESH_POOL_NUMBER, REFRESH_STONE_NUMBER, STONES, type StoneCounts } from './stone-config.ts';

/** Seconds from the forging response to its animation, during which the last stone flies to the panel. */
const FORGE_DELAY = 4;
const FISH_HINT = { every: 30, stays: 20, text: '击杀奖金鱼可以获得原石哦！' };

const ROW_Y = -23;
const KEY_X = 132;
/**
 * Gives x of -92, -20 and 52 for the first three stones; the counters and the start of the forging
 * animation share it, so the stones lift off from their own counters.
 */
const stoneX = (index: number) => -92 + index * 72;

/**
 * The stones spread to -110, 0 and 110 by 0.3 s, rest until 0.5 s, and meet in the middle at 0.8
 * s, where they fade under the flash. The key grows there until 1.1 s, waits until 1.5 s, then
 * shrinks and flies to the key counter. Its final scale of 0.4 makes it 36 wide, close to the
 * counter's 38. The track names must match the node names inside Clips below.
 */
const forgeClip: Clip = {
  name: 'forge',
  tracks: {
    ...Object.fromEntries(
      STONES.flatMap(({ picture }, index) => [
        [
          `${picture}/x`,
          [
            ...ramp(0.3, stoneX(index), (index - 1) * 110),
            [0.5, (index - 1) * 110],
            [0.8, 0, easings.back.in],
          ],
        ],
        [`${picture}/opacity`, [[0, 255], ...ramp(0.1, 255, 0, 0.8)]],
      ]),
    ),
    'flash/opacity': [[0, 0], ...ramp(0.1, 0, 255, 0.75), [1.7, 0]],
    'flash/rotation': ramp(1.7, 0, 160),
    'key/scale': [[0, 0], [0.8, 0], [1.1, 1.2, easings.back.out], ...ramp(0.35, 1.2, 0.4, 1.5)],
    'key/x': [[0, 0], ...ramp(0.35, 0, KEY_X, 1.5)],
    'key/y': [[0, 0], ...ramp(0.35, 0, ROW_Y, 1.5)],
  },
};

/** The stone room's panel: the treasure pool, the player's stones, and the keys forged from them. */
export class StoneCollect extends Component {
  figure!: PoolFigure;
  countLabels!: Node;
  forge!: Clips;
  winBanner!: Node;
  private readonly model = gx.account.userStoneConfig!;

  override onLoad() {
    const { model } = this;
    const link = gx.WSLinkManager;
    link?.on(PropsChangeMsg, ({ props }) => model.resetStoneNum(props), this);
    link?.on(StoneChangeMsg, (counts) => this.onForged(counts), this);
    link?.on(StoneAwardsMsg, (draw) => this.onDraw(draw), this);
    // A forging response or the draw may have been missed.
    if (link) this.listen(link.node, RECONNECTED, ({ detail }) => model.setStoneNum(detail));
    // The labels are redrawn only by this event, so the listener is in place before the entering
    // counts are set.
    this.listen(model, REFRESH_STONE_NUMBER, () => this.showCounts());
    model.setStoneNum(gx.SceneManager.roomData.enterRoomData ?? {});
    // The pool can't be shown without the configuration.
    model.getStoneDataConfig(this, () => model.getStonePoolNum());
    this.listen(model, REFRESH_POOL_NUMBER, ({ detail }) => {
      // Sets the shown number directly, whereas a heartbeat goes through showPool and only moves
      // the target.
      this.figure.shown = detail.poolNum;
      this.showPool(detail.poolNum);
    });
    this.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail }) => this.showPool(detail.stoneAwardsPoolNum));
    this.every(FISH_HINT.every, () => {
      const fishes = gx.FishManager?.getTypeFishes('AWARD') ?? [];
      // With no such fish the list is empty, the lookup gives undefined and the hint is skipped.
      fishes[rand(0, fishes.length - 1)]?.speak(FISH_HINT.text, FISH_HINT.stays);
    });
    newBuryingPoint('P_VELQUIN0119');
  }

  onClick() {
    // The popup calls the callback as soon as it is set up, which removes the win banner and
    // brings the pool figure back.
    Popup('TreasuresPop').show((pop) => pop.init(this.figure.shown, () => this.showWin(false)));
  }

  private showCounts() {
    for (const [field, count] of Object.entries(this.model.counts)) {
      // Each field of the model's counts needs a sprite of the same name below countLabels.
      const label = this.countLabels.find(`${field}/count`, Digits)!;
      const shown = field === 'stoneKeyNum' ? `:${count}` : String(count);
      // Compares the formatted text, colon included, so only counts that have changed bounce.
      if (label.string === shown) continue;
      label.string = shown;
      // Stops a bounce still under way, so two don't scale the label at once; the new one ends at
      // scale 1 in any case.
      label.node.stopActions();
      label.node.run(sequence(scaleTo(0.12, 1.6), scaleTo(0.2, 1)));
    }
  }

  private showPool(pool?: number) {
    const { model, figure } = this;
    // A heartbeat may come without a pool number, or before the configuration has loaded.
    if (!model.data || pool === undefined) return;
    // The figure stops at the draw size: with a draw at 500, a pool of 520 shows as 500. The hint
    // still judges the uncapped number.
    figure.target = Math.min(pool, model.data.awardsPoolNum);
    figure.setHinting(model.isAboutToOpen(pool) && !this.winBanner.active);
  }

  private showWin(hasWon: boolean) {
    // The banner and the figure lie at the same spot, so exactly one of them is visible.
    this.winBanner.active = hasWon;
    this.figure.node.opacity = hasWon ? 0 : 255;
    // Hiding the banner doesn't restart the hint; the next showPool decides that.
    if (hasWon) this.figure.setHinting(false);
  }

  private onForged(counts: StoneCounts) {
    // No item message follows a forging, so the used stones are removed from the bag here.
    gx.account.onPropsChange(STONES.map(({ propId, field }) => ({ propId, propNum: counts[field] })));
    // Hands back a function that puts the new counts into effect, which is held until the key has
    // reached its counter.
    const apply = this.model.deferStoneNum(counts);
    this.after(FORGE_DELAY, () => {
      const { forge } = this;
      forge.node.active = true;
      Sound.playSound('sForgeKey');
      forge.play(undefined, {
        onEnd: this.whileValid((completed) => {
          // If it was interrupted, the next key's animation is using the node.
          if (completed) forge.node.active = false;
          // Runs after an interrupted animation too, or that forging's counts would never be
          // applied.
          apply();
        }),
      });
    });
  }

  private onDraw({ userId, awardDesc, rewardsPoolNumber }: ResultOf<typeof StoneAwardsMsg>) {
    // Reported first, since the key count is read from the model that is about to be cleared.
    newBuryingPoint('A_VELQUIN0119001050', {
      rough_numb: parseAwards(awardDesc)[0]?.propNum ?? 0,
      Key_numb: this.model.keyNum,
    });
    this.model.clearStoneAndPoolData();
    this.showPool(rewardsPoolNumber);
    // Every player in the room gets the draw, but only the winner sees the banner.
    if (userId === gx.account.userId) this.showWin(true);
  }
}

export default screen(StoneCollect, (panel, part) => (
  <SlotPlate look="ember" click={() => panel.onClick()}>
    <Glory size={140} x={-160} />
    <Sprite
      picture="chest-gold"
      width={92}
      height={92}
      x={-160}
      also={having(Sway, { turn: 3, seconds: 3 })}
    />
    <FrameWell width={580} height={80} scale={0.5} x={44} y={20} />
    <PoolLine ref={part.figure} x={44} y={20} />
    <node ref={part.winBanner} x={44} y={20} active={false}>
      <Label {...text.gold} string="恭喜您赢得宝箱！" size={28} also={having(Sway, { x: 6, seconds: 0.8 })} />
      <Sparkles width={290} height={50} count={8} />
    </node>
    <node ref={part.countLabels} y={ROW_Y}>
      {STONES.map(({ picture, field }, index) => (
        <Sprite name={field} picture={picture} width={38} height={38} x={stoneX(index)}>
          <Digits name="count" font="white" size={24} string="0" x={34} fit={32} />
        </Sprite>
      ))}
      <Sprite name="stoneKeyNum" picture="icon-key" width={38} height={38} x={KEY_X}>
        {/* A long count grows over the key instead of shrinking. */}
        <Digits name="count" font="white" size={24} string=":0" anchorX={1} x={58} fit={84} />
      </Sprite>
    </node>
    <Clips ref={part.forge} clips={[forgeClip]} active={false}>
      <Panel picture="frame-ground" width={820} height={200} scale={0.5} color={0x1a0410} />
      <Sprite name="flash" picture="rays" width={260} height={260} color={0xffe27a} opacity={0} />
      {STONES.map(({ picture }) => (
        <Sprite name={picture} picture={picture} width={68} height={68} />
      ))}
      <Sprite name="key" picture="icon-key" width={90} height={90} scale={0} />
    </Clips>
  </SlotPlate>
));
