import { Component, screen } from '#engine';
import { closePopup, gx } from '#framework';
import { GuidePrompt } from './guide-prompt.tsx';

/** Tells a returning player about the storm, and offers to lead them there. */
export class WarheadStormOldGuidePop extends Component {
  readonly outsideClose = false;
  declare closeResult: 'skip';

  onGoClick() {
    gx.PopupManager.showWarheadStormGuide();
    closePopup(this);
  }

  onSkip() {
    closePopup(this, 'skip');
  }
}

export default screen(WarheadStormOldGuidePop, (pop) => (
  <GuidePrompt
    prompt={pop}
    headline="全新玩法上线！"
    words={'用弹头炸开宝箱赢取海量金币，\n还能收集碎片锻造话费！'}
  />
));
