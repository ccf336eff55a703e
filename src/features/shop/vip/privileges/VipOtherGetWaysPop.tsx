/*
 * Shows the picture whose address the account's configuration gives in `vipRule`, as soon as the
 * popup starts. Without an address the frame stays empty; the privileges popup shows its button to
 * this one only if there is an address.
 */
import { Component, screen } from '#engine';
import { gx } from '#framework';
import { RulePicture } from '#src/ui/popups/rule-picture.tsx';
import { FeatureFrame, FrameWell } from '#ui';

/** The server's picture of the ways to earn VIP experience. */
export class VipOtherGetWaysPop extends Component {
  readonly outsideClose = false;
  picture!: RulePicture;

  override start() {
    const { vipRule } = gx.account.initConfig;
    if (vipRule) this.picture.show(vipRule);
  }
}

export default screen(VipOtherGetWaysPop, (_, part) => (
  <FeatureFrame look="royal" title="获取VIP经验" width={880} height={420}>
    <FrameWell name="content" width={800} height={300} y={-18}>
      <RulePicture name="spt" ref={part.picture} width={760} height={270} />
    </FrameWell>
  </FeatureFrame>
));
