/*
 * Puts a skill button with a cooldown in the room menu. A click is checked against the cooldown,
 * the VIP level and the jewels, then sends CannonPropMsg, after a confirmation unless the player
 * has turned that off. Sending doesn't start the cooldown: the incoming message of the same type
 * does, and init must have subscribed to it. When a cooldown ends, the dark clock hides and a tip
 * begins to appear at intervals.
 */
import { Component, delay, forever, Label, type Node, Sprite, scaleTo, screen } from '#engine';
import { gx, Popup, Toast } from '#framework';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import { Panel, SecondsCounter, text } from '#ui';

const HIDE_COST_PEARL_TIPS = 'HIDE_COST_PEARL_TIPS';
const TIP = { every: 20, stays: 5, grows: 0.3 };
const DIALOG_Y = -150;

const coral = () => gx.account.propsConfig.getPropByName('coral');

/** The coral horn: a VIP's skill that summons the turtle. Its cooldown is shared by the table. */
export class PearlCoralButton extends Component {
  tip!: Node;
  clock!: Label;
  private secondsLeft = 0;
  /** Shows whole seconds, rounded down. */
  private readonly cooldown = new SecondsCounter(this, (left) => {
    // A count of 12 is stored and shown as 11, and the lower bound keeps a final 0 from becoming
    // -1. onNodeClick tests this same figure, so what the player reads and what blocks the click
    // agree.
    this.secondsLeft = Math.max(0, left - 1);
    this.clock.string = `${this.secondsLeft}s`;
  });

  init(secondsLeft = 0) {
    this.setCooldown(secondsLeft);
    gx.WSLinkManager?.on(
      CannonPropMsg,
      ({ propId, propTime }) => {
        // The message carries other props too, and those must not restart this cooldown.
        if (propId !== coral().propId) return;
        gx.EffectManager?.onGuiChengXiangComing();
        this.setCooldown(propTime);
      },
      this,
    );
  }

  onNodeClick() {
    const { vipLevel, jewels } = gx.account;
    // A coral without a price counts as costing 0, so a player with no jewels passes the check
    // below.
    const { name, buyDiamond = 0 } = coral();
    if (this.secondsLeft > 0) return Toast(`珊瑚角冷却中，${this.secondsLeft}s后可召唤北冥海龟`).show();
    if (!vipLevel) return Toast('只有VIP用户才能使用此技能哦').show();
    if (jewels < buyDiamond) gx.PopupManager.showShopPop('diamond');
    else if (gx.GameManager.getLocalStorage(HIDE_COST_PEARL_TIPS) === 'true') blow();
    else confirm(`使用[${name}]将消耗${buyDiamond}钻石`);
  }

  /** Replaces a running cooldown. The tip shows only between cooldowns. */
  private setCooldown(seconds: number) {
    this.clock.node.parent!.active = true;
    // Must precede the reset of the scale: a tip action still running would enlarge the tip again
    // during the cooldown.
    this.tip.stopActions();
    this.tip.scale = 0;
    this.cooldown.countDown(seconds, () => this.onReady());
  }

  private onReady() {
    const { tip } = this;
    this.clock.node.parent!.active = false;
    // 20 - 5 - 2 * 0.3 leaves 14.4 seconds hidden, so growing, staying, shrinking and resting add
    // up to exactly 20.
    const rest = TIP.every - TIP.stays - 2 * TIP.grows;
    const cycle = forever(scaleTo(TIP.grows, 1), delay(TIP.stays), scaleTo(TIP.grows, 0), delay(rest));
    // The first tip waits a full 20 seconds. If a new cooldown stops that wait, isFinished keeps
    // the loop from starting.
    tip.run(delay(TIP.every), (isFinished) => isFinished && tip.run(cycle));
  }
}

const blow = () => gx.WSLinkManager?.send(CannonPropMsg, { propId: coral().propId });

function confirm(title: string) {
  Popup('ToastDialogPop')
    .outsideClose(true)
    .shadowOpacity(0)
    .show((dialog) => {
      dialog.node.y = DIALOG_Y;
      dialog
        .setTitle(title)
        .onEnsure(blow)
        .setCancelBtnTxt('取消')
        .onToggle(({ isChecked }) => gx.GameManager.setLocalStorage(HIDE_COST_PEARL_TIPS, isChecked));
    });
}

export default screen(PearlCoralButton, (horn, part) => (
  <MenuButton icon="coral" caption="珊瑚角" tone="green" click={() => horn.onNodeClick()}>
    <node y={4} active={false}>
      <Sprite picture="halo" width={110} height={110} color={0} />
      <Label {...text.count} ref={part.clock} size={26} />
    </node>
    <node ref={part.tip} x={46} scale={0}>
      <Panel picture="bubble" width={290} height={56} x={145} />
      <Label {...text.body} string="吹响号角，召唤北冥海龟" size={22} x={145} />
    </node>
  </MenuButton>
));
