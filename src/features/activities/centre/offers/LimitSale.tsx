/*
 * Shows a sale poster whose rule picture and copyable text are both read from the activity's rule
 * URL, with no request to the server.
 */
import { screen } from '#engine';
import { Toast } from '#framework';
import { bridge } from '#platform';
import { ActivityPage, Icon } from '../activity-page.tsx';
import { readSaleSettings, type SaleSettings } from '../sale-settings.ts';
import { Poster } from './poster.tsx';

/** A limited sale: a banner, and a button that copies this edition's text, such as a code. */
export class LimitSale extends ActivityPage {
  /**
   * Empty until `initUI`, so that `rulePicture` can be read earlier and gives an empty string.
   */
  private settings: SaleSettings = {};

  override get rulePicture() {
    return this.settings.rule ?? '';
  }

  initUI() {
    // Read before the heading is shown, so that `rulePicture` has its value by then.
    this.settings = readSaleSettings(this.ruleUrl);
    this.showHeading();
  }

  onCopyClick() {
    const { text } = this.settings;
    // Without a text the press does nothing, and no success message appears.
    if (!text) return;
    bridge('copyText', text).called();
    Toast('复制成功！').show();
  }
}

export default screen(LimitSale, (page, part) => (
  <Poster
    {...{ page, part }}
    color={0xff4a3d}
    slogan="复制专属口令，限时福利不要错过"
    button="复制口令"
    click={() => page.onCopyClick()}
  >
    <Icon picture="activity-clock" size={150} x={-230} y={-10} rotation={-14} />
    <Icon picture="icon-sale" size={150} x={230} y={-10} rotation={10} />
    <Icon picture="chest-gold-open" size={270} />
  </Poster>
));
