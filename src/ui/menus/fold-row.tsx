import {
  Button,
  type Children,
  defineEvent,
  type Element,
  having,
  Layout,
  Mask,
  type PropsOf,
  stage,
  TOUCH_START,
} from '#engine';
import { BUTTON_SIZE, FoldPanel, Panel } from '#ui';

/** Bubbles up from a fold-out row's node when the row starts to open. */
export const FOLD_OPEN = defineEvent<FoldPanel>('fold-open');

const HEIGHT = 96;
/** Wider than any row. */
const WINDOW_WIDTH = 900;
const END_PADDING = 14;
/** The part of the row that stays behind the button. */
const HIDDEN_END = 30;

/** A fold-out row that is as long as its visible entries, and opens towards the middle of the screen. */
export class FoldRowPanel extends FoldPanel {
  override delayTime = 5;
  private openWidth = 0;

  /** Hidden while the row is closed, which saves drawing through its mask. */
  private get window() {
    return this.menuPanel.parent!;
  }

  override onLoad() {
    super.onLoad();
    // A touch between two entries must not reach what lies under the row.
    this.listen(this.menuPanel, TOUCH_START, () => {});
  }

  override showPanel(done?: () => void) {
    if (!this.isOpenStatus) {
      this.arrange();
      this.node.emitEvent(FOLD_OPEN, this);
    }
    super.showPanel(done);
  }

  private arrange() {
    const { menuPanel, window } = this;
    const toLeft = stage.root.pointFrom(this.node).x > 0;
    this.direction = toLeft ? 'left' : 'right';
    window.active = true;
    window.anchorX = toLeft ? 1 : 0;
    menuPanel.anchorX = toLeft ? 0 : 1;
    const near = BUTTON_SIZE / 2 + HIDDEN_END + 4;
    menuPanel.getComponent(Layout)!.padding = toLeft
      ? { left: END_PADDING, right: near }
      : { left: near, right: END_PADDING };
    this.fit();
  }

  private fit() {
    this.openWidth = this.menuPanel.width;
    this.distance = this.openWidth - HIDDEN_END;
  }

  override lateUpdate() {
    const { menuPanel } = this;
    if (menuPanel.actionCount > 0) return;
    this.window.active = this.isOpenStatus;
    if (!this.isOpenStatus || menuPanel.width === this.openWidth) return;
    // An entry came or went while the row was open.
    this.fit();
    menuPanel.x = this.direction === 'left' ? -this.distance : this.distance;
  }
}

interface FoldRowProps extends PropsOf<FoldRowPanel> {
  /** The button that opens it. Its node must be called "button". */
  button: Element;
  /** A subclass with further rules. */
  script?: typeof FoldRowPanel;
  children?: Children;
}

/** A menu button with a row of entries behind it. The node is as large as the button. */
export const FoldRow = ({ button, script: Script = FoldRowPanel, children, ref, ...rest }: FoldRowProps) => (
  <Script
    width={BUTTON_SIZE}
    height={BUTTON_SIZE}
    {...rest}
    ref={(it) => {
      it.menuPanel = it.node.find('window/entries')!;
      it.clickBtn = it.node.find('button', Button)!;
      ref?.(it);
    }}
  >
    <node name="window" width={WINDOW_WIDTH} height={HEIGHT} anchorX={1} also={having(Mask)}>
      <Layout name="entries" type="row" grows gapX={10} height={HEIGHT} anchorX={0}>
        <Panel picture="menu-tray" fill zOrder={-10} />
        {children}
      </Layout>
    </node>
    {button}
  </Script>
);
