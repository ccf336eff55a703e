/*
 * Launches one rocket up out of the screen and drops a second one on the target, since a rise from
 * the centre and a fall at the target's x need separate nodes. The setWarhead method gives both
 * the same item picture; playAnim then runs the rise, the crosshairs and the delayed fall side by
 * side. The fall ends in explode, which starts the blast and the debris and finally destroys the
 * node, so an instance plays once.
 */
import {
  build,
  Component,
  call,
  delay,
  easings,
  fadeIn,
  moveTo,
  type Node,
  type Point,
  type PropsOf,
  pictures,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  stage,
  together,
} from '#engine';
import { gx, Sound } from '#framework';
import { propById } from '#ui';
import { Burst } from '../awards/burst.ts';
import { BLAST_PICTURES, Blast, type BlastLook } from '../weapons/blast.tsx';

const SIZE = 150;
const RISE_SECONDS = 1;
/** How far above the screen the fall starts, and its seconds per unit of distance. */
const ABOVE = 40;
/**
 * Keeps the falling speed the same for each target. On a screen 720 high the fall starts at y 400,
 * so a target at y 0 is hit after 0.24 seconds and one at y -360 after 0.456.
 */
const SECONDS_PER_UNIT = 0.0006;

const debris = { pictures: ['sparkle', 'coin'], count: 30, size: 70, reach: 420, light: 0xff9a3c };
const cloud: BlastLook = { sound: 'sWarheadBoom', radius: 380, light: 0xffd27a, core: 'mushroom' };

/** A warhead rises, and falls down on its target. */
export class AnimWarheadLaunch extends Component {
  warheadUp!: Node;
  warheadDown!: Node;
  upWarheadSpt!: Sprite;
  downWarheadSpt!: Sprite;
  /** Shrinks onto the target during the flight. */
  crosshairs!: Node;
  warheadBoom!: Burst;

  setWarhead(propId: number) {
    const { icon } = propById(propId);
    for (const warhead of [this.upWarheadSpt, this.downWarheadSpt]) warhead.loadPropImage(icon, SIZE, SIZE);
  }

  /** Calls back on impact, and when the animation has ended. */
  playAnim(target: Point, onImpact?: () => void, onEnd?: () => void) {
    const { warheadUp: up, warheadDown: down, crosshairs } = this;
    const top = stage.screenBoundingBox.height / 2 + ABOVE;
    Sound.playSound('sWarheadLaunch');
    // Requests the blast's pictures at launch, which gives them at least the second of the rise to
    // load before impact.
    for (const picture of BLAST_PICTURES) pictures.load(picture, () => {});
    // The flame hangs 322 below the rocket's middle, so stopping at the screen's edge would leave
    // it in view. The extra 40 + 300 lifts it clear.
    up.run(together(fadeIn(0.15), moveTo(RISE_SECONDS, 0, top + SIZE * 2, easings.cubic.in)));
    crosshairs.setPosition(target);
    crosshairs.run(
      together(
        fadeIn(0.3),
        scaleTo(RISE_SECONDS, 1, easings.cubic.out),
        rotateBy(RISE_SECONDS, 180, easings.cubic.out),
      ),
    );
    down.setPosition(target.x, top);
    // The second rocket waits unseen until the first has risen, and the fade of zero seconds then
    // shows it at once.
    down.run(
      sequence(
        delay(RISE_SECONDS),
        fadeIn(0),
        moveTo((top - target.y) * SECONDS_PER_UNIT, target.x, target.y),
        call(() => {
          this.explode(target, onEnd);
          onImpact?.();
        }),
      ),
    );
  }

  /**
   * Hides the rocket and crosshairs, then layers the blast and the debris on the target. The end
   * of the debris burst decides the end of the whole animation: onEnd is called while the node
   * still exists, and destroying it comes last.
   */
  private explode(target: Point, onEnd?: () => void) {
    this.warheadDown.active = this.crosshairs.active = false;
    gx.FishManager?.playShake(true);
    this.node
      .addChild(build(<Blast look={cloud} />))
      .getComponent(Blast)!
      .play(target);
    this.warheadBoom.play(target, () => {
      onEnd?.();
      this.node.destroy();
    });
  }
}

/** A warhead that points up, on its flame. Item pictures lean to the right. */
const Rocket = ({ ref, ...rest }: Pick<PropsOf<Sprite>, 'ref' | 'nodeRef' | 'rotation' | 'y'>) => (
  <node {...rest} opacity={0}>
    <Sprite picture="halo" width={300} height={420} y={-90} color={0xff8a2a} />
    <Sprite picture="jet-flame" width={84} height={270} anchorY={1} y={-52} color={0xff9a2a} />
    <Sprite picture="jet-flame" width={46} height={170} anchorY={1} y={-52} color={0xfff6c0} />
    <Sprite ref={ref} width={SIZE} height={SIZE} rotation={-45} />
  </node>
);

export default screen(AnimWarheadLaunch, (_, part) => (
  <node>
    <Sprite nodeRef={part.crosshairs} picture="warhead-mark" width={170} height={170} scale={3} opacity={0} />
    <Rocket nodeRef={part.warheadUp} ref={part.upWarheadSpt} y={-100} />
    <Rocket nodeRef={part.warheadDown} ref={part.downWarheadSpt} rotation={180} />
    <Burst ref={part.warheadBoom} look={debris} />
  </node>
));
