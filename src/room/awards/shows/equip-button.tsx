import { Component, having } from '#engine';
import { gx, isInRoom, Linker, RequestLock, Toast } from '#framework';
import { PushButton, type PushButtonProps, SecondsCounter, TextButton } from '#ui';
import { CannonSkinMsg } from '../../messages/cannons.ts';

const EQUIP_AFTER = 5;

const equipText = (left: number) => `装备(${left}s)`;

/** The script of an `EquipButton`. */
export class SkinEquipper extends Component {
  /** Runs when the server has confirmed the skin, unless the button has been destroyed by then. */
  onEquipped?: () => void;
  private skinId?: number;
  private readonly lock = new RequestLock();

  override onLoad() {
    if (!isInRoom()) return;
    gx.WSLinkManager?.on(
      CannonSkinMsg,
      ({ place, skinId }) => {
        if (skinId !== this.skinId || !gx.CannonManager?.getOccupied(place)?.isOwn) return;
        this.confirm(skinId);
        gx.account.refreshAccount();
      },
      this,
    );
  }

  /** Counts down on the button, and then runs its click handler. */
  countDown(options?: { showsZero: boolean }) {
    const button = this.node.getComponent(TextButton)!;
    const counter = new SecondsCounter(this, (left) => {
      button.text = equipText(left);
    });
    const finish = () => {
      button.text = '装备';
      button.click?.();
    };
    counter.countDown(EQUIP_AFTER, finish, options);
  }

  equip(skinId: number) {
    this.skinId = skinId;
    if (isInRoom()) {
      gx.WSLinkManager?.send(CannonSkinMsg, { skinId });
      return;
    }
    Linker('UseSkinCannon', { skinCannonId: skinId })
      .holding(this.lock)
      .request(({ skinCannonId }) => skinCannonId && this.confirm(skinCannonId));
  }

  private confirm(skinId: number) {
    Toast('装备成功！').show();
    gx.account.setEquipBattery(skinId);
    if (this.isValid) this.onEquipped?.();
  }
}

interface EquipButtonProps extends Omit<PushButtonProps, 'ref'> {
  onEquipped?: () => void;
  ref: (it: SkinEquipper) => void;
}

/** The button of a popup that presents a new cannon skin. It counts down, and then presses itself. */
export const EquipButton = ({ onEquipped, ref, ...rest }: EquipButtonProps) => (
  <PushButton
    {...rest}
    text={equipText(EQUIP_AFTER)}
    also={having(SkinEquipper, { onEquipped })}
    nodeRef={(node) => ref(node.getComponent(SkinEquipper)!)}
  />
);
