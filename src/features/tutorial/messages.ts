import { gx } from '#src/framework/gx.ts';
import { message } from '#src/framework/wire/message.ts';
import { applyUpgrade, propCount, propertyChange } from '#src/platform/account/messages.ts';
import { propIds } from '#src/ui/items.ts';

// The tutorial's player has no seat on the server, so each of its messages carries the access token.

/** The steps by their order numbers. */
export const STEP_NAMES = [
  'GuideStepWelcome',
  'GuideStepShotFish',
  'GuideStepCannon',
  'GuideStepLocate',
] as const;
export type StepName = (typeof STEP_NAMES)[number];

/** The step number that ends the tutorial. */
export const FINISHED = -1;

/** The two kinds of fish in the tutorial, with their numbers in a hit report. */
export const FISH_NUMBERS = { fish_xiaochouyu: 36, fish_jinshayu: 25 };
export type GuideFish = keyof typeof FISH_NUMBERS;

/** Reports the step that should come next. The response names the one to start; 0 or below ends the tutorial. */
export const GuideStepOrderMsg = message('GuideStepOrderMsg', 43, {
  send: { order: 'byte', token: 'string' },
  receive: { code: 'byte', order: 'byte' },
  optional: { cannonLevel: 'short' },
});

/** Reports a hit. The response is reshaped into a room's hit result. */
export const GuideBulletFireMsg = message('GuideBulletFireMsg', 44, {
  send: { fishConfigId: 'int', fishId: 'int', level: 'int', token: 'string' },
  receive: { fishId: 'int', gainCoins: 'int', coins: 'int', gainJewels: 'int', jewels: 'int' },
  parseResult: (hit) => ({
    ...hit,
    place: 0,
    fishOrder: 0,
    isCaught: Number(hit.gainCoins > 0),
    level: gx.ControlManager?.battery?.level ?? 0,
    props: Array.from({ length: hit.gainJewels }, () => propIds.jewel),
  }),
});

/** Unlocks the next cannon level. The response is that of a room, and updates the account likewise. */
export const GuideCannonUpgradeMsg = message('GuideCannonUpgradeMsg', 53, {
  send: { token: 'string' },
  optional: { propertyChange, boxAward: propCount, props: propCount },
  parseResult: applyUpgrade,
});
