/*
 * Shows a swaying red packet with a button to open it. A sound plays as the popup loads, and the
 * press only closes the popup: it sends no request and gives no award, so anything that follows
 * must come from the code that showed it.
 */
import { Component, having, Label, Sprite, screen } from '#engine';
import { closePopup, Sound } from '#framework';
import { Glory, PushButton, Sway, text } from '#ui';

/** A red packet for a new player to open. */
export class NewPlayerRedPacketPop extends Component {
  override onLoad() {
    Sound.playSound('sFirstSailPacket');
  }

  onOpenRedPacket() {
    closePopup(this);
  }
}

export default screen(NewPlayerRedPacketPop, (pop) => (
  <node width={420} height={560}>
    <Glory size={640} y={20} />
    <Label {...text.gold} string="新人红包" size={52} y={220} />
    <Sprite
      picture="redPacket"
      width={300}
      height={300}
      y={20}
      also={having(Sway, { turn: 5, seconds: 1.4 })}
    />
    <PushButton
      text="打开"
      look="gold"
      width={240}
      height={84}
      y={-200}
      click={() => pop.onOpenRedPacket()}
    />
  </node>
));
