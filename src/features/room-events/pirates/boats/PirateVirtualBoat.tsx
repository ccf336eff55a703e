import { build, Component, easings, scaleTo, screen } from '#engine';
import { Boat } from '../looks.tsx';

/** The small boat at the seat of another player who has called one. */
export class PirateVirtualBoat extends Component {
  show(level: number) {
    const boat = this.node.addChild(build(<Boat name={`boat${level}`} level={level} size={130} scale={0} />));
    boat.run(scaleTo(0.4, 1, easings.back.out));
  }
}

export default screen(PirateVirtualBoat, () => <node />);
