/** The steps of a player's first minutes in a room. `GUIDE_STEP` names the one that runs at the next start. */
import { Button, bus, easings, moveTo, type Node, scaleTo, stage, together } from '#engine';
import { gx, isHostType, Linker, newBuryingPoint, Popup, Prefaber, type ScriptOf, Sound } from '#framework';
import {
  ADD_TAP,
  EVENT_CANNON_UPGRADE,
  EVENT_JEWELS_CHANGE,
  isOn,
  NEWBIE_CLICK,
  REMOVE_TAP,
} from '#platform';
import { GUIDE_TYPE } from '#src/room/overlays/GuideBox.tsx';
import { TOUCH_SCREEN } from '#src/room/scene/control-manager.ts';
import { GuideShadow } from '#ui';
import { GuideSpeakPop } from './GuideSpeakPop.tsx';
import { GuideEvent } from './guide-event.ts';
import { ShotHint } from './shot-hints.ts';

export class GuideStep extends GuideEvent {
  stepName = '';

  /** Goes on to the next step. Only the first call counts. */
  protected finish() {
    if (this.isValid) this.guide.onGuideFinish(this, this.stepName);
  }
}

/** Clear of the seat's menu, which is open on entry. */
const FIRE_BOX_RISE = 274;

/** Tells the player how to fire, until they touch the field. */
class FireStep extends GuideStep {
  override start() {
    const { ControlManager: control } = gx;
    if (!isOn('fireGuide') || !control?.battery) {
      this.finish();
      return;
    }
    Sound.playSound('sNewPlayerFire');
    newBuryingPoint('A_VELQUIN0001000194');
    const { x, y } = control.battery.getCannonPosition();
    const awaitTouch = () => this.listen(control.node, TOUCH_SCREEN, () => this.finish());
    Prefaber('GuideBox')
      .attachTo(control.node)
      .load((box) => {
        this.bindView(box.init(GUIDE_TYPE.FIRE, x, y + FIRE_BOX_RISE).node);
        awaitTouch();
      }, awaitTouch);
  }

  /** Removes this step's hint once the shot hint shows, since both say the same. */
  override update() {
    if (this.node.getComponent(ShotHint)!.isShowing) this.cleanView();
  }
}

const EXCHANGE_STEP_SECONDS = 5;
const SHOP_CLOSING_SECONDS = 0.35;
const CELL_SEARCH_PERIOD = 0.5;

/** Opens the exchange shop and points at the first phone-credit offer. */
class ExchangeStep extends GuideStep {
  override start() {
    // On this host the step stays pending until the player logs in on another host.
    if (isHostType('WEIXIN')) return;
    this.after(1, () => this.prepare());
    this.after(EXCHANGE_STEP_SECONDS, () => this.finish());
  }

  private prepare() {
    const button = this.menu.freeAwardsButton;
    if (!isOn('oneHFGuide') || !isOn('exchange_huafei')) this.finish();
    else if (button) this.openShop(button.node);
  }

  private openShop(button: Node) {
    const { x, y } = stage.root.pointFrom(button);
    const ease = easings.sine.in;
    const shrink = together(
      moveTo(SHOP_CLOSING_SECONDS, x, y, ease),
      scaleTo(SHOP_CLOSING_SECONDS, 0.1, ease),
    );
    Popup('ExchangeShopPop')
      .closingAction(shrink, SHOP_CLOSING_SECONDS)
      .show(
        (shop) => {
          shop.setFirstSate(0);
          pointAtFirstCell(shop);
        },
        () => this.finish(),
      );
  }
}

/** The polling timer belongs to the shop, which may stay open for longer than the step lasts. */
function pointAtFirstCell(shop: ScriptOf<'ExchangeShopPop'>) {
  const search = shop.every(CELL_SEARCH_PERIOD, () => {
    const [cell] = shop.cells;
    if (!cell) return;
    search.cancel();
    shop.turnToCell(cell.node);
    GuideShadow(cell.node)
      .setForce(true)
      .setShowHandTap(true, { x: 0, y: -88 })
      .setCbk((original) => original.find('BuyBtn', Button)?.press())
      .show();
  });
}

/** Points at the task bar when a task is complete, and adds phone credit to its reward. */
class NewbieTaskStep extends GuideStep {
  override start() {
    if (!isOn('newbieTask')) {
      this.finish();
      return;
    }
    this.listen(bus, ADD_TAP, () => this.pointAtBar());
    for (const claimed of [REMOVE_TAP, NEWBIE_CLICK]) this.listen(bus, claimed, () => this.onClaimed());
    this.menu.operationManager.initTaskNewbiePanel(true);
  }

  private pointAtBar() {
    const bar: Node | undefined = this.menu.operationManager.taskNewbie?.node;
    if (!bar) return;
    const { x, y } = this.node.pointFrom(bar);
    this.cleanView();
    this.bindView(this.guide.showTap(x + 100, y - bar.height / 2 - 20));
  }

  private onClaimed() {
    if (isOn('oneHFGuide')) {
      Sound.playSound('sOneHFGuide');
      Linker('UserGuidePiece').request(() => gx.account.phoneConfig.refreshData());
    } else if (isOn('showHuaFei')) {
      Popup('HFExchangePop').show();
    }
    this.finish();
  }
}

const UNLOCK_HINT_SECONDS = 8;

/** Points at the unlock panel once the player can afford the next cannon level. */
class UnlockStep extends GuideStep {
  override start() {
    const account = gx.account;
    const { cannonConfig } = account;
    // The table of levels may still be loading.
    if (account.isCannonLevelFull || (cannonConfig.data.length && !cannonConfig.getNextLockConfig())) {
      this.finish();
      return;
    }
    this.listen(account, EVENT_CANNON_UPGRADE, () => this.finish());
    this.listen(account, EVENT_JEWELS_CHANGE, () => this.onJewelsChange());
  }

  private onJewelsChange() {
    const account = gx.account;
    const next = account.cannonConfig.getNextLockConfig();
    const panel = this.menu.unlockPanel;
    if (!next || account.jewels < next.diamond || !panel?.isValid) return;
    account.off(EVENT_JEWELS_CHANGE, undefined, this);
    const { guide } = this;
    const { x, y } = this.node.pointFrom(panel.node);
    this.bindView(guide.showTap(x + 200, y));
    this.bindView(guide.showArrow(x + 350, y, 180));
    const bubble = this.bindView(guide.showSpeakPop(x + 480, y));
    bubble
      .getComponent(GuideSpeakPop)!
      .addText('您获得了足够的钻石！')
      .addText('使用钻石可以升级炮台战力哦！', '#ffd200')
      .speak();
    // The bubble has its size now; it must not cover the arrow.
    bubble.x = Math.max(bubble.x, x + 400 + bubble.width / 2);
    this.after(UNLOCK_HINT_SECONDS, () => this.finish());
  }
}

export const STEPS: Partial<Record<string, typeof GuideStep>> = {
  TAP_HIT_FISH: FireStep,
  EXCHANGE_GIFT: ExchangeStep,
  NEWBIE_TASK: NewbieTaskStep,
  UNLOCK_CANNON: UnlockStep,
};
