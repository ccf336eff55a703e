import { type Node, Widget } from '#engine';
import { WidgetFix } from '#ui';

type Place = Partial<Pick<Widget, 'left' | 'right' | 'top' | 'centerX'>>;

/** The height at the bottom of the screen that the seats' totals take, and on the left also the chat's tab. */
export const BOTTOM_MARGIN = { left: 194, right: 90 };

/**
 * Where the parts of a room's menu stand. They keep clear of the seats, their totals in the corners and the drawer's
 * handle, which is at the right edge above the right column.
 */
export const PLACES = {
  autoTrial: { left: 4, top: 94 },
  menuLeft: { left: 10, top: 212 },
  newYear: { right: 104, top: 90 },
  menuRight: { right: 10, top: 182 },
  menuRight2: { right: 104, top: 182 },
  phoneCharge: { centerX: 0, top: 2 },
  slotPanel: { centerX: 0, top: 18 },
  slotSwitch: { centerX: 0, top: 126 },
  horseRaceLamp: { centerX: 0, top: 186 },
} satisfies Record<string, Place>;

/** Pins a node to a place, instead of any place of its own. */
export function pin(node: Node, place: Place) {
  node.getComponent(Widget)?.destroy();
  node.addComponent<Widget>(Widget, place);
  if (place.left !== undefined) node.addComponent(WidgetFix, { fixType: 'IPHONE_X_FIX' });
}
