import { type Button, CLICK, Component, easings, moveTo, type Node, type RunningAction } from '#engine';

/** Which way a panel slides when it opens: how many of its widths to the right, and of its heights up. */
export const WAYS = { left: [-1, 0], right: [1, 0], up: [0, 1], down: [0, -1] } as const;

/** Lets a panel slide out when a button is pressed, and back by the same. `FoldOut` draws all of it. */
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
  /** Set it from the start for a panel that is laid out open. */
  isOpenStatus = false;
  /** Whether `init` opens the panel. */
  isFirstShow = false;
  /** Whether `init` calls `onOutSideClose`. */
  outSideClose = false;
  /** Seconds since the panel opened, or twice `delayTime` while it is closed. Set it to 0 to restart the close delay. */
  showTimer = 0;
  /** Panels that fold out of this one, and close before it does. */
  childrenPanel: FoldPanel[] = [];
  private closedPlace = { x: 0, y: 0 };
  private slide?: RunningAction | undefined;

  override onLoad() {
    const { x, y } = this.menuPanel;
    const moved = this.isOpenStatus ? this.travel : { x: 0, y: 0 };
    this.closedPlace = { x: x - moved.x, y: y - moved.y };
    this.showTimer = this.isOpenStatus ? 0 : 2 * this.delayTime;
    if (this.clickBtn) this.listen(this.clickBtn.node, CLICK, () => this.onMenuButtonClick());
  }

  /** The owner calls this once it has set its hooks. */
  init() {
    if (this.outSideClose) this.onOutSideClose();
    if (this.isFirstShow) this.onMenuButtonClick();
  }

  /** A hook in which the owner starts to listen for whatever closes the panel from outside. */
  onOutSideClose() {}

  /** Opens or closes it. An owner with conditions of its own replaces this. */
  onMenuButtonClick() {
    if (this.menuPanel.actionCount > 0) return;
    if (this.isOpenStatus) this.hideChildrenPanel();
    else this.showPanel();
  }

  override update(seconds: number) {
    if (!this.delayTime || this.showTimer > this.delayTime) return;
    this.showTimer += seconds;
    if (this.showTimer > this.delayTime) this.hidePanel();
  }

  showPanel(done?: () => void) {
    const { closedPlace, travel } = this;
    if (!this.isOpenStatus) this.showTimer = 0;
    this.move(true, this.intervalShow, closedPlace.x + travel.x, closedPlace.y + travel.y, done);
  }

  hidePanel(done?: () => void) {
    this.showTimer = 2 * this.delayTime;
    this.move(false, this.intervalClose, this.closedPlace.x, this.closedPlace.y, done);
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

  /** The way from the closed place to the open one. */
  private get travel() {
    const [right, up] = WAYS[this.direction];
    const { distance, menuPanel } = this;
    return { x: right * (distance || menuPanel.width), y: up * (distance || menuPanel.height) };
  }

  private move(opens: boolean, seconds: number, x: number, y: number, done?: () => void) {
    if (opens === this.isOpenStatus) {
      done?.();
      return;
    }
    this.isOpenStatus = opens;
    this.slide?.stop();
    this.slide = this.menuPanel.run(moveTo(seconds, x, y, easings.sine.out), done);
  }
}
