import { world } from '#engine';
import { Toast } from './toast.ts';

/** The text with which a server asks for an update, too. */
export const NEWER_VERSION = '检测到新版本，现在去更新！';

/** Milliseconds in which several missing files are one sign of a newer version. */
const CHECK_INTERVAL = 60_000;

let nextCheck = 0;

/** Loads the page anew if its server has a newer version of the game. */
export async function reloadIfOutdated() {
  if (await world.isOutdated()) world.reload();
}

/**
 * One of the game's files is missing on the server. If a newer version has replaced it, only a reload helps, but the player
 * may be in the middle of a match. They are asked once.
 */
export async function offerNewerVersion() {
  if (world.uptime() < nextCheck) return;
  nextCheck = world.uptime() + CHECK_INTERVAL;
  if (!(await world.isOutdated())) return;
  nextCheck = Number.POSITIVE_INFINITY;
  Toast(NEWER_VERSION)
    .inTurn()
    .dialogStyle()
    .show(
      () => world.reload(),
      () => {},
    );
}
