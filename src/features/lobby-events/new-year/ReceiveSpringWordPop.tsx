/*
 * Shows how many of a word the player owns and a list of ways to earn more, on a sheet that slides
 * in from above. The calls have an order: init stores the event info and places the sheet out of
 * sight, initItem adds the rows, and onMoveAnim('down') brings it in. A row ends the sheet with a
 * CLOSE_ACTION event, while the close button and the game's back action call leave directly.
 */
import { build, Component, easings, Label, moveBy, type Node, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { isOn } from '#platform';
import { FeatureFrame, Glory, PagedList, propById, spacing, text } from '#ui';
import type { NewYearInfo, WordWay } from './endpoints.ts';
import { festiveText } from './looks.tsx';
import { CLOSE_ACTION, WayRow } from './way-row.tsx';
import type { WordRecord } from './word-cell.tsx';
import { CHANNELS } from './words.ts';

const SHEET = { width: 960, height: 540 };
const ROW = { width: 660, height: 98 };
const LIST_HEIGHT = 430;
/** How far below the screen's top edge the sheet comes to rest. */
const TOP_GAP = 69;
const SLIDES = { down: { seconds: 0.35, sign: -1 }, up: { seconds: 0.2, sign: 1 } };

/** The sheet with the ways to earn a word. Its result is true when a row has led to another screen. */
export class ReceiveSpringWordPop extends Component {
  readonly outsideClose = false;
  declare closeResult: true | undefined;
  icon!: Sprite;
  owned!: Label;
  ways!: Node;
  private info?: NewYearInfo;
  private isLeaving = false;

  override onLoad() {
    this.listen(this.node, CLOSE_ACTION, (event) => {
      event.stop();
      // Only the text 'true' counts as having led elsewhere; with other details the result is
      // undefined.
      this.leave(event.detail === 'true' || undefined);
    });
  }

  init(info: NewYearInfo, { wordTag, wordNum }: WordRecord) {
    const { node } = this;
    this.info = info;
    this.icon.loadPropImage(propById(wordTag).icon, 170, 170);
    this.owned.string = `已拥有 ${wordNum}`;
    // The sheet's lower edge touches the parent's upper edge. With a parent 720 high and a sheet
    // 540 high this is 630; the slide of 540 + 69 then ends at 21, which leaves 69 free above.
    node.y = (node.parent!.height + node.height) / 2;
  }

  /**
   * Needs init first, since it adds no list without the info.
   */
  initItem(ways: WordWay[] = []) {
    const { info } = this;
    if (!info) return;
    const mayInvite = isOn('shareActivity');
    // The filter makes a new array, so sorting it leaves the order of the given ways alone.
    const shown = ways
      .filter(({ channel }) => channel !== CHANNELS.invitations || mayInvite)
      .sort((a, b) => a.channel - b.channel);
    // A few rows stand in the middle of the sheet.
    const rowsHeight = Math.max(1, shown.length) * (ROW.height + spacing.small);
    const list = (
      <PagedList
        width={ROW.width}
        height={Math.min(rowsHeight, LIST_HEIGHT)}
        rowHeight={ROW.height}
        empty="暂无获取途径"
        load={() => shown}
        row={(way) => <WayRow way={way} info={info} {...ROW} />}
      />
    );
    this.ways.addChild(build(list));
  }

  onMoveAnim(direction: keyof typeof SLIDES, done?: () => void) {
    const { seconds, sign } = SLIDES[direction];
    this.node.run(
      moveBy(seconds, 0, sign * (this.node.height + TOP_GAP), easings.back.out),
      (finished) => finished && done?.(),
    );
  }

  onGameBack() {
    this.leave();
  }

  leave(result?: true) {
    // A second tap during the slide must not start it again or close the popup twice.
    if (this.isLeaving) return;
    this.isLeaving = true;
    this.onMoveAnim('up', () => closePopup(this, result));
  }
}

export default screen(ReceiveSpringWordPop, (pop, part) => (
  <FeatureFrame look="ember" title="获取途径" {...SHEET} onClose={() => pop.leave()}>
    <Glory size={260} x={-338} y={40} />
    <Sprite ref={part.icon} x={-338} y={40} />
    <Label {...text.gold} ref={part.owned} x={-338} y={-90} fit={200} />
    <Label {...festiveText} string="完成任务即可获得" size={20} x={-338} y={-130} />
    <node nodeRef={part.ways} x={112} y={-16} />
  </FeatureFrame>
));
