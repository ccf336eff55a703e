/*
 * Draws a poster with a slogan, an invite code and its QR picture over a sea scene. A caller that
 * already has the code fills the poster through initContent; initPicture fetches the code first
 * and ends in the same method. The share buttons send nothing and ask the player to take a
 * screenshot instead.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { Linker, Toast } from '#framework';
import { FittedFish, SeaWindow } from '#src/room/art/sea-window.tsx';
import { CloseButton, colors, loadContent, Panel, PushButton, Showpiece, text } from '#ui';

/**
 * Width and height at which the QR picture is loaded. It must stay below the 156 of the paper
 * panel that holds it.
 */
const QR_SIZE = 118;

/** A poster with the invite code, to be shared as a screenshot. */
export class GameSharePicturePop extends Component {
  slogan!: Label;
  code!: Label;
  qrCode!: Sprite;

  /**
   * Needs the labels and the sprite to exist, so it is called on a popup that is already shown.
   * Callers that leave out isMaster get the slogan for friends.
   */
  initContent(code: string, qrCode: string, isMaster = false) {
    this.slogan.string = isMaster ? '拜我为师 带你捕大鱼' : '和我一起 出海捕大鱼';
    this.code.string = code;
    this.qrCode.loadImage(qrCode, QR_SIZE, QR_SIZE);
  }

  /** Requests the invite code and shows it, for callers that don't have it. */
  initPicture() {
    loadContent(this, Linker('GetGameRecruitInfo'), ({ code, qrCode }) => this.initContent(code, qrCode));
  }

  /**
   * Both share buttons end here, whichever service they name.
   */
  onShare() {
    Toast('该渠道暂不支持分享，请截图分享!').show();
  }
}

export default screen(GameSharePicturePop, (pop, part) => (
  <node width={860} height={660}>
    <SeaWindow look="window-gold" ground="floor-9" width={860} height={540} y={50} />
    <Showpiece picture="chest-gold-open" size={230} y={104} />
    <FittedFish kind="fish_haidao3" width={230} height={230} x={276} y={96} />
    <FittedFish kind="fish_jinshayu" width={270} height={180} x={-264} y={96} />
    <Label {...text.gold} ref={part.slogan} size={52} outline={{ color: colors.brown, width: 9 }} y={254} />
    <Panel picture="paper" width={790} height={156} y={-112}>
      <Label {...text.paper} string="我的邀请码" anchorX={0} x={-356} y={42} />
      <Label {...text.paper} ref={part.code} string="-" size={64} anchorX={0} x={-358} y={-18} fit={360} />
      <Label {...text.paper} string={'在游戏中输入邀请码\n即可领取奖励'} size={21} lineHeight={32} x={128} />
      <Sprite name="qrCode" ref={part.qrCode} x={310} />
    </Panel>
    <PushButton text="微信分享" look="green" width={230} x={-135} y={-280} click={() => pop.onShare()} />
    <PushButton text="QQ分享" look="plain" width={230} x={135} y={-280} click={() => pop.onShare()} />
    <CloseButton x={416} y={306} />
  </node>
));
