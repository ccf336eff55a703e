import { Component, screen } from '#engine';
import { Burst } from '#src/room/awards/burst.ts';

/** The coins that a hit knocks off a koi. */
export class JinLiCoinBoom extends Component {
  burst!: Burst;
  isBusy = false;

  /** Does nothing while the last burst still plays. */
  play() {
    if (this.isBusy) return;
    this.isBusy = true;
    this.burst.play({ x: 0, y: -40 }, () => {
      this.isBusy = false;
    });
  }
}

export default screen(JinLiCoinBoom, (_, part) => (
  <node>
    {/* The koi stretches the root sideways. */}
    <Burst
      ref={part.burst}
      scaleY={1.4}
      look={{ pictures: ['coin'], count: 8, size: 26, reach: 110, light: 0xffe27a }}
    />
  </node>
));
