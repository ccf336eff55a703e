import { Button, Component, Label, screen } from '#engine';
import { gx, newBuryingPoint, Popup, ROOM } from '#framework';
import { Sparkles } from '#ui';
import { MenuButton } from './menu-button.tsx';

/** The button's title, by room id. */
const TITLES: Partial<Record<number, string>> = {
  [ROOM.first]: '新手礼包',
  [ROOM.poker]: '扑克礼包',
  [ROOM.crystal]: '魔晶礼包',
  [ROOM.dragonBall]: '龙珠礼包',
  [ROOM.stone]: '宝石礼包',
  [ROOM.pirate]: '海盗礼包',
};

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
    node.find('caption', Label)!.string = TITLES[gx.AccountManager!.roomConfig.enterRoomId] ?? '';
  }

  private openRoomShop() {
    Popup('GameChargePop').show((pop) => pop.init(gx.AccountManager!.roomConfig.enterRoomId));
  }
}

export default screen(RoomGiftButton, () => (
  <MenuButton icon="chest-gold" caption="房间礼包" tone="purple">
    <Sparkles width={56} height={48} y={8} count={2} />
  </MenuButton>
));
