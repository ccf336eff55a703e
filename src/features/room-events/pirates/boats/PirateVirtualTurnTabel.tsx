import { Component, easings, type Node, rotateBy, Sprite, screen } from '#engine';

/** The small wheel at the seat of another player who spins one. */
export class PirateVirtualTurnTabel extends Component {
  helm!: Node;

  override onLoad() {
    this.helm.run(rotateBy(6, 1800, easings.cubic.out));
  }
}

export default screen(PirateVirtualTurnTabel, (_, part) => (
  <node>
    <Sprite picture="halo" width={260} height={260} color={0xffc93c} />
    <Sprite nodeRef={part.helm} picture="pirate-helm" width={170} height={170} />
    <Sprite picture="pirateScore" width={56} height={56} />
  </node>
));
