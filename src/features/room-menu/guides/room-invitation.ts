import { Component } from '#engine';
import { gx, Popup, ROOM } from '#framework';
import type { SwitchName } from '#platform';
import { isOn } from '#platform';

/** The rooms that show an invitation to the next room, each with its feature switch. */
const SWITCHES: Partial<Record<number, SwitchName>> = {
  [ROOM.shallows]: 'guideRoom2',
  [ROOM.blueHole]: 'guideRoom3',
  [ROOM.shipwreck]: 'guideRoom4',
};

const INVITATION_DELAY = 5;
/** Seconds between two checks of a player who lacks the coins for the next room. */
const CHECK_PERIOD = 120;

const rooms = () => gx.account.roomConfig;
const isIntroduced = (roomId: number) => Boolean(gx.GameManager.getItem(`ROOM_GUIDE_${roomId}`));

function markIntroduced(roomId: number) {
  if (!isIntroduced(roomId)) gx.GameManager.setItem(`ROOM_GUIDE_${roomId}`, 1);
}

/** Invites the player to the next normal room when their cannon and their coins allow it. */
export class RoomInvitation extends Component {
  /** The next room. Unset in rooms that never start the guide. */
  guideRoomConfig?: { id: number; enterBatteryLv: number; enterMinMoney: number } | undefined;

  initRoomGuide() {
    markIntroduced(rooms().enterRoomId);
    const next = rooms().getNextNormalRoom();
    this.guideRoomConfig = next;
    if (!next || isIntroduced(next.id) || !this.checkRoomGuideSwitch()) return;
    if (gx.account.ownCannonLevel > next.enterBatteryLv) this.checkRoomGuide();
  }

  onGrade(grade: number) {
    const next = this.guideRoomConfig;
    if (grade !== next?.enterBatteryLv) return;
    if (this.checkRoomGuideSwitch()) this.checkRoomGuide();
    else markIntroduced(next.id);
  }

  checkRoomGuideSwitch() {
    const name = SWITCHES[rooms().enterRoomId];
    return name !== undefined && isOn(name);
  }

  checkRoomGuide() {
    const next = this.guideRoomConfig;
    if (!next) return;
    this.cancelTimers();
    if (gx.account.coins < next.enterMinMoney) {
      this.after(CHECK_PERIOD, () => this.checkRoomGuide());
      return;
    }
    this.after(INVITATION_DELAY, () => {
      markIntroduced(next.id);
      Popup('UnlockNewRoomPop').show((pop) => pop.init(next.id));
    });
  }
}
