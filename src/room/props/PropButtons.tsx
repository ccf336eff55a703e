import {
  Component,
  Layout,
  loop,
  screen,
  type Timer,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
} from '#engine';
import { gx, newBuryingPoint, Popup, Toast } from '#framework';
import {
  EVENT_CANNON_UPGRADE,
  EVENT_PROPS_CHANGE,
  EVENT_REFRESH_ACCOUNT,
  FREEZE_LEVEL,
  type Prop,
} from '#platform';
import { propById } from '#ui';
import { CannonPropMsg } from '../messages/cannons.ts';
import { confirmJewelCost } from './confirm-cost.ts';
import { AUTO_USE, BUTTON_CLICK, BUTTON_HOLD } from './events.ts';
import CoolDownButton, { type PropCoolDown } from './PropCoolDown.tsx';
import type { PropState } from './prop-state.ts';

/** The buttons in their order, with the colours of their faces and their places in the row. */
const BUTTONS = [
  ['locate', 0x3fd06a, 0],
  ['freeze', 0x1646c8, 1],
  ['crazyFree', 0xd8261c, 2],
  ['cloneFree', 0xb98aff, 3],
  ['crazy', 0xd8261c, 2],
  ['clone', 0xb98aff, 3],
] as const;

/** Seconds after a request for a lock-type prop during which no other is sent. */
const REQUEST_PAUSE = 5;

const USE_EVENTS: Record<string, string> = { daily: 'A_VELQUIN0116000998', award: 'A_VELQUIN0116001012' };

/**
 * The player's row of props. It only requests a prop: the server's response starts it on the seat, which reports that
 * here. Lock-on, rage and clone are the lock-type props, of which one runs at a time.
 */
export class PropButtons extends Component {
  readonly propButtons: PropCoolDown[] = [];
  /** Whether the freeze, and the lock-type props, may be used now. */
  readonly propButtonsState = { freeze: true, locate: true };
  /** The toast for a forbidden prop. "propName" in it is replaced by the prop's name. */
  propButtonsStateTips = '特殊状态，暂时无法使用道具哦~';
  private requestPause: Timer | undefined;
  /** The latest prop of each sort that has started. */
  private readonly latest: { freeze?: PropState; locate?: PropState } = {};

  override onLoad() {
    const account = gx.account;
    for (const [propName, faceColor, place] of BUTTONS) {
      const { propId, name } = account.propsConfig.getPropByName(propName);
      const look = { name: propName, icon: propName, faceColor };
      const node = this.node.addChild(CoolDownButton.create(look), place);
      const button = Object.assign(node.getScript<PropCoolDown>()!, { propId, propName, name });
      this.listen(node, BUTTON_CLICK, () => this.onButtonClick(button));
      this.listen(node, BUTTON_HOLD, () => this.onButtonHold(button));
      this.propButtons.push(button);
    }
    this.buttonOf('crazyFree').paidKind = this.buttonOf('crazy');
    this.buttonOf('cloneFree').paidKind = this.buttonOf('clone');
    // A touch on the row must not fire a shot.
    for (const type of [TOUCH_START, TOUCH_MOVE, TOUCH_END, TOUCH_CANCEL]) {
      this.listen(this.node, type, (touch) => touch.stop());
    }
    this.listen(account, EVENT_PROPS_CHANGE, () => this.onPropsChange());
    this.listen(account, EVENT_REFRESH_ACCOUNT, () => this.onPropsChange());
    this.listen(account, EVENT_CANNON_UPGRADE, ({ detail }) => this.onFreezeState(detail.grade));
    this.onPropsChange();
  }

  /** Resets all buttons for a new seat. */
  reset() {
    this.onBroken();
    for (const button of this.propButtons) button.reset();
  }

  // Finding buttons

  private buttonOf(name: Prop['propName']) {
    return this.propButtons.find(({ propName }) => propName === name)!;
  }

  private get locateButtons() {
    return this.propButtons.filter(({ propName }) => propName !== 'freeze');
  }

  /** Unless `exact`, a free prop that has run out is represented by the button of its paid kind. */
  getButtonById(propId: number, exact = false): PropCoolDown | undefined {
    const button = this.propButtons.find((each) => each.propId === propId);
    return exact || propById(propId).propNum > 0 ? button : (button?.paidKind ?? button);
  }

  getCoolingLocateButton() {
    return this.locateButtons.find((button) => button.isCooling());
  }

  // Counts and locks

  onPropsChange() {
    for (const button of this.propButtons) {
      const prop = propById(button.propId);
      button.setLocked(prop.propName !== 'locate' && !prop.propEnabled);
      this.updatePropCount(prop, button);
    }
    // Stop the auto-use of hidden buttons, since the player can't tap them to stop it.
    for (const button of this.propButtons) if (!button.node.active) this.setAutoUse(false, button);
  }

  updatePropCount({ propNum, buyDiamond = 0 }: Prop, button: PropCoolDown) {
    if (propNum > 0) {
      button.count = propNum;
      button.setIsFree();
    } else {
      button.setJewelCost(buyDiamond);
    }
  }

  onFreezeState(cannonLevel: number) {
    if (cannonLevel >= FREEZE_LEVEL) this.buttonOf('freeze').setLocked(false);
  }

  // What may be used now

  /** Allows or forbids the freeze or the lock-type props; both without a kind. */
  setPropButtonState(isAllowed: boolean, kind?: 'freeze' | 'locate') {
    if (kind !== 'locate') this.propButtonsState.freeze = isAllowed;
    if (kind !== 'freeze') this.propButtonsState.locate = isAllowed;
  }

  setPropButtonsTips(text = '特殊状态，暂时无法使用[propName]道具，请稍后再试...') {
    this.propButtonsStateTips = text;
  }

