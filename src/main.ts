import { showStage, useBrowserWorld } from './engine/browser.ts';
import { prepareGame } from './prepare.ts';
import { loadFonts } from './ui/fonts.ts';
import { addSounds } from './ui/sounds/studio.ts';

useBrowserWorld();
addSounds();
await Promise.all([prepareGame(), loadFonts()]);
await showStage(document.getElementById('game') as HTMLElement);
if (import.meta.env.DEV) (await import('./dev/handle.ts')).offerHandle();
