import { Component } from '#engine';
import { getUrlParams, gx, Toast } from '#framework';
import { AccountManager, Proxy as bridge } from '#platform';
import { SeaBackdrop } from '#ui';

/** Logs a visitor in and takes him to a room at once: to the first one, or that of `&room=8`. */
class Entrance extends Component {
  override onLoad() {
    bridge('visitorLogin')
      .listen('RES_VISITOR_LOGIN')
      .called(({ detail: token }) => {
        const account = new AccountManager();
        gx.AccountManager = account;
        account.onLogin(
          token,
          () => gx.SceneManager?.enterGameRoom(Number(getUrlParams().room ?? 1)),
          (reason) => Toast(reason).show(),
        );
      });
  }
}

export const room = () => (
  <node left={0} right={0} top={0} bottom={0}>
    <SeaBackdrop />
    <Entrance />
  </node>
);
