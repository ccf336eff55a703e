import {
  bus,
  type Clip,
  Clips,
  Component,
  easings,
  having,
  Label,
  moveTo,
  Sprite,
  scaleTo,
  screen,
  together,
} from '#engine';
import { gx, isInRoom, Popup } from '#framework';
import { RECEIVE_WORD } from '#platform';
import { SpringFestivalMsg } from '#src/room/messages/drops.ts';
import { PubliceDrag } from '#ui';
import { festiveText } from './looks.tsx';

const CLOSING_SECONDS = 0.5;
/** Seconds after a catch by which its big prize has begun to show. */
const PRIZE_DELAY = 0.5;

const BEAT: Clip = {
  name: 'beat',
  tracks: {
    scale: [
      [0, 1],
      [0.2, 1.3, easings.sine.out],
      [0.6, 1, easings.sine.inOut],
    ],
  },
};

/** The floating button of the word collection. In a room it also shows the words that fish drop. */
export class NewYearButton extends Component {
  beat!: Clips;
  /** The last word that dropped during the koi's animation. It is shown when that animation ends. */
  wordData?: { propId: number };

  override start() {
    this.node.getComponent(PubliceDrag)!.setClickEvent(() => this.onClick());
    this.listen(bus, RECEIVE_WORD, () => this.beat.play(BEAT.name, { times: 3, speed: 1.3 }));
    if (isInRoom()) gx.WSLinkManager?.on(SpringFestivalMsg, (word) => this.onWord(word), this);
  }

  /** A word waits until the catch's prize has been shown, since it would cover the amount. */
  private onWord(word: { propId: number }) {
    if (gx.AwardManager?.isHaveJinLiEffect) {
      this.wordData = word;
      return;
    }
    this.after(PRIZE_DELAY, () => {
      if (gx.AwardManager?.isCelebrating) this.onWord(word);
      else gx.PopupManager.showSpringFestivalAward(undefined, word.propId, undefined, true);
    });
  }

  private onClick() {
    const { x, y } = Popup.getScript().node.pointFrom(this.node);
    const { out } = easings.expo;
    Popup('NewYearPop')
      .closingAction(together(scaleTo(CLOSING_SECONDS, 0.01, out), moveTo(CLOSING_SECONDS, x, y, out)))
      .show();
    this.beat.stop();
    this.beat.rewind();
  }
}

export default screen(NewYearButton, (_, part) => (
  <node width={84} height={84} swallowsTouches also={having(PubliceDrag)}>
    <Clips ref={part.beat} clips={[BEAT]}>
      <Sprite picture="halo" width={120} height={120} color={0xffc24a} />
      <Sprite picture="menu-round-gold" width={78} height={82} y={1} />
      <Sprite picture="new-year-lantern" width={62} height={62} y={5} />
      <Label {...festiveText} string="集字" size={19} y={-32} />
    </Clips>
  </node>
));
