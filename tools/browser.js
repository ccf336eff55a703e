import { chromium } from 'playwright-core';
import { findBrowser } from './setup.js';

/** Starts a browser without a window, for any number of programs to connect to. It draws without a graphics card. */
export function launchBrowser() {
  const executablePath = findBrowser();
  return chromium.launchServer({
    // Where none is found by name, it may have installed itself in its usual place.
    ...(executablePath ? { executablePath } : { channel: 'chrome' }),
    args: [
      '--use-gl=angle',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
      '--ignore-gpu-blocklist',
    ],
  });
}
