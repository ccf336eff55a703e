import type { Node } from '#engine';
import { CLOSE, gx, isInRoom, newBuryingPoint, Popup, Sound, Toast } from '#framework';
import { isFirstToday, type Task } from '#platform';
import { calendarFor, requestCalendar } from '#src/platform/popups/opening.ts';
import { REFRESH_CONTENT } from './events.ts';

/** A press of a row's go button. */
interface Go {
  row: Node;
  /** 0 for no particular room. */
  roomId: number;
  /** Sends the press to analytics. */
  report: () => void;
}

function onSignPop({ row }: Go) {
  requestCalendar().request((info) => {
    if (!row.isValid) return;
    if (isFirstToday('sFirstSign', 'device')) Sound.playSound('sFirstSign');
    calendarFor(info).show(
      (pop) => pop.init(info),
      (isSigned?: unknown) => isSigned && row.isValid && row.emitEvent(REFRESH_CONTENT),
    );
  }, 'ignore');
}

/** Whether the cannon has unlocked the room. If not, tells the player which level does. */
function checkUnlocked(roomId: number) {
  const { roomConfig } = gx.account;
  if (roomConfig.isRoomUnlcoked(roomId)) return true;
  const room = roomConfig.getRoomConfigById(roomId);
  if (room) Toast(`${room.enterBatteryLv}级解锁该房间`).show();
  return false;
}

function onEnterRoom({ row, roomId }: Go) {
  if (isInRoom(roomId)) {
    row.emitEvent(CLOSE);
    Toast('您已在当前房间!').show();
  } else if (!roomId || checkUnlocked(roomId)) {
    gx.SceneManager.enterGameRoom(roomId || gx.account.roomConfig.defaultRoomId);
  }
}

function onVipGift({ row, roomId, report }: Go) {
  const { roomConfig, taskConfig } = gx.account;
  if (!roomId) {
    Popup('VipCardPop').show((pop) => pop.init('month'));
  } else if (isInRoom(roomId)) {
    gx.ControlManager?.menuLayer?.roomGiftButtonScript?.onGameShop();
    row.emitEvent(CLOSE);
  } else {
    // Analytics counts entering the room as a second press.
    report();
    if (!checkUnlocked(roomId) || !roomConfig.canEnterRoom(roomId)) return;
    taskConfig.openGameRoom = true;
    gx.SceneManager.enterGameRoom(roomId);
  }
}

function onFightLayer({ row }: Go) {
  row.emitEvent(CLOSE);
  if (isInRoom()) gx.SceneManager.setHomeShowLayer('ArenaLayer').loadScene('HomeScene');
  else gx.SceneManager.loadLayer('ArenaLayer');
}

const onBuyPacket = () => gx.PopupManager.showAllPackage();

/** The actions, each with the values of `triggerAction` that lead to it. */
const ACTIONS: [number[], (go: Go) => void][] = [
  [[1], onSignPop],
  [[2, 3, 7, 8, 10, 14, 15, 17], onEnterRoom],
  [[11], onFightLayer],
  [[13, 16], onBuyPacket],
  [[18], onVipGift],
];

/** Opens the room or screen in which a task is done. Does nothing for a task without one. */
export function goToTask({ triggerAction = 0, roomId = 0 }: Task, row: Node, isDaily: boolean) {
  const [, action] = ACTIONS.find(([triggers]) => triggers.includes(triggerAction)) ?? [];
  if (!action) return;
  const report = () => newBuryingPoint(isDaily ? 'A_VELQUIN0114000863' : 'A_VELQUIN0114000892');
  report();
  action({ row, roomId, report });
}
