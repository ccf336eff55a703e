import { world } from '#engine';
import { CCGlobal, gx, Sound } from '#framework';
import { CannonPropMsg } from '#src/room/messages/index.ts';
import type { PropButtons } from '#src/room/props/PropButtons.tsx';
import type { CannonControl } from '#src/room/seats/control.ts';
import { FISH_NUMBERS, GuideBulletFireMsg, type GuideFish } from './messages.ts';

// The tutorial's changes to the room's components. They end with the scene; only the sound changes must be undone.

/** Plays effects at the volume of the spoken hints, without the clownfish's call. Returns what undoes that. */
export function adaptSound() {
  const { playSound } = Sound;
  Sound.playSound = (name) => {
    const volume = Sound.getMusicVol();
    if (name !== 'fish_xiaochouyu' && volume > 0) world.speaker.play(name, { volume });
  };
  return () => {
    Sound.playSound = playSound;
  };
}

/** Hides the other seats and the cannon's buttons, and reports the seat's hits with the tutorial's message. */
export function adaptSeat(seat: CannonControl) {
  for (const other of gx.CannonManager?.batterys ?? []) other.node.active = other === seat;
  if (seat.menu) seat.menu.buttons.active = false;
  seat.setCannonMenuState(false);
  seat.hideLevelButtons();
  seat.bulletHitFish = ({ cannonLevel }, { data, info }) => {
    gx.scene.ControlManager.sendPeriod = 0;
    gx.WSLinkManager?.send(GuideBulletFireMsg, {
      fishConfigId: FISH_NUMBERS[info.name as GuideFish],
      fishId: data?.id,
      level: cannonLevel,
      token: CCGlobal.accessToken,
    });
  };
}

/** Offers one free lock-on, which is refused until its step allows it. The other props are locked. */
export function adaptPropButtons(buttons: PropButtons) {
  buttons.setPropButtonState(false, 'locate');
  buttons.setPropButtonsTips('[propName]道具还未准备好，稍后再试...');
  buttons.onUseProp = (propId) => gx.WSLinkManager?.send(CannonPropMsg, { propId });
  const onButtonClick = buttons.onButtonClick.bind(buttons);
  // In a room, a locked button advertises the VIP level that unlocks it.
  buttons.onButtonClick = (button) => {
    if (!button.isLocked) onButtonClick(button);
  };
  // A long press uses the free lock-on like a tap: auto-use needs lock-ons of the player's own.
  buttons.onButtonHold = buttons.onButtonClick;
  // The account's real counts must not come back when it is refreshed.
  buttons.onPropsChange = () => {};
  for (const button of buttons.propButtons) {
    const isLocate = button.propName === 'locate';
    button.setLocked(!isLocate);
    button.interactable = isLocate;
    button.freeNode.active = false;
    if (isLocate) button.count = 1;
  }
}

export const locateButton = () => gx.ControlManager?.battery?.propButtons?.node.find('locate');
