/*
 * Shows a rules picture in a framed popup. The address comes from the caller through initRule, and
 * until that call the frame has no picture.
 */
import { Component, having, screen } from '#engine';
import { FitFrame } from '#src/ui/popups/fit-frame.ts';
import { RulePicture } from '#src/ui/popups/rule-picture.tsx';
import { Panel, PopupFrame } from '#ui';

/** Shows the server's picture of the recruiting rules. */
export class ShareRecuitRule extends Component {
  picture!: RulePicture;

  /**
   * Must be called with a loaded address; the recruiting page doesn't open this popup without one.
   */
  initRule(address: string) {
    this.picture.show(address);
  }
}

export default screen(ShareRecuitRule, (_, part) => (
  <PopupFrame title="收徒规则" width={880} height={580}>
    <Panel picture="well" width={810} top={66} bottom={38} />
    <RulePicture ref={part.picture} width={760} height={444} y={-14} also={having(FitFrame)} />
  </PopupFrame>
));
