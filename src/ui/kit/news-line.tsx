import { Component, having, Mask, moveTo, type Node, type NodeProps, RichText, Sprite } from '#engine';
import { type HttpLink, oneLine, poll } from '#framework';
import { text } from '../theme.ts';
import { Panel } from './panel.tsx';

const POLL_SECONDS = 60;
/** Units per second. */
const SPEED = 120;
/** Seconds between two messages. */
const PAUSE = 1;
const LOW_PRIORITY = 10;

export interface NewsMessage {
  /** Rich text markup. */
  content: string;
  /** How many times it is played. */
  playTime?: number;
  type?: number;
}

export interface NewsReply {
  messages?: NewsMessage[];
}

/** The script of a `NewsLine`: scrolls an event's news from right to left, and hides while there is none. */
export class EventHorseLamp extends Component {
  /** Creates the request for each poll. */
  link!: () => HttpLink<NewsReply | undefined>;
  /** The node that is shown and hidden. */
  horseLampNode!: Node;
  /** Its parent is the track. Both are anchored at their left edge. */
  horseLampLabel!: RichText;
  protected isPlaying = false;
  private readonly queue: { content: string; left: number }[] = [];

  override start() {
    poll(this, {
      seconds: POLL_SECONDS,
      link: () => this.link(),
      onReply: (reply) => this.onNews(reply?.messages),
    });
  }

  protected receive(messages: NewsMessage[]) {
    this.horseLampNode.active = messages.length > 0 || this.isPlaying;
    for (const { content, playTime = 1 } of messages) {
      if (playTime > 0) this.queue.push({ content, left: playTime });
    }
  }

  protected takeNext(): string | undefined {
    const [next] = this.queue;
    if (next && --next.left <= 0) this.queue.shift();
    return next?.content;
  }

  private onNews(messages: NewsMessage[] = []) {
    this.receive(messages);
    if (messages.length > 0 && !this.isPlaying) this.playNext();
  }

  private playNext() {
    const content = this.takeNext();
    this.isPlaying = Boolean(content);
    if (!content) {
      this.horseLampNode.active = false;
      return;
    }
    const { node } = this.horseLampLabel;
    const track = node.parent!.width;
    this.horseLampLabel.string = oneLine(content);
    node.stopActions();
    node.setPosition(track, 0);
    const seconds = (track + node.width) / SPEED;
    node.run(moveTo(seconds, -node.width, 0));
    // Timed here and not by the label's action, so that the queue goes on while the line is hidden.
    this.after(seconds + PAUSE, () => this.playNext());
  }
}

/** The variant with priorities: each text plays once, those of type 10 last, and a poll without news hides it at once. */
export class NewYearHorseLamp extends EventHorseLamp {
  private readonly high: string[] = [];
  private readonly low: string[] = [];

  protected override receive(messages: NewsMessage[]) {
    this.horseLampNode.active = messages.length > 0;
    for (const { content, type } of [...messages].sort((a, b) => (a.type ?? 0) - (b.type ?? 0))) {
      (type === LOW_PRIORITY ? this.low : this.high).push(content);
    }
  }

  protected override takeNext() {
    return this.high.shift() ?? this.low.shift();
  }
}

interface NewsLineProps extends NodeProps {
  link: EventHorseLamp['link'];
  /** Uses `NewYearHorseLamp`. */
  byPriority?: boolean;
}

/** A news ticker that polls the server: `<NewsLine link={() => Linker('PirateHorseLamp')} width={640} />`. */
export function NewsLine({ byPriority, width = 640, height = 46, ...rest }: NewsLineProps) {
  const Lamp = byPriority ? NewYearHorseLamp : EventHorseLamp;
  const left = height + 12 - width / 2;
  return (
    <Lamp
      name="NewsLine"
      {...rest}
      width={width}
      height={height}
      ref={(it) => {
        it.horseLampNode = it.node.find('line')!;
        it.horseLampLabel = it.node.find('line/track/text', RichText)!;
      }}
    >
      <Panel name="line" picture="purse" width={width} height={height} active={false}>
        <Sprite picture="icon-notice" width={height - 6} height={height - 6} x={height / 2 + 8 - width / 2} />
        <node
          name="track"
          anchorX={0}
          x={left}
          width={width / 2 - left - 18}
          height={height}
          also={having(Mask)}
        >
          <RichText name="text" {...text.body} size={22} anchorX={0} />
        </node>
      </Panel>
    </Lamp>
  );
}
