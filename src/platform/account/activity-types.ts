/** The servers' `activityType` of the activities that are opened from outside the activity centre. */
export const ACTIVITY = {
  tenThousand: 9,
  richMan: 14,
  scratchCards: 19,
  seacraft: 20,
  monthEnd: 23,
  seaReward: 24,
  seaRebate: 25,
} as const;
