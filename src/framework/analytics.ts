import { stage, world } from '#engine';
import { CCGlobal } from './global.ts';
import { gx } from './gx.ts';
import { callHost, isHostType } from './start.ts';

/** Scenes that are rooms without being in the room table. */
const ROOM_IDS: Record<string, number> = { GuideScene: 0, AbyssDuelScene: 10000 };
const NO_ROOM = -1;

/**
 * Records an analytics event: a page was opened ("P_VELQUIN0114") or an action taken ("A_VELQUIN0114000817"). The
 * player's current balances are added to the content.
 */
export function newBuryingPoint(eventid: string, eventcontent: Record<string, unknown> = {}) {
  const { appInfo, gameVersion } = CCGlobal;
  if (!appInfo) return;
  const { AccountManager: account } = gx;
  if (account) {
    const scene = stage.scene?.name ?? '';
    eventcontent.cannon_level = account.cannonLevel;
    eventcontent.residual_gold = account.coins;
    eventcontent.room_id =
      scene === 'GameScene' ? account.roomConfig.enterRoomId : (ROOM_IDS[scene] ?? NO_ROOM);
  }
  if (!isHostType('ANDROID') && !isHostType('IOS')) return;
  const { deviceId, appChannel, model, os, ip, net, lon, lat } = appInfo;
  const uid = account?.userId ?? 0;
  const record = {
    deviceid: deviceId,
    plateform: world.device.system,
    version: gameVersion,
    channel: appChannel,
    client: model,
    os,
    logs: [{ uid, eventid, begintime: world.now(), ip, net, lon, lat, eventcontent }],
  };
  callHost('newBuryingPoint', JSON.stringify(record));
}

/** Reports the player's progress to the host's own analytics. */
export const Tracker = {
  onCannonLevelChange(cannonLevel: number) {
    callHost('reportTalkingData', 1, JSON.stringify({ cannonLevel }));
  },
  onUseProp(propName: string, propNum: number) {
    callHost('reportTalkingData', 2, JSON.stringify({ propName, propNum }));
  },
};
