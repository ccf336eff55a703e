import {
  Component,
  delay,
  easings,
  moveTo,
  type Point,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { Sound } from '#framework';
import { Showcase } from '#src/room/awards/shows/showcase.tsx';

const SHOW_SECONDS = 1.8;
const FLIGHT_SECONDS = 0.5;

/** Announces that the arena is open to the player. */
export class FightOpenAnim extends Component {
  /** Shows for a moment, then shrinks towards a point of its parent. */
  play({ x, y }: Point, done: () => void) {
    const ease = easings.sine.in;
    Sound.playSound('sCannonUnlock');
    const flight = together(moveTo(FLIGHT_SECONDS, x, y, ease), scaleTo(FLIGHT_SECONDS, 0.2, ease));
    this.node.run(sequence(delay(SHOW_SECONDS), flight), done);
  }
}

export default screen(FightOpenAnim, () => (
  <node>
    <Showcase title="竞技场开启" glow={0xff4a3a} y={-80}>
      <Sprite picture="icon-arena" width={220} height={220} />
    </Showcase>
  </node>
));
