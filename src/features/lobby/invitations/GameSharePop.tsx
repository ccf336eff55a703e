/*
 * Loads the player's invite code once on opening and shows it with the number of invited friends
 * and the reward. The reply is kept in a field, from which copying and sharing take the code
 * without another request. The other buttons open the history of awards and the form for entering
 * somebody else's code, and work without the reply.
 */
import { Component, Label, RichText, screen } from '#engine';
import { Linker, Popup, Toast } from '#framework';
import { bridge } from '#platform';
import {
  countText,
  loadContent,
  Panel,
  PopupFrame,
  PushButton,
  parseAwards,
  propById,
  Showpiece,
  text,
} from '#ui';
import type { InviteCode } from './endpoints.ts';

/**
 * Turns an award string into readable text. "2:5000,11:3" has two entries, so it becomes two names
 * with their counts, joined by " / ".
 */
function describeAward(award?: string) {
  return parseAwards(award)
    .map((item) => propById(item.propId).name + countText(item, 'plain'))
    .join(' / ');
}

/** Shows the player's invite code, and what inviting a friend brings. */
export class GameSharePop extends Component {
  readonly outsideClose = false;
  code!: Label;
  friends!: Label;
  reward!: RichText;
  /**
   * Undefined until the reply has arrived. Copying and sharing do nothing before that, while the
   * label still shows "-".
   */
  private invite?: InviteCode;

  override start() {
    loadContent(this.code, Linker('GetGameSharecheck'), (reply) => {
      this.invite = reply;
      this.code.string = reply.code;
      this.friends.string = reply.count;
      // The colour tags are markup for RichText and would appear literally in a plain Label.
      this.reward.string = `• 您和好友立即获得<color=#F6DA20>${describeAward(reply.award)}</c>   (每日最高${reply.shareCount}次)`;
    });
  }

  onCopy() {
    if (!this.invite) return;
    bridge('copyText', this.invite.code).called();
    Toast('复制成功').show();
  }

  /**
   * The poster gets its code and QR address from the kept reply. Without the third argument it
   * uses the slogan for friends.
   */
  onShare() {
    const { invite } = this;
    if (invite) Popup('GameSharePicturePop').show((pop) => pop.initContent(invite.code, invite.qrCode));
  }

  onHistory() {
    Popup('GameShareAwardInfoPop').show();
  }

  /**
   * Passing false selects the endpoints and the hint for friends; the recruiting page opens the
   * same form with true.
   */
  onEnterCode() {
    Popup('GameShareEnterPwdPop').show((pop) => pop.initType(false));
  }
}

/**
 * Shared by the three lines of rules. The left edge of -396 plus the fit of 792 comes to 396,
 * which centres them in the 850-wide panel.
 */
const LINE = { ...text.body, size: 23, anchorX: 0, x: -396, fit: 792 };

export default screen(GameSharePop, (pop, part) => (
  <PopupFrame title="邀请好友" width={940} height={620}>
    <Showpiece picture="profile-letter" size={170} x={-300} y={150} />
    <Panel picture="card-epic" width={570} height={204} x={140} y={146}>
      <Label {...text.heading} string="我的邀请码" y={62} />
      <Label {...text.gold} ref={part.code} string="-" size={56} x={-70} y={2} fit={340} />
      <PushButton text="复制" look="green" width={130} height={64} x={190} click={() => pop.onCopy()} />
      <Label {...text.body} string="您邀请的好友人数：" anchorX={1} x={90} y={-60} />
      <Label {...text.gold} ref={part.friends} string="-" anchorX={0} x={90} y={-60} />
    </Panel>
    <Panel picture="well" width={850} height={176} y={-60}>
      <RichText
        {...LINE}
        string="• 好友在<color=#F6DA20>《大厅&gt;免费奖励&gt;分享&gt;输入邀请码》</c>输入你的邀请码"
        y={50}
      />
      <RichText {...LINE} ref={part.reward} />
      <Label {...LINE} string="• 好友完成条件您还可获得高额返奖,奖励通过邮箱发放" y={-50} />
    </Panel>
    <PushButton text="奖励详情" look="plain" width={220} x={-280} y={-216} click={() => pop.onHistory()} />
    <PushButton text="立即分享" width={270} height={88} y={-216} click={() => pop.onShare()} />
    <PushButton text="输入邀请码" look="green" width={220} x={280} y={-216} click={() => pop.onEnterCode()} />
  </PopupFrame>
));
