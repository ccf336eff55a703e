/*
 * Shows the word collection and the player's share of the jackpot, and leads on to the rules, the
 * ranking, sharing and the red packet. Opening loads the event info, builds one cell for each
 * configured word, fills in the texts and then may start a guide on the first cell. A later reload
 * goes through the same load and show but leaves the cells in place. The last loaded info and the
 * share text are kept for the buttons, which can be pressed before a reply has come.
 */
import {
  Button,
  build,
  Component,
  delay,
  having,
  Label,
  type Node,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { dateOf, gx, Linker, Popup, type SinglePopup } from '#framework';
import { isFirstTime } from '#platform';
import {
  FEN_PER_YUAN,
  FeatureFrame,
  FrameWell,
  Glory,
  GuideShadow,
  IconButton,
  loadContent,
  MultiNumScroller,
  NewsLine,
  Panel,
  Sparkles,
  Sway,
  text,
} from '#ui';
import type { NewYearInfo } from './endpoints.ts';
import { festiveText, Lantern } from './looks.tsx';
import { NewYearCollectWord, WordCell } from './word-cell.tsx';
import { cashShare, completeSets } from './words.ts';

/** The digits of a larger jackpot shrink to the space of this many. */
const JACKPOT_COLUMNS = 4;
/**
 * Distance between cell centres. Four cells take 712, and a longer row is scaled down to that
 * width.
 */
const CELL_PITCH = 178;
const CELLS_WIDTH = 4 * CELL_PITCH;
/** The guide copies a cell where it stands, so it waits for the popup to reach its full size. */
const GUIDE_DELAY = 0.35;
const GUIDE_SECONDS = 5;

const lowered = <Script,>(popup: SinglePopup<Script>) => popup.slideIn(544).slideOut(544);

/** The word collection: the player's words, the jackpot and their share of it. */
export class NewYearPop extends Component {
  words!: Node;
  bubble!: Node;
  jackpot!: MultiNumScroller;
  share!: Label;
  dates!: Label;
  description!: Label;
  awardDescription!: Label;
  /**
   * Undefined until the first reply; the rule and red packet buttons do nothing until then.
   */
  private info?: NewYearInfo;
  private cells: NewYearCollectWord[] = [];
  /** The player's share in yuan, with two decimals. */
  private shareText = '0.00';

  override start() {
    // The callback is passed for this first load only, since a second addCells would add the cells
    // again.
    this.load((info, words) => {
      this.addCells(words);
      // The bubble starts at scale 0.01, grows after a second, stays for five and is switched off
      // once it has shrunk.
      this.bubble.run(sequence(delay(1), scaleTo(0.3, 1), delay(5), scaleTo(0.3, 0.01)), () => {
        this.bubble.active = false;
      });
      this.after(GUIDE_DELAY, () => this.showGuide(info));
    });
  }

  /**
   * Does nothing without an event configuration. The prepare callback runs before show, because
   * show fills the cells that it has built.
   */
  private load(prepare?: (info: NewYearInfo, words: number[]) => void) {
    const config = gx.account.initConfig.wordTagInitConfig;
    if (!config) return;
    loadContent(this, Linker('GetNewYearInfo', { activityId: config.activityId }), (info) => {
      // Writes the status back to the account's configuration, so that its other readers see the
      // value of this reply.
      config.wordTagStatus = info.status;
      this.info = info;
      prepare?.(info, config.words);
      this.show(info);
    });
  }

  private addCells(words: number[]) {
    // Five words would need 890, so they are scaled by 712 / 890 = 0.8; four or fewer keep their
    // size.
    this.words.scale = Math.min(1, CELLS_WIDTH / (words.length * CELL_PITCH));
    // Copied first, because sort would reorder the shared configuration. The row is centred on 0:
    // four cells stand at -267, -89, 89 and 267.
    this.cells = [...words]
      .sort((a, b) => a - b)
      .map((wordTag, index) => (
        <WordCell wordTag={wordTag} x={(index - (words.length - 1) / 2) * CELL_PITCH} />
      ))
      .map((cell) => this.words.addChild(build(cell)).getComponent(NewYearCollectWord)!);
  }

  private show(info: NewYearInfo) {
    // A jackpot of 500 gives three columns, while 12345 is held at four.
    this.jackpot.columns = Math.min(String(info.jackpot).length, JACKPOT_COLUMNS);
    this.jackpot.show(info.jackpot);
    for (const cell of this.cells) cell.show(info);
    const sets = completeSets(info.userWordTagInfos.map(({ wordNum }) => wordNum));
    // The share comes in fen. One set among 300 with a jackpot of 1000 yuan gives 333 fen, shown
    // as 3.33.
    this.shareText = (cashShare(sets, info.sumWordTagNum, info.jackpot) / FEN_PER_YUAN).toFixed(2);
    this.share.string = `当前可获得现金红包：${this.shareText} 元`;
    this.dates.string = `${dateOf(info.startDate).format('M.d')}-${dateOf(info.endDate).format('M.d')}`;
    this.description.string = info.description;
    this.awardDescription.string = info.awardDescription;
  }

  private showGuide({ activityId }: NewYearInfo) {
    const [first] = this.cells;
    // Without a cell there is nothing to point at, and isFirstTime isn't asked at all.
    if (!first || !isFirstTime('CONLLECT_WORD_GUID', activityId)) return;
    GuideShadow(first.face)
      .setCbk(() => first.openSheet())
      .setAutoHideT(GUIDE_SECONDS)
      .show();
  }

  onRule() {
    const { info } = this;
    if (info) lowered(Popup('NewYearRulePop')).show((pop) => pop.init(info.rule));
  }

  onRank() {
    lowered(Popup('NewYearRankPop')).show();
  }

  onShare() {
    Popup('GameSharePicturePop').show((pop) => pop.initPicture());
  }

  /**
   * While the event is open the packet gets the share as it is shown; otherwise it gets only the
   * activity id, through initWithUrl. The reload afterwards passes no prepare callback, so it
   * renews the values without new cells or another guide.
   */
  onRedBag() {
    const { info } = this;
    if (!info) return;
    Popup('CollectWordRedPacketPop').show(
      (pop) => (info.status ? pop.init(info.activityId, this.shareText) : pop.initWithUrl(info.activityId)),
      // A withdrawal changes the words and the share.
      this.whileValid(() => this.load()),
    );
  }
}

const LEFT = -128;
const RIGHT = 372;

export default screen(NewYearPop, (pop, part) => (
  <FeatureFrame look="ember" title="集字赢现金" width={1060} height={640} y={-10}>
    <Lantern size={130} x={-482} y={340} />
    <NewsLine byPriority link={() => Linker('GetNewYearHorseRaceLamp')} width={720} height={42} y={238} />
    <node x={LEFT} y={168}>
      <Sprite picture="halo" width={620} height={150} color={0xffc24a} />
      <Label {...text.gold} string="现金奖池" size={36} x={-230} />
      <MultiNumScroller name="jackpot" ref={part.jackpot} itemWidth={62} itemHeight={76} />
      <Label {...text.gold} string="元" size={36} x={166} />
      <Sprite picture="new-year-cracker" width={76} height={76} x={250} />
    </node>
    <node name="words" nodeRef={part.words} x={LEFT} y={4} />
    <Label {...text.gold} ref={part.share} size={30} x={LEFT} y={-140} fit={700} />
    <FrameWell width={720} height={116} x={LEFT} y={-228}>
      <Label {...festiveText} string="集字时间" anchorX={0} x={-336} y={34} />
      <Label {...text.gold} ref={part.dates} size={22} anchorX={0} x={-232} y={34} />
      <Label {...festiveText} ref={part.description} size={20} anchorX={0} x={-336} y={1} fit={672} />
      <Label {...festiveText} ref={part.awardDescription} size={20} anchorX={0} x={-336} y={-30} fit={672} />
    </FrameWell>
    <Glory size={300} x={RIGHT} y={-6} />
    <Button name="redBag" width={200} height={240} x={RIGHT} y={-20} click={() => pop.onRedBag()}>
      <Sprite
        picture="redPacket"
        width={200}
        height={200}
        y={16}
        also={having(Sway, { y: 6, turn: 4, seconds: 2.4 })}
      />
      <Sparkles width={180} height={180} count={4} />
      <Label {...text.gold} string="领取红包" size={32} y={-106} />
    </Button>
    <Panel nodeRef={part.bubble} picture="paper" width={240} height={84} x={RIGHT} y={160} scale={0.01}>
      <Label {...text.paper} string={'集齐一套字\n即可瓜分现金奖池'} size={21} align="center" />
    </Panel>
    <IconButton
      icon="icon-rules"
      caption="规则"
      width={76}
      x={RIGHT - 82}
      y={-228}
      click={() => pop.onRule()}
    />
    <IconButton icon="icon-rank" caption="排行" width={76} x={RIGHT} y={-228} click={() => pop.onRank()} />
    <IconButton
      icon="icon-share"
      caption="分享"
      width={76}
      x={RIGHT + 82}
      y={-228}
      click={() => pop.onShare()}
    />
  </FeatureFrame>
));
