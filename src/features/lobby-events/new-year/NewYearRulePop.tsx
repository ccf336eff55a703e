/*
 * Shows the event's rules as a picture in a fixed frame; the address comes only through init, so
 * init has to be called when the popup is shown.
 */
import { Component, having, screen } from '#engine';
import { FitFrame } from '#src/ui/popups/fit-frame.ts';
import { RulePicture } from '#src/ui/popups/rule-picture.tsx';
import { FeatureFrame, FrameWell } from '#ui';

export class NewYearRulePop extends Component {
  picture!: RulePicture;

  init(address: string) {
    this.picture.show(address);
  }
}

export default screen(NewYearRulePop, (_, part) => (
  <FeatureFrame look="ember" title="活动规则" width={900} height={580} y={-10}>
    <FrameWell width={830} top={73} bottom={37} />
    <RulePicture ref={part.picture} width={800} height={446} y={-18} also={having(FitFrame)} />
  </FeatureFrame>
));
