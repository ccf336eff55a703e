import { Node } from '#engine';
import { Popup, type ScreenName } from '#framework';
import { samples } from '#src/dev/samples.ts';
import { screenFiles } from '#src/screens.gen.ts';

export const popupNames = (Object.keys(screenFiles) as ScreenName[]).filter((name) => name.endsWith('Pop'));

/** Opens a popup with its sample data. The result has its `node` once it shows. */
export function showSample(name: ScreenName) {
  const opened: { node?: Node } = {};
  Popup(name).show((pop) => {
    opened.node = pop instanceof Node ? pop : pop.node;
    samples[name]?.(pop);
  });
  return opened;
}
