import {
  build,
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
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import {
  BUTTON_SIZE,
  colors,
  FoldPanel,
  keepLoading,
  Meter,
  Panel,
  type PropName,
  Sparkles,
  text,
} from '#ui';
import { RECONNECTED } from '../scene/GameScene.tsx';
import { loadOnto } from './helpers.ts';
import { MenuButton } from './menu-button.tsx';

/** The place of the bubble while the panel is out, and while it is folded. */
const BUBBLE = { outX: 190, foldedX: 0, y: 3, seconds: 0.4 };
const SLIDE_SECONDS = 0.5;
/** Up to this level a hand points at a possible unlock. */
const LAST_HINTED_LEVEL = 50;
const BURST_OFFSET = 260;
/** The hand's place: at the panel's end, where it leaves the texts readable. */
const HINT = { x: 236, y: -30 };
/** With one of these the warhead row opens on entry, so this panel starts folded. */
const WARHEADS: PropName[] = ['warhead1', 'warhead2', 'warhead3', 'warhead4'];

/**
 * Shows how many diamonds the next cannon level needs, and unlocks it. It slides out for a few seconds when it has
 * something new to show, and stays out while a level can be unlocked.
 */
export class UnlockPanel extends FoldPanel {
  override direction = 'right' as const;
  override intervalShow = SLIDE_SECONDS;
  override intervalClose = SLIDE_SECONDS;
  override delayTime = 3.5;
  override isOpenStatus = true;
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
  private hintTimer?: Timer;

  override onLoad() {
    super.onLoad();
    const account = gx.account;
    const startsFolded = WARHEADS.some((name) => account.propsConfig.getPropByName(name).propNum > 0);
    if (startsFolded) this.hidePanel();
    this.listen(account, EVENT_JEWELS_CHANGE, () => this.onJewelsChange());
    this.listen(account, EVENT_CANNON_UPGRADE, ({ detail }) => this.onCannonUpgrade(detail));
    // A level may have been unlocked whose response was lost with the connection.
    if (gx.WSLinkManager) this.listen(gx.WSLinkManager.node, RECONNECTED, () => this.loadLevels());
    this.loadLevels(!startsFolded);
  }

  private loadLevels(slidesOut = true) {
    keepLoading(
      this,
      (...ends) => gx.account.cannonConfig.refreshData(...ends),
      () => {
        this.refreshBubble();
        this.onJewelsChange(slidesOut);
      },
    );
  }

  refreshBubble() {
    const { cannonConfig, cannonLevel } = gx.account;
    if (this.bubble || !cannonConfig.getLevelConfig(cannonLevel)?.boxRule) return;
    loadOnto('BubbleBoxPrefeb', this.bubbleHolder, (bubble) => {
      this.bubble?.node.destroy();
      this.bubble = bubble;
      bubble.node.setPosition(this.bubbleX, BUBBLE.y);
    });
  }

  /** Compares the player's diamonds with the next level's price, and slides out if they suffice. */
  onJewelsChange(slidesOut = true) {
    const { cannonConfig, jewels } = gx.account;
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
    else if (slidesOut) this.showPanel();
    if (canUnlock && next.grade <= LAST_HINTED_LEVEL) this.showTapHint();
    else this.hideTapHint();
  }

  /** Slides out, and lets a hand point at the panel a second after it has come to rest. */
  showTapHint() {
    this.showPanel();
    this.hintTimer?.cancel();
    const point = () => {
      this.tapHint ??= this.node.addChild(
        build(<HandTap name="tapHint" color={colors.gold} x={HINT.x} y={HINT.y} />),
      );
      this.tapHint.active = !gx.ControlManager?.menuLayer?.guide?.isTeachingToFire;
    };
    this.hintTimer = this.every(1, point, Number.POSITIVE_INFINITY, this.isMoving ? 1 + SLIDE_SECONDS : 1);
  }

  private hideTapHint() {
    this.hintTimer?.cancel();
    if (this.tapHint) this.tapHint.active = false;
  }

  onTabClick() {
    if (this.isCanUnlock) this.onPanelClick();
    else if (this.isOpenStatus) this.hidePanel();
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

  override showPanel() {
    this.showTimer = 0;
    super.showPanel();
    this.slideBubble();
  }

  override hidePanel() {
    if (this.isCanUnlock || this.isMoving) return;
    super.hidePanel();
    this.slideBubble();
  }

  private get bubbleX() {
    return this.isOpenStatus ? BUBBLE.outX : BUBBLE.foldedX;
  }

  private slideBubble() {
    this.bubble?.node.stopActions();
    this.bubble?.node.run(moveTo(BUBBLE.seconds, this.bubbleX, BUBBLE.y));
  }

  override update(seconds: number) {
    super.update(seconds);
    // Once it is out there is nothing to clip, and the glow may reach beyond it.
    this.unlockMask.enabled = !this.isOpenStatus || this.isMoving;
  }
}

const glow = forever(fadeTo(0.6, 90, easings.sine.inOut), fadeTo(0.6, 255, easings.sine.inOut));

export default screen(UnlockPanel, (it, part) => (
  <node width={BUTTON_SIZE} height={BUTTON_SIZE}>
    <Mask ref={part.unlockMask} width={260} height={120} anchorX={0} x={14}>
      <node
        ref={part.menuPanel}
        name="statePanel"
        width={236}
        height={84}
        x={113}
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
