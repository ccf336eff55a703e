/*
 * Shows a collectable word with its count and opens the sheet of ways to earn it. `show` must run
 * first, because a touch does nothing until the cell has the event's info. A touch then checks the
 * event's status, requests the ways for this word and passes them with the info to the popup. One
 * flag covers both the request and the open popup, so repeated touches can't stack sheets.
 */
import {
  type Clip,
  Clips,
  Component,
  delay,
  easings,
  Label,
  type Node,
  Sprite,
  scaleTo,
  TOUCH_START,
} from '#engine';
import { CLOSE, Linker, Popup, Toast } from '#framework';
import { colors, ItemIcon, Panel, propById } from '#ui';
import type { NewYearInfo, WordWay } from './endpoints.ts';

const OWNED_COLOR = 0x2c7910;
const MISSING_COLOR = 0x838383;

/**
 * The scale begins and ends at 1.12, the resting scale that `WordCell` gives the node, so the loop
 * repeats without a jump.
 */
const SHINE: Clip = {
  name: 'shine',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    scale: [
      [0, 1.12],
      [0.8, 1.22, easings.sine.inOut],
      [1.6, 1.12, easings.sine.inOut],
    ],
  },
};

export interface WordRecord {
  wordTag: number;
  wordName: string;
  wordNum: number;
}

/** One word and how many of it the player has. A touch opens the sheet with the ways to earn it. */
export class NewYearCollectWord extends Component {
  word!: WordRecord;
  private info?: NewYearInfo;
  private isSheetOpen = false;

  /** The cell's visible nodes, without its behaviour. */
  get face(): Node {
    return this.node.find('face')!;
  }

  override onLoad() {
    this.listen(this.node, TOUCH_START, () => this.openSheet());
  }

  show(info: NewYearInfo) {
    const { face, word } = this;
    this.info = info;
    // A word that the info doesn't list counts as 0, which also clears an earlier count. The
    // number goes into the record that the sheet receives later.
    word.wordNum = info.userWordTagInfos.find(({ wordTag }) => wordTag === word.wordTag)?.wordNum ?? 0;
    const isOwned = word.wordNum > 0;
    face.find('word/icon', Sprite)!.setGrayState(!isOwned);
    face.find('plate', Sprite)!.picture = isOwned ? 'button-green' : 'button-off';
    const count = face.find('count', Label)!;
    count.string = String(word.wordNum);
    count.outline = { color: isOwned ? OWNED_COLOR : MISSING_COLOR, width: 6 };
    const clips = face.find('word', Clips)!;
    if (isOwned) clips.play();
    else clips.stop();
  }

  openSheet() {
    const { info } = this;
    if (!info || this.isSheetOpen) return;
    if (!info.status) return Toast('集字活动已关闭').show();
    this.isSheetOpen = true;
    Linker('GetNewWordConfig', { tagId: this.word.wordTag })
      .for(this)
      .finally((end) => {
        // After a success the flag stays set, because the popup is opening; the popup's own
        // `finally` clears it.
        if (end !== 'success') this.isSheetOpen = false;
      })
      .request((ways) => this.showSheet(info, ways), 'ignore');
  }

  /**
   * A truthy result from the sheet makes the cell emit `CLOSE`, unless the cell has been destroyed
   * in the meantime.
   */
  private showSheet(info: NewYearInfo, ways?: WordWay[]) {
    Popup('ReceiveSpringWordPop')
      .openingAction(scaleTo(0, 1))
      .closingAction(delay(0))
      .finally(() => {
        this.isSheetOpen = false;
      })
      .show(
        (sheet) => {
          sheet.init(info, this.word);
          sheet.initItem(ways);
          sheet.nextFrame(() => sheet.onMoveAnim('down'));
        },
        (leadsAway) => leadsAway && this.isValid && this.node.emitEvent(CLOSE),
      );
  }
}

/**
 * The count starts at 0 until `show` fills it in. `show` finds the children by their names, so the
 * names must change in both places.
 */
export const WordCell = ({ wordTag, x }: { wordTag: number; x: number }) => (
  <NewYearCollectWord
    name={`word-${wordTag}`}
    word={{ wordTag, wordName: propById(wordTag).name, wordNum: 0 }}
    x={x}
    width={168}
    height={224}
  >
    <node name="face" width={168} height={224}>
      <Sprite name="banner" picture="word-banner" width={168} height={224} />
      <Clips name="word" clips={[SHINE]} y={16} scale={1.12}>
        <ItemIcon name="icon" propId={wordTag} width={114} height={95} />
      </Clips>
      <Panel name="plate" picture="button-off" width={150} height={76} scale={0.62} y={-76} />
      <Label name="count" size={26} bold color={colors.white} fit={70} y={-73} />
    </node>
  </NewYearCollectWord>
);
