/*
 * Puts a marker on a hunted fish. `targetFish` places it, fades its size in and plays the lock-on
 * clip, which hands over to the endless idle clip. From then on `lateUpdate` follows the fish and
 * removes the marker once the fish is caught or no longer visible.
 */
import { type Clip, Clips, Component, easings, Sprite, scaleTo, screen } from '#engine';
import type { Fish } from '#src/room/fish/fish.ts';

/**
 * Ends at scale 1 and rotation 0, exactly where `idle` begins, so the change of clips doesn't
 * show.
 */
const lockOn: Clip = {
  name: 'JingJiChang_SuoDing',
  tracks: {
    scale: [
      [0, 2.2],
      [0.4, 1, easings.back.out],
    ],
    rotation: [
      [0, -90],
      [0.4, 0],
    ],
  },
};

/**
 * Each loop turns the mark by 90 degrees and starts again from 0, which looks smooth only with a
 * picture that is unchanged by a quarter turn.
 */
const idle: Clip = {
  name: 'JingJiChang_SuoDing_DaiJi',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    scale: [
      [0, 1],
      [0.5, 1.15, easings.sine.inOut],
      [1, 1, easings.sine.inOut],
    ],
    rotation: [
      [0, 0],
      [1, 90],
    ],
  },
};

/** Marks a fish of the hunt for as long as it can be seen and caught. */
export class FishLocate extends Component {
  anim!: Clips;
  private fish?: Fish;

  targetFish(fish: Fish) {
    this.fish = fish;
    this.node.setPosition(fish.position);
    this.node.scale = 0;
    // This scales the outer node, while the clips scale the `Clips` node inside it, so the two
    // effects multiply and don't overwrite each other.
    this.node.run(scaleTo(0.3, 1, easings.sine.out));
    // The idle clip starts only if the lock-on ran to its end, not if it was interrupted.
    this.anim.play(lockOn.name, { onEnd: (completed) => completed && this.anim.play(idle.name) });
  }

  override lateUpdate() {
    const { fish } = this;
    // Until `targetFish` is called there is nothing to follow, and the marker stays where it is.
    if (!fish) return;
    if (fish.caught || !fish.anim.visible) this.node.destroy();
    else this.node.setPosition(fish.position);
  }
}

export default screen(FishLocate, (_, part) => (
  <node>
    <Clips ref={part.anim} clips={[lockOn, idle]}>
      <Sprite picture="warhead-mark" width={96} height={96} />
    </Clips>
  </node>
));
