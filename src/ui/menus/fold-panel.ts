import { type Button, CLICK, Component, easings, moveTo, type Node, type RunningAction } from '#engine';

/** The direction in which a panel opens, as a unit vector. */
export const SLIDE_DIRECTIONS = { left: [-1, 0], right: [1, 0], up: [0, 1], down: [0, -1] } as const;

/** A panel that slides out and back, and may close by itself. In a `FoldOut`, a button toggles it. */
export class FoldPanel extends Component {
  /** The panel that slides. */
  menuPanel!: Node;
  clickBtn?: Button;
  direction: keyof typeof SLIDE_DIRECTIONS = 'left';
  /** The slide distance; by default the panel's width or height. */
  distance = 0;
  intervalShow = 0.3;
  intervalClose = 0.3;
  /** Seconds after which an open panel closes by itself; 0 keeps it open. */
  delayTime = 0;
  /** Initialise it to true for a panel that is laid out in its open position. */
  isOpenStatus = false;
  /** Whether `init` opens the panel. */
  isFirstShow = false;
  /** Whether `init` calls `onOutSideClose`. */
  outSideClose = false;
  /** Seconds since the panel opened, or twice `delayTime` while it is closed. Set it to 0 to restart the close delay. */
  showTimer = 0;
  /** Nested panels, which close before this one. */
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

  /** A hook in which the owner can subscribe to events that close the panel. */
  onOutSideClose() {}

  /** Toggles the panel. The owner may replace this to add conditions. */
  onMenuButtonClick() {
    if (this.isMoving) return;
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

  /** Closes the nested panels and then this one. */
  hideChildrenPanel(done?: () => void) {
    let left = this.childrenPanel.length;
    if (!left) this.hidePanel(done);
    for (const panel of this.childrenPanel) {
      panel.hideChildrenPanel(() => {
        if (--left === 0) this.hidePanel(done);
      });
    }
  }

  protected get isMoving() {
    return this.menuPanel.actionCount > 0;
  }

  /** The offset from the closed position to the open one. */
  private get travel() {
    const [right, up] = SLIDE_DIRECTIONS[this.direction];
    const { distance, menuPanel } = this;
    return { x: right * (distance || menuPanel.width), y: up * (distance || menuPanel.height) };
  }

  private move(opens: boolean, seconds: number, x: number, y: number, done?: () => void) {
    if (opens === this.isOpenStatus) {
      done?.();
      return;
    }
    this.isOpenStatus = opens;
    if (opens) this.menuPanel.appear();
    this.slide?.stop();
    this.slide = this.menuPanel.run(moveTo(seconds, x, y, easings.sine.out), done);
  }
}
