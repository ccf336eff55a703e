/*
 * Shows a closed treasure chest with a countdown, plays its opening and then lists the coins.
 * `initView` must come first, as it supplies the chest, its clips and the amount. The button, the
 * end of the countdown and the back action all lead to `open`, which takes effect once.
 */
import { build, type Clips, Component, type Node, screen } from '#engine';
import { closePopup, gx } from '#framework';
import { COIN } from '#platform';
import { CountdownLabel, PushButton, TitleRibbon, text } from '#ui';
import { CHESTS, Chest, type ChestTab } from './chests.tsx';

const WAIT_SECONDS = 9;

/** The treasure box that comes with a VIP chest. It opens on a tap, or by itself. */
export class VipBoxAwardPop extends Component {
  readonly outsideClose = false;
  stand!: Node;
  controls!: Node;
  countdown!: CountdownLabel;
  private box?: { clips: Clips; tab: ChestTab; coins: number };
  private isOpened = false;

  override start() {
    this.countdown.countDown(WAIT_SECONDS, () => this.open(), { showsZero: true });
  }

  initView(tab: ChestTab, coins: number) {
    const keep = (clips: Clips) => {
      this.box = { clips, tab, coins };
    };
    // Without `isOpen` the chest starts closed. Its `ref` stores the clips that `open` plays.
    this.stand.addChild(build(<Chest tab={tab} ref={keep} />));
  }

  open() {
    // A second call would play the clip and list the coins again. Before `initView` there is
    // nothing to open.
    if (this.isOpened || !this.box) return;
    const { clips, tab, coins } = this.box;
    this.isOpened = true;
    this.countdown.stop();
    this.controls.active = false;
    clips.play(CHESTS[tab].opening, {
      onEnd: (completed) => {
        // A scene change cuts the clip short.
        if (!completed) return;
        closePopup(this);
        gx.PopupManager.showAwardTips([{ propId: COIN, propNumAdd: coins }]);
      },
    });
  }

  /** Closing would hide from the player what they have won. */
  onGameBack() {
    this.open();
  }
}

export default screen(VipBoxAwardPop, (pop, part) => (
  <node width={600} height={620}>
    <node ref={part.stand} scale={1.25} />
    <TitleRibbon title="神秘宝箱" y={250} />
    <node ref={part.controls} y={-240}>
      <PushButton text="立即开启" width={260} height={84} click={() => pop.open()} />
      <CountdownLabel
        {...text.count}
        ref={part.countdown}
        write={(left) => `(${left})`}
        size={32}
        x={174}
        y={4}
      />
    </node>
  </node>
));
