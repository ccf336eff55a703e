import { type Button, Component, Digits, having, Label, type Node, type Parts, Sprite } from '#engine';
import { type HttpLink, Linker, newBuryingPoint, Popup, Toast } from '#framework';
import type { rulePages } from '#src/ui/popups/rule-pages.ts';
import { CloseButton, IconButton, PushButton, Sparkles, Sway, TurningRays, text } from '#ui';
import { askForReceiver } from '../prizes/receiver.ts';

export const PAID_TEXT = '提现成功,请留意微信信息！';
export const FAILED_TEXT = '提现失败,请稍后重试！';

/** An amount of this many characters is drawn smaller. */
const LONG_AMOUNT = 8;
const SMALL_DIGITS = 45;

export const reportRedPacket = (isPaid: boolean, money: number) =>
  newBuryingPoint('A_VELQUIN0114000822', { Receive_state: Number(isPaid), Receive_money: money });

/** A red packet with an amount of money, which is withdrawn after the WeChat check and the receiver form. */
export abstract class CashOut extends Component {
  title!: Label;
  amount!: Digits;
  withdrawBtn!: Button;
  packet!: Sprite;
  /** The rays and coins around a packet with money in it. */
  riches!: Node;
  /** In yuan. */
  moneyCount = 0;
  isReceiveMaster = false;
  protected rulePage: keyof typeof rulePages = 'RedPacketRule';
  /** The least that can be withdrawn, in yuan. */
  protected minimum = 0;
  /** Held from the tap until the withdrawal has failed. After a success the popup closes. */
  private isBusy = false;

  /** Sends the request that pays the money, through `send`. */
  protected abstract draw(): void;

  onWithdraw() {
    if (this.isBusy) return;
    if (this.moneyCount < this.minimum) return this.refuse(`${this.minimum}元以上才能提现哦！`);
    this.isBusy = true;
    this.send(Linker('GetWeChatBindStatus').for(this), (status) => {
      if (status !== 1) return this.refuse('账号未绑定微信，详情请查看规则');
      askForReceiver(undefined, (isSaved) => (isSaved && this.isValid ? this.draw() : this.unlock()));
    });
  }

  onRules() {
    Popup('RulePop').show((pop) => pop.initView(this.rulePage));
  }

  onRecords() {
    if (this.isReceiveMaster) newBuryingPoint('A_VELQUIN0114000879');
    Popup('CashRecordPop')
      .slideIn(464)
      .slideOut(464)
      .show((pop) => pop.initType(this.isReceiveMaster));
  }

  protected showAmount(yuan: number) {
    this.moneyCount = yuan;
    this.amount.string = yuan.toFixed(2);
    const hasMoney = yuan > 0;
    this.withdrawBtn.disabled = !hasMoney;
    this.packet.picture = hasMoney ? 'cash-packet' : 'cash-packet-empty';
    this.riches.active = hasMoney;
  }

  /** Shows a balance, in smaller digits if it is long. */
  protected showBalance(yuan: number) {
    this.showAmount(yuan);
    if (this.amount.string.length >= LONG_AMOUNT) this.amount.size = SMALL_DIGITS;
  }

  /** Sends one step of the withdrawal. Unless it succeeds, the button works again. */
  protected send<Reply>(link: HttpLink<Reply>, onSuccess: (reply: Reply) => void, onFailure?: () => void) {
    link.finally((end) => end !== 'success' && this.unlock()).request(onSuccess, onFailure ?? 'ignore');
  }

  protected unlock() {
    this.isBusy = false;
  }

  private refuse(reason: string) {
    this.unlock();
    this.onRules();
    Toast(reason).show();
  }
}

const COINS = [
  { x: -290, y: 130, size: 76, rotation: -20 },
  { x: -330, y: -40, size: 54, rotation: 15 },
  { x: -270, y: -200, size: 88, rotation: 10 },
  { x: 300, y: 150, size: 58, rotation: 25 },
  { x: 320, y: -10, size: 84, rotation: -12 },
  { x: 280, y: -190, size: 62, rotation: 18 },
];
const ON_RED = { color: 0xfff1c2, outline: { color: 0x8a0f14, width: 6 } };

/** The tree of both cash-out popups. */
export const CashPacket = ({ pop, part, title }: { pop: CashOut; part: Parts<CashOut>; title: string }) => (
  <node width={440} height={600}>
    <node nodeRef={part.riches} active={false}>
      <TurningRays size={900} seconds={20} color={0xffd36a} opacity={170} />
      {COINS.map(({ size, ...place }) => (
        <Sprite
          {...place}
          picture="coin"
          width={size}
          height={size}
          also={having(Sway, { y: 14, turn: 10 })}
        />
      ))}
      <Sparkles width={760} height={560} />
    </node>
    <Sprite ref={part.packet} picture="cash-packet" width={440} height={600} />
    <Label
      {...text.title}
      {...ON_RED}
      ref={part.title}
      string={title}
      size={42}
      shadow={undefined}
      y={226}
      fit={340}
    />
    <Digits ref={part.amount} font="gold-money" size={84} y={-14} fit={360} />
    <Label {...text.heading} {...ON_RED} string="元" shadow={undefined} y={-80} />
    <PushButton
      ref={part.withdrawBtn}
      text="提现"
      look="gold"
      disabled
      width={210}
      height={84}
      y={-206}
      click={() => pop.onWithdraw()}
    />
    <IconButton
      icon="icon-rules"
      caption="规则"
      width={72}
      height={80}
      x={-156}
      y={-204}
      click={() => pop.onRules()}
    />
    <IconButton
      icon="icon-tasks"
      caption="记录"
      width={72}
      height={80}
      x={156}
      y={-204}
      click={() => pop.onRecords()}
    />
    <CloseButton x={212} y={284} />
  </node>
);
