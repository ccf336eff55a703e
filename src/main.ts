import { showStage, useBrowserWorld } from './engine/browser.ts';
import { gx } from './framework/gx.ts';
import { editionTitle } from './platform/host/edition.ts';
import { prepareGame } from './prepare.ts';
import { loadFonts } from './ui/fonts.ts';
import { addSounds } from './ui/sounds/studio.ts';

useBrowserWorld();
addSounds();
await Promise.all([prepareGame(), loadFonts()]);
document.title = editionTitle();
gx.SceneManager?.loadScene('LoginScene');
await showStage(document.getElementById('game') as HTMLElement);
if (import.meta.env.DEV) (await import('./dev/handle.ts')).offerHandle();
