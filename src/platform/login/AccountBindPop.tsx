/*
 * Shows a visitor the ways to bind an account. The phone button leads to another popup, while
 * WeChat and QQ share one host request that differs only in its names and error text. A successful
 * reply goes to `isBindSussess`, which either celebrates the binding or offers to log out.
 */
import { type Button, Component, Layout, screen } from '#engine';
import { closePopup, gx, Popup, Toast } from '#framework';
import { PopupFrame, PushButton } from '#ui';
import { EVENT_USER_LOGOUT } from '../account/events.ts';
import type { TokenReply } from '../host/operations.ts';
import { bridge } from '../host/proxy.ts';
import { celebrateBinding } from './binding.ts';

/** Offers a visitor the methods of binding an account. */
export class AccountBindPop extends Component {
  bindPhoneBtn!: Button;

  /**
   * The phone button stays hidden unless the channel manager explicitly allows phone login; an
   * undefined flag counts as no.
   */
  override onLoad() {
    this.bindPhoneBtn.node.active = gx.ChannelManager.isPhoneLogin ?? false;
  }

  onAccountPhoneBind() {
    closePopup(this);
    Popup('PhoneRegisterPop').show();
  }

  onWechatBind() {
    this.bindThrough('bindToWX', 'RES_WX_BIND', '微信绑定失败，请重试!');
  }

  onQQBind() {
    this.bindThrough('bindToQQ', 'RES_QQ_BIND', 'QQ绑定失败，请重试!');
  }

  /**
   * The popup stays open after a failure, so the player can try again. If the host doesn't answer
   * in time, neither callback runs: the busy indicator just disappears, without a message.
   */
  private bindThrough(way: 'bindToWX' | 'bindToQQ', answer: 'RES_WX_BIND' | 'RES_QQ_BIND', refusal: string) {
    bridge(way)
      .showLoading(true)
      .listen(answer)
      .called(
        ({ detail }) => this.isBindSussess(detail),
        () => Toast(refusal).show(),
      );
  }

  /** A reply without a token means that the WeChat or QQ account is already bound to another player. */
  isBindSussess({ accessToken, ...more }: Partial<TokenReply>) {
    // Closes the popup in both cases, before the celebration or the question appears.
    closePopup(this);
    if (accessToken) {
      celebrateBinding({ accessToken, ...more });
      return;
    }
    const { AccountManager: account } = gx;
    // The first callback logs the player out, which leads back to the login. The empty second one
    // leaves the visitor's session as it is.
    Toast('当前账号已绑定，\n是否返回登录页重新登录？')
      .dialogStyle()
      .show(
        () => account?.emits(EVENT_USER_LOGOUT),
        () => {},
      );
  }
}

/**
 * The ref fills `bindPhoneBtn`, which `onLoad` needs in order to show or hide the button.
 */
export default screen(AccountBindPop, (pop, part) => (
  <PopupFrame title="绑定账号" width={720} height={340}>
    <Layout type="row" gapX={20} width={660} height={90} y={-10}>
      <PushButton ref={part.bindPhoneBtn} text="手机绑定" click={() => pop.onAccountPhoneBind()} />
      <PushButton text="微信绑定" look="green" click={() => pop.onWechatBind()} />
      <PushButton text="QQ绑定" look="plain" click={() => pop.onQQBind()} />
    </Layout>
  </PopupFrame>
));
