import { Button, Component, Label, screen } from '#engine';
import { gx, newBuryingPoint, Popup } from '#framework';
import { Sparkles } from '#ui';
import { GIFT_THEMES } from './gift-themes.ts';
import { MenuButton } from './menu-button.tsx';

/** Opens the gift packs of the room that the player is in. */
export class RoomGiftButton extends Component {
  override onLoad() {
    newBuryingPoint('A_VELQUIN0115000958');
  }

  /** Sets it up for the room's menu. */
  init() {
    this.setUp(() => this.onGameShop());
  }

  /** Sets it up for a popup, which records the click itself. */
  initForPop() {
    this.setUp(() => this.openRoomShop());
  }

  onGameShop() {
    this.openRoomShop();
    newBuryingPoint('A_VELQUIN0115000958');
  }

  private setUp(click: () => void) {
    const { node } = this;
    node.getComponent(Button)!.click = click;
    const theme = GIFT_THEMES[gx.account.roomConfig.enterRoomId];
    node.find('caption', Label)!.string = theme ? `${theme}礼包` : '';
  }

  private openRoomShop() {
    Popup('GameChargePop').show((pop) => pop.init(gx.account.roomConfig.enterRoomId));
  }
}

export default screen(RoomGiftButton, () => (
  <MenuButton icon="chest-gold" caption="房间礼包" tone="purple">
    <Sparkles width={56} height={48} y={8} count={2} />
  </MenuButton>
));
