import { chromium } from 'playwright-core';
import { findBrowser } from './setup.js';

/** Starts a browser without a window, for any number of programs to connect to. It draws without a graphics card. */
export async function launchBrowser() {
  const executablePath = findBrowser();
  const options = {
    // Where none is found by name, it may have installed itself in its usual place.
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
    throw new Error('No browser starts here. Please install Chromium, or name one in the setting CHROMIUM.', {
      cause,
    });
  }
}
