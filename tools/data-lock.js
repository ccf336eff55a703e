import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { mkdirSync, realpathSync, rmSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';

/** The folder's name on this machine, whichever way it is written. */
function realName(folder) {
  try {
    mkdirSync(folder, { recursive: true });
    return realpathSync.native(folder);
  } catch {
    return resolve(folder);
  }
}

const isAnswered = (address) =>
  new Promise((done) => {
    const probe = connect(address, () => {
      probe.destroy();
      done(true);
    });
    probe.on('error', () => done(false));
  });

/**
 * Reserves a folder for as long as this process lives. Returns false if another process has reserved it.
 *
 * The lock is a local socket named after the folder. The system closes it however the process ends, so a server that was
 * killed doesn't keep the next one from starting.
 */
export async function reserveFolder(folder) {
  const name = `game-data-${createHash('sha256').update(realName(folder)).digest('hex').slice(0, 32)}`;
  let address = join(tmpdir(), name);
  if (process.platform === 'linux') address = `\0${name}`;
  else if (process.platform === 'win32') address = `\\\\.\\pipe\\${name}`;
  // Only here does the socket's file outlive the process.
  else if (!(await isAnswered(address))) rmSync(address, { force: true });
  try {
    await once(createServer().listen(address).unref(), 'listening');
    return true;
  } catch (error) {
    if (error.code !== 'EADDRINUSE') throw error;
    return false;
  }
}
