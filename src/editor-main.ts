import { setWorld } from '#engine';
import { exposeGame } from './dev/handle.ts';
import { showStage, useBrowserWorld } from './engine/browser.ts';
import { startEditor } from './features/editor/start.ts';
import { openHost } from './platform/index.ts';
import { page } from './settings.ts';
import { loadFonts } from './ui/fonts.ts';
import { addSounds } from './ui/sounds/studio.ts';

useBrowserWorld();
// The game's store falls back to memory when a write fails. Here a failed save must be reported.
setWorld({ storage: localStorage });
addSounds();
await Promise.all([loadFonts(), showStage(document.body)]);
openHost(page);
startEditor();
exposeGame();
