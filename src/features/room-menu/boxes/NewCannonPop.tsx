import { Component, Label, screen } from '#engine';
import { closePopup, gx, Toast } from '#framework';
import { SKIN_IDS } from '#src/platform/account/battery-config.ts';
import { Showcase } from '#src/room/awards/shows/showcase.tsx';
import { CannonSkinMsg } from '#src/room/messages/index.ts';
import { FittedPicture, PushButton, text } from '#ui';

const skinId = SKIN_IDS.pioneer;
const EQUIP_AFTER = 8;
/** Seconds after which it closes although the server hasn't confirmed the skin. */
const GIVE_UP_AFTER = 13;

/** The cannon skin of a cannon level. It equips the skin at a tap or by itself. */
export class NewCannonPop extends Component {
  readonly outsideClose = false;
  skinName!: Label;

  override onLoad() {
    this.skinName.string = gx.account.batteryConfig.getSkinName(skinId) ?? '';
    gx.WSLinkManager?.on(
      CannonSkinMsg,
      ({ place }) => gx.CannonManager?.getOccupied(place)?.isOwn && this.close(),
      this,
    );
    this.after(EQUIP_AFTER, () => this.onButtonClick());
    this.after(GIVE_UP_AFTER, () => {
      Toast('装备失败，请稍后在换炮中装备').show();
      this.close();
    });
  }

  onButtonClick() {
    gx.WSLinkManager?.send(CannonSkinMsg, { skinId });
  }

  onGameBack() {
    this.onButtonClick();
  }

  /** The seats record the equipped skin; the refresh adds it to the owned ones. */
  private close() {
    this.cancelTimers();
    gx.account.refreshAccount();
    closePopup(this);
  }
}

export default screen(NewCannonPop, (pop, part) => (
  <node width={900} height={680}>
    <Showcase title="获得新炮台" glow={0x1fb8ff} y={-30}>
      <FittedPicture picture={`cannon-${skinId}`} size={250} />
    </Showcase>
    <Label {...text.gold} ref={part.skinName} size={36} y={-150} />
    <PushButton text="装备" width={260} height={84} y={-240} click={() => pop.onButtonClick()} />
  </node>
));
