/*
 * Draws one activity's tab and keeps the fields that its page will receive. `initView` has to run
 * first, because the popup reads `fields` on selection; `setTabState` then only switches the
 * highlight.
 */
import { Button, Component, Label, type Node, screen } from '#engine';
import { type ActivityEntry, type ActivityFields, activityBadge } from '#platform';
import { BadgeDot, CornerTag, colors, NotifyBadge, Panel, text } from '#ui';

/**
 * The popups derive their column widths from this, and `ActivityPop` its scroll distance too.
 */
export const TAB = { width: 208, height: 72 };

/** By `showStatus`, from 1. */
const FLAGS = ['最新', '限时', '推荐'];

/** One activity in the centre's column of tabs. */
export class ActivityTab extends Component {
  plainName!: Label;
  selectedName!: Label;
  checkMark!: Node;
  flag!: Node;
  flagText!: Label;
  badge!: NotifyBadge;
  /** The activity's fields, which are passed to the tab's page. */
  declare fields: ActivityFields;

  initView(entry: ActivityEntry) {
    const { activityId, activityType, activityName = '', showStatus = 0 } = entry;
    const { bannerUrl = '', ruleUrl = '', canDrawAble = false } = entry;
    this.fields = { activityId, activityType, activityName, bannerUrl, ruleUrl, canDrawAble };
    this.plainName.string = activityName;
    this.selectedName.string = activityName;
    // Status 2 shows the second flag. For 0 or an unknown status the lookup gives `undefined`, and
    // the flag is hidden.
    this.flagText.string = FLAGS[showStatus - 1] ?? '';
    this.flag.active = this.flagText.string !== '';
    // Must follow the assignment of `fields`, from which it takes the activity's id.
    this.bindNotifyType();
  }

  bindNotifyType() {
    this.badge.bindNotifyTypes([activityBadge(this.fields.activityId)]);
  }

  setTabState(isSelected: boolean) {
    // The highlighted panel carries its own copy of the name and lies over the plain one, which
    // therefore stays active.
    this.checkMark.active = isSelected;
  }
}

export default screen(ActivityTab, (_, part) => (
  <Button shrinks={false} {...TAB}>
    <Panel picture="tab" {...TAB} />
    <Label {...text.heading} ref={part.plainName} color={colors.hint} fit={150} x={4} />
    <Panel nodeRef={part.checkMark} picture="tab-on" active={false} {...TAB}>
      <Label {...text.heading} ref={part.selectedName} fit={150} x={4} />
    </Panel>
    <CornerTag
      textRef={part.flagText}
      nodeRef={part.flag}
      width={58}
      height={28}
      x={-78}
      y={25}
      rotation={-12}
    />
    <NotifyBadge ref={part.badge} x={TAB.width / 2 - 14} y={TAB.height / 2 - 12}>
      <BadgeDot />
    </NotifyBadge>
  </Button>
));
