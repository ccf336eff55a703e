/*
 * Runs the treasure draw from the press to the awards. loadInfo fills the labels, the cost and the
 * list of prizes; a press sends the request, and its reply passes through roll, which turns the
 * wheels, and highlight, which brings up the won row, before the awards are shown. isDrawing spans
 * that whole path and holds back further presses and refreshes. The rows' names link the list to
 * the reply, so both must use the same rewardId.
 */
import {
  Component,
  call,
  delay,
  Label,
  Layout,
  type Node,
  redraw,
  ScrollView,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { gx, Linker, newBuryingPoint, Popup } from '#framework';
import { EVENT_REFRESH_ACCOUNT } from '#platform';
import {
  countText,
  Glory,
  HelpButton,
  ItemCell,
  loadContent,
  MultiNumScroller,
  NewsLine,
  PushButton,
  propById,
  Sparkles,
  type TextButton,
  TOUCH_SIZE,
  text,
} from '#ui';
import type { TreasureDraw, TreasureInfo } from '../endpoints.ts';
import { onWood, Plate } from '../looks.tsx';

const ROW = { width: 350, height: 76 };
/** How far below the list's top the row of a won prize is brought. */
const HIGHLIGHT_DEPTH = 107;

/** The treasure tab: cores buy a number, and the number's range decides the prize. */
export class PirateBox extends Component {
  counter!: MultiNumScroller;
  cores!: Label;
  coresBelow!: Label;
  buffBtn!: TextButton;
  costIcon!: Sprite;
  cost!: Label;
  scroller!: ScrollView;
  /**
   * True from the press until the awards are shown or the request ends without success.
   * PirateInfoPop reads it to lock its tabs.
   */
  isDrawing = false;
  /**
   * A fraction, kept from the last loadInfo for use in roll: 0.2 means a bonus of 20%.
   */
  private addRate = 0;

  override onLoad() {
    this.loadInfo();
    // A refresh in the middle of a draw would redraw the rows that highlight is about to look up,
    // so it is skipped.
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.isDrawing || this.loadInfo());
  }

  onDrawBtnClick() {
    if (this.isDrawing) return;
    this.isDrawing = true;
    newBuryingPoint('A_VELQUIN0115000136');
    Linker('DrawPirateBox')
      .showLoading(true)
      .finally((end) => {
        // After a success the lock stays on, because the wheels still have to turn; present
        // releases it. Another end releases it at once, so the player can try again.
        this.isDrawing = end === 'success';
      })
      .request((draw) => this.roll(draw));
  }

  onBoxBuffClick() {
    newBuryingPoint('A_VELQUIN0115000137');
    Popup('GameChargePop').show(
      (pop) => pop.init(gx.account.roomConfig.enterRoomId),
      this.whileValid(() => this.loadInfo()),
    );
  }

  onBoxRuleClick() {
    newBuryingPoint('A_VELQUIN0115000138');
    Popup('PirateBoxRulePop').show();
  }

  private loadInfo() {
    loadContent(this, Linker('GetPirateBoxInfo'), (info) => {
      this.addRate = info.addRate;
      this.showCores(info.treasureCore);
      // toFixed removes floating-point noise and Number drops the trailing zeros: 0.07 becomes
      // 7.000000000000001, then 7.00, then 7%.
      this.buffBtn.text =
        info.addRate > 0 ? `当前加成${Number((100 * info.addRate).toFixed(2))}%` : '礼包加成';
      this.costIcon.loadPropImage(propById(info.consumePropId).icon, 48, 48);
      this.cost.string = `X${info.consumePropNum}`;
      const { content } = this.scroller;
      // Sorted as a copy, so the reply keeps its own order.
      const awards = [...info.lotteryAwards].sort((a, b) => a.rewardId - b.rewardId);
      redraw(
        content,
        awards.map((award) => <AwardRange award={award} />),
      );
    });
  }

  private showCores(count: number) {
    this.cores.string = `海盗核心：${count}`;
    this.coresBelow.string = `我的海盗核心：${count}（每日清零，请及时使用）`;
  }

  private roll(draw: TreasureDraw) {
    const { counter, addRate } = this;
    const { randomNumber } = draw;
    // Releases the lock and shows the awards. It is made before the validity check, so a reply
    // that comes after the page has gone still passes through inAnyCase, while the labels and
    // wheels are left alone.
    const present = this.inAnyCase(() => {
      this.isDrawing = false;
      gx.PopupManager.showAwardTipsByData(draw);
    });
    if (!this.isValid) return;
    this.showCores(draw.pirateCore);
    const stop = () => this.after(0.3, () => this.highlight(draw.rewardId, present));
    // Without a bonus a single roll goes straight to the number.
    if (addRate <= 0) return counter.rollTo(randomNumber, stop);
    const addBonus = call(() => counter.continueTo(randomNumber, stop));
    // With a bonus the wheels first stop at the number before it, the bonus button swells, and
    // they go on to the real one. For 5000 and a rate of 0.25 they stop at 5000 / 1.25 = 4000
    // first. The floor keeps that first stop whole.
    counter.rollTo(Math.floor(randomNumber / (1 + addRate)), () =>
      this.buffBtn.node.parent!.run(sequence(scaleTo(0.35, 1.2), scaleTo(0.35, 1), addBonus)),
    );
  }

  private highlight(rewardId: number, done: () => void) {
    const row: Node | undefined = this.scroller.content.find(`award${rewardId}`);
    // Without a row to point at, the awards are shown directly; otherwise the draw would stay
    // locked.
    if (!row) return done();
    this.scroller.scrollToOffset({ y: -row.y - HIGHLIGHT_DEPTH }, 0.4);
    // The first delay of 0.45 s outlasts the scroll of 0.4 s, so the row swells only once it has
    // come to rest. The awards follow after 1.2 s in all.
    const pulse = sequence(delay(0.45), scaleTo(0.25, 1.2), delay(0.25), scaleTo(0.25, 1));
    row.run(pulse, done);
  }
}

