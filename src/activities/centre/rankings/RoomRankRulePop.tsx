/*
 * Lists one activity type's rules in a popup, looked up in a table on `init`.
 */
import { screen } from '#engine';
import { RuleFrame, RulePop } from '#src/ui/popups/RulePop.tsx';
import { ROOM_RANKINGS } from './room-rankings.ts';

/** The rules of a special room's ranking. */
export class RoomRankRulePop extends RulePop {
  /**
   * An activity type without an entry, or an entry without rules, adds no items.
   */
  init(activityType: number) {
    const { rules = [] } = ROOM_RANKINGS[activityType] ?? {};
    for (const [index, rule] of rules.entries()) this.createRuleItem(index + 1, rule, this.points);
  }
}

export default screen(RoomRankRulePop, (_, part) => <RuleFrame part={part} />);
