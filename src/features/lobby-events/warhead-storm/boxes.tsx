/*
 * Lets the player choose a warhead in the drawer and blow up one of three chests with it. The
 * choice puts aiming marks on the chests; a click on a chest then goes through an optional
 * confirmation, the server request, the launch animation and the award popup. `isPending` spans
 * that whole path and blocks a second launch, while the host's tab bar is locked for part of it.
 * Chests can be scrolled round, and the order of `boxes` always follows their places on screen.
 */
import {
  build,
  Component,
  easings,
  forever,
  having,
  Label,
  moveTo,
  type Node,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { gx, Linker, newBuryingPoint, Prefaber, Sound, Toast } from '#framework';
import { EVENT_PROPS_CHANGE, type Gains } from '#platform';
import { Glory, GuideShadow, PageArrow, propById, Sparkles, Sway, text } from '#ui';
import { FOLD_SECONDS, type WarheadDrawer, WarheadPanel } from './warhead-drawer.tsx';
import { findGuideWarhead, STANDARD_WARHEADS, USE_GUIDE_WARHEAD } from './warhead-list.ts';

/** A device key: the player doesn't want to confirm every box. */
const NO_SURE_TIPS = 'STORM_NO_SURE_TIPS';
/**
 * Serves both as the length of the movement and as the time during which further scrolling is
 * refused.
 */
const SCROLL_SECONDS = 0.35;
const PROMPT = '选择一枚弹头，炸开宝箱';

/** From left to right. */
const PLACES = [
  { x: -270, scale: 0.6, zOrder: 1 },
  { x: 0, scale: 0.9, zOrder: 10 },
  { x: 270, scale: 0.6, zOrder: 1 },
];

/** What the boxes need of their popup. */
export interface StormHost extends Component {
  readonly isGuide: boolean;
  setToggleInteractable(isOn: boolean): void;
  onBoomFinish(): void;
}

/** The storm's first tab: the player picks a warhead and blows a box open with it. */
export class StormWarheadNode extends Component {
  drawer!: WarheadDrawer;
  prompt!: Label;
  /** In the order of `PLACES`. */
  boxes: Node[] = [];
  private host!: StormHost;
  /**
   * Undefined while nothing is chosen, which is also how `setUsingWarhead` knows whether the
   * aiming marks are there.
   */
  private usingWarhead?: number;
  private guideWarhead?: number;
  /**
   * True from the request until the chests are restored after the awards, or until the request
   * fails.
   */
  private isPending = false;
  private isScrolling = false;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0116000202');
    this.listen(gx.account, EVENT_PROPS_CHANGE, () => {
      // A warhead in the air is subtracted when it strikes.
      if (!this.isPending) this.drawer.showCounts();
    });
  }

  /**
   * Lists the guide's warhead first, followed by the standard ones; the set drops the duplicate if
   * it is itself a standard one. A guided player gets a pointer to a warhead after the fold time,
   * and for others the drawer folds by itself after one second.
   */
  init(host: StormHost) {
    this.host = host;
    findGuideWarhead(this, (propId) => {
      this.guideWarhead = propId;
      this.drawer.list([...new Set(propId ? [propId, ...STANDARD_WARHEADS] : STANDARD_WARHEADS)]);
      if (host.isGuide) this.after(FOLD_SECONDS, () => this.pointAtWarhead());
      else this.after(1, () => this.drawer.fold());
    });
    return this;
  }

  /**
   * Prefers the guide's warhead, then the first standard one that the player owns, and falls back
   * to the first standard one so that there is a cell to point at.
   */
  private pointAtWarhead() {
    const isOwned = (id: number) => propById(id).propNum > 0;
    const propId = this.guideWarhead ?? STANDARD_WARHEADS.find(isOwned) ?? STANDARD_WARHEADS[0]!;
    GuideShadow(this.drawer.cellOf(propId))
      .setCbk(() => this.setUsingWarhead(propId))
      .show();
  }

  /**
   * Marks are added and the drawer folds only on going from no warhead to one. Changing from one
   * warhead to another keeps the existing marks, which would otherwise pile up on each chest.
   * Calling it without an id clears the choice.
   */
  setUsingWarhead(propId?: number) {
    const isFirst = this.usingWarhead === undefined;
    this.usingWarhead = propId;
    this.drawer.mark(propId);
    this.prompt.string = propId ? `点击宝箱，发射${nameOf(propId)}` : PROMPT;
    if (!propId) {
      for (const box of this.boxes) box.find('aim')?.destroy();
    } else if (isFirst) {
      for (const box of this.boxes) addAimingMark(box);
      Sound.playSound('sWarheadAim');
      this.drawer.fold();
    }
  }

  /** A positive direction brings the right box to the centre, any other the left one. */
  scroll(direction: number) {
    if (this.isScrolling) return;
    this.isScrolling = true;
    this.after(SCROLL_SECONDS, () => {
      this.isScrolling = false;
    });
    const cut = direction > 0 ? 1 : -1;
    // Rotates the array by one. With [A, B, C], direction 1 cuts at 1 and gives [B, C, A], so the
    // right chest B, C's neighbour, moves left; direction -1 cuts at -1 and gives [C, A, B].
    this.boxes = [...this.boxes.slice(cut), ...this.boxes.slice(0, cut)];
    for (const [index, box] of this.boxes.entries()) {
      const { x, scale, zOrder } = PLACES[index]!;
      box.zOrder = zOrder;
      box.run(together(moveTo(SCROLL_SECONDS, x, box.y, easings.sine.out), scaleTo(SCROLL_SECONDS, scale)));
    }
  }

  /**
   * With a warhead chosen, a side chest can be blown up as well as the central one. Without one, a
   * click on a side chest scrolls it to the centre: its x of -270 or 270 serves as the direction.
   */
  onBoxClick(box: Node) {
    const { x } = PLACES[this.boxes.indexOf(box)]!;
    if (this.isPending) Toast('弹头使用中，请稍候！').show();
    else if (this.usingWarhead) this.confirm(box, this.usingWarhead);
    else if (x === 0) Toast('请选择使用弹头！').show();
    else this.scroll(x);
  }

  private confirm(box: Node, propId: number) {
    if (gx.GameManager.getLocalStorage(NO_SURE_TIPS)) {
      this.open(box, propId);
      return;
    }
    // Kept in a local variable and stored only on confirmation, so ticking the box and then
    // cancelling does not switch off the question. Cancelling also clears the chosen warhead.
    let stopsAsking = false;
    Toast(`是否消耗[${nameOf(propId)}]炸开宝箱\n获取丰厚奖励？`)
      .dialogStyle((dialog) =>
        dialog.onToggle(({ isChecked }) => {
          stopsAsking = isChecked;
        }),
      )
      .show(
        this.whileValid(() => {
          if (stopsAsking) gx.GameManager.setLocalStorage(NO_SURE_TIPS, '1');
          this.open(box, propId);
        }),
        this.whileValid(() => this.setUsingWarhead()),
      );
  }

  private open(box: Node, propId: number) {
    // Checked again here because the dialog lies between the click on the chest and this call.
    if (this.isPending) return;
    this.isPending = true;
    this.host.setToggleInteractable(false);
    Linker('WarheadStormBoomBox', { propId })
      .finally((end) => {
        // On success the locks stay on: the tabs are released when the animation ends, and
        // `isPending` once the chests are back.
        if (end === 'success') return;
        this.isPending = false;
        this.host.setToggleInteractable(true);
      })
      .request((reply = {}) => {
        // Recorded so that `findGuideWarhead` no longer offers this warhead the next time the tab
        // is built.
        if (propId === this.guideWarhead) gx.GameManager.setItem(USE_GUIDE_WARHEAD, '1');
        this.launch(box, propId, reply);
      });
  }

  /**
   * Hands two steps to the animation: `strike` for the hit and `end` for the awards. If the second
   * callback of `load` is called instead, it runs both at once, so the awards do not depend on the
   * animation.
   */
  private launch(box: Node, propId: number, reply: Gains) {
    const end = this.inAnyCase(() => {
      this.host.setToggleInteractable(true);
      gx.PopupManager.showAwardTipsByData(reply).finally(this.whileValid(() => this.onAwardsClosed()));
    });
    if (!this.isValid) return;
    const strike = () => {
      this.setUsingWarhead();
      box.active = false;
      // A warhead outside the standard list is there for a single use, so its cell goes away.
      // `showCounts` skips ids that have no cell.
      if (!STANDARD_WARHEADS.includes(propId)) this.drawer.cellOf(propId)?.destroy();
      this.drawer.showCounts();
    };
    Prefaber('AnimWarheadLaunch')
      .attachTo(this.node, 100)
      .load(
        (launch) => {
          launch.setWarhead(propId);
          launch.playAnim(launch.node.pointFrom(box), strike, end);
        },
        this.whileValid(() => {
          strike();
          end();
        }),
      );
  }

  private onAwardsClosed() {
    newBuryingPoint('A_VELQUIN0116000204');
    this.host.onBoomFinish();
    const restoreBoxes = () => {
      // Only the chest that was hit is hidden, but activating all three saves remembering which
      // one it was. The pending flag is cleared in the same step, so no launch can start while a
      // chest is missing.
      for (const box of this.boxes) box.active = true;
      this.isPending = false;
    };
    // This component's own timers stop while the other tab is shown.
    this.host.after(0.5, this.whileValid(restoreBoxes));
  }
}

