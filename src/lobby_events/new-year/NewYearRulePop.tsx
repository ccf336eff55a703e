import { Component, screen } from '#engine';
import { RulePicture } from '#src/ui/popups/rule-picture.tsx';
import { FeatureFrame, FrameWell } from '#ui';

export class NewYearRulePop extends Component {
  picture!: RulePicture;

  init(address: string) {
    this.picture.show(address);
  }
}

/** The root waits above the screen for the opener's action to lower it. */
export default screen(NewYearRulePop, (_, part) => (
  <node y={760}>
    <FeatureFrame look="ember" title="活动规则" width={900} height={580} y={-226}>
      <FrameWell width={830} height={470} y={-18} />
      <RulePicture ref={part.picture} width={800} height={446} y={-18} />
    </FeatureFrame>
  </node>
));
