import { Component, Label, screen, stage } from '#engine';
import { closePopup, gx, ROOM } from '#framework';
import { PopupFrame, PushButton, Showpiece, text } from '#ui';

/** Says which cannon level the one-yuan cash prize needs, and leads to a room. */
export class ExchangeUnlockPop extends Component {
  /** True when the player wants to go back to the room that they are in. */
  declare closeResult: boolean;

  onUnlock() {
    const scene = stage.scene?.name;
    if (scene === 'GameScene') closePopup(this, true);
    else if (scene === 'HomeScene') gx.SceneManager.enterGameRoom(ROOM.first);
  }
}

export default screen(ExchangeUnlockPop, (pop) => (
  <PopupFrame title="温馨提示" width={640} height={480}>
    <Showpiece picture="redPacket" size={150} y={74} />
    <Label {...text.gold} string="解锁50炮等级可免费获得！" size={32} y={-52} />
    <PushButton text="去解锁" width={240} y={-148} click={() => pop.onUnlock()} />
  </PopupFrame>
));
