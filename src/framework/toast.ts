import {
  Component,
  delay,
  easings,
  fadeIn,
  fadeOut,
  moveBy,
  type Node,
  type Point,
  sequence,
  together,
} from '#engine';
import { LAYERS, persistentLayer } from './layers.ts';
import { CLOSE, Popup } from './popup.ts';
import { Prefaber } from './prefaber.ts';
import type { ScreenName, ScriptOf } from './screens.ts';
import { Waiting } from './waiting.ts';

/** The text of a toast. A dialog can have a second text under the first. */
export type Notice = string | { title: string; tips?: string };

type Dialog = ScriptOf<'ToastDialogPop'>;

/** How far a toast rises while it appears, and how long that takes. */
const RISE = 40;
const RISE_SECONDS = 0.3;
/** The gap between stacked toasts. */
const GAP = 8;
/** The y of toasts while something else occupies the middle of the screen. */
const LOW_Y = -296;

/** The layer of toasts and dialogs, above all popups. */
export class CCToast extends Component {
  /** The message being shown, used to suppress duplicates. */
  lastMessage: Notice | undefined;
  private notices: Node[] = [];
  /** The toasts that show in the middle of the screen. */
  private readonly centred = new WeakSet<Node>();
  private obstacle?: Node;

  resetMessage() {
    this.lastMessage = undefined;
  }

  /** Keeps toasts below the middle of the screen for as long as this node exists. */
  makeWayFor(obstacle: Node) {
    this.obstacle = obstacle;
    for (const notice of this.notices) {
      if (notice.isValid && this.centred.delete(notice))
        notice.run(moveBy(RISE_SECONDS, 0, LOW_Y, easings.sine.out));
    }
  }

  /** Places a toast that has no position of its own. */
  placeByDefault(notice: Node) {
    if (this.obstacle?.isValid) notice.y += LOW_Y;
    else this.centred.add(notice);
  }

  /** Moves the visible toasts up to make room for a new one. */
  makeRoomFor(notice: Node) {
    this.notices = this.notices.filter(({ isValid }) => isValid);
    for (const older of this.notices) {
      older.run(moveBy(RISE_SECONDS, 0, notice.height + GAP, easings.sine.out));
    }
    this.notices.push(notice);
  }
}

/** A toast builder. Without a message it does nothing. */
class SingleToast {
  private style = Toast.defaultStyle;
  private position?: Point;
  private delay = 1.5;
  private waits = false;

  constructor(
    private readonly message: Notice | undefined,
    /** Whether the message is already showing. */
    private readonly isRepeated: boolean,
  ) {}

  /** Sets the screen that displays the text. */
  setStyle(style: ScreenName): this {
    this.style = style;
    return this;
  }

  setPosition(position: Point): this {
    this.position = position;
    return this;
  }

  /** Sets how many seconds it stays visible. */
  setDelayTime(seconds: number): this {
    this.delay = seconds;
    return this;
  }

  /**
   * Queues the dialog behind an open one. By default it is dropped when one is open or its message is already showing. Use
   * it where somebody waits for the answer.
   */
  inTurn(): this {
    this.waits = true;
    return this;
  }

  show() {
    const { message } = this;
    if (!message || this.isRepeated) return;
    const layer = toastLayer();
    const { x, y } = this.position ?? { x: 0, y: 0 };
    Prefaber(this.style as 'ToastDefault')
      .attachTo(layer.node, { x, y: y - RISE })
      .load(
        ({ node, message: label }) => {
          label.string = typeof message === 'string' ? message : message.title;
          if (!this.position) layer.placeByDefault(node);
          layer.makeRoomFor(node);
          node.opacity = 0;
          const rise = together(fadeIn(RISE_SECONDS), moveBy(RISE_SECONDS, 0, RISE, easings.sine.out));
          node.run(sequence(rise, delay(this.delay), fadeOut(0.5)), () => {
            layer.resetMessage();
            node.destroy();
          });
        },
        () => layer.resetMessage(),
      );
  }

  /** Shows a confirmation dialog instead. `configure` receives the dialog, to set its buttons and texts. */
  dialogStyle(configure?: (dialog: Dialog) => void) {
    return {
      show: (onConfirm?: () => void, onCancel?: () => void) => {
        const { message } = this;
        if (!message || (this.isRepeated && !this.waits)) return;
        const layer = toastLayer();
        const popup = Popup('ToastDialogPop').onLayer(layer.node);
        if (this.waits) popup.inTurn();
        popup
          .finally(() => layer.resetMessage())
          .show((dialog) => {
            // The button's callback may show the same message again.
            dialog.node.on(CLOSE, () => layer.resetMessage());
            dialog.setContent(message).onEnsure(onConfirm).onCancel(onCancel);
            Waiting.hide();
            configure?.(dialog);
          });
      },
    };
  }
}

const toastLayer = persistentLayer(CCToast, LAYERS.toasts);

/**
 * Shows a short message or a confirmation dialog above everything else. A message that is already showing is not shown
 * again, unless it is a dialog that is `inTurn()`.
 *
 * ```ts
 * Toast('金币不足').show();
 * Toast('确定退出吗？').dialogStyle().show(() => this.leave(), () => {});
 * ```
 */
export function Toast(message?: Notice): SingleToast {
  const layer = toastLayer();
  const isRepeated = message === layer.lastMessage;
  if (message) layer.lastMessage = message;
  return new SingleToast(message, isRepeated);
}

Toast.defaultStyle = 'ToastDefault' as ScreenName;
/** The layer of toasts and dialogs. */
Toast.getScript = toastLayer;

/** Takes an error message for each failed check and `false` for each passed one, and shows the first message. */
export function passesChecks(...errors: (string | false)[]): boolean {
  const error = errors.find(Boolean);
  if (error) Toast(error).show();
  return !error;
}
