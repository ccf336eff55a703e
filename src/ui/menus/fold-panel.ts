import { type Button, CLICK, Component, easings, moveTo, type Node, type RunningAction } from '#engine';

/** Which way a panel slides when it opens: how many of its widths to the right, and of its heights up. */
export const WAYS = { left: [-1, 0], right: [1, 0], up: [0, 1], down: [0, -1] } as const;

/** Lets a panel slide out when a button is pressed, and back by the same. It starts closed; `FoldOut` draws all of it. */
export class FoldPanel extends Component {
  /** What slides. */
  menuPanel!: Node;
  clickBtn?: Button;
  direction: keyof typeof WAYS = 'left';
  /** How far it slides; by default as far as the panel is long. */
  distance = 0;
  intervalShow = 0.3;
  intervalClose = 0.3;
  /** Seconds after which an open panel closes by itself; 0 keeps it open. */
  delayTime = 0;
  isOpenStatus = false;
  /** Panels that fold out of this one, and close before it does. */
  childrenPanel: FoldPanel[] = [];
  private closedPlace = { x: 0, y: 0 };
  private slide?: RunningAction | undefined;

  override onLoad() {
    this.closedPlace = this.menuPanel.position;
    if (this.clickBtn) this.listen(this.clickBtn.node, CLICK, () => this.onMenuButtonClick());
  }

  /** Opens or closes it. Override this to add conditions. */
  onMenuButtonClick() {
    if (this.slide) return;
    if (this.isOpenStatus) this.hideChildrenPanel();
    else this.showPanel();
  }

  showPanel(done?: () => void) {
    const [right, up] = WAYS[this.direction];
    const { closedPlace, distance, menuPanel } = this;
    const x = closedPlace.x + right * (distance || menuPanel.width);
    const y = closedPlace.y + up * (distance || menuPanel.height);
    if (this.move(true, this.intervalShow, x, y, done) && this.delayTime) {
      this.after(this.delayTime, () => this.hidePanel());
    }
  }

  hidePanel(done?: () => void) {
    const { x, y } = this.closedPlace;
    if (this.move(false, this.intervalClose, x, y, done)) this.cancelTimers();
  }

  /** Closes the panels that have folded out of it, and then itself. */
  hideChildrenPanel(done?: () => void) {
    let left = this.childrenPanel.length;
    if (!left) this.hidePanel(done);
    for (const panel of this.childrenPanel) {
      panel.hideChildrenPanel(() => {
        if (--left === 0) this.hidePanel(done);
      });
    }
  }

  /** Returns false if it is already in that state or moving there. */
  private move(opens: boolean, seconds: number, x: number, y: number, done?: () => void) {
    if (opens === this.isOpenStatus) {
      done?.();
      return false;
    }
    this.isOpenStatus = opens;
    this.slide?.stop();
    this.slide = this.menuPanel.run(moveTo(seconds, x, y, easings.sine.out), () => {
      this.slide = undefined;
      done?.();
    });
    return true;
  }
}
