/*
 * Scrolls one text at a time from right to left across a masked track. In the first room, `start`
 * begins an endless round of tips. Elsewhere a heartbeat that reports a newer message id triggers
 * a fetch, the reply goes into the login's shared queues, and `showNext` plays the message whose
 * turn it is. `isPlaying` keeps a second text from starting while one is moving, and each finished
 * message leads back to `showNext`, which hides the strip when nothing is left.
 */
import {
  Button,
  bus,
  Component,
  having,
  Mask,
  moveTo,
  type Node,
  RichText,
  Sprite,
  screen,
  stage,
  Widget,
} from '#engine';
import { gx, Linker, ON_BEAT_HTTP_RECEIVED, Popup, RequestLock, ROOM, roomOfMark } from '#framework';
import { isOn } from '#platform';
import { Panel, Sway, TOUCH_SIZE, text } from '#ui';
import { openTasks } from '../menus/entries.ts';
import { bannerQueues, type QueuedMessage } from './banner-queues.ts';

const WIDTH = 510;
const TRACK_WIDTH = WIDTH - 76;
/** The distance from the top edge to the banner's centre, by scene. Other scenes have no banner. */
const DISTANCE_FROM_TOP: Partial<Record<string, number>> = { HomeScene: 100, GameScene: 165 };
/** Units per second. */
const SPEED = 100;
/** How far a text runs on after it has left the track. */
const OVERRUN = 50;

const FIRST_ROOM_TIPS = [
  '捕鱼所获金币=炮倍数x鱼分值',
  '炮倍越高，奖励玩法越丰富！',
  '炮倍数可通过钻石进行解锁',
  '收集足够话费，可以到兑换商城兑换话费大奖哦！',
  '使用弹头参与《弹头风暴》获得丰厚奖励',
  '为了您的账号安全，请及时绑定手机！还有奖励可以拿！',
];

/** Scrolls the server's announcements across the lobby and the rooms, and tips across the first room. */
export class HorseRaceLamp extends Component {
  /** What is shown and hidden. */
  strip!: Node;
  label!: RichText;
  private readonly sceneName = stage.scene?.name ?? '';
  private readonly queues = bannerQueues();
  private readonly fetchLock = new RequestLock();
  private isInFirstRoom = false;
  /**
   * A missing setting counts as on; just the stored text 'false' turns the banner off.
   */
  private isWanted = gx.GameManager.getItem('isHorseLamp') !== 'false';
  private isPlaying = false;
  private lastFetchedId = -1;

  private get isInLobby() {
    return this.sceneName === 'HomeScene';
  }

  /**
   * The table of distances also serves as the list of scenes that have a banner.
   */
  private get mayShow() {
    return isOn('horseRaceLamp') && this.isWanted && this.sceneName in DISTANCE_FROM_TOP;
  }

  /** The room's menu calls this before the banner starts. */
  init(mark: string | undefined) {
    this.isInFirstRoom = roomOfMark(mark) === ROOM.first;
  }

  override onLoad() {
    const widget = this.node.getComponent(Widget)!;
    // The table holds the distance to the centre, but the widget wants the top edge, hence the
    // half height.
    widget.top = (DISTANCE_FROM_TOP[this.sceneName] ?? 0) - this.node.height / 2;
    // In a room, touches must reach the sea behind it.
    if (this.isInLobby)
      this.strip.addComponent(Button, { shrinks: false, click: () => this.onGameGoodNews() });
  }

  override start() {
    if (this.isInFirstRoom) {
      if (this.mayShow) this.showTip(0);
      return;
    }
    this.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail }) =>
      this.fetch(detail.boardMessages?.lastBoardMessageId),
    );
    // The queues outlive the scene, so messages from the previous one may still be waiting.
    this.showNext();
  }

  /** Turns the banner on or off. An interrupted message stays first in the queue. */
  setHorseLamp(isWanted: boolean) {
    this.isWanted = isWanted;
    if (!isWanted) {
      // Stopping the scroll means its callback won't report a finish, so the message is neither
      // counted nor removed. For the same reason `isPlaying` must be reset here, or `showNext`
      // would return at once.
      this.label.node.stopActions();
      this.isPlaying = false;
    }
    this.showNext();
  }

  onGameGoodNews() {
    Popup('GameGoodNewsPop').show((pop) => pop.initView(this.queues.history));
  }

  private fetch(newestId = -1) {
    // A heartbeat without an id counts as -1, which is never above the last fetched id, so it
    // causes no request.
    if (newestId <= this.lastFetchedId) return;
    Linker('GetHorseLampMsg')
      .for(this)
      .holding(this.fetchLock)
      .showMessage(false)
      .request(({ messages = [] } = {}) => {
        // Set when the reply arrives, not when the request is sent, so that after a failure a
        // later heartbeat asks again.
        this.lastFetchedId = newestId;
        this.queues.take(messages, gx.ChannelManager.channelId);
        this.showNext();
      }, 'ignore');
  }

  private showNext() {
    if (this.isPlaying) return;
    // The lobby falls back on the history when both queues are empty; a room goes quiet instead.
    const message = this.mayShow ? this.queues.next(this.isInLobby) : undefined;
    if (message) this.play(message);
    else this.strip.active = false;
  }

  private play(message: QueuedMessage) {
    this.isPlaying = true;
    this.scroll(message.content, () => {
      // With a `playTime` of 2, `played` is 1 after the first pass, so the text runs again; after
      // the second it is 2 and the message is finished.
      if (++message.played < (message.playTime ?? 0)) {
        this.play(message);
        return;
      }
      this.queues.finish(message);
      this.isPlaying = false;
      this.showNext();
    });
  }

  private showTip(index: number) {
    this.scroll(FIRST_ROOM_TIPS[index]!, () => this.showTip((index + 1) % FIRST_ROOM_TIPS.length));
  }

  private scroll(content: string, done: () => void) {
    const { node } = this.label;
    this.strip.active = true;
    this.label.string = content;
    // The label is anchored at its left edge, so it starts just outside the right end of the
    // track.
    node.x = TRACK_WIDTH / 2;
    // The width is read after the new text is set. A text 200 wide travels 434 + 200 + 50 = 684
    // units in 6.84 seconds, so long and short texts move at the same speed.
    const distance = TRACK_WIDTH + node.width + OVERRUN;
    node.run(moveTo(distance / SPEED, node.x - distance, 0), (isFinished) => isFinished && done());
  }
}

export default screen(HorseRaceLamp, (_, part) => (
  <node width={WIDTH} height={TOUCH_SIZE} centerX={0} top={0} zOrder={-1}>
    <node name="strip" ref={part.strip} width={WIDTH} height={TOUCH_SIZE} active={false}>
      <Panel picture="purse" width={WIDTH} height={40} opacity={215} />
      <Mask x={20} width={TRACK_WIDTH} height={40}>
        <RichText
          ref={part.label}
          {...text.body}
          size={22}
          anchorX={0}
          handlers={{ onNewTaskPop: openTasks }}
        />
      </Mask>
      <Sprite
        picture="icon-notice"
        width={46}
        height={46}
        x={28 - WIDTH / 2}
        also={having(Sway, { turn: 8, seconds: 1.2 })}
      />
    </node>
  </node>
));
