/*
 * Shows the packs on offer and plays the draw as an animation whose outcome is already fixed. Info
 * from the opener or from the link goes through init, which rebuilds the row. A click only sends
 * the request; the result comes back through onDrawn, which runs the light on timers and then
 * shows the award. While isDrawing is set, newer info waits in nextInfo, so the row isn't rebuilt
 * under the moving light. Every way out of a draw in an open popup leads through endDraw, which
 * applies the waiting info.
 */
import { build, bus, Component, Label, type Node, RichText, Sprite, screen, type Timer } from '#engine';
import { closePopup, gx, newBuryingPoint, rand, Sound } from '#framework';
import { openExchangeShop } from '#src/room/menus/helpers.ts';
import { NewPlayerFireDrawMsg, NewPlayerFireInfoMsg } from '#src/room/messages/index.ts';
import { CANNON_LEVEL_CHANGE } from '#src/room/seats/control.ts';
import { FeatureFrame, FrameWell, itemAmount, Panel, PushButton, Sparkles, text } from '#ui';
import { hideGuide, showGuide } from './guide.tsx';
import { type RedPackInfo, shotsNeeded } from './red-pack.ts';
import { RedPack, RedPackItem } from './red-pack-item.tsx';

type Pack = RedPackInfo['awards'][number];

const HOPS = 9;
/** Seconds: between the light's hops, from the last one to the selection and on to the award, and for the response. */
const TIMES = { hop: 0.35, select: 1, award: 0.5, response: 5 };
/**
 * Narrower than the 890 frame behind the row, so that the outer packs keep clear of its edge.
 */
const ROW_WIDTH = 860;
/**
 * Distance between the centres of neighbouring packs. A pack is 128 wide, which leaves a gap of
 * 14.
 */
const PITCH = 142;

