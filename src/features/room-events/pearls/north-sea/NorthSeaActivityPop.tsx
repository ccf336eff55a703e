/*
 * Frames the activity page and adds a picture beside it. Its one method passes initUI on to the
 * embedded page, which chooses the tabs and requests the activity.
 */
import { Component, Sprite, screen } from '#engine';
import { FeatureFrame } from '#ui';
import NorthSeaPage, { type NorthSeaActivity } from './NorthSeaActivity.tsx';

/** The North Sea page as a popup of the pearl room. */
export class NorthSeaActivityPop extends Component {
  page!: NorthSeaActivity;

  initUI() {
    this.page.initUI();
  }
}

export default screen(NorthSeaActivityPop, (_, part) => (
  <FeatureFrame title="北冥海域" width={920} height={666} y={-14} look={0x1fa890}>
    <NorthSeaPage ref={part.page} y={-19} />
    <Sprite picture="fish_guichengxiang" width={210} height={316} x={-520} y={-160} />
  </FeatureFrame>
));
