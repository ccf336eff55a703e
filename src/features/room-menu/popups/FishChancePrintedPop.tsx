import { Component, Label, screen } from '#engine';
import { RulePicture } from '#src/ui/popups/rule-picture.tsx';
import { Panel, PopupFrame, text } from '#ui';

/** The catch rates. The picture comes from the file server, since only the servers know them. */
export class FishChancePrintedPop extends Component {
  rates!: RulePicture;

  override onLoad() {
    this.rates.show('rules/catch-rates.svg');
  }
}

export default screen(FishChancePrintedPop, (_, part) => (
  <PopupFrame title="概率公示" width={860} height={600}>
    <Panel picture="well" width={780} height={440} y={10} />
    <RulePicture ref={part.rates} width={740} height={416} y={10} />
    <Label {...text.hint} string="注：如有疑问，请联系客服人员" y={-240} />
  </PopupFrame>
));
