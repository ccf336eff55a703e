import { bus } from '#engine';
import { gx, NORMAL_ROOMS } from '#framework';
import { EVENT_LOGIN_POPUP_ALL_CLOSE } from '#platform';
import { WITH_TABLES } from '#src/features/lobby/rooms/descriptions.ts';

/** Disables the lobby's greeting popups. */
export function skipGreetings() {
  gx.PopupManager.initLoginPopups = () => {
    bus.emits(EVENT_LOGIN_POPUP_ALL_CLOSE);
  };
}

/** Marks the tutorial as finished on this device for every later login. */
export function skipTutorial() {
  const manager = gx.GameManager;
  const onUserLogin = manager.onUserLogin.bind(manager);
  manager.onUserLogin = () => {
    manager.setLocalStorage('GUIDE_SCENE_FINISH', 'true');
    onUserLogin();
  };
}

/** The preferences of a player who has seen the one-time guides in the rooms. */
const GUIDES_SEEN: Record<string, string> = {
  GUIDE_STEP: 'GUIDE_FINISH',
  GUIDE_CONTROL_CONTINUE: 'true',
  GOLD_EXCHANGE_GUIDE: '1',
  HUAFEI_EXCHANGE_GUIDE: '2',
  FIRE_TASK_GUIDE_STEP: 'FIRE_TASK_CONTINUE',
  POKER_GUID: 'true',
  POKER_CHANGE: 'true',
  STONE_GUID: 'true',
  GUID_AWARD_FISH: 'true',
  showPearlGuideActor: '1',
  ...Object.fromEntries(NORMAL_ROOMS.map((roomId) => [`ROOM_GUIDE_${roomId}`, '1'])),
};

/** Treats the rooms' one-time guides as seen, unless the player's preferences say otherwise. Nothing is stored. */
export function skipRoomGuides() {
  const manager = gx.GameManager;
  const getItem = manager.getItem.bind(manager);
  manager.getItem = (key) => getItem(key) || (GUIDES_SEEN[key] ?? '');
}

/** Sends the player to a room. In rooms with table selection, it uses the first table. */
export function goToRoom(roomId: number) {
  const scenes = gx.SceneManager;
  const room = gx.account.roomConfig.getRoomConfigById(roomId);
  if (!room) throw new Error(`There is no room ${roomId}.`);
  if (room.type === WITH_TABLES) scenes.loadWSUrl(() => scenes.enterGameRoom(roomId, 1));
  else scenes.enterGameRoom(roomId);
}
