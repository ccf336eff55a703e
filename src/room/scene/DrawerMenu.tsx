/*
 * Shows a round exit button that asks for confirmation and loads the home scene only if the player
 * agrees.
 */
import { Component, screen } from '#engine';
import { gx, newBuryingPoint, Popup } from '#framework';
import { IconButton } from '#ui';

/** The way out of the room. */
export class DrawerMenu extends Component {
  /** Asks the player to confirm leaving. */
  onBackHomeScene() {
    // The room's back key calls this method too, so both ways out ask first.
    newBuryingPoint('A_VELQUIN0115000973');
    Popup('GameExitPop')
      .outsideClose(false)
      .show(
        (pop) => pop.init('exitRoom'),
        (leaves) => leaves && gx.SceneManager?.loadScene('HomeScene'),
      );
  }
}

export default screen(DrawerMenu, (menu) => (
  <node fill>
    <IconButton icon="icon-exit" round right={10} centerY={50} click={() => menu.onBackHomeScene()} />
  </node>
));