  /** True while a request for a lock-type prop blocks the next. */
  get unavailable() {
    return this.requestPause !== undefined;
  }

  /** The toast for a prop that is forbidden now. */
  private whyForbidden({ propName, name }: PropCoolDown): string | undefined {
    const isAllowed = this.propButtonsState[propName === 'freeze' ? 'freeze' : 'locate'];
    return isAllowed ? undefined : this.propButtonsStateTips.replace('propName', name);
  }

  /** The toast for a prop that is forbidden, or has to wait for a running one. */
  private whyRefused(button: PropCoolDown): string | undefined {
    const forbidden = this.whyForbidden(button);
    if (forbidden) return forbidden;
    if (button.propName === 'freeze') {
      return button.isCooling() ? `[${button.name}]道具正在冷却，稍后再试...` : undefined;
    }
    const cooling = this.getCoolingLocateButton();
    return cooling && `您正在使用[${this.latest.locate?.prop.name ?? cooling.name}]道具，稍后再试...`;
  }

  // Taps and holds

  onButtonClick(button: PropCoolDown) {
    const { propId, propName } = button;
    newBuryingPoint('A_VELQUIN0115000028', { prop_id: propId });
    if (button.isLocked) Popup('VipTips').show((tips) => tips.init(propById(propId).openLevel, propName));
    else if (button.autoUse) this.setAutoUse(false, button);
    else this.checkUseProp(button);
  }

  checkUseProp(button: PropCoolDown) {
    if (this.unavailable && button.propName !== 'freeze') return;
    const refusal = this.whyRefused(button);
    if (refusal) Toast(refusal).show();
    else this.onUseProp(button.propId);
  }

  onButtonHold(button: PropCoolDown) {
    if (this.unavailable || button.autoUse) return;
    const { propId, propName, name } = button;
    const refusal = propName === 'freeze' ? '冰冻道具不支持自动使用' : this.whyRefused(button);
    if (refusal || propById(propId).propNum <= 0) {
      Toast(refusal ?? `[${name}]道具数量不足，无法自动使用`).show();
      return;
    }
    this.setAutoUse(true, button);
    this.onUseProp(propId);
  }

  // Auto-use

  setAutoUse(isOn: boolean, button: PropCoolDown) {
    if (button.autoUse === isOn) return;
    button.setAutoUse(isOn);
    Toast(`${isOn ? '正在' : '停止'}自动使用[${button.name}]道具`).show();
    if (isOn) gx.ControlManager?.node.emits(AUTO_USE, button);
  }

  checkAutoUse(button: PropCoolDown) {
    const forbidden = this.whyForbidden(button);
    if (forbidden) this.freeLocateButtons(forbidden);
    else this.onUseProp(button.propId);
  }

  /** The seat has run out of coins. */
  onBroken() {
    for (const button of this.propButtons) this.setAutoUse(false, button);
  }

  /** Ends auto-use, shows the reason if there is one, and re-enables the lock-type buttons. */
  private freeLocateButtons(reason?: string) {
    Toast(reason).show();
    for (const button of this.locateButtons) {
      this.setAutoUse(false, button);
      button.reset();
    }
  }

  // Using a prop

  /** Requests a prop, for diamonds if the player has none. The tutorial overrides it. */
  onUseProp(propId: number) {
    const { propNum, name, buyDiamond = 0 } = propById(propId);
    const use = this.whileValid(() => {
      this.sendUserPropMsg(propId);
      this.buryingPointUseProp(propId);
    });
    if (propNum > 0) use();
    else if (this.getButtonById(propId)?.autoUse) this.freeLocateButtons(`数量不足，停止自动使用[${name}]`);
    else if (gx.account.jewels < buyDiamond) gx.PopupManager.showShopPop();
    else confirmJewelCost(name, buyDiamond, use);
  }

  sendUserPropMsg(propId: number) {
    gx.WSLinkManager?.send(CannonPropMsg, { propId });
    if (propById(propId).propName === 'freeze') return;
    this.requestPause?.cancel();
    this.requestPause = this.after(REQUEST_PAUSE, () => {
      this.requestPause = undefined;
      // Without a response, auto-use would keep the other buttons dark for ever.
      if (!this.latest.locate?.isValid) this.freeLocateButtons();
    });
  }

  buryingPointUseProp(propId: number) {
    const id = USE_EVENTS[gx.SceneManager.roomData.type ?? ''] ?? 'A_VELQUIN0115000957';
    newBuryingPoint(id, { prop_id: propId });
  }

  // Callbacks from the seat

  /** Called when one of the player's props, or anybody's freeze, has started. */
  onPropStart(state: PropState) {
    const button = this.getButtonById(state.prop.propId);
    if (!button) return;
    const sort = button.propName === 'freeze' ? 'freeze' : 'locate';
    // Two freezes can overlap, and the button shows the later one.
    const previous = this.latest[sort];
    if (previous) previous.button = undefined;
    this.latest[sort] = state;
    state.bindButton(button);
    if (sort === 'locate') for (const other of this.locateButtons) other.setDisable();
  }

  onPropFinish({ prop }: PropState) {
    if (prop.propType === 'freeze') return;
    const button = this.getButtonById(prop.propId);
    const goOn = () => {
      if (button?.autoUse && !gx.ControlManager?.battery?.cannonDrill) this.checkAutoUse(button);
      else this.freeLocateButtons();
    };
    // No prop is used up while the player looks away. The menus run no frames then.
    if (button?.autoUse && loop.isCatchingUp) gx.ControlManager?.nextFrame(this.whileValid(goOn));
    else goOn();
  }
}

/** Placed at the lower edge, between the two seats. */
export default screen(PropButtons, () => (
  <Layout type="row" gapX={14} width={400} height={104} bottom={4} centerX={0} zOrder={1} />
));
