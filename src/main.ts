import { showStage, useBrowserWorld } from './engine/browser.ts';
import { screens } from './framework/screens.ts';
import { screenFiles } from './screens.gen.ts';

useBrowserWorld();
screens.setFiles(screenFiles);
await showStage(document.getElementById('game') as HTMLElement);
