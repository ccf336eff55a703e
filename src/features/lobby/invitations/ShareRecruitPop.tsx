/*
 * Shows a master's invite code, apprentice counts and red-packet balance, and leads to the pages
 * for rules, apprentices, cashing out, binding and sharing. On start it sends two independent
 * requests: one for the address of the rules picture, the other for the code, the counts and the
 * balance. Their replies are kept in fields that the button handlers read later. The balance also
 * changes when the cash-out popup reports a new amount, and both ways go through showBalance.
 */
import { Component, Digits, Label, Layout, type Node, type PropsOf, Sprite, screen } from '#engine';
import { gx, Linker, newBuryingPoint, Popup } from '#framework';
import { isOn, REFRESH_REMIND } from '#platform';
import {
  FEN_PER_YUAN,
  HelpButton,
  keepRequesting,
  loadContent,
  Panel,
  PopupFrame,
  PushButton,
  Showpiece,
  text,
} from '#ui';
import type { InviteCode } from './endpoints.ts';

/** The master's page: their apprentices, and the red-packet balance that these have earned them. */
export class ShareRecruitPop extends Component {
  readonly outsideClose = false;
  code!: Label;
  balanceDigits!: Digits;
  invited!: Label;
  valid!: Label;
  bindButton!: Node;
  /**
   * Undefined until the info request is answered; sharing does nothing before that.
   */
  private invite?: InviteCode;
  /**
   * Stays undefined if the configuration has no picture, and the rules button then does nothing.
   */
  private ruleUrl?: string;
  /** In fen. */
  private balance = 0;

  override start() {
    // Entering a master's code is offered only where the "masterBind" switch is on.
    this.bindButton.active = isOn('masterBind');
    keepRequesting(this, Linker('GetGameRecruitConfig'), (config) => {
      this.ruleUrl = config?.rulesImg;
    });
    // Doesn't wait for the configuration, so the code and the balance appear even if the rules are
    // late.
    loadContent(this.code, Linker('GetGameRecruitInfo'), (info) => {
      this.invite = info;
      this.code.string = info.code;
      this.invited.string = info.apprenticeNum;
      this.valid.string = info.goodApprenticeNum;
      this.showBalance(info.hasGetMoney);
    });
  }

  /**
   * Keeps the raw amount for cashing out and shows it in yuan with two decimals: 6480 fen becomes
   * "64.80". Both must change together, or the cash-out popup would open with another amount than
   * the page shows.
   */
  private showBalance(fen: number) {
    this.balance = fen;
    this.balanceDigits.string = (fen / FEN_PER_YUAN).toFixed(2);
  }

  onRules() {
    const { ruleUrl } = this;
    if (!ruleUrl) return;
    // Comes after the guard, so a tap without a rules address isn't recorded.
    newBuryingPoint('A_VELQUIN0114000880');
    Popup('ShareRecuitRule').show((pop) => pop.initRule(ruleUrl));
  }

  onApprentices() {
    newBuryingPoint('A_VELQUIN0114000875');
    Popup('ShareRecruitInfo').slideIn(600).slideOut(600).show();
  }

  onCashOut() {
    newBuryingPoint('A_VELQUIN0114000877');
    // A copy of the configured prop with the balance as its amount, still in fen. The spread
    // leaves the shared configuration entry unchanged.
    const packet = { ...gx.account.propsConfig.getPropByName('redPacket'), propNum: this.balance };
    Popup('RedPacketPop').show((pop) => {
      pop.initRedPacketView(packet, true);
      // The cash-out popup emits this on its own node with the remaining balance in fen. Without
      // the listener the page would go on showing the old balance and offer it again at the next
      // cash-out.
      this.listen(pop.node, REFRESH_REMIND, ({ detail }) => this.showBalance(detail));
    });
  }

  onBindMaster() {
    Popup('GameShareEnterPwdPop').show((pop) => pop.initType(true));
  }

  onShare() {
    const { invite } = this;
    if (!invite) return;
    newBuryingPoint('A_VELQUIN0114000881');
    // The final true gives the poster the master's slogan.
    Popup('GameSharePicturePop').show((pop) => pop.initContent(invite.code, invite.qrCode, true));
  }
}

/**
 * A number above its caption. The ref is passed on to the number's label, so the page can write
 * the count straight into it.
 */
const Count = ({ caption, x, ref }: PropsOf<Label> & { caption: string }) => (
  <node x={x}>
    <Label {...text.gold} ref={ref} string="-" size={52} y={20} fit={150} />
    <Label {...text.hint} string={caption} size={22} y={-38} />
  </node>
);

export default screen(ShareRecruitPop, (pop, part) => (
  <PopupFrame title="收徒赚红包" width={1040} height={630} y={-8}>
    <Sprite picture="red-packet-card" width={360} height={530} x={-298} y={-14}>
      <Showpiece picture="coins-4" size={156} y={136} />
      <Label {...text.heading} shadow={{ color: 0x7a0f14, distance: 2 }} string="红包余额（元）" y={-36} />
      <Digits ref={part.balanceDigits} font="gold-money" string="0.00" size={72} y={-102} fit={300} />
      <PushButton text="提现" look="gold" width={220} y={-196} click={() => pop.onCashOut()} />
    </Sprite>
    <Label {...text.title} string="徒弟捕鱼 师父领红包" x={152} y={206} />
    <HelpButton name="rules" size={68} x={438} y={206} click={() => pop.onRules()} />
    <Panel picture="well" width={574} height={156} x={190} y={80}>
      <Count ref={part.invited} caption="已邀请徒弟" x={-190} />
      <Count ref={part.valid} caption="有效徒弟" x={-20} />
      <PushButton
        text="我的徒弟"
        look="plain"
        width={180}
        height={68}
        x={178}
        click={() => pop.onApprentices()}
      />
    </Panel>
    <Panel picture="card-epic" width={574} height={150} x={190} y={-88}>
      <Label {...text.heading} string="我的邀请码" y={40} />
      <Label {...text.gold} ref={part.code} string="-" size={56} y={-16} fit={500} />
    </Panel>
    <Layout gapX={24} width={574} height={88} x={190} y={-228}>
      <PushButton
        nodeRef={part.bindButton}
        text="绑定师父"
        icon="profile-master"
        look="green"
        width={250}
        click={() => pop.onBindMaster()}
      />
      <PushButton text="立即分享" width={280} height={88} click={() => pop.onShare()} />
    </Layout>
  </PopupFrame>
));
