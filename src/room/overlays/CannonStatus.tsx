import { Component, type Node, type Screen, screen } from '#engine';
import { gx, Sound, Toast } from '#framework';
import { EVENT_CANNON_UPGRADE } from '#platform';
import CannonMenu, { type CannonMenu as CannonMenuScript } from '../menus/CannonMenu.tsx';
import {
  LotteryDropMsg,
  RichManCoinDropMsg,
  ScratchCardDropMsg,
  TreasureDropMsg,
} from '../messages/drops.ts';
import PropButtonsScreen, { type PropButtons } from '../props/PropButtons.tsx';
import type { CannonControl } from '../seats/control.ts';
import AnimPlayerPlaceNew from './AnimPlayerPlaceNew.tsx';
import { CannonStatusFlash, CannonStatusLocked, CannonStatusUnlocked } from './lock-marks.tsx';
import MaxLevelTipScreen, { type MaxLevelTip } from './MaxLevelTip.tsx';
import { type FightScoreAdd, FightScoreBadge } from './score-badge.tsx';
import { type Ticket, TicketDrops } from './ticket-drops.tsx';

/** Seconds after sitting down at which the marker points out the player's seat. */
const PLACE_DELAY = 0.8;
const PLACE_ORDER = 100;
const LOTTERY_HINT_SEEN = 'MILLION_LOTTERY_DRAW';

/** Everything around the player's own seat. The duel extends it and overrides `bindBattery`. */
export class CannonStatus extends Component {
  battery: CannonControl | undefined;
  drops!: TicketDrops;
  propButtons: PropButtons | undefined;
  // These are children of the seat, and are destroyed with it.
  private maxLevelTip: MaxLevelTip | undefined;
  private fightScoreAdd: FightScoreAdd | undefined;
  private animLocked: Node | undefined;

  override onLoad() {
    const link = gx.WSLinkManager;
    link?.on(LotteryDropMsg, () => this.onLotteryDropMsg(), this);
    link?.on(ScratchCardDropMsg, () => this.playDropAnim('scratchCard'), this);
    link?.on(TreasureDropMsg, () => this.playDropAnim('treasureTicket'), this);
    link?.on(RichManCoinDropMsg, () => this.playDropAnim('richManCoin'), this);
    this.listen(gx.account, EVENT_CANNON_UPGRADE, () => this.onCannonUpgrade());
  }

  /** Runs whenever the local player's seat is created, before its player data is set. */
  bindBattery(battery: CannonControl) {
    this.attachOverlays(battery);
    // The row is in the seats' layer, below the room's menus, and survives when the seats are rebuilt.
    this.propButtons ??= battery.node.parent!.addChildByClone(PropButtonsScreen);
    this.propButtons.reset();
    battery.propButtons = this.propButtons;
  }

  /** Adds the overlays that the seat has in every scene: this layer, its menu, the tip and the marker. */
  protected attachOverlays(battery: CannonControl, { hasButtons = true } = {}) {
    this.battery = battery;
    battery.status = this;
    battery.menu = battery.node
      .addChild(CannonMenu.create({ hasButtons }))
      .getScript<CannonMenuScript>()!
      .init(battery);
    this.maxLevelTip = battery.node.addChildByClone(MaxLevelTipScreen);
    this.maxLevelTip.node.y = heightOverSeat(battery);
    this.fightScoreAdd = this.animLocked = undefined;
    battery.after(PLACE_DELAY, () => this.playPlace());
  }

  playPlace() {
    if (!this.battery) return;
    const { x, y } = this.battery.getCannonPosition();
    gx.ControlManager?.node.addChild(AnimPlayerPlaceNew.create({ x, y: y - 20 }), PLACE_ORDER);
  }

  onLotteryDropMsg() {
    this.playDropAnim('lottery');
    if (gx.GameManager.getItem(LOTTERY_HINT_SEEN)) return;
    Toast('获得奖池抽福卡,请至活动页面查看！').setDelayTime(5).show();
    gx.GameManager.setItem(LOTTERY_HINT_SEEN, true);
  }

  playDropAnim(ticket: Ticket) {
    if (this.battery) this.drops.play(ticket, this.battery.getAwardAnimPosition());
  }

  playLocked(isLocked: boolean) {
    const { battery } = this;
    this.animLocked?.destroy();
    this.animLocked = undefined;
    if (!isLocked || !battery || gx.account.roomConfig.isPearl()) return;
    // The notice replaces the menu's buttons.
    battery.menu?.hideMenu();
    this.animLocked = this.showOnSeat(CannonStatusLocked, heightOverSeat(battery));
  }

  playUnlocked() {
    const { battery } = this;
    if (!battery) return;
    this.showOnSeat(CannonStatusFlash, battery.assets.base.node.y);
    this.showOnSeat(CannonStatusUnlocked, heightOverSeat(battery));
  }

  /** Celebrates a new cannon level. `CannonUnlock` switches the seat to it. */
  onCannonUpgrade() {
    Sound.playSound('sCannonUnlock');
    this.playUnlocked();
    this.playMaxLevelTip();
  }

  playMaxLevelTip() {
    return this.maxLevelTip?.checkShowTips() ?? false;
  }

  /** In the grand match: shows the score bonus of the seat's level. */
  playFightScoreAdd() {
    const { battery } = this;
    if (!battery) return;
    this.fightScoreAdd ??= battery.node.addChildByClone(FightScoreBadge);
    this.fightScoreAdd.show(battery.level, gx.SceneManager.roomData.batteryRate);
  }

  private showOnSeat(overlay: Screen, y: number) {
    return this.battery?.node.addChild(overlay.create({ y }));
  }
}

/** The height of the seat's award position, in the seat's own space. */
const heightOverSeat = ({ assets }: CannonControl) => assets.awardAnimPosition.y - assets.showPosition.y;

export default screen(CannonStatus, (_, part) => (
  <node>
    <TicketDrops ref={part.drops} />
  </node>
));
