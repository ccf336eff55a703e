import {
  build,
  Component,
  Digits,
  easings,
  fadeTo,
  forever,
  Label,
  Mask,
  moveTo,
  type Node,
  type ProgressBar,
  Sprite,
  screen,
  type Timer,
} from '#engine';
import { gx, newBuryingPoint, Popup, Prefaber, type ScriptOf } from '#framework';
import { type CannonUpgrade, EVENT_CANNON_UPGRADE, EVENT_JEWELS_CHANGE } from '#platform';
import { RECONNECTED } from '#src/room/scene/GameScene.tsx';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import { colors, keepLoading, Meter, Panel, type PropName, Sparkles, text } from '#ui';
import { MenuButton } from '../buttons/menu-button.tsx';
import { loadOnto } from '../helpers.ts';
import { BUTTON_SIZE } from '../places.ts';

/** The x of the sliding part and of the bubble, when it is out and when it is folded. */
const OUT = { panel: 113, bubble: 190 };
const FOLDED = { panel: -123, bubble: 0 };
const BUBBLE_Y = 3;
const SLIDE_SECONDS = 0.5;
/** Seconds after which the panel folds by itself. */
const SHOW_SECONDS = 3.5;
/** Up to this level a hand points at a possible unlock. */
const LAST_HINTED_LEVEL = 50;
const BURST_OFFSET = 260;
/** The hand's place: at the panel's end, where it leaves the texts readable. */
const HINT = { x: 236, y: -30 };
/** With one of these the warhead row opens on entry, so this panel starts folded. */
const WARHEADS: PropName[] = ['warhead1', 'warhead2', 'warhead3', 'warhead4'];

/** Shows how many diamonds the next cannon level needs, and unlocks it. It stays out while that is possible. */
export class UnlockPanel extends Component {
  /** The sliding part. */
  statePanel!: Node;
  unlockMask!: Mask;
  unlockAnim!: Node;
  progressLine!: Node;
  unlockLine!: Node;
  nextLevel!: Label;
  unlockLevel!: Label;
  progressBar!: ProgressBar;
  jewelsRate!: Label;
  coinsGive!: Digits;
  bubbleHolder!: Node;
  /** The box that the next level grants, if any. */
  bubble?: ScriptOf<'BubbleBoxPrefeb'>;
  tapHint?: Node;

  isCanUnlock = false;
  /** Whether it may slide out by itself. */
  private isShow = true;
  /** Whether the sliding part is out, or on its way out. */
  private isOut = true;
  /** Seconds since it last had something new to show. */
  private showTimer = 0;
  private hintTimer?: Timer;

  private get isMoving() {
    return this.statePanel.actionCount > 0;
  }

  override onLoad() {
    const account = gx.AccountManager!;
    if (WARHEADS.some((name) => account.propsConfig.getPropByName(name).propNum > 0)) {
      this.isShow = false;
      this.slide(false);
    }
    this.listen(account, EVENT_JEWELS_CHANGE, () => this.onJewelsChange());
    this.listen(account, EVENT_CANNON_UPGRADE, ({ detail }) => this.onCannonUpgrade(detail));
    // A level may have been unlocked whose response was lost with the connection.
    if (gx.WSLinkManager) this.listen(gx.WSLinkManager.node, RECONNECTED, () => this.loadLevels());
    this.loadLevels();
  }

  private loadLevels() {
    keepLoading(
      this,
      (done, failed) => gx.AccountManager!.cannonConfig.refreshData(done, failed),
      () => {
        this.refreshBubble();
        this.onJewelsChange();
      },
    );
  }

  refreshBubble() {
    const { cannonConfig, cannonLevel } = gx.AccountManager!;
    if (this.bubble || !cannonConfig.getLevelConfig(cannonLevel)?.boxRule) return;
    loadOnto('BubbleBoxPrefeb', this.bubbleHolder, (bubble) => {
      this.bubble?.node.destroy();
      this.bubble = bubble;
      bubble.node.setPosition((this.isOut ? OUT : FOLDED).bubble, BUBBLE_Y);
    });
  }

  /** Compares the player's diamonds with the next level's price. */
  onJewelsChange() {
    const { cannonConfig, jewels } = gx.AccountManager!;
    if (!cannonConfig.data.length) return;
    const next = cannonConfig.getNextLockConfig();
    if (!next) {
      this.node.destroy();
      return;
    }
    const canUnlock = jewels >= next.diamond;
    this.isCanUnlock = this.unlockAnim.active = this.unlockLine.active = canUnlock;
    this.progressLine.active = !canUnlock;
    this.nextLevel.string = `解锁${next.grade}倍炮`;
    this.unlockLevel.string = `点击解锁${next.grade}倍`;
    this.jewelsRate.string = `${jewels}/${next.diamond}`;
    this.coinsGive.string = String(next.coin);
    this.progressBar.progress = jewels / next.diamond;
    if (!canUnlock) this.showTimer = 0;
    else if (this.isShow) this.showPanel();
    this.isShow = true;
    if (canUnlock && next.grade <= LAST_HINTED_LEVEL) this.showTapHint();
    else this.hideTapHint();
  }

