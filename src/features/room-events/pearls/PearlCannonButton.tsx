import { Component, screen } from '#engine';
import { MenuButton } from '#src/room/menus/menu-button.tsx';

/** A menu button for the pearl room's cannon levels. No menu shows it at present. */
export class PearlCannonButton extends Component {}

export default screen(PearlCannonButton, () => (
  <MenuButton icon="beimingpao" caption="解锁炮台" tone="gold" />
));
