import { chromium } from 'playwright-core';
import { findBrowser } from './setup.js';

/** Starts a headless browser that any number of clients can connect to. It renders in software. */
export async function launchBrowser() {
  const executablePath = findBrowser();
  const options = {
    // If none is on the path, Chrome may be installed in its default location.
    ...(executablePath ? { executablePath } : { channel: 'chrome' }),
    args: [
      '--use-gl=angle',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
    ],
  };
  try {
    return await chromium.launchServer(options);
  } catch (cause) {
    throw new Error('The browser does not start. Install Chromium, or set CHROMIUM to its path.', {
      cause,
    });
  }
}

/** Warnings of the browser itself that say nothing about the game. */
const HARMLESS = /GPU stall|AudioContext was not allowed/;

/**
 * Calls back for every uncaught error, console error and console warning of a page.
 *
 * @param {import('playwright-core').Page} page
 * @param {(fault: string) => void} report
 */
export function watchFaults(page, report) {
  page.on('pageerror', (error) => report(error.stack ?? error.message));
  // The browser logs failed requests as console errors.
  page.on('console', (message) => {
    if (!['error', 'warning'].includes(message.type()) || HARMLESS.test(message.text())) return;
    report(`${message.text()} (${message.location().url})`);
  });
}
