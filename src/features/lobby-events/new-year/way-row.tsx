/*
 * Builds one row of a sheet that lists ways to earn a word: a picture, a description with
 * progress, and a button. The row's condition text is parsed once and supplies the progress goal,
 * the koi picture and the room to enter. A press runs `go` on the row's component, which picks the
 * destination by channel and tells the enclosing sheet through `CLOSE_ACTION` that the player is
 * leaving.
 */
import { Component, defineEvent, Label, Sprite } from '#engine';
import { gx, Popup, Toast } from '#framework';
import { FrameWell, PushButton } from '#ui';
import type { NewYearInfo, WordWay } from './endpoints.ts';
import { festiveText } from './looks.tsx';
import { CHANNELS, DEFAULT_ROOM, KOI, readCondition, type WordCondition } from './words.ts';

/** Bubbles up from a row to its sheet. "true" means that the row leads to another screen. */
export const CLOSE_ACTION = defineEvent<string>('closeAction');

const RANDOM_GIFT_LOTTERY = 5;

/**
 * A channel without an entry still gets a row, since `WayRow` falls back to a gift icon and a
 * general button text.
 */
const LOOKS: Record<number, { icon: string; go: string; done?: string }> = {
  [CHANNELS.signIn]: { icon: 'icon-signin', go: '去签到', done: '已签到' },
  [CHANNELS.invitations]: { icon: 'icon-share', go: '去邀请', done: '已邀请' },
  [CHANNELS.lottery]: { icon: 'icon-wheel', go: '去抽奖' },
  [CHANNELS.recharge]: { icon: 'icon-shop', go: '去充值' },
  [CHANNELS.fishing]: { icon: 'icon-fish', go: '去捕鱼' },
};

/** Leads to the feature where a word is earned. */
export class ReceiveSpringWordItem extends Component {
  channel = 0;
  roomId = DEFAULT_ROOM;

  go() {
    // Fishing sends `CLOSE_ACTION` itself, after its lock check. Sent here, the event would
    // announce a departure even when a locked room keeps the player where they are.
    if (this.channel === CHANNELS.fishing) return this.goFishing();
    this.node.emitEvent(CLOSE_ACTION, 'true');
    if (this.channel === CHANNELS.signIn) gx.PopupManager.signPop();
    else if (this.channel === CHANNELS.invitations) Popup('ShareRecruitPop').show();
    else if (this.channel === CHANNELS.lottery) gx.PopupManager.showActivityPop(RANDOM_GIFT_LOTTERY);
    else if (this.channel === CHANNELS.recharge) gx.PopupManager.showAllPackage();
  }

  private goFishing() {
    const { roomConfig } = gx.account;
    const room = roomConfig.getRoomConfigById(this.roomId);
    // If the lookup finds no room, the lock check is skipped and the default room is entered
    // below.
    if (room && !roomConfig.isRoomUnlcoked(room.id))
      return Toast(`${room.enterBatteryLv}级解锁该房间`).show();
    this.node.emitEvent(CLOSE_ACTION, 'true');
    gx.SceneManager.enterGameRoom(room?.id ?? roomConfig.defaultRoomId);
  }
}

/** The player's progress towards the row's goal, and the button's text when there is nothing to do now. */
function progressOf({ days, invitationNum }: WordCondition, info: NewYearInfo, done = '已完成') {
  // The first number is capped at the goal, so 9 signed days towards 7 read "(7/7)".
  const ratio = (reached: number, goal: number) => `(${Math.min(reached, goal)}/${goal})`;
  if (days) {
    // The button can be off for two reasons. With 3 of 7 days and today signed it shows `done`; at
    // 7 of 7 it shows the completed text, whether or not today is signed.
    const today = gx.account.isTodaySigned ? done : undefined;
    return { ratio: ratio(info.signDays, days), finished: info.signDays >= days ? '已完成' : today };
  }
  // Without a goal there is nothing to count, and `finished` stays undefined, which keeps the
  // button enabled.
  if (!invitationNum) return { ratio: '' };
  return {
    ratio: ratio(info.invitationNum, invitationNum),
    finished: info.invitationNum >= invitationNum ? done : undefined,
  };
}

export function WayRow({
  way,
  info,
  width,
  height,
}: {
  way: WordWay;
  info: NewYearInfo;
  width: number;
  height: number;
}) {
  const condition = readCondition(way.wordCondition);
  const look = LOOKS[way.channel] ?? { icon: 'icon-gift', go: '前往' };
  const { ratio, finished } = progressOf(condition, info, look.done);
  let row: ReceiveSpringWordItem;
  return (
    <ReceiveSpringWordItem
      ref={(it) => {
        row = it;
      }}
      channel={way.channel}
      roomId={condition.roomConfigId ?? DEFAULT_ROOM}
      width={width}
      height={height}
    >
      <FrameWell width={width} height={height} />
      <Sprite
        picture={condition.fishConfigId === KOI ? 'new-year-koi' : look.icon}
        width={68}
        height={68}
        x={54 - width / 2}
      />
      <Label {...festiveText} string={way.descr + ratio} anchorX={0} x={104 - width / 2} fit={width - 290} />
      <PushButton
        text={finished ?? look.go}
        look="gold"
        disabled={finished !== undefined}
        width={156}
        height={68}
        x={width / 2 - 92}
        click={() => row.go()}
      />
    </ReceiveSpringWordItem>
  );
}
