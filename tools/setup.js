import { exec, execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));

/** Installs the lock file's packages unless they are already installed. Returns false on failure; npm prints why. */
export function installPackages() {
  if (packagesAreHere()) return true;
  console.log('Installing packages …');
  const command = 'npm install --include=dev --no-audit --no-fund --loglevel=error';
  return spawnSync(command, { cwd: root, shell: true, stdio: 'inherit' }).status === 0;
}

function packagesAreHere() {
  const read = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages;
  try {
    const here = read('node_modules/.package-lock.json');
    // Skips the root entry, whose path is empty, and optional packages, which may be for other platforms.
    return Object.entries(read('package-lock.json')).every(
      ([path, { version, optional }]) => !path || optional || here[path]?.version === version,
    );
  } catch {
    return false;
  }
}

/** The browser given in the CHROMIUM environment variable, or else the first one found on the PATH. */
export function findBrowser() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  return process.env.CHROMIUM || names.map(findProgram).find(Boolean);
}

function findProgram(name) {
  return process.env.PATH?.split(delimiter)
    .map((folder) => join(folder, name))
    .find((file) => {
      try {
        accessSync(file, constants.X_OK);
        return true;
      } catch {
        return false;
      }
    });
}

/**
 * Installs a browser and Chinese fonts where the system's package manager can, and otherwise prints what to install.
 * The tests check for themselves whether they can run.
 */
export async function prepareBrowser() {
  // Other systems include Chinese fonts, and their browsers are found in the default locations.
  if (process.platform !== 'linux') return;
  const missing = listMissing();
  if (missing.length && process.getuid?.() === 0 && findProgram('apt-get')) {
    const names = missing.map(({ packages }) => packages).join(' ');
    console.log(`Installing ${names} …`);
    const options = '--yes --quiet --no-install-recommends -o DPkg::Lock::Timeout=300';
    await run(`apt-get update --quiet; DEBIAN_FRONTEND=noninteractive apt-get install ${options} ${names}`);
  }
  for (const { need } of missing.length ? listMissing() : []) console.log(`Please install ${need}.`);
}

function listMissing() {
  const missing = [];
  if (!findBrowser()) {
    missing.push({
      packages: 'chromium',
      need: 'Chromium, or name another browser of its kind in the setting CHROMIUM',
    });
  }
  if (!hasChineseFont()) {
    missing.push({ packages: 'fontconfig fonts-noto-cjk', need: 'a Chinese font such as Noto Sans CJK' });
  }
  return missing;
}

function hasChineseFont() {
  try {
    return execFileSync('fc-list', [':lang=zh'], { encoding: 'utf8' }) !== '';
  } catch {
    return false;
  }
}

/** Runs a shell command with the project's tools on the PATH. */
export function run(command) {
  const path = [join(root, 'node_modules/.bin'), process.env.PATH].join(delimiter);
  return new Promise((resolve) => {
    exec(
      `(${command}) 2>&1`,
      { cwd: root, env: { ...process.env, PATH: path, NO_COLOR: '1' }, maxBuffer: Number.POSITIVE_INFINITY },
      (error, output) => resolve({ ok: !error, output }),
    );
  });
}
