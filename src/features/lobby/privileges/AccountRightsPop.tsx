/*
 * Loads the table of levels and then the player's record, and shows level, prestige and two salary
 * cards from them. The order matters, because both the prestige ceiling and the salaries are
 * worked out from the levels. After a claim, a card calls back into `loadRecord`, which refreshes
 * everything but the levels.
 */
import { Component, Label, screen } from '#engine';
import { Linker, Popup } from '#framework';
import { loadContent, PopupFrame, PushButton, Showpiece, text } from '#ui';
import type { PrivilegeLevel, PrivilegeRecord } from './endpoints.ts';
import { loadLevels } from './levels.ts';
import { capped, salaryOf } from './salary.ts';
import { SalaryCard, type SalaryView } from './salary-card.tsx';

/** Shows the privilege level that lifetime play has earned, and pays its weekly and monthly salary. */
export class AccountRightsPop extends Component {
  readonly outsideClose = false;
  level!: Label;
  prestige!: Label;
  week!: SalaryView;
  month!: SalaryView;
  private levels: PrivilegeLevel[] = [];
  private record?: PrivilegeRecord;

  /**
   * `loadLevels` sorts in ascending order, so the last row is the highest level. Before the levels
   * arrive this is 0.
   */
  private get maxPopularity() {
    return this.levels.at(-1)?.runningWater ?? 0;
  }

  override start() {
    loadLevels(this, (levels) => {
      this.levels = levels;
      this.loadRecord();
    });
  }

  loadRecord() {
    // Also runs after each claim, so the claimed flag and the amounts come from the server and
    // aren't adjusted here.
    loadContent(this, Linker('GetAccountPrivilegesInfo'), (record) => this.showRecord(record));
  }

  showRecord(record: PrivilegeRecord) {
    this.record = record;
    this.level.string = record.level ?? 0;
    this.prestige.string = capped(record.flow ?? 0, this.maxPopularity);
    for (const card of [this.week, this.month]) card.show(salaryOf(card.period, record, this.levels));
  }

  onRules() {
    // The rules can be opened before loading ends. The popup then gets an empty record, no levels
    // and 0 for both maximums.
    const { record = {}, levels, maxPopularity } = this;
    Popup('AccountRightsRulePop').show((pop) =>
      pop.init(record, levels, levels.at(-1)?.level ?? 0, maxPopularity),
    );
  }
}

export default screen(AccountRightsPop, (pop, part) => {
  // What the two cards share. Only their name, period, position across and `ref` differ, and
  // `period` decides which salary `showRecord` works out for each.
  const card = { onRules: () => pop.onRules(), onClaimed: () => pop.loadRecord(), y: -94 };
  return (
    <PopupFrame title="账号特权" width={1040} height={660} y={-12}>
      <Showpiece picture="icon-vip" size={112} x={-384} y={200} />
      <Label {...text.heading} string="您的特权等级：" anchorX={0} x={-280} y={226} />
      <Label {...text.gold} ref={part.level} string="-" size={48} anchorX={0} x={-92} y={228} />
      <Label {...text.heading} string="您累计的声望值：" anchorX={0} x={-280} y={164} />
      <Label {...text.gold} ref={part.prestige} string="-" size={32} anchorX={0} x={-68} y={164} fit={320} />
      <PushButton
        text="规则"
        icon="icon-rules"
        look="plain"
        width={180}
        x={384}
        y={194}
        click={() => pop.onRules()}
      />
      <SalaryCard {...card} name="week" ref={part.week} period="week" x={-242} />
      <SalaryCard {...card} name="month" ref={part.month} period="month" x={242} />
    </PopupFrame>
  );
});
