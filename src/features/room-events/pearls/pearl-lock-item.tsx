/*
 * Draws one cannon level and lets the player unlock it. initData fills the row and subscribes to
 * upgrades and errors; doUnLock checks the order of levels and the jewels before asking for the
 * upgrade. Success arrives as an account event and not as a return value, and the row with the
 * matching grade then updates the account and plays its animation. isUnlocking covers the time
 * between request and outcome.
 */
import { Component, fadeOut, Label, type Node, repeat, rotateTo, Sprite, screen, sequence } from '#engine';
import { gx, Sound, Toast } from '#framework';
import { EVENT_CANNON_UPGRADE } from '#platform';
import type { CannonLevelRow } from '#src/platform/account/cannon-config.ts';
import { ErrorCodeMsg } from '#src/room/messages/index.ts';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { colors, FrameWell, IconButton, PushButton, text } from '#ui';

const LOCKED_TINT = 0x6a7a90;

/** One of the pearl room's cannon levels, which diamonds unlock. */
export class PearlLockItem extends Component {
  cannon!: Node;
  lock!: Node;
  unlockButton!: Node;
  unlockedText!: Node;
  grade!: Label;
  price!: Label;
  private row?: CannonLevelRow;
  private isUnlocking = false;

  initData(row: CannonLevelRow) {
    const account = gx.account;
    this.row = row;
    this.grade.string = `${row.grade}倍`;
    this.price.string = String(row.diamond);
    // Levels build on one another: an account at 10,000 shows that row as unlocked, and 20,000 and
    // 30,000 as locked.
    this.showUnlocked(row.grade <= account.bmhyCannonLevel);
    this.listen(account, EVENT_CANNON_UPGRADE, ({ detail }) => {
      // Each row on the list hears the event, so the grade picks the one that was upgraded.
      if (detail.grade === row.grade) this.onUnlocked(row);
    });
    // The error names no row here, so it releases whichever row is waiting.
    gx.WSLinkManager?.on(ErrorCodeMsg, () => this.endUnlocking(), this);
  }

  /** The level changes only when the server has agreed. */
  doUnLock() {
    const { row } = this;
    const { cannonConfig, jewels } = gx.account;
    if (!row || this.isUnlocking) return;
    // Levels unlock strictly in order. If 20,000 is next, pressing 30,000 ends here, before any
    // jewels are compared.
    if (cannonConfig.getNextLockConfig()?.grade !== row.grade) return Toast('请先解锁上一级炮台').show();
    if (jewels < row.diamond) {
      gx.PopupManager.showShopPop('diamond');
      return;
    }
    // Set before the request, so a second press, on the lock or the button, can't send another.
    this.isUnlocking = true;
    cannonConfig.upgradeCannonLevel(() => this.endUnlocking());
  }

  private endUnlocking() {
    this.isUnlocking = false;
  }

  private onUnlocked({ grade }: CannonLevelRow) {
    // Written before the animation, so the account is right even if the popup closes midway.
    gx.account.bmhyCannonLevel = grade;
    Sound.playSound('sCannonUnlock');
    // Three swings of 0.14 seconds and the 0.2 second fade take 0.62 seconds in all.
    const shake = repeat(3, rotateTo(0.07, 14), rotateTo(0.07, -14));
    this.lock.run(sequence(shake, fadeOut(0.2)), (isFinished) => {
      // An interrupted animation must not go on to change the row or announce success.
      if (!isFinished) return;
      this.showUnlocked(true);
      Toast('炮台升级成功').show();
    });
  }

  private showUnlocked(isUnlocked: boolean) {
    this.lock.active = this.unlockButton.active = !isUnlocked;
    this.unlockedText.active = isUnlocked;
    this.cannon.color = isUnlocked ? colors.white : LOCKED_TINT;
  }
}

export const PearlLock = screen(PearlLockItem, (item, part) => (
  <FrameWell width={730} height={130}>
    <node ref={part.cannon} x={-280}>
      <Sprite picture="halo" width={200} height={140} color={0x9fe6ff} />
      <Sprite picture="beimingpao" width={112} height={112} />
    </node>
    <IconButton nodeRef={part.lock} icon="icon-lock" x={-280} click={() => item.doUnLock()} />
    <Label {...offerText.headline} ref={part.grade} fit={200} x={-100} />
    <Sprite picture="jewel" width={48} height={48} x={50} />
    <Label {...text.gold} ref={part.price} fit={90} anchorX={0} x={78} />
    <PushButton nodeRef={part.unlockButton} text="解锁" width={160} x={266} click={() => item.doUnLock()} />
    <Label
      {...offerText.line}
      nodeRef={part.unlockedText}
      string="已解锁"
      size={30}
      color={colors.good}
      x={266}
    />
  </FrameWell>
));
