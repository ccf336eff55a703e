/*
 * Puts a sign with the opening hours over a room's card and removes it once the server's time
 * falls within them. The sign's active state is the record of being closed: init sets it, each tap
 * reads it, and the clock's tick clears it.
 */
import { build, Component, having, Label, type Node, screen } from '#engine';
import { serverClock, Toast } from '#framework';
import type { Room } from '#platform';
import { Panel, TIME_TICK, TimeTick, text } from '#ui';
import { CARD_HEIGHT, CARD_WIDTH, enterRoom, RoomItem } from './room-item.tsx';

/** Whether the server's time is within one of the ranges of "12:00-14:00,22:00-02:00". */
function isWithin(openTime: string) {
  return openTime.split(',').some((range) => {
    const [start = Number.NaN, end = Number.NaN] = range
      .split('-')
      .map((time) => serverClock.secondsUntil(time));
    // At 23:00 the range 22:00-02:00 gives -3600 and -75600, so the end lies before the start and
    // either half suffices. A range without an end gives NaN, which fails both comparisons.
    const runsPastMidnight = end < start;
    return runsPastMidnight ? start <= 0 || end > 0 : start <= 0 && end > 0;
  });
}

/** The card of a room with opening hours. It shows them until the room opens, and from then on stays open. */
export class TimeRoomScrollItem extends Component {
  hours!: Label;
  closedSign!: Node;
  private card?: Node;
  private openTime = '';

  override onLoad() {
    this.listen(this.node, TIME_TICK, () => this.openIfDue());
  }

  init(room: Room) {
    const { openTime = '' } = room.extra;
    const click = () => (this.closedSign.active ? Toast('房间暂未开放').show() : enterRoom(room));
    // Lets init run again for another room without leaving the former card behind.
    this.card?.destroy();
    this.card = this.node.addChild(build(<RoomItem room={room} click={click} />), -1);
    this.openTime = openTime;
    this.hours.string = openTime;
    this.closedSign.active = openTime !== '';
    // Before the clock is synced the hours can't be judged, so the sign stays until a later tick.
    if (serverClock.isSynced) this.openIfDue();
  }

  private openIfDue() {
    if (this.closedSign.active && isWithin(this.openTime)) this.closedSign.active = false;
  }
}

export default screen(TimeRoomScrollItem, (_, part) => (
  <node width={CARD_WIDTH} height={CARD_HEIGHT} also={having(TimeTick)}>
    <Panel nodeRef={part.closedSign} picture="well" width={275} height={56} y={70} active={false}>
      <Label {...text.body} ref={part.hours} fit={255} />
    </Panel>
  </node>
));
