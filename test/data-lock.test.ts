/*
 * Checks the folder lock between real processes, since a crash can't be imitated within one. Each
 * started process tries to reserve a folder, prints the answer and keeps running, so a folder it
 * holds stays taken until the process is killed.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';

const LOCK = join(import.meta.dirname, '../tools/data-lock.js');

/** Starts a process that tries to reserve a folder, and stays. */
async function startServer(folder: string, platform: string) {
  // The platform is replaced before the dynamic import, so the module already sees the new value
  // while it loads; a static import would run first. The interval keeps the process alive.
  const script = `
    Object.defineProperty(process, 'platform', { value: '${platform}' });
    const { reserveFolder } = await import(${JSON.stringify(LOCK)});
    console.log(await reserveFolder(${JSON.stringify(folder)}));
    setInterval(() => {}, 1000);`;
  // The processes of one test share its home as their temporary folder, because the folders they
  // are given all lie directly in it.
  const env = { ...process.env, TMPDIR: dirname(folder) };
  const server = spawn(process.execPath, ['--input-type=module', '--eval', script], { env });
  onTestFinished(() => void server.kill('SIGKILL'));
  const [answer] = await once(server.stdout, 'data');
  return {
    hasFolder: String(answer).trim() === 'true',
    async crash() {
      server.kill('SIGKILL');
      // `kill` only sends the signal, so the next server must wait for the exit.
      await once(server, 'exit');
    },
  };
}

// On the second kind of system a killed server leaves its socket's file behind.
test.each([process.platform, 'darwin'])(
  'on %s one server at a time has a folder, and a killed one frees it',
  async (platform) => {
    const home = mkdtempSync(join(tmpdir(), 'lock-'));
    onTestFinished(() => rmSync(home, { recursive: true }));
    const data = join(home, 'data');
    const link = join(home, 'link');
    mkdirSync(data);
    symlinkSync(data, link);

    const first = await startServer(data, platform);
    expect(first.hasFolder).toBe(true);
    // The link leads to the folder that the first server holds, so a different spelling of the
    // path must not get round the lock.
    expect((await startServer(link, platform)).hasFolder).toBe(false);
    expect((await startServer(join(home, 'other'), platform)).hasFolder).toBe(true);
    await first.crash();
    expect((await startServer(data, platform)).hasFolder).toBe(true);
  },
);
