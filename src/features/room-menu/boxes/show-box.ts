import { Popup, type PopupEnd } from '#framework';
import { type CannonUpgrade, parseBoxRule } from '#platform';

const GIFT = 1;
const WARHEAD = 2;

/** Shows the box that an unlock has granted, and then calls `done`. Without a box, calls `done` at once. */
export function showBox(upgrade: CannonUpgrade, done: () => void) {
  const rule = upgrade.nowCannonLvConfig?.boxRule;
  if (!upgrade.upGradeData.boxAward?.length || !rule) {
    done();
    return;
  }
  const { kind } = parseBoxRule(rule);
  if (kind === GIFT) {
    Popup('NewPlayerGiftPop')
      .inTurn()
      .finally((end) => end === 'unopened' && done())
      .show((pop) => pop.initData(upgrade, done));
    return;
  }
  const onEnd = (end: PopupEnd) => end !== 'cleared' && done();
  if (kind === WARHEAD) {
    Popup('NewWarheadPop')
      .finally(onEnd)
      .show((pop) => pop.init(upgrade));
  } else {
    Popup('NewCannonPop').finally(onEnd).show();
  }
}
