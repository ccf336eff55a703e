import { bus, Component } from '#engine';
import { gx } from '#framework';
import { ON_NEWROOM_MSG_RECEIVED } from '#platform';
import ChatBubble, { type FishChatLayer } from '../overlays/FishChatLayer.tsx';
import PlayerCard, { type PlayerInfoPopup } from '../overlays/PlayerInfoPopup.tsx';
import type { CannonBattery } from './battery.ts';

/** Above the room's menu and its hints, below the drawer. */
const BUBBLE_ORDER = 200;

/** The bubbles over a seat: chat and player info. Each is made on first use. */
export class SeatBubbles extends Component {
  battery!: CannonBattery;
  private chatPop?: FishChatLayer;
  private playerInfo?: PlayerInfoPopup;

  override onLoad() {
    this.listen(bus, ON_NEWROOM_MSG_RECEIVED, ({ detail }) => {
      if (this.battery.data?.id === detail.playerId) this.showChat(detail.msg);
    });
  }

  override onDestroy() {
    this.chatPop?.node.destroy();
    this.playerInfo?.node.destroy();
  }

  private get layer() {
    return gx.ControlManager?.node ?? this.node.parent!;
  }

  private showChat(message: string) {
    this.chatPop ??= this.layer.addChild(ChatBubble.create(), BUBBLE_ORDER).getScript<FishChatLayer>()!;
    this.chatPop.init(this.battery).show(message);
  }

  showPlayer(): PlayerInfoPopup {
    this.playerInfo ??= this.layer.addChild(PlayerCard.create(), BUBBLE_ORDER).getScript<PlayerInfoPopup>()!;
    this.playerInfo.playShow(this.battery);
    return this.playerInfo;
  }

  /** The player is leaving. */
  hide() {
    this.playerInfo?.playHide();
    this.chatPop?.hide();
  }
}
