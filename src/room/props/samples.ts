/*
 * Poses the lock-on line and a cooling prop button with fixed values, without a prop to drive
 * them.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  LocateLine: (line) => {
    line.content.opacity = 255;
    line.updateLine({ x: 360, y: 180 });
  },
  PropCoolDown: (button) => {
    button.iconSprite.picture = 'locate';
    button.count = 12;
    button.setAutoUse(true);
    button.startCool();
    button.updatePercent(0.6);
  },
} satisfies Samples;
