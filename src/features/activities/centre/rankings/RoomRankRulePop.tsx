/*
 * Looks up a ranking's rules by activity type and hands them to the base popup, or an empty list
 * for an unknown type.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';
import { ROOM_RANKINGS } from './room-rankings.ts';

/** The rules of a special room's ranking. */
export class RoomRankRulePop extends RulePop {
  init(activityType: number) {
    const { rules = [] } = ROOM_RANKINGS[activityType] ?? {};
    this.showPoints(rules);
  }
}

export default screen(RoomRankRulePop, (_, part) => <RuleFrame part={part} />);
