/*
 * Shows a cannon skin with up to two further awards in a popup, and equips the skin on a press or
 * when the countdown runs out. In a room the request is sent over the room's link, and the answer
 * comes back as a message that `onLoad` listens for. Elsewhere a `Linker` request brings the
 * answer directly. Both ways end in `onEquipped`, which stores the skin and closes the popup.
 */
import { build, Component, having, Label, Layout, type Node, Sprite, screen } from '#engine';
import { closePopup, gx, isInRoom, Linker, RequestLock, Toast } from '#framework';
import { CannonSkinMsg } from '#src/room/messages/cannons.ts';
import {
  CannonSkinsAssets,
  FeatureFrame,
  Glory,
  ItemCell,
  PushButton,
  propById,
  Sparkles,
  Sway,
  type TextButton,
  text,
} from '#ui';
import { CANNON_ITEM, CANNON_SKIN } from './new-star-plan-item.tsx';

/** Presents the cannon of the new-star plan's last day, and equips it on a press or after a countdown. */
export class NewStarCannonPop extends Component {
  cannonName!: Label;
  items!: Node;
  equipButton!: TextButton;
  private secondsLeft = 5;
  private readonly lock = new RequestLock();

  override onLoad() {
    this.cannonName.string = CannonSkinsAssets.getCannonName(CANNON_SKIN);
    if (isInRoom()) {
      gx.WSLinkManager?.on(
        CannonSkinMsg,
        ({ place, skinId }) => {
          // The message names a seat, and only a change at the player's own seat may store the
          // skin and close this popup.
          if (!gx.CannonManager?.getOccupied(place)?.isOwn) return;
          this.onEquipped(skinId);
          gx.AccountManager?.refreshAccount();
        },
        this,
      );
    }
    const countdown = this.every(1, () => {
      // From 5, the ticks show 4, 3, 2, 1 and 0. The sixth tick reaches -1 and equips.
      const isOver = --this.secondsLeft < 0;
      this.equipButton.text = isOver ? '装备' : `装备(${this.secondsLeft}s)`;
      if (!isOver) return;
      // Without this the timer would go on and request the skin again each second.
      countdown.cancel();
      this.onButtonClick();
    });
  }

  /** Takes the day's awards, with the amounts as they are shown. */
  init(awards: { propId: number; propNumAdd: number }[]) {
    // Filtering comes before cutting to two, so the cannon, which has its own large picture, takes
    // up neither of the two places.
    for (const award of awards.filter(({ propId }) => propId !== CANNON_ITEM).slice(0, 2)) {
      this.items.addChild(
        build(
          <ItemCell picture={propById(award.propId).icon} count={`X${award.propNumAdd}`} quality="legend" />,
        ),
      );
    }
  }

  onButtonClick() {
    if (isInRoom()) {
      gx.WSLinkManager?.send(CannonSkinMsg, { skinId: CANNON_SKIN });
      return;
    }
    // A reply without a skin id equips nothing and leaves the popup open for another press.
    Linker('UseSkinCannon', { skinCannonId: CANNON_SKIN })
      .holding(this.lock)
      .request(({ skinCannonId }) => skinCannonId && this.onEquipped(skinCannonId));
  }

  private onEquipped(skinId: number) {
    Toast('装备成功！').show();
    gx.AccountManager?.batteryConfig.setEquipBattery(skinId);
    // The answer may arrive when the popup is already gone. The skin is stored all the same, and
    // only the closing is skipped.
    if (this.isValid) closePopup(this);
  }
}

export default screen(NewStarCannonPop, (pop, part) => (
  <FeatureFrame look="royal" title="获得史诗炮台" width={640} height={630} y={-18}>
    <Glory size={480} y={100} />
    <Sprite
      picture={`cannon-${CANNON_SKIN}`}
      width={270}
      height={270}
      y={116}
      also={having(Sway, { y: 10, seconds: 2.6 })}
    />
    <Sparkles width={400} height={280} y={110} />
    <Label {...text.gold} ref={part.cannonName} size={42} y={-38} />
    <Layout nodeRef={part.items} gapX={24} alignX="center" width={400} height={104} y={-128} />
    <PushButton
      ref={part.equipButton}
      text="装备(5s)"
      width={280}
      height={84}
      y={-236}
      click={() => pop.onButtonClick()}
    />
  </FeatureFrame>
));
