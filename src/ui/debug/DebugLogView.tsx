/*
 * Shows caught errors in a small window that can be dragged by its title bar. An error arrives
 * over the bus, passes through `log`, which drops repeats, masks and shortens, and becomes one
 * label in the list. The oldest labels are removed once the total text grows too long.
 */
import {
  build,
  bus,
  Component,
  clamp,
  Label,
  Layout,
  type Node,
  ScrollView,
  screen,
  stage,
  TOUCH_MOVE,
} from '#engine';
import { ERROR_CAUGHT } from '#framework';
import { CloseButton, PushButton } from '../kit/buttons.tsx';
import { Panel } from '../kit/panel.tsx';
import { colors, text } from '../theme.ts';

const WIDTH = 620;
const HEIGHT = 360;
const BAR_HEIGHT = 76;
/** A z-order above all other layers. */
const ON_TOP = 1000;

/** The maximum length of one entry and of the whole log, in characters. */
const LONGEST_ENTRY = 1000;
const LONGEST_LOG = 10_000;

/** Matches tokens and digests, which must not appear on screen. */
const SECRETS = /[\w-]{30,}/g;

/** A log of caught errors, for testers. It stays above all scenes and can be moved aside or closed. */
export class DebugLogView extends Component {
  scroller!: ScrollView;
  listText!: Node;
  touchPanel!: Node;
  private lastMessage?: string;

  /**
   * The layout's refs fill `touchPanel` and the other parts, which must happen before this runs.
   */
  override onLoad() {
    this.listen(bus, ERROR_CAUGHT, ({ detail }) => this.log('==========try catch error==========', detail));
    this.listen(this.touchPanel, TOUCH_MOVE, ({ detail: { point, previous } }) => {
      const { node } = this;
      const [x, y] = [stage.root.width / 2, stage.root.height / 2];
      // The node's origin is its centre. On a stage 720 high, y stays between -360 and 180, so the
      // title bar can't leave through the top or bottom and the window can be dragged back.
      node.setPosition(
        clamp(node.x + point.x - previous.x, -x, x),
        clamp(node.y + point.y - previous.y, -y, y - HEIGHT / 2),
      );
    });
  }

  /** Adds entries, skipping consecutive duplicates. */
  log(...values: unknown[]) {
    for (const value of values) {
      const message = typeof value === 'object' ? JSON.stringify(value) : String(value);
      if (message === this.lastMessage) continue;
      // Keeps the unmasked, full text, so two messages that differ only in a token both count as
      // new.
      this.lastMessage = message;
      // Masking comes first: cutting could leave a piece of a token too short for `SECRETS` to
      // match.
      this.add(message.replace(SECRETS, '…').slice(0, LONGEST_ENTRY));
    }
    this.scroller.scrollToBottom();
  }

  private add(entry: string) {
    const { listText } = this;
    listText.addChild(
      build(<Label string={entry} size={18} color={colors.text} wrap={WIDTH - 40} align="left" />),
    );
    // Ten entries of 1000 characters just fit; an eleventh removes the first. The loop ends only
    // because `destroy` takes the label out of `children` at once.
    while (lengthOf(listText) > LONGEST_LOG) listText.children[0]!.destroy();
  }

  onClear() {
    this.listText.destroyChildren();
  }
}

/**
 * Expects a `Label` on each child of the list.
 */
const lengthOf = ({ children }: Node) =>
  children.reduce((length, line) => length + line.getComponent(Label)!.string.length, 0);

export default screen(DebugLogView, (view, part) => (
  <node width={WIDTH} height={HEIGHT} zOrder={ON_TOP}>
    <Panel picture="bubble" width={WIDTH} height={HEIGHT} opacity={235} />
    <node ref={part.touchPanel} width={WIDTH} height={BAR_HEIGHT} y={(HEIGHT - BAR_HEIGHT) / 2}>
      <Label {...text.heading} string="错误日志" anchorX={0} x={24 - WIDTH / 2} />
      <PushButton
        text="清空"
        look="plain"
        width={120}
        height={64}
        x={WIDTH / 2 - 140}
        click={() => view.onClear()}
      />
    </node>
    <ScrollView
      ref={part.scroller}
      width={WIDTH - 30}
      height={HEIGHT - BAR_HEIGHT - 16}
      y={8 - BAR_HEIGHT / 2}
    >
      <Layout nodeRef={part.listText} type="column" width={WIDTH - 30} gapY={4} grows />
    </ScrollView>
    <CloseButton x={WIDTH / 2 - 36} y={(HEIGHT - BAR_HEIGHT) / 2} click={() => view.node.destroy()} />
  </node>
));
