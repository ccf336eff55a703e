import { Component, Label, Layout, screen, type Toggle, world } from '#engine';
import { gx, Popup, Toast } from '#framework';
import { CheckBox, text } from '#ui';
import { bridge } from '../host/proxy.ts';

/** Stores that require the player's consent first, by a part of their names. */
const CHANNELS = ['yingyongbao', 'vivo', 'xiaomi'];
const KEY = 'AGREE_PRIVACY';

/** Asks the player to agree to the privacy policy, where the store requires it. */
export class PrivacyCheck extends Component {
  agreementChecker!: Toggle;
  private needPrivacy = false;

  /** Call it when the channel is known. */
  initView() {
    const name = gx.ChannelManager.channelName ?? '';
    this.needPrivacy = CHANNELS.some((channel) => name.includes(channel));
    this.node.active = this.needPrivacy;
    this.agreementChecker.isChecked = world.storage.getItem(KEY) !== null;
  }

  /** Returns whether the player has agreed, and shows a reminder if not. */
  checkAgreement() {
    const agrees = !this.needPrivacy || this.agreementChecker.isChecked;
    if (!agrees) Toast('请先勾选同意隐私政策').show();
    return agrees;
  }

  /** Stores the consent, so that the box starts ticked next time. */
  keepAgreement() {
    if (this.needPrivacy) world.storage.setItem(KEY, '1');
  }

  onPrivacyToggle({ isChecked }: Toggle) {
    if (isChecked) bridge('onAgreePrivacy').called();
  }

  onPrivacyClick() {
    Popup('UserPrivacyPop').show();
  }
}

export const PrivacyRow = screen(PrivacyCheck, (check, part) => (
  <Layout type="row" width={600} height={64}>
    <CheckBox
      ref={part.agreementChecker}
      text="我已阅读并同意"
      textStyle={text.count}
      width={230}
      toggle={(box) => check.onPrivacyToggle(box)}
    />
    <node width={120} height={64} click={() => check.onPrivacyClick()}>
      <Label {...text.gold} string="隐私政策" />
    </node>
  </Layout>
));
