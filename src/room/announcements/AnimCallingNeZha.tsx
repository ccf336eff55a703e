/*
 * Plays two identical rounds of 1.2 seconds in which a ring of balls shrinks while a light swells
 * behind it, then springs back as the light fades. The balls and the light are separate nodes that
 * share only the timing constant. Both must split a round in the same way, or the flash misses the
 * moment the ring is smallest.
 */
import {
  easings,
  fadeTo,
  type Node,
  repeat,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { Banner } from './banner.ts';

const BALLS = 7;
const RADIUS = 230;
const ROUND = 1.2;

/** The dragon balls circle the centre and dissolve into light, twice. */
export class AnimCallingNeZha extends Banner {
  override seconds = 2 * ROUND;
  balls!: Node;
  light!: Node;

  override enter() {
    const { balls, light } = this;
    // Three full turns over both rounds, gathering speed.
    balls.run(rotateBy(2 * ROUND, 1080, easings.sine.in));
    balls.run(repeat(2, scaleTo(ROUND * 0.75, 0.15, easings.cubic.in), scaleTo(ROUND * 0.25, 1)));
    // The flash also ends on these values, so its second round starts without a jump.
    light.scale = 0.2;
    light.opacity = 0;
    const flash = sequence(
      together(scaleTo(ROUND * 0.75, 1.1, easings.cubic.in), fadeTo(ROUND * 0.75, 255)),
      together(scaleTo(ROUND * 0.25, 0.2), fadeTo(ROUND * 0.25, 0)),
    );
    light.run(repeat(2, flash));
  }
}

export default screen(AnimCallingNeZha, (_, part) => (
  <node>
    <node ref={part.light}>
      <Sprite picture="halo" width={900} height={900} color={0xffa53c} />
      <Sprite picture="rays" width={760} height={760} color={0xffe27a} />
    </node>
    <node ref={part.balls}>
      {Array.from({ length: BALLS }, (_, index) => {
        // Spaces the balls evenly: ball 1 of 7 sits at about 0.9 radians, so near x 143, y 180.
        const angle = (index / BALLS) * Math.PI * 2;
        return (
          <Sprite
            picture="dragonBall"
            width={96}
            height={96}
            x={Math.cos(angle) * RADIUS}
            y={Math.sin(angle) * RADIUS}
          />
        );
      })}
    </node>
  </node>
));