/** The new player's draw: a light hops over the red packs and stops on the one that the server has picked. */
export class NewPlayerRedPackPop extends Component {
  readonly outsideClose = false;
  row!: Node;
  creditLabel!: Label;
  drawsLeft!: Label;
  shotsLabel!: RichText;
  cannotDraw!: Node;
  canDraw!: Node;
  private info?: RedPackInfo;
  /**
   * In the order shown, by rising amount and not as the server sent them. The light's positions
   * are indexes into this array.
   */
  private packs: { award: Pack; cell: RedPackItem }[] = [];
  private isDrawing = false;
  /** Ends a draw that gets no response. */
  private timeout?: Timer;
  /** Newer info that arrived during the draw. */
  private nextInfo?: RedPackInfo;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0115000001');
    const link = gx.WSLinkManager;
    link?.on(NewPlayerFireInfoMsg, (info) => this.onInfo(info), this);
    this.listen(bus, CANNON_LEVEL_CHANGE, () => this.showShots());
  }

  init(info: RedPackInfo) {
    const { row } = this;
    // Reaching the goal exactly is enough: 500 of 500 is ready.
    const isReady = info.curWaterFlow >= info.needWaterFlow;
    this.info = info;
    this.creditLabel.string = `当前拥有:${gx.account.phoneConfig.yuan}元`;
    this.drawsLeft.string = info.remainDrawTimes > 0 ? `剩余抽奖次数：${info.remainDrawTimes}` : '';
    this.canDraw.active = isReady;
    this.cannotDraw.active = !isReady;
    this.showShots();
    if (isReady) showGuide('FIRE_TASK_DRAW', this.canDraw);

    // Sorts a copy, because the info is kept and its own array should stay as it came.
    const awards = [...info.awards].sort((a, b) => a.propNum - b.propNum);
    row.destroyChildren();
    // Shrinks the row only if it is too wide: 6 packs need 852 and stay at scale 1, while 7 need
    // 994 and are scaled to about 0.87.
    row.scale = Math.min(1, ROW_WIDTH / (awards.length * PITCH));
    this.packs = awards.map((award, index) => {
      // Centres the row on 0: six packs stand at -355, -213, -71, 71, 213 and 355.
      const x = (index - (awards.length - 1) / 2) * PITCH;
      const node = row.addChild(build(<RedPack yuan={itemAmount(award)} x={x} />));
      return { award, cell: node.getComponent(RedPackItem)! };
    });
  }

  onDrawClick() {
    // The button stays in place during a draw, so this is what makes a second tap do nothing.
    if (this.isDrawing || !this.info) return;
    this.isDrawing = true;
    this.timeout = this.after(TIMES.response, () => this.endDraw());
    gx.WSLinkManager?.send(NewPlayerFireDrawMsg, { needWaterFlow: this.info.needWaterFlow });
    hideGuide(this.canDraw);
    newBuryingPoint('A_VELQUIN0115000002');
  }

  onCloseClick() {
    newBuryingPoint('A_VELQUIN0115000003');
    closePopup(this);
  }

  private showShots() {
    // The cannon level can change before init has run, and then there is nothing to show yet.
    if (this.info) this.shotsLabel.string = `再开<color=#ffe04a>${shotsNeeded(this.info)}</color>炮即可抽奖`;
  }

  private onInfo(info: RedPackInfo) {
    if (this.isDrawing) this.nextInfo = info;
    else if (info.isFinish) closePopup(this);
    else this.init(info);
  }

  /**
   * Called by the panel, which receives a draw's result even if this popup has been closed. The prize is one of the packs
   * shown here: newer info, with other packs, may have arrived first.
   */
  onDrawn(awardId: number) {
    const { packs } = this;
    // An unknown id gives -1, so that prize is undefined and no award is shown.
    const target = packs.findIndex(({ award }) => award.awardId === awardId);
    const prize = packs[target]?.award;
    if (!this.isValid) {
      if (prize) gx.PopupManager.showAwardItems([prize]);
      return;
    }
    this.timeout?.cancel();
    if (!prize) return this.endDraw();
    // Set again because the response may come after the timeout has already ended the draw.
    this.isDrawing = true;
    const endDraw = this.whileValid(() => this.endDraw());
    // Shows the prize even if the popup closes before its timer fires. endDraw is bound to the
    // popup's life, since it touches the row and labels.
    const showPrize = this.inAnyCase(() => gx.PopupManager.showAwardItems([prize], endDraw));
    let lit = -1;
    const light = (index: number) => {
      lit = index;
      for (const [each, { cell }] of packs.entries()) cell.setHighLight(each === index);
    };
    light(-1);
    for (let hop = 1; hop <= HOPS; hop++) {
      this.after(hop * TIMES.hop, () => {
        const pick = rand(0, packs.length - 1);
        // The last hop goes to the prize. Before that, a pick that is already lit moves on by one,
        // so the light visibly jumps: with 6 packs, a second 5 becomes 0.
        light(hop === HOPS ? target : (pick + Number(pick === lit)) % packs.length);
        Sound.playSound('sWheelTick');
      });
    }
    // The last hop is at 3.15 seconds, the selection at 4.15 and the award at 4.65.
    const selectAt = HOPS * TIMES.hop + TIMES.select;
    this.after(selectAt, () => packs[target]!.cell.playSelectAnim());
    this.after(selectAt + TIMES.award, showPrize);
  }

  private endDraw() {
    const info = this.nextInfo ?? this.info;
    // Must be cleared before onInfo, which would otherwise only store the info again. Without
    // newer info the current one is applied once more, which gives a fresh, undimmed row.
    this.isDrawing = false;
    this.nextInfo = undefined;
    if (info) this.onInfo(info);
  }
}

export default screen(NewPlayerRedPackPop, (pop, part) => (
  <FeatureFrame look="rose" title="新手红包" width={960} height={560} onClose={() => pop.onCloseClick()}>
    <Panel picture="purse" width={330} height={56} x={-255} y={182}>
      <Sprite picture="cardHF" width={64} height={64} x={-140} />
      <Label {...text.gold} ref={part.creditLabel} x={18} fit={240} />
    </Panel>
    <PushButton text="兑换" look="green" width={130} height={64} x={-15} y={180} click={openExchangeShop} />
    <Label {...text.count} ref={part.drawsLeft} size={26} anchorX={1} x={425} y={182} />
    <FrameWell width={890} height={240} y={15} />
    <node ref={part.row} y={15} />
    <Sparkles width={860} height={220} y={15} />
    <node ref={part.cannotDraw} y={-185}>
      <RichText {...text.title} ref={part.shotsLabel} x={-140} y={22} />
      <Label {...text.body} string="炮等级越高，发射子弹数量越少！" x={-140} y={-30} />
      <PushButton text="继续捕鱼" look="plain" width={230} x={270} click={() => closePopup(pop)} />
    </node>
    <node ref={part.canDraw} y={-185} active={false}>
      <PushButton text="抽奖" look="gold" width={260} height={92} click={() => pop.onDrawClick()} />
    </node>
  </FeatureFrame>
));
