import { showStage, useBrowserWorld } from './engine/browser.ts';
import { gx } from './framework/gx.ts';
import { prepareGame } from './prepare.ts';
import { loadFonts } from './ui/fonts.ts';
import { addSounds } from './ui/sounds/studio.ts';

useBrowserWorld();
addSounds();
await Promise.all([prepareGame(), loadFonts()]);
gx.SceneManager?.loadScene('LoginScene');
await showStage(document.getElementById('game') as HTMLElement);
if (import.meta.env.DEV) (await import('./dev/handle.ts')).offerHandle();
