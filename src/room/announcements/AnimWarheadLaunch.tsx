import {
  Component,
  call,
  delay,
  easings,
  fadeIn,
  moveTo,
  type Point,
  Sprite,
  screen,
  sequence,
  stage,
  together,
} from '#engine';
import { gx } from '#framework';
import { Burst } from '../awards/burst.ts';

const SIZE = 150;
/** How far above the screen it begins to fall, and the seconds for each unit of its way. */
const ABOVE = 40;
const SECONDS_PER_UNIT = 0.0006;

const blast = { pictures: ['sparkle', 'coin'], count: 30, size: 70, reach: 420, light: 0xff9a3c };

/** A warhead rises, and falls down on its target. */
export class AnimWarheadLaunch extends Component {
  upWarheadSpt!: Sprite;
  downWarheadSpt!: Sprite;
  warheadBoom!: Burst;

  setWarhead(propId: number) {
    const { icon } = gx.AccountManager!.propsConfig.getPropById(propId);
    for (const warhead of [this.upWarheadSpt, this.downWarheadSpt]) warhead.loadPropImage(icon, SIZE, SIZE);
  }

  /** Calls back when it strikes, and when nothing is left to be seen of it. */
  playAnim(target: Point, onImpact?: () => void, onEnd?: () => void) {
    const { height } = stage.screenBoundingBox;
    const top = height / 2 + ABOVE;
    const up = this.upWarheadSpt.node;
    const down = this.downWarheadSpt.node;
    up.opacity = 0;
    up.run(together(fadeIn(0.15), moveTo(1, 0, top + SIZE, easings.cubic.in)));
    down.setPosition(target.x, top + SIZE);
    const strike = () => {
      down.active = false;
      gx.FishManager?.playShake(true);
      this.warheadBoom.play(target, () => {
        onEnd?.();
        this.node.destroy();
      });
      onImpact?.();
    };
    down.run(
      sequence(
        delay(1),
        call(() => down.setPosition(target.x, top)),
        moveTo((top - target.y) * SECONDS_PER_UNIT, target.x, target.y),
        call(strike),
      ),
    );
  }
}

export default screen(AnimWarheadLaunch, (_, part) => (
  <node>
    <Sprite ref={part.upWarheadSpt} width={SIZE} height={SIZE} rotation={-45} />
    <Sprite ref={part.downWarheadSpt} width={SIZE} height={SIZE} rotation={135} />
    <Burst ref={part.warheadBoom} look={blast} />
  </node>
));
