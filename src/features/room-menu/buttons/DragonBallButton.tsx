/*
 * Locks and unlocks a skill button around the boss's visit. A click checks the lock, the VIP level
 * and the jewels in that order, then asks for confirmation and sends the request. The click itself
 * doesn't lock: `onBossCome` does, `onBossGone` starts the timer, and `update` runs it down and
 * unlocks.
 */
import { Component, screen } from '#engine';
import { gx, newBuryingPoint, Toast } from '#framework';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import { confirmJewelCost } from '#src/room/props/confirm-cost.ts';
import { BUTTON_CLICK } from '#src/room/props/events.ts';
import CoolDownButton, { type PropCoolDown } from '#src/room/props/PropCoolDown.tsx';
import { BUTTON_SIZE } from '#ui';

const PRICE = 50;
/** Seconds for which it stays locked after the boss has gone. */
const COOLDOWN = 10;
/**
 * Below zero, because zero is already a running cooldown: `onBossGone` starts it there.
 */
const NOT_COOLING = -1;

/** A VIP skill that summons the warhead boss for diamonds. */
export class DragonBallButton extends Component {
  coolDown!: PropCoolDown;
  /** Seconds since the boss went. */
  coolTimer = NOT_COOLING;
  /** True while the boss lives, and during the cooldown. */
  isUnclick = false;

  override onLoad() {
    this.node.keepsTime = true;
    this.coolDown.setJewelCost(PRICE);
    this.listen(this.coolDown.node, BUTTON_CLICK, () => this.onClick());
  }

  onClick() {
    if (this.isUnclick) return;
    newBuryingPoint('A_VELQUIN0004000070');
    const { vipLevel, jewels } = gx.account;
    if (!vipLevel) Toast('只有VIP用户才能使用此技能哦').show();
    else if (jewels < PRICE) gx.PopupManager.showShopPop('diamond');
    else
      confirmJewelCost(
        this.prop.name,
        PRICE,
        this.whileValid(() => this.summon()),
      );
  }

  private get prop() {
    return gx.account.propsConfig.getPropByName('dragonBall');
  }

  /**
   * Reached through `whileValid`, so a confirmation that comes after this button is gone sends
   * nothing.
   */
  private summon() {
    gx.WSLinkManager?.send(CannonPropMsg, { propId: this.prop.propId });
  }

  /**
   * Clears the timer too, since a boss may come during the cooldown, and a timer left running
   * would unlock the button while the boss lives.
   */
  onBossCome() {
    this.isUnclick = true;
    this.coolTimer = NOT_COOLING;
    this.coolDown.startCool();
    this.coolDown.updatePercent(1);
  }

  onBossGone() {
    this.coolTimer = 0;
  }

  override update(seconds: number) {
    if (this.coolTimer < 0) return;
    this.coolTimer += seconds;
    // Falls from 1 to 0: after 4 of the 10 seconds it is 0.6. The last frame may overshoot, hence
    // the floor at 0.
    this.coolDown.updatePercent(Math.max(0, 1 - this.coolTimer / COOLDOWN));
    if (this.coolTimer <= COOLDOWN) return;
    this.coolTimer = NOT_COOLING;
    this.isUnclick = false;
    this.coolDown.endCool();
  }
}

export default screen(DragonBallButton, (_, part) => (
  <node width={BUTTON_SIZE} height={BUTTON_SIZE}>
    <CoolDownButton ref={part.coolDown} icon="dragonBall" faceColor={0xe8384f} scale={0.92} />
  </node>
));
