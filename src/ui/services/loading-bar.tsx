import { Component, clamp01, easings, forever, type Node, rotateTo, Sprite, screen } from '#engine';
import { Panel } from '../kit/panel.tsx';

const WIDTH = 740;
const HEIGHT = 32;
/** How far the boat and the light trail behind the end of the bar. */
const BEHIND = 8;

/** A progress bar with a boat that sails at its end. */
export class LoadingBar extends Component {
  bar!: Node;
  light!: Node;
  boat!: Node;
  private reached = 0;

  get progress() {
    return this.reached;
  }

  /** From 0 to 1. */
  set progress(progress: number) {
    this.reached = progress;
    const { bar, light, boat } = this;
    const length = WIDTH * clamp01(progress);
    bar.width = length;
    light.x = length - WIDTH / 2 - BEHIND;
    boat.x = light.x;
    light.active = length > BEHIND;
  }

  override onFilled() {
    this.progress = 0;
    this.boat.run(forever(rotateTo(0.9, 5, easings.sine.inOut), rotateTo(0.9, -5, easings.sine.inOut)));
  }
}

export const LoadingBarView = screen(LoadingBar, (_, part) => (
  <node width={WIDTH} height={HEIGHT}>
    <Panel picture="progress" width={WIDTH + 12} height={HEIGHT + 12} />
    <Panel picture="progress-gold" height={HEIGHT} anchorX={0} x={-WIDTH / 2} nodeRef={part.bar} />
    <Sprite picture="halo" width={110} height={110} color={0xfff2a0} nodeRef={part.light} />
    <Sprite picture="boat" width={76} height={88} anchorY={0.1} y={6} nodeRef={part.boat} />
  </node>
));
