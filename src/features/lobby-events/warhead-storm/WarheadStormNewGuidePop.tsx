import { Component, screen, stage } from '#engine';
import { closePopup, gx } from '#framework';
import { setStormGuideStep } from '#platform';
import { GuidePrompt } from './guide-prompt.tsx';

/** Invites a new player to spend their first warhead in the storm. The lobby's opening popups take over from there. */
export class WarheadStormNewGuidePop extends Component {
  readonly outsideClose = false;
  declare closeResult: 'skip';

  onGoClick() {
    setStormGuideStep('invited');
    closePopup(this);
    if (stage.scene?.name !== 'HomeScene') gx.SceneManager.loadScene('HomeScene');
    else if (!stage.scene.find('HomeLayer')) gx.SceneManager.loadLayer('HomeLayer');
    else gx.PopupManager.initLoginPopups();
  }

  onSkip() {
    gx.PopupManager.showStormWeakGuide = true;
    closePopup(this, 'skip');
  }
}

export default screen(WarheadStormNewGuidePop, (pop) => (
  <GuidePrompt
    prompt={pop}
    headline="弹头到手，话费我有！"
    words={'用刚得到的弹头炸开宝箱，\n收集锻造碎片，就能锻造话费！'}
  />
));
