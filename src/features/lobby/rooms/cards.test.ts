/*
 * Tests the lobby's cards by touch and by clock. The first two tests put a single card on the
 * stage by hand and watch enterGameRoom through a spy, and the last one looks at a card that the
 * lobby builds itself.
 */
import { expect, test, vi } from 'vitest';
import { stage, touches } from '#engine';
import { gx, serverClock } from '#framework';
import { LocalServer } from '../../../../test/local-server.ts';
import { arriveInLobby } from '../../../../test/session.ts';
import CarouselCard, {
  ITEM_CLICK,
  ITEM_TOUCH_END,
  ITEM_TOUCH_MOVE,
  type RoomScrollItem,
} from './RoomScrollItem.tsx';
import TimedCard, { type TimeRoomScrollItem } from './TimeRoomScrollItem.tsx';

async function arrive() {
  const session = await arriveInLobby({ as: 'veteran' });
  // The mock keeps the scene in place, so that a test can go on after a room was entered.
  const enter = vi.spyOn(gx.SceneManager, 'enterGameRoom').mockReturnValue();
  return { ...session, enter, room: session.account.roomConfig.getRoomConfigById(9)! };
}

test('a carousel card tells a drag from a tap, and only a tap enters the room', async () => {
  const { enter, room } = await arrive();
  const card = stage.scene!.addChild(CarouselCard.create(), 1000);
  card.getScript<RoomScrollItem>()!.init(room);
  const heard: string[] = [];
  card.on(ITEM_TOUCH_MOVE, () => heard.push('move'));
  card.on(ITEM_TOUCH_END, () => heard.push('end'));
  card.on(ITEM_CLICK, () => heard.push('click'));
  // Drags from the card's centre by x and returns the events of this gesture alone, since splice
  // also empties the list for the next one.
  const slide = (x: number) => {
    const end = card.toWorld({ x, y: 0 });
    touches.start(1, card.toWorld());
    touches.move(1, end);
    touches.end(1, end);
    return heard.splice(0);
  };

  // The slack is 2 and a drag has to exceed it: 3 is a drag, while 2 below is still a tap.
  expect(slide(3)).toEqual(['move', 'end']);
  expect(slide(400)).toEqual(['move', 'end']);
  expect(enter).not.toHaveBeenCalled();
  expect(slide(2)).toEqual(['click']);
  expect(enter.mock.calls).toEqual([[9]]);
});

test('a card with opening hours refuses taps until one of its ranges begins', async () => {
  const { game, server, enter, room } = await arrive();
  // Sets the server ten seconds before the second range begins, so the step of 10 further down
  // lands on 22:00:00.
  server.clockOffset += serverClock.parse('21:59:50') - server.now;
  // The server counts in milliseconds, the clock is set in seconds.
  serverClock.set(server.now / 1000);
  const openTime = '12:00-14:00,22:00-02:00';
  const card = stage.scene!.addChild(TimedCard.create(), 1000);
  card.getScript<TimeRoomScrollItem>()!.init({ ...room, extra: { openTime } });

  await game.press(room.name);
  await game.see('房间暂未开放');
  expect(game.texts('TimeRoomScrollItem')).toContain(openTime);
  expect(enter).not.toHaveBeenCalled();

  // The sign's wording doesn't decide when the room opens.
  card.getScript<TimeRoomScrollItem>()!.hours.string = '晚上开放';
  await game.step(10);
  // The text is gone because the whole sign is hidden, and the same tap that was refused before
  // now enters the room.
  expect(game.texts('TimeRoomScrollItem')).not.toContain('晚上开放');
  await game.press(room.name);
  expect(enter.mock.calls).toEqual([[9]]);
});

test('the pot on the classic mode’s card comes with a later request if the first one fails', async () => {
  const server = new LocalServer();
  server.intercept('GetPoolInfo', () => 'offline');
  const { game } = await arriveInLobby({ server });
  // A pot is recognized by its text, a bare number of six digits or more.
  const pots = () => game.texts('ModelSelect').filter((text) => /^\d{6,}$/.test(text));
  expect(pots()).toEqual([]);
  // Without a handler the interception ends, and a request made during the next 21 seconds brings
  // the pot.
  server.intercept('GetPoolInfo');
  await game.step(21);
  expect(pots()).toHaveLength(1);
});
