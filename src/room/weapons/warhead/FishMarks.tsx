/*
 * Draws the crosshairs for aiming a warhead. `FishMarks` goes through the visible fish every frame
 * and gives a `FishMark` to each one of the wanted type that it didn't see in the frame before.
 * From then on a mark looks after itself: it follows its fish and destroys itself when that is
 * caught or out of sight.
 */
import {
  build,
  type Clip,
  Clips,
  Component,
  easings,
  forever,
  having,
  type Point,
  rotateBy,
  Sprite,
  screen,
} from '#engine';
import { gx } from '#framework';
import type { Fish } from '../../fish/fish.ts';
import type { FishType } from '../../fish/kinds.ts';

/**
 * `lock` ends at scale 1, where the pulse begins, so the mark doesn't jump between the two.
 */
const clips: Clip[] = [
  {
    name: 'lock',
    tracks: {
      scale: [
        [0, 2.6],
        [0.3, 1, easings.cubic.out],
      ],
      opacity: [
        [0, 0],
        [0.15, 255],
      ],
      rotation: [
        [0, -90],
        [0.3, 0, easings.cubic.out],
      ],
    },
  },
  {
    name: 'DaoDan_MiaoZhun_Yu2',
    times: Number.POSITIVE_INFINITY,
    tracks: {
      scale: [
        [0, 1],
        [0.4, 0.86, easings.sine.inOut],
        [0.8, 1, easings.sine.inOut],
      ],
    },
  },
];

/** Crosshairs that follow one fish until it is caught or leaves the screen. */
export class FishMark extends Component {
  fish?: Fish;

  targetFish(fish: Fish) {
    this.fish = fish;
    // Placed at once, so that it doesn't depend on the next `lateUpdate` to leave the origin.
    this.node.setPosition(fish.position);
    this.node.getComponent(Clips)!.play('lock', { onEnd: (completed) => completed && this.changeAnima() });
  }

  /** Starts the pulse of a mark that has locked on. */
  changeAnima() {
    this.node.getComponent(Clips)!.play('DaoDan_MiaoZhun_Yu2');
  }

  override lateUpdate() {
    const { fish, node } = this;
    if (!fish) return;
    if (fish.caught || !fish.anim.visible) node.destroy();
    else node.setPosition(fish.position);
  }
}

const Mark = screen(FishMark, () => (
  <Sprite picture="warhead-mark" width={150} height={150} also={having(Clips, { clips })} />
));

/** Marks every visible fish of one type, and the cannon that aims at them. */
export class FishMarks extends Component {
  private fishMarkType?: FishType;
  private markFishArray: Fish[] = [];

  init(type: FishType, cannon: Point) {
    this.fishMarkType = type;
    this.markFishArray = [];
    // The ring stays where the cannon is now; only the marks on fish move along.
    const cannonMark = build(<Sprite picture="warhead-ring" width={230} height={230} {...cannon} />);
    this.node.addChild(cannonMark).run(forever(rotateBy(3, 360)));
  }

  override lateUpdate() {
    const targets: Fish[] = [];
    gx.FishManager?.forViewFish((fish) => {
      if (fish.info.type !== this.fishMarkType) return;
      targets.push(fish);
      if (!this.markFishArray.includes(fish)) this.node.addChildByClone(Mark).targetFish(fish);
    });
    // Holds this frame's fish only. If A and B are followed by B and C, just C gets a mark; should
    // A return later, it counts as new and gets a fresh one.
    this.markFishArray = targets;
  }
}

export default screen(FishMarks, () => <node />);
