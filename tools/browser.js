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
