import { Component, screen } from '#engine';
import { gx, newBuryingPoint, Popup, screens, Toast } from '#framework';
import { IconButton } from '#ui';

/** The way out of the room. */
export class DrawerMenu extends Component {
  /** Asks the player whether he really wants to go. */
  onBackHomeScene() {
    newBuryingPoint('A_VELQUIN0115000973');
    const leave = () => gx.SceneManager?.loadScene('HomeScene');
    if (!screens.has('GameExitPop')) {
      Toast('确定退出房间吗？')
        .dialogStyle()
        .show(leave, () => {});
      return;
    }
    Popup('GameExitPop')
      .outsideClose(false)
      .show(
        (pop) => pop.init('exitRoom'),
        (isSure) => isSure && leave(),
      );
  }
}

export default screen(DrawerMenu, (menu) => (
  <node left={0} right={0} top={0} bottom={0} zOrder={10_000}>
    <IconButton icon="icon-exit" round right={10} centerY={50} click={() => menu.onBackHomeScene()} />
  </node>
));