/**
 * The node's name is what highlight searches for. The item cell gets an empty count because the
 * label beside it shows the amount.
 */
const AwardRange = ({ award }: { award: TreasureInfo['lotteryAwards'][number] }) => (
  <node name={`award${award.rewardId}`} {...ROW}>
    <Sprite picture="white" width={ROW.width} height={ROW.height - 6} color={0xffc98a} opacity={30} />
    <Label {...onWood} name="awardRange" string={award.descr} fit={160} x={-80} />
    <ItemCell item={award} count="" size={TOUCH_SIZE} x={42} />
    <Label {...text.gold} string={countText(award)} size={22} fit={84} anchorX={0} x={82} />
  </node>
);

/**
 * The bonus button has a node of its own because roll scales the button's parent; placed directly
 * in the left half, it would make that whole half swell.
 */
export const PirateBoxPage = screen(PirateBox, (box, part) => (
  <node>
    <node x={-205}>
      <Glory size={400} opacity={170} y={80} />
      <Sprite picture="chest-gold-open" width={200} height={200} y={104} />
      <Sparkles width={300} height={160} y={100} />
      <NewsLine link={() => Linker('PirateHorseLamp')} width={540} y={222} />
      <Label {...text.gold} ref={part.cores} string="海盗核心：0" size={22} fit={168} x={-192} y={76} />
      <Sprite picture="pirateScore" width={76} height={76} x={-192} y={130} />
      <HelpButton name="rule" x={230} y={150} click={() => box.onBoxRuleClick()} />
      <Plate width={420} height={124} y={-30}>
        <MultiNumScroller ref={part.counter} columns={5} itemWidth={72} itemHeight={92} />
      </Plate>
      <node x={-165} y={-144}>
        <PushButton
          ref={part.buffBtn}
          text="礼包加成"
          look="green"
          width={210}
          height={70}
          click={() => box.onBoxBuffClick()}
        />
      </node>
      <PushButton text="开始抽奖" width={210} x={62} y={-144} click={() => box.onDrawBtnClick()} />
      <Sprite ref={part.costIcon} x={196} y={-142} />
      <Label {...text.gold} ref={part.cost} fit={56} anchorX={0} x={220} y={-144} />
    </node>
    <Plate width={390} height={430} x={285} y={30}>
      <Label {...text.gold} string="号码区间" x={-80} y={182} />
      <Label {...text.gold} string="奖励" x={84} y={182} />
      <ScrollView ref={part.scroller} width={380} height={346} y={-18}>
        <Layout type="column" width={380} grows />
      </ScrollView>
    </Plate>
    <Label {...onWood} ref={part.coresBelow} size={20} fit={470} anchorX={0} x={-475} y={-224} />
    <Label
      {...onWood}
      string="海盗核心可用于参加海盗宝藏玩法，可得大额话费"
      size={20}
      anchorX={1}
      x={475}
      y={-224}
    />
  </node>
));
