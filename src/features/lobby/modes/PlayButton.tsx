import { bus, Component, having, type Node, Sprite, screen } from '#engine';
import { gx, newBuryingPoint } from '#framework';
import { EVENT_LOGIN_POPUP_ALL_CLOSE } from '#platform';
import { FittedFish } from '#src/room/art/sea-window.tsx';
import { offerRelief, requestRelief } from '#src/room/relief.ts';
import HandTap from '#src/ui/guides/GuideHandTapHint.tsx';
import { PushButton, Sparkles, Sway } from '#ui';

/** Preference key, set once the player has used the button. */
const FOUND_KEY = 'PlayButtonTapHint';

/** Enters the best room that the player can afford, or offers coins when they have none. */
export class PlayButton extends Component {
  tapHint!: Node;
  /** The offers for a player without coins are showing. */
  isShowShop = false;

  override onLoad() {
    this.listen(bus, EVENT_LOGIN_POPUP_ALL_CLOSE, () => {
      this.tapHint.active = !gx.GameManager.getItem(FOUND_KEY);
    });
  }

  onClick() {
    if (gx.account.coins > 0) this.enterRoom();
    else this.askForHelp();
  }

  private enterRoom() {
    const roomId = gx.account.roomConfig.defaultNormalRoomId;
    newBuryingPoint('A_VELQUIN0114000823', { target_room_id: roomId });
    this.tapHint.active = false;
    if (!gx.GameManager.getItem(FOUND_KEY)) gx.GameManager.setItem(FOUND_KEY, true);
    gx.SceneManager.enterGameRoom(roomId);
  }

  private askForHelp() {
    if (this.isShowShop) return;
    this.isShowShop = true;
    requestRelief(this, (coins) => {
      this.isShowShop = false;
      // They may have bought coins meanwhile.
      if (coins !== undefined && !gx.account.coins) offerRelief(coins);
    });
  }
}

export default screen(PlayButton, (button, part) => (
  <node width={360} height={120} also={having(Sway, { y: 4, seconds: 2.2 })}>
    <PushButton text="快速开始" width={360} height={120} click={() => button.onClick()}>
      <Sparkles width={320} height={90} count={5} />
    </PushButton>
    <Sprite picture="coins-4" width={120} height={105} x={-172} y={-12} />
    <FittedFish kind="fish_jinli" width={120} height={80} x={150} y={58} />
    <node ref={part.tapHint} x={136} y={14} active={false}>
      <HandTap />
    </node>
  </node>
));
