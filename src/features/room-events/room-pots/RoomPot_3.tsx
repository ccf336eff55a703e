/*
 * The pot's panel in the look of the third theme.
 */
import { screen } from '#engine';
import { potTree, RoomPotPanel } from './room-pot-panel.tsx';
import { POT_THEMES } from './themes.ts';

export default screen(RoomPotPanel, (pot) => potTree(pot, POT_THEMES[2]));
