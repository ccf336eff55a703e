/*
 * Shows the current settings and passes changes on at two different moments. The sliders hand each
 * new volume to `Sound` at once, whereas the banner switch is read only in `onCloseClick`, which
 * tells the lobby layer and then closes. A confirmed logout closes the popup directly and leaves
 * the banner setting alone.
 */
import {
  type Button,
  Component,
  Label,
  Layout,
  type Node,
  type NodeProps,
  Sprite,
  screen,
  stage,
  type Toggle,
} from '#engine';
import { closePopup, gx, newBuryingPoint, Sound } from '#framework';
import { bridge, EVENT_USER_LOGOUT, isOn } from '#platform';
import { PopupFrame, PushButton, SlideBar, type SlideProgress, Switch, text } from '#ui';
import type { HomeLayer } from './HomeLayer.tsx';

/** Settings: volumes, the announcement banner, and switching accounts. */
export class HomeSettingPop extends Component {
  /**
   * Keeps a tap outside from closing the popup past `onCloseClick`, where the banner switch is
   * applied.
   */
  readonly outsideClose = false;
  music!: SlideProgress;
  sound!: SlideProgress;
  bannerRow!: Node;
  banner!: Toggle;
  btnLogOut!: Button;
  /** The lobby layer that shows the announcement banner. */
  private readonly layer = stage.scene?.find('HomeLayer')?.getScript<HomeLayer>();

  override onLoad() {
    this.music.progress = Sound.getMusicVol();
    this.sound.progress = Sound.getSoundVol();
    this.bannerRow.active = isOn('horseRaceLamp');
    // Without a lobby layer in the scene the switch shows off, and closing then changes nothing.
    this.banner.isChecked = this.layer?.isShowHorseLamp ?? false;
    bridge.adapt('exitButton', this.btnLogOut.node);
  }

  /** The banner setting takes effect when the popup closes. */
  onCloseClick() {
    // A hidden row is skipped, so a player without the feature keeps the stored choice. The layer
    // itself ignores a value that hasn't changed.
    if (this.bannerRow.active) this.layer?.setHorseLamp(this.banner.isChecked);
    closePopup(this);
  }

  /**
   * The back key takes the same way out as the close button, so the banner switch counts here too.
   */
  onGameBack() {
    this.onCloseClick();
  }

  /** The player stays logged in until the host confirms the logout. */
  onLogOutClick() {
    // Blocks a second request while the host is answering; any end but success frees the button
    // again.
    this.btnLogOut.disabled = true;
    gx.ChannelManager.reportUserInfo('user_logout');
    newBuryingPoint('A_VELQUIN0114000853');
    bridge('logOut')
      .listen('RES_LOG_OUT')
      .finally((end) => {
        // The popup may have been closed in the meantime, and then there is no button left to
        // free.
        if (end !== 'success' && this.isValid) this.btnLogOut.disabled = false;
      })
      .called(() => {
        closePopup(this);
        gx.AccountManager?.emits(EVENT_USER_LOGOUT);
      });
  }
}

const Row = ({
  icon,
  name,
  children,
  ...rest
}: NodeProps & { icon: string; name: string; ref?: (it: Node) => void }) => (
  <node {...rest} width={560} height={80}>
    <Sprite picture={icon} width={54} height={54} x={-232} />
    <Label {...text.heading} string={name} x={-140} />
    {children}
  </node>
);

export default screen(HomeSettingPop, (pop, part) => (
  <PopupFrame title="设置" width={700} height={480} onClose={() => pop.onCloseClick()}>
    <Layout type="column" width={560} height={250} x={-10} y={44}>
      <Row icon="icon-music" name="背景音乐">
        <SlideBar ref={part.music} slide={(volume) => Sound.setMusicVol(volume)} x={110} />
      </Row>
      <Row icon="icon-sound" name="游戏音效">
        <SlideBar ref={part.sound} slide={(volume) => Sound.setSoundVol(volume)} x={110} />
      </Row>
      <Row ref={part.bannerRow} icon="icon-notice" name="滚动喜报">
        <Switch name="banner" ref={part.banner} x={-8} />
      </Row>
    </Layout>
    <PushButton
      ref={part.btnLogOut}
      text="退出登录"
      look="danger"
      y={-154}
      click={() => pop.onLogOutClick()}
    />
  </PopupFrame>
));
