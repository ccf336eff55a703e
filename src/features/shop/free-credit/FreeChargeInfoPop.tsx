/*
 * Lists the ways to earn phone credit beside the player's current balance. The view builds one row
 * for each entry of freeCreditWays, and the row asks its way whether it is finished before it
 * shows one of two buttons. A tap goes back to the way, which gets a function to close this popup.
 * Passing true to that function records that the player was led elsewhere, so that a shop below
 * can close too.
 */
import {
  Component,
  Digits,
  delay,
  easings,
  Label,
  Layout,
  moveTo,
  type Node,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { closePopup, gx, newBuryingPoint, Popup } from '#framework';
import { ListRow, Panel, PopupFrame, PushButton, Showpiece, text } from '#ui';
import { freeCreditWays, type Way } from './ways.ts';

/** Where the panel slides in from, and out to. */
const ABOVE_SCREEN = 1000;

/** The ways to earn phone credit for free, each with a button that leads there. */
export class FreeChargeInfoPop extends Component {
  readonly outsideClose = false;
  /** True when a row has led to another feature. */
  declare closeResult: true | undefined;
  /**
   * Set when the shop is already open underneath, so that onSeeRewards only closes this popup and
   * doesn't open a second shop.
   */
  openFromExchangeShop = false;
  panel!: Node;
  credit!: Digits;

  override start() {
    newBuryingPoint('A_VELQUIN0118001036');
    // Placed out of sight before the animation starts; after 0.1 seconds it drops to the centre
    // with a slight overshoot.
    this.panel.y = ABOVE_SCREEN;
    this.panel.run(sequence(delay(0.1), moveTo(0.3, 0, 0, easings.back.out)));
    this.credit.string = `${gx.account.phoneConfig.yuan}元`;
  }

  onSeeRewards() {
    newBuryingPoint('A_VELQUIN0118001038');
    if (!this.openFromExchangeShop)
      Popup('ExchangeShopPop')
        .outsideClose(true)
        .show((shop) => shop.setFirstSate(0));
    closePopup(this);
  }

  onClose() {
    this.panel.run(sequence(delay(0.1), moveTo(0.3, 0, ABOVE_SCREEN)));
    closePopup(this);
  }
}

/** The row of one way to earn phone credit. Neither of its buttons shows until its state is known. */
class TpItem extends Component {
  way!: Way;
  pop!: FreeChargeInfoPop;
  isOver = false;

  override start() {
    // A way without a check is open at once. If a check fails, its callback never runs and the row
    // stays without a button.
    if (this.way.check) this.way.check(this, (isOver) => this.showState(isOver));
    else this.showState(false);
  }

  onTap() {
    const close = (result?: true) => closePopup(this.pop, result);
    newBuryingPoint('A_VELQUIN0118001037', { Receive_state: this.isOver ? 2 : 1 });
    // A finished way without `review`, such as the new star plan, ignores the tap.
    if (this.isOver) this.way.review?.(this, close);
    else this.way.go(close);
  }

  private showState(isOver: boolean) {
    this.isOver = isOver;
    // Both buttons start inactive, and showState turns on just one.
    this.node.find(isOver ? 'finished' : 'open')!.active = true;
  }
}

/**
 * Four rows and three gaps take 4 × 104 + 3 × 14 = 458, which fits the column's height of 464. A
 * fifth row wouldn't fit.
 */
const ROW = { width: 740, height: 104 };

function WayRow({ way, number, pop }: { way: Way; number: number; pop: FreeChargeInfoPop }) {
  // Filled in by `ref` below; the click handler reads it only when tapped, by which time the row
  // exists.
  let row: TpItem;
  const button = { width: 170, height: 68, x: 270, active: false, click: () => row.onTap() };
  return (
    <TpItem {...ROW} name={`way${number}`} way={way} pop={pop} ref={(it) => (row = it)}>
      <ListRow {...ROW} />
      <Digits font="white" size={32} string={String(number)} x={-340} />
      <Sprite picture={way.picture} width={72} height={72} x={-278} />
      <Layout type="row" alignX="left" gapX={6} width={410} height={60} x={-24}>
        <Label {...text.heading} string={way.description} size={25} />
        {way.value && <Digits font="gold-yuan" size={40} string={`${way.value}元`} />}
      </Layout>
      <PushButton {...button} name="finished" text="已完成" look="plain" />
      <PushButton {...button} name="open" text={way.button} look="green" />
    </TpItem>
  );
}

export default screen(FreeChargeInfoPop, (pop, part) => (
  <node>
    <PopupFrame
      nodeRef={part.panel}
      title="免费领话费"
      width={1100}
      height={580}
      onClose={() => pop.onClose()}
    >
      <Panel picture="card-gold" width={264} height={464} x={-378} y={-10}>
        <Showpiece picture="cardHF" size={150} y={100} />
        <Label {...text.gold} string="当前话费：" y={-22} />
        <Digits ref={part.credit} font="white-yuan" size={56} y={-76} fit={220} />
        <PushButton
          name="seeRewardBtn"
          text="查看奖品"
          look="gold"
          y={-168}
          click={() => pop.onSeeRewards()}
        />
      </Panel>
      <Layout type="column" gapY={14} width={ROW.width} height={464} x={140} y={-10}>
        {freeCreditWays().map((way, index) => (
          <WayRow way={way} number={index + 1} pop={pop} />
        ))}
      </Layout>
    </PopupFrame>
  </node>
));