  showTapHint() {
    this.hintTimer?.cancel();
    this.hintTimer = this.after(this.isMoving ? SLIDE_SECONDS : 0, () => {
      this.showPanel();
      this.hintTimer = this.every(1, () => {
        this.tapHint ??= this.node.addChild(
          build(<HandTap name="tapHint" color={colors.gold} x={HINT.x} y={HINT.y} />),
        );
        this.tapHint.active = !gx.ControlManager?.menuLayer?.guide?.isTeachingToFire;
      });
    });
  }

  private hideTapHint() {
    this.hintTimer?.cancel();
    if (this.tapHint) this.tapHint.active = false;
  }

  onTabClick() {
    if (this.isCanUnlock) this.onPanelClick();
    else if (this.isOut) this.hidePanel();
    else this.showPanel();
  }

  onPanelClick() {
    if (!this.isCanUnlock) {
      newBuryingPoint('A_VELQUIN0115000945', { Unlock_state: false });
      Popup('CannonGrowUpPop').show();
      return;
    }
    const unlock = gx.ControlManager?.battery?.unlock;
    if (!unlock || unlock.isRequesting) return;
    unlock.buy();
    this.showTimer = 0;
    this.hintTimer?.cancel();
    newBuryingPoint('A_VELQUIN0115000945', { Unlock_state: true });
  }

  private onCannonUpgrade({ coin }: CannonUpgrade) {
    this.playCoins(coin);
    this.onJewelsChange();
    if (!this.isValid) return;
    this.refreshBubble();
    this.showPanel();
    this.hintTimer?.cancel();
  }

  private playCoins(amount: number) {
    const { AwardManager: awards, ControlManager: control } = gx;
    const seat = control?.battery;
    if (!awards || !seat) return;
    seat.flyGainCoins(amount);
    const cannon = seat.getCannonPosition();
    Prefaber('CannonUpCoinAnim')
      .attachTo(awards.node, awards.node.pointFrom(this.node, { x: BURST_OFFSET, y: 0 }))
      .load((burst) => burst.play(cannon));
  }

  showPanel() {
    this.showTimer = 0;
    if (!this.isOut) this.slide(true);
  }

  hidePanel() {
    if (this.isOut && !this.isCanUnlock && !this.isMoving) this.slide(false);
  }

  private slide(isOut: boolean) {
    const { statePanel, bubble } = this;
    const to = isOut ? OUT : FOLDED;
    this.isOut = isOut;
    statePanel.stopActions();
    statePanel.run(moveTo(SLIDE_SECONDS, to.panel, 0, easings.sine.out));
    bubble?.node.stopActions();
    bubble?.node.run(moveTo(0.4, to.bubble, BUBBLE_Y));
  }

  override update(seconds: number) {
    // Once it is out there is nothing to clip, and the glow may reach beyond it.
    this.unlockMask.enabled = !this.isOut || this.isMoving;
    this.showTimer += seconds;
    if (this.showTimer > SHOW_SECONDS) this.hidePanel();
  }
}

const glow = forever(fadeTo(0.6, 90, easings.sine.inOut), fadeTo(0.6, 255, easings.sine.inOut));

export default screen(UnlockPanel, (it, part) => (
  <node width={BUTTON_SIZE} height={BUTTON_SIZE}>
    <Mask ref={part.unlockMask} width={260} height={120} anchorX={0} x={14}>
      <node
        ref={part.statePanel}
        name="statePanel"
        width={236}
        height={84}
        x={OUT.panel}
        click={() => it.onPanelClick()}
      >
        <node ref={part.unlockAnim} active={false}>
          <Sprite
            picture="halo"
            width={380}
            height={190}
            color={0xffd84a}
            nodeRef={(node) => node.run(glow)}
          />
        </node>
        <Panel picture="menu-tray" width={256} height={84} x={-10} />
        <node ref={part.progressLine} x={12}>
          <Label {...text.count} ref={part.nextLevel} y={17} fit={176} />
          <Meter ref={part.progressBar} width={160} height={30} x={10} y={-15} />
          <Sprite picture="jewel" width={34} height={34} x={-74} y={-15} />
          <Label {...text.count} ref={part.jewelsRate} size={19} x={14} y={-15} fit={130} />
        </node>
        <node ref={part.unlockLine} x={12} active={false}>
          <Label {...text.gold} ref={part.unlockLevel} size={22} y={17} fit={180} />
          <Label {...text.count} size={20} string="赠送" x={-62} y={-15} />
          <Sprite picture="coin" width={28} height={28} x={-24} y={-15} />
          <Digits ref={part.coinsGive} font="gold" size={24} anchorX={0} x={-6} y={-15} fit={96} />
          <Sparkles width={190} height={64} count={3} />
        </node>
      </node>
    </Mask>
    <MenuButton
      name="unlockBtn"
      icon="cannon-base-2"
      caption="解锁炮倍"
      tone="gold"
      click={() => it.onTabClick()}
    />
    <node ref={part.bubbleHolder} x={110} />
  </node>
));