const nameOf = (propId: number) => propById(propId).name;

/** Closes in on the box, and then keeps turning and pulsing. */
function addAimingMark(box: Node) {
  // The name is what `setUsingWarhead` looks up to remove the mark. It shrinks from 2.4 to 1 in a
  // quarter of a second, then swells to 1.15 and back every 0.8 seconds, with a full turn every 6
  // seconds.
  const mark = box.addChild(
    build(<Sprite name="aim" picture="warhead-mark" width={190} height={190} scale={2.4} />),
  );
  mark.run(
    sequence(scaleTo(0.25, 1, easings.cubic.out), forever(sequence(scaleTo(0.4, 1.15), scaleTo(0.4, 1)))),
  );
  mark.run(forever(rotateBy(6, 360)));
}

export const BoxesTab = screen(StormWarheadNode, (tab, part) => (
  <node>
    <Glory size={520} y={10} opacity={170} />
    <Sprite picture="halo" width={960} height={190} y={-110} color={0xffb04a} />
    {['chest-silver', 'chest-gold', 'chest-wood'].map((picture, index) => {
      // Filled by `nodeRef` when the node is created, so the click handler can pass on its own
      // chest even after scrolling has changed its index.
      let box: Node;
      return (
        <node
          name={picture}
          {...PLACES[index]}
          width={320}
          height={280}
          click={() => tab.onBoxClick(box)}
          nodeRef={(node) => {
            box = node;
            tab.boxes[index] = node;
          }}
        >
          <Sprite picture={picture} width={320} height={280} also={having(Sway, { y: 6, turn: 1.5 })} />
          <Sparkles count={4} width={300} height={240} />
        </node>
      );
    })}
    <PageArrow side={-1} round size={76} x={-290} y={-180} click={() => tab.scroll(-1)} />
    <PageArrow side={1} round size={76} x={290} y={-180} click={() => tab.scroll(1)} />
    <Label {...text.gold} ref={part.prompt} size={30} string={PROMPT} y={-180} fit={470} />
    <WarheadPanel
      ref={part.drawer}
      onSelect={(propId) => tab.setUsingWarhead(propId)}
      x={-560}
      y={-26}
      zOrder={20}
    />
  </node>
));
