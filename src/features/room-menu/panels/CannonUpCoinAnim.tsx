import {
  build,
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
  world,
} from '#engine';
import { Sound } from '#framework';

const COINS = 16;
const BURST_SECONDS = 0.45;
const REST_SECONDS = 0.35;
const FLIGHT_SECONDS = 0.3;

/** The coins of an unlocked cannon level: they burst out, then fly to the cannon. */
export class CannonUpCoinAnim extends Component {
  /** Takes the cannon's position in the parent's space. It removes itself when the last coin has arrived. */
  play(cannon: Point) {
    const { node } = this;
    const flight = moveTo(
      FLIGHT_SECONDS,
      (cannon.x - node.x) / node.scale,
      (cannon.y - node.y) / node.scale,
      easings.sine.out,
    );
    Sound.playSound('sCoinsBoom');
    for (let index = 0; index < COINS; index++) {
      const angle = (index / COINS) * Math.PI * 2;
      const radius = 40 + world.random() * 70;
      const burst = together(
        moveTo(BURST_SECONDS, Math.cos(angle) * radius, Math.sin(angle) * radius, easings.back.out),
        scaleTo(BURST_SECONDS, 1, easings.back.out),
      );
      const coin = node.addChild(build(<Sprite picture="coin" width={44} height={44} scale={0} />));
      coin.run(sequence(burst, delay(REST_SECONDS), flight));
    }
    this.after(BURST_SECONDS + REST_SECONDS + FLIGHT_SECONDS, () => node.destroy());
  }
}

export default screen(CannonUpCoinAnim, () => <node />);
