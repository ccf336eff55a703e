import type { Round } from './days.ts';
import type { Player } from './player.ts';

/** An entry of the activity list. It runs in back-to-back rounds, so it can be tried on any date. */
export interface Activity {
  /** The client's code for the kind of activity. */
  type: number;
  /** Needed only where two activities share a type; see `activityIdOf`. */
  id?: number;
  name: string;
  /** The length of a round; see `roundOf`. */
  days: number;
  /** Whether the activity centre has a tab for it. */
  hasTab: boolean;
  /** Sorts the tabs; the type by default. */
  order?: number;
  /** The tab's corner flag: 1 new, 2 limited time, 3 recommended. */
  showStatus?: 1 | 2 | 3;
  bannerUrl?: string;
  ruleUrl?: string;
  /** Open to everybody by default. */
  isOpen?(player: Player): boolean;
  /** Lights the tab's badge. */
  canClaim?(player: Player): boolean;
  /** Answers `GetActivityInfo`, and the other keys that share its path. */
  info?(player: Player, body: Readonly<Record<string, unknown>>, round: Round): object;
}

export const activityIdOf = ({ id, type }: Pick<Activity, 'id' | 'type'>) => id ?? 1000 + type;
