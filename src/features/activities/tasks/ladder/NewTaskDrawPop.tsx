/*
 * Shows the ticket balance and one card for each prize, and passes the chosen prize to the form
 * that asks for a phone number. `init` has to supply the balance, since both the texts and the
 * check in `onDrawOut` rest on it.
 */
import { Button, Component, Label, Sprite, screen } from '#engine';
import { closePopup, gx, Popup, Toast } from '#framework';
import { formatAmount, Panel, PopupFrame, PushButton, text } from '#ui';
import { Glow, onRed } from '../looks.tsx';
import { type Choice, drawThreshold, PRIZES, prizeYuan, valueText } from './tickets.ts';

/**
 * Keys that are whole numbers come out in ascending order, however `PRIZES` is written. This order
 * places the cards from left to right.
 */
const CHOICES = Object.keys(PRIZES) as Choice[];
const RED_PACKET: Choice = '0';

/** Lets a newcomer choose what their red tickets are cashed out for. */
export class NewTaskDrawPop extends Component {
  readonly outsideClose = false;
  balanceLabel!: Label;
  valueLabel!: Label;
  /**
   * Until `init` runs, the balance counts as nothing.
   */
  private balance = 0;

  init(balance: number) {
    this.balance = balance;
    this.balanceLabel.string = `红包券X${balance}`;
    // One channel version shows the smallest balance that can be cashed out; the others show what
    // the present balance is worth.
    this.valueLabel.string = gx.ChannelManager.isShenLanLieChangVersion()
      ? `≥${formatAmount(drawThreshold())}可提现`
      : valueText(balance);
    // Finds each title by the path of node names, so these must match the names given in the
    // layout below.
    for (const choice of CHOICES)
      this.node.find(`prize${choice}/title`, Label)!.string = `${prizeYuan()}元${PRIZES[choice].name}`;
  }

  onDrawOut(choice: Choice) {
    // A balance equal to the threshold passes. The balance is judged before the prize, so a player
    // short of tickets gets that message even for the red packet, which otherwise is always
    // answered as sold out and opens no form.
    if (this.balance < drawThreshold()) Toast('您的红包券不足哦').show();
    else if (choice === RED_PACKET) Toast('该奖品已经被小伙伴领完啦').show();
    else
      Popup('NewTaskDrawInfoPop').show(
        (form) => form.init(choice),
        this.whileValid(() => closePopup(this)),
      );
  }
}

/**
 * Cards are centred on the second choice: indexes 0, 1 and 2 lie at -268, 0 and 268.
 */
export default screen(NewTaskDrawPop, (pop, part) => (
  <PopupFrame title="红包券提现" width={900} height={570}>
    <Panel picture="task-well-red" width={780} height={72} y={180}>
      <Sprite picture="redPacketTicket" width={60} height={60} x={-340} />
      <Label {...text.gold} ref={part.balanceLabel} size={30} anchorX={0} x={-296} fit={380} />
      <Label {...onRed} ref={part.valueLabel} size={26} anchorX={1} x={360} fit={260} />
    </Panel>
    {CHOICES.map((choice, index) => (
      <Button
        name={`prize${choice}`}
        width={244}
        height={320}
        x={268 * (index - 1)}
        y={-30}
        click={() => pop.onDrawOut(choice)}
      >
        <Panel picture="task-plate-red" width={244} height={320} />
        <Glow size={230} y={22} opacity={150} />
        <Sprite picture={PRIZES[choice].picture} width={130} height={130} y={22} />
        <Label {...text.gold} name="title" size={32} y={122} fit={210} />
        <PushButton text="提现" look="gold" width={170} y={-104} click={() => pop.onDrawOut(choice)} />
      </Button>
    ))}
    <Label
      {...text.hint}
      string="（提现后请到兑奖-兑奖记录页面查看进度，奖品会在1个工作日内到账）"
      y={-222}
    />
  </PopupFrame>
));
