import type { Component } from '#engine';
import { Linker } from '#framework';
import { ask } from '#src/platform/ask.ts';
import { keepLoading } from '#ui';

/** The coins that the players of a room have gathered. */
export interface PotInfo {
  /** `SHARE_POT` or `ROOM_POT`. */
  type: number;
  /** Absent for an empty pot. */
  pool?: number;
  /** 1 when a shared pot has its firepower ranking. */
  rankMark?: number;
}

/** The types of pots: one that the players share, and one that a single player wins. */
export const SHARE_POT = 2;
export const ROOM_POT = 3;
/** What the server says of rooms without a pot. */
export const NO_POT = '当前房间没有奖池';

export const potLink = (roomId: number) => Linker('GetPoolInfo', { roomId }).showMessage(false);

/** Finds out which pot a room has, if any. */
export function findPot(owner: Component, roomId: number, show: (pot: PotInfo) => void) {
  keepLoading(owner, (_done, failed) =>
    ask(potLink(roomId).for(owner), show, (message) => message !== NO_POT && failed()),
  );
}
