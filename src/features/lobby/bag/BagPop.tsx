import { Component, screen } from '#engine';
import { closePopup } from '#framework';
import { PopupFrame } from '#ui';
import { Bag } from './bag-prop-info.tsx';
import { Profile } from './bag-user-info.tsx';
import { type ChangeHead, HeadChooser } from './change-head.tsx';
import { type ChangeUserName, NameForm } from './change-user-name.tsx';

/** The player's own page: the profile on the left, items and cannon skins on the right. */
export class BagPop extends Component {
  changeHead!: ChangeHead;
  changeUserName!: ChangeUserName;

  /** The back key closes an open dialog before it closes the page. */
  onGameBack() {
    const dialog = [this.changeHead, this.changeUserName].find(({ node }) => node.active);
    if (dialog) dialog.close();
    else closePopup(this);
  }
}

export default screen(BagPop, (pop, part) => (
  <PopupFrame title="我的背包" width={1220} height={664} y={-12}>
    <Profile
      x={-378}
      y={-8}
      onHead={(headType) => pop.changeHead.init(headType)}
      onRename={() => pop.changeUserName.open()}
      onLeave={() => closePopup(pop)}
    />
    <Bag x={204} y={-8} onLeave={() => closePopup(pop)} />
    <HeadChooser zOrder={1} ref={part.changeHead} />
    <NameForm zOrder={1} ref={part.changeUserName} />
  </PopupFrame>
));
