import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { chromium } from 'playwright-core';
import { launchBrowser, watchFaults } from './browser.js';
import { serveGame } from './serve.js';
import { root } from './setup.js';

// Takes a screenshot of every sheet and screen of the development page, or of the named ones:
//   npm run shots -- ShopPop kit --size 1024x768
const { values, positionals } = parseArgs({
  options: { size: { type: 'string', default: '1280x720' } },
  allowPositionals: true,
});
const [width, height] = values.size.split('x').map(Number);
const folder = join(root, '.cache/shots');
/** Milliseconds for a popup's opening animation. */
const SETTLED = 700;
/** Milliseconds after which a screen counts as failed. */
const TIMEOUT = 60_000;
const AT_ONCE = 4;

mkdirSync(folder, { recursive: true });
// A build is not affected by edits made while the screenshots are taken.
const outDir = join(root, '.cache/dev-page');
const server = await serveGame({ production: true, port: 0, outDir, pages: ['dev.html'] });
const [address] = server.resolvedUrls.local;
const launched = await launchBrowser();
const browser = await chromium.connect(launched.wsEndpoint());

const failed = new Set();
function fail(name, fault) {
  failed.add(name);
  console.error(`${name}: ${fault}`);
}

/** Opens an empty page, whose errors and warnings are printed under the given name and make the command fail. */
async function open(name) {
  const page = await browser.newPage({ viewport: { width, height } });
  page.setDefaultTimeout(TIMEOUT);
  watchFaults(page, (fault) => fail(name, fault));
  return page;
}

async function takePictures(names) {
  for (let name = names.pop(); name; name = names.pop()) {
    const page = await open(name);
    try {
      await page.goto(`${address}dev.html?show=${name}`);
      const complete = () => page.waitForFunction(() => window.isComplete?.(), undefined, { polling: 50 });
      await complete();
      await page.waitForTimeout(SETTLED);
      await complete();
      await page.screenshot({ path: join(folder, `${name}.png`) });
    } catch (error) {
      fail(name, error.message);
    }
    await page.close();
  }
}

try {
  let names = positionals;
  if (!names.length) {
    const list = await open('list');
    await list.goto(`${address}dev.html`);
    await list.waitForSelector('nav a');
    names = await list.$$eval('nav a[href^="?show="]', (links) => links.map((link) => link.textContent));
    await list.close();
  }
  const count = names.length;
  await Promise.all(Array.from({ length: AT_ONCE }, () => takePictures(names)));
  console.log(`${count} screens shown, ${failed.size} with faults. The pictures are in ${folder}`);
  if (failed.size) process.exitCode = 1;
} finally {
  await browser.close();
  await launched.close();
  await server.close();
}
