import { gx, oneOf } from '#framework';
import { timesToday } from '#platform';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import { AUTO_USE } from '#src/room/props/events.ts';
import type { PropCoolDown } from '#src/room/props/PropCoolDown.tsx';
import { TOUCH_SCREEN } from '#src/room/scene/control-manager.ts';
import type { PropName } from '#ui';
import { GuideEvent } from './guide-event.ts';

const LOCATE_TIP = '使用道具锁定提升捕鱼概率';
const CRAZY_TIP = '使用狂暴可以极大提升捕鱼概率';
const CLONE_TIP = '使用影分身，捕鱼效果更明显';
const TIPS: Record<string, string> = {
  locate: LOCATE_TIP,
  freeze: '冰冻可以提升捕获概率',
  crazy: CRAZY_TIP,
  crazyFree: CRAZY_TIP,
  clone: CLONE_TIP,
  cloneFree: CLONE_TIP,
};

const TIP_DELAY = 20;
const LOCATE_TIP_DELAY = 2;
const TIP_SECONDS = 5;
const DOWN = 90;
/** How far above the buttons the hints stand: for one button, and for the whole row. */
const OVER_BUTTON = { arrow: 100, text: 180 };
const OVER_ROW = { arrow: 78, text: 140 };

/** The props that a long press uses automatically. */
const AUTO_PROPS: PropName[] = ['locate', 'crazy', 'clone', 'crazyFree', 'cloneFree'];
const AUTO_TIP = { key: 'PROP_AUTO_USE', fromCount: 30, timesADay: 3 };

const propRow = () => gx.ControlManager?.battery?.propButtons;
const visibleButtons = () => propRow()?.propButtons.filter(({ node }) => node.active) ?? [];

/** Counts one display of the auto-use tip. Returns false if today's limit has been reached. */
function countAutoUseTip() {
  const tips = timesToday(AUTO_TIP.key);
  if (tips.times >= AUTO_TIP.timesADay) return false;
  tips.add();
  return true;
}

/** Tips on the prop buttons, for players who have finished the guide's steps. */
export class PropTips extends GuideEvent {
  /** Whether the player has used a prop since the tips began. */
  isPropUsed = false;

  /** Starts the tips, or starts them again. */
  begin() {
    this.isPropUsed = false;
    this.cancelTimers();
    this.after(TIP_DELAY, () => this.showRandomTip());
    const { propsConfig } = gx.account;
    const count = AUTO_PROPS.reduce((sum, name) => sum + propsConfig.getPropByName(name).propNum, 0);
    // The row of buttons is laid out a frame after the entry.
    if (count >= AUTO_TIP.fromCount && countAutoUseTip()) this.after(0.1, () => this.showPropAutoUseTips());
  }

  override onLoad() {
    const onProp = ({ place }: { place: number }) => {
      if (gx.CannonManager?.getOccupied(place)?.isOwn) this.isPropUsed = true;
    };
    gx.WSLinkManager?.on(CannonPropMsg, onProp, this);
  }

  /** Recommends the lock-on, unless the player touches the field first. */
  recommendLocate(propId: number) {
    const timer = this.after(LOCATE_TIP_DELAY, () =>
      this.pointAt(propRow()?.getButtonById(propId), LOCATE_TIP),
    );
    this.listen(gx.scene.ControlManager.node, TOUCH_SCREEN, () => timer.cancel());
  }

  private showRandomTip() {
    const buttons = visibleButtons();
    if (this.isPropUsed || !buttons.length) return;
    const button = oneOf(buttons);
    this.pointAt(button, TIPS[button.propName ?? ''] ?? LOCATE_TIP);
  }

  showPropAutoUseTips() {
    const row = propRow();
    if (!row) return;
    const { guide } = this;
    const { x, y } = this.node.pointFrom(row.node);
    const tip = guide.showTips(x, y + OVER_ROW.text, '锁定、狂暴、影分身长按可自动使用', TIP_SECONDS);
    // It fits between the menus of the two bottom seats.
    this.bindView(tip).scale = 0.88;
    for (const { node } of visibleButtons().filter(({ propName }) => propName !== 'freeze'))
      this.bindView(guide.showArrow(this.node.pointFrom(node).x, y + OVER_ROW.arrow, DOWN, TIP_SECONDS));
    const control = gx.scene.ControlManager.node;
    control.off(AUTO_USE, undefined, this);
    this.listen(control, AUTO_USE, ({ detail }) => {
      control.off(AUTO_USE, undefined, this);
      this.pointAt(detail, '再次点击可取消自动使用');
    });
  }

  /** Replaces any earlier tip. */
  private pointAt(button: PropCoolDown | undefined, text: string) {
    if (!button) return;
    const { x, y } = this.node.pointFrom(button.node);
    this.cleanView();
    this.bindView(this.guide.showArrow(x, y + OVER_BUTTON.arrow, DOWN, TIP_SECONDS));
    this.bindView(this.guide.showTips(x, y + OVER_BUTTON.text, text, TIP_SECONDS));
  }
}
