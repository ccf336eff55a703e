/*
 * Keeps a button in step with the number of queen cards and with the state of the sea. Account
 * events refresh the count or the lock, and a click either sends the card's id or says where to
 * get one. init has to set both once, since the events report later changes only.
 */
import { Button, Component, Label, screen } from '#engine';
import { gx, Toast } from '#framework';
import { CAN_CALL_QUEEN, CANNOT_CALL_QUEEN, EVENT_PROPS_CHANGE, EVENT_REFRESH_ACCOUNT } from '#platform';
import type { Fish } from '#src/room/fish/fish.ts';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import { colors, text } from '#ui';

const DARKENED = 0x707070;

/**
 * Looked up on each use, so the count is current.
 */
const queenCard = () => gx.account.propsConfig.getPropByName('queenCard');

/** Spends a queen card to summon the poker room's boss. */
export class KingCardButton extends Component {
  count!: Label;

  override onLoad() {
    const account = gx.account;
    // Either event leads to the same fresh check, so their order does not matter.
    for (const event of [CAN_CALL_QUEEN, CANNOT_CALL_QUEEN])
      this.listen(account, event, () => this.showState());
    this.listen(account, EVENT_PROPS_CHANGE, () => this.showCount());
    this.listen(account, EVENT_REFRESH_ACCOUNT, () => this.showCount());
  }

  init() {
    this.showCount();
    this.showState();
  }

  onClick() {
    const { propId, propNum } = queenCard();
    // With cards but no connection, the click sends nothing and shows no message.
    if (propNum > 0) gx.WSLinkManager?.send(CannonPropMsg, { propId });
    else Toast('购买扑克宝箱可得召唤卡，召唤女王哦').show();
  }

  private showCount() {
    this.count.string = queenCard().propNum;
  }

  /** Asks the sea, since an event tells of one fish only, and those of the fish on entry came too early. */
  private showState() {
    const sea = gx.FishManager;
    const isQueen = ({ info, caught }: Fish) => info.name === 'fish_king' && !caught;
    // A shoal locks the button, and so does a queen that is not yet caught. Without a sea it stays
    // free.
    const isLocked =
      sea !== undefined && (sea.isState(sea.STATE.SHOAL) || sea.fishLayer.fishes.some(isQueen));
    this.node.getComponent(Button)!.disabled = isLocked;
    this.node.color = isLocked ? DARKENED : colors.white;
  }
}

export default screen(KingCardButton, (button, part) => (
  <MenuButton icon="queenCard" caption="召唤女王" tone="red" click={() => button.onClick()}>
    <Label {...text.gold} ref={part.count} size={22} anchorX={1} x={42} y={28} fit={56} />
  </MenuButton>
));
