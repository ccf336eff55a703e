import { Component, RichText, screen } from '#engine';
import { Panel, text as styles } from '#ui';

interface Line {
  text: string;
  color: string;
}

/** Seconds for each character when no duration is set. */
const DEFAULT_DELAY = 0.2;
const MARGIN = { x: 40, y: 20 };

const colored = ({ text, color }: Line) => `<color=${color}>${text}</color>`;

/** A speech bubble that types its lines. */
export class GuideSpeakPop extends Component {
  label!: RichText;
  /** True once the last line is typed. */
  isFinished = false;
  private readonly queue: Line[] = [];
  private duration = 0;

  addText(text: string, color = '#ffffff') {
    this.queue.push({ text, color });
    return this;
  }

  /** Sets the time for typing all lines. */
  setDuration(seconds: number) {
    this.duration = seconds;
    return this;
  }

  /** Types the queued lines, and empties the queue. */
  speak() {
    const lines = this.queue.splice(0);
    if (!lines.length) return;
    const whole = lines.map(({ text }) => text).join('\n');
    this.fitTo(whole);
    const frames = typingFrames(lines);
    const type = () => {
      this.label.string = frames.shift() ?? '';
      this.isFinished = !frames.length;
    };
    this.isFinished = false;
    this.cancelTimers();
    this.every(this.duration ? this.duration / whole.length : DEFAULT_DELAY, type, frames.length);
  }

  private fitTo(text: string) {
    const { node, label } = this;
    label.string = text;
    node.setSize(label.node.width + MARGIN.x * 2, label.node.height + MARGIN.y * 2);
    label.node.setPosition(MARGIN.x - node.width / 2, node.height / 2 - MARGIN.y);
    label.string = '';
  }
}

/** What the bubble shows after each step. A line starts with two characters. */
function typingFrames(lines: Line[]): string[] {
  return lines.flatMap((line, index) => {
    const before = lines.slice(0, index).map(colored);
    const letters = [...line.text];
    return Array.from({ length: Math.max(1, letters.length - 1) }, (_, step) => {
      const cursor = step + 2 < letters.length ? '_' : '';
      return [...before, colored({ ...line, text: letters.slice(0, step + 2).join('') + cursor })].join('\n');
    });
  });
}

export default screen(GuideSpeakPop, (_, part) => (
  <Panel picture="menu-tray" width={160} height={72}>
    <RichText {...styles.body} ref={part.label} anchorX={0} anchorY={1} align="left" />
  </Panel>
));
