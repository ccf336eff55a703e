import type { Component } from '#engine';
import { closePopup, serverClock } from '#framework';

/** An event's popup closes with "hide" to make its opener drop the event's button. */
type EventPopup = Component & { closeResult: 'hide' };

/** Closes the popup, with "hide" if the event's end is known and has passed. */
export function closeEventPopup(popup: EventPopup, endTime?: number) {
  if (endTime !== undefined && endTime <= serverClock.now) closePopup(popup, 'hide');
  else closePopup(popup);
}

/** Closes the popup if a failure's message says that its event is over. */
export function closeIfEnded(popup: EventPopup, message: string) {
  if (message === '活动已结束') closePopup(popup, 'hide');
}
