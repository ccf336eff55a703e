/*
 * Calls what these screens need before they show their usual state.
 */
import type { Samples } from '#src/dev/samples.ts';

export default {
  GuideActor: (actor) => actor.showWelcomeGuide(),
  GuideLocateTips: (tips) => tips.pointOut({ x: -70, y: 120 }),
  GuideTransferLayer: (cover) => cover.show(),
} satisfies Samples;
