/*
 * Shows the invitation to download the full game and leads on to the next popup. The button closes
 * this one and then picks its successor by `canBindPhone`: the binding form if a number can still
 * be bound, otherwise the download tips directly.
 */
import { Component, having, Label, Sprite, screen } from '#engine';
import { closePopup, gx, Popup } from '#framework';
import { colors, PopupFrame, PushButton, Sparkles, Sway, text } from '#ui';

/** Invites players in Baidu to the app. */
export class GuideDownloadIntroPop extends Component {
  readonly outsideClose = false;

  /** Binds a phone number first, since the player needs one to keep their progress in the app. */
  onDownloadClick() {
    closePopup(this);
    // `GuideDownloadBindPop` clears `canBindPhone` on success and opens the tips itself, so both
    // ways end there, and a later tap on this button skips the form.
    Popup(gx.account.canBindPhone ? 'GuideDownloadBindPop' : 'GuideDownloadTipsPop').show();
  }
}

export default screen(GuideDownloadIntroPop, (pop) => (
  <PopupFrame title="下载有礼" width={820} height={500}>
    <node x={-220} y={-14}>
      <Sprite picture="rays" width={330} height={330} color={colors.gold} opacity={170} />
      <Sprite picture="iphone" width={230} height={230} y={20} also={having(Sway, { y: 6, turn: 4 })} />
      <Sprite picture="jewels-3" width={140} height={120} x={-64} y={-100} />
      <Sprite picture="coins-4" width={150} height={130} x={60} y={-100} />
      <Sparkles width={260} height={280} />
    </node>
    <node x={150}>
      <Label
        {...text.title}
        string="下载完整版游戏"
        size={46}
        color={colors.gold}
        outline={{ color: colors.brown, width: 8 }}
        y={110}
      />
      <Label
        {...text.body}
        string={'绑定手机号后，用同一号码登录\n金币、炮台和道具全部保留'}
        lineHeight={42}
        y={10}
      />
      <PushButton text="立即下载" width={280} height={90} y={-130} click={() => pop.onDownloadClick()} />
    </node>
  </PopupFrame>
));
