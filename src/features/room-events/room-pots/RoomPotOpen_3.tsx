/*
 * The pot's opening in the look of the third theme.
 */
import { screen } from '#engine';
import { openingTree, RoomPotOpen } from './room-pot-open.tsx';
import { POT_THEMES } from './themes.ts';

export default screen(RoomPotOpen, (_, part) => openingTree(part, POT_THEMES[2]));
