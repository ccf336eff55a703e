import { Component, delay, fadeOut, RichText, screen, sequence } from '#engine';
import { gx } from '#framework';
import { SpeechBubble, text } from '#ui';

const gold = (words: string | number) => `<color=#FFEB00>${words}</>`;

/** Tells a player whose cannon has outgrown the room where they can use its full level. */
export class MaxLevelTip extends Component {
  text!: RichText;

  /** Returns whether there was a better room to name. */
  checkShowTips() {
    const { cannonLevel, roomConfig } = gx.account;
    const room = roomConfig.getEnterRoomConfig();
    if (!room || cannonLevel <= room.enterMaxBatteryLv) return false;
    const rooms = roomConfig.getRoomConfigByMaxLevel();
    const next = rooms
      .slice(rooms.findIndex(({ id }) => id === room.id))
      .find((other) => other.enterMaxBatteryLv > room.enterMaxBatteryLv);
    if (next) this.showTips(room.enterMaxBatteryLv, room.name, next.name);
    return next !== undefined;
  }

  showTips(level: number, room: string, nextRoom: string) {
    const { node } = this;
    // One line for each room, so that no line breaks inside a name.
    this.text.string = `${room}最高使用${gold(level)}级炮\n去${gold(nextRoom)}玩耍可使用${gold('更高炮等级')}哦！`;
    node.stopActions();
    node.active = true;
    node.opacity = 255;
    node.run(sequence(delay(3), fadeOut(0.5)), (isFinished) => {
      if (isFinished) node.active = false;
    });
  }
}

export default screen(MaxLevelTip, (_, part) => (
  <SpeechBubble width={476} height={104} active={false}>
    <RichText {...text.body} ref={part.text} wrap={448} y={2} />
  </SpeechBubble>
));
