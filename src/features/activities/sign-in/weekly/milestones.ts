/*
 * Turns the calendar's configuration rows and the player's sign-in total into a list of milestones
 * with their claim state.
 */
import type { SignInInfo } from '#platform';

const MILESTONE = 2;

/** The awards for a total of sign-in days, the nearest first. */
export function milestonesOf({ signConfigs, fishAccumulatedInfo }: SignInInfo) {
  const { signTime = 0, drawStatus = '' } = fishAccumulatedInfo ?? {};
  // With '7' drawn and 18 days signed, 7 is claimed, 15 can be claimed and 30 cannot yet.
  const claimed = drawStatus.split(',').map(Number);
  return signConfigs
    .filter(({ signType }) => Number(signType) === MILESTONE)
    .map(({ signCondition, propInfos = [] }) => {
      const days = Number(signCondition);
      const isClaimed = claimed.includes(days);
      return { days, awards: propInfos, isClaimed, canClaim: !isClaimed && signTime >= days };
    })
    .sort((a, b) => a.days - b.days);
}
