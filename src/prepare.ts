/*
 * Registers pictures, fonts and screen files, starts the framework, then creates the managers and
 * installs each feature found by file pattern.
 */
import { CCGlobal, type Feature, features, screens, startFramework } from '#framework';
import { createManagers, openHost } from '#platform';
import { addDigitFonts, addPictures } from '#ui';
import { screenFiles } from './screens.gen.ts';
import { customerService, page, servers } from './settings.ts';

const installFiles = import.meta.glob<Feature>('./**/install.ts', { eager: true, import: 'default' });

/** What the game needs before its first scene, wherever it runs. */
export function prepareGame(): Promise<void> {
  addPictures();
  addDigitFonts();
  screens.setFiles(screenFiles);
  CCGlobal.customerService = customerService;
  const ready = startFramework({ host: openHost(page), servers });
  createManagers();
  features.install(Object.values(installFiles));
  // Returned last, so whoever awaits the start also finds the managers and features set up.
  return ready;
}
