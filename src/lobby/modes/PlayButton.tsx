import { bus, Component, delay, easings, forever, having, moveBy, type Node, Sprite, screen } from '#engine';
import { gx, newBuryingPoint, Popup, Toast } from '#framework';
import { PushButton, Sparkles, Sway } from '#ui';
import { askForRelief } from '../../room/relief.ts';

/** Sent on the bus when the last of the popups has closed that greet the player in the lobby. */
export const EVENT_LOGIN_POPUP_ALL_CLOSE = 'EVENT_LOGIN_POPUP_ALL_CLOSE';

/** Kept by the server once the player has found the button. */
const FOUND_KEY = 'PlayButtonTapHint';

/** Leads into the best room that the player can afford, or to new coins when he has none. */
export class PlayButton extends Component {
  tapHint!: Node;
  /** A player without coins is being helped. */
  isShowShop = false;

  override onLoad() {
    this.listen(bus, EVENT_LOGIN_POPUP_ALL_CLOSE, () => {
      this.tapHint.active = !gx.GameManager?.getItem(FOUND_KEY);
    });
    this.tapHint.run(
      forever(moveBy(0.35, 14, 10, easings.sine.out), moveBy(0.35, -14, -10, easings.sine.in), delay(0.2)),
    );
  }

  onClick() {
    if (gx.AccountManager!.coins > 0) this.enterRoom();
    else this.askForHelp();
  }

  private enterRoom() {
    const roomId = gx.AccountManager!.roomConfig.defaultNormalRoomId;
    newBuryingPoint('A_VELQUIN0114000823', { target_room_id: roomId });
    this.tapHint.active = false;
    if (!gx.GameManager?.getItem(FOUND_KEY)) gx.GameManager?.setItem(FOUND_KEY, true);
    gx.SceneManager?.enterGameRoom(roomId);
  }

  private askForHelp() {
    if (this.isShowShop) return;
    this.isShowShop = true;
    askForRelief(this, (coins) => {
      this.isShowShop = false;
      // He may have bought some meanwhile.
      if (coins && !gx.AccountManager?.coins) this.offerRelief(coins);
    });
  }

  private offerRelief(coins: number) {
    Popup('ReliefBagPop')
      .outsideClose(false)
      .show((pop) =>
        pop.init(coins, (total: number) => {
          const account = gx.AccountManager!;
          Toast(`成功领取${total - account.coins}金币`).show();
          account.coins = total;
        }),
      );
  }
}

export default screen(PlayButton, (button, part) => (
  <node width={340} height={120} also={having(Sway, { y: 4, seconds: 2.2 })}>
    <Sprite picture="halo" width={520} height={230} color={0xffb347} />
    <PushButton text="快速开始" width={340} height={112} click={() => button.onClick()}>
      <Sparkles width={300} height={80} count={4} />
    </PushButton>
    <Sprite
      ref={(it) => part.tapHint(it.node)}
      picture="finger"
      width={90}
      height={90}
      x={-60}
      y={-20}
      scaleX={-1}
      active={false}
    />
  </node>
));
