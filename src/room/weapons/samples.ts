/*
 * Puts each weapon view into a typical state for a preview, by calling its methods with fixed
 * values.
 */
import type { Samples } from '#src/dev/samples.ts';

const CENTRE = { x: 0, y: 0 };

export default {
  AnimBombBulletBoom: (blast) => blast.play(CENTRE),
  AnimDirllBulletBoom: (blast) => blast.play(CENTRE),
  CannonBombCoin: (panel) => panel.countTo(86_400),
  CannonBombTips(tips) {
    tips.init(false, true);
    tips.setTime(12);
  },
  CannonDrillCoin: (panel) => panel.countTo(1_286_400),
  CannonDrillTips(tips) {
    // The player's own drill at a bottom seat, with the guide shown.
    tips.init(false, true);
    tips.setTime(20);
    tips.setGuideView();
  },
  CannonStatusWarhead: (tip) => tip.init(29),
  FishMarks: (marks) => marks.init('AWARD', CENTRE),
} satisfies Samples;
