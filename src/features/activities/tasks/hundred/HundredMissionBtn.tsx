/*
 * Places a menu button with a countdown beneath it in the room. The badge follows the heartbeat
 * replies heard on the bus for as long as the button exists.
 */
import { bus, Component, screen } from '#engine';
import { gx, ON_BEAT_HTTP_RECEIVED, Popup } from '#framework';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { BUTTON_SIZE, bareClock, CountdownLabel, colors, text } from '#ui';
import { HUNDRED_BADGE, updateBadge } from './badge.ts';

/** Opens the hundred mission from a room, and disappears when the mission's time is up. */
export class HundredMissionBtn extends Component {
  timeLeft!: CountdownLabel;

  override onLoad() {
    // The whole heartbeat reply is handed on, since `updateBadge` picks out the field it needs.
    this.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail }) => updateBadge(detail));
  }

  override start() {
    // The account keeps the end time in seconds, so it is multiplied by 1000 to get milliseconds.
    // Destroying the node removes the button and its label together.
    this.timeLeft.countTo(gx.account.bountyEndTime * 1000, () => this.node.destroy());
  }
}

export default screen(HundredMissionBtn, (_, part) => (
  <node width={BUTTON_SIZE} height={104}>
    <MenuButton
      icon="task-hundred"
      caption="百元任务"
      tone="gold"
      badges={[HUNDRED_BADGE]}
      y={10}
      click={() => Popup('HundredMissionPop').show()}
    />
    <CountdownLabel
      {...text.count}
      ref={part.timeLeft}
      write={bareClock}
      size={18}
      color={colors.gold}
      y={-43}
    />
  </node>
));
