import { Component, type Screen, screen } from '#engine';
import { type ScreenName, screens } from '#framework';

/** Accepts the calls that the room's menu makes on other features' screens, and records them. */
export class StandIn extends Component {
  readonly calls: [method: string, ...args: unknown[]][] = [];
  onEnd?: () => void;

  init(...args: unknown[]) {
    this.calls.push(['init', ...args]);
    return this;
  }

  initPic() {
    this.node.active = true;
  }

  initAnimFlag() {}

  setEndCbk(onEnd: () => void) {
    this.onEnd = onEnd;
  }

  onNewPlayerFireInfo(info: unknown) {
    this.calls.push(['onNewPlayerFireInfo', info]);
  }
}

/** Replaces screens by empty ones of a size, so that a test doesn't depend on the features behind them. */
export function useStandIns(sizes: { [Name in ScreenName]?: [width: number, height: number] }) {
  const files = Object.entries(sizes).map(([name, [width, height]]) => {
    const standIn = screen(StandIn, () => <node width={width} height={height} />, { name }) as Screen;
    return [name, async () => ({ default: standIn })];
  });
  screens.addFiles(Object.fromEntries(files));
}
