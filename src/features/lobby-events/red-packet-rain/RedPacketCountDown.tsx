import {
  Component,
  Digits,
  defineEvent,
  delay,
  fadeIn,
  fadeOut,
  Label,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { Sound } from '#framework';
import { Glory, text } from '#ui';

/** Sent by the countdown's parent, the rain's layer, when it has reached zero. */
export const TIME_OUT = defineEvent('time_out');

/** Counts down to the rain. Two labels take turns, so that a number fades while the next one appears. */
export class RedPacketCountDown extends Component {
  time1!: Digits;
  time2!: Digits;

  countFrom(count: number, label = this.time1, other = this.time2) {
    if (count < 1) {
      this.node.parent?.emits(TIME_OUT);
      this.node.destroy();
      return;
    }
    label.string = String(count);
    Sound.playSound('sPacketTick');
    label.node.run(
      sequence(
        together(fadeIn(0.2), scaleTo(0.2, 2)),
        scaleTo(0.2, 1),
        delay(0.6),
        together(fadeOut(0.2), scaleTo(0.2, 0.5)),
      ),
    );
    this.after(1, () => this.countFrom(count - 1, other, label));
  }
}

const number = { font: 'gold', size: 170, opacity: 0, scale: 0.5, y: -20 };

export default screen(RedPacketCountDown, (_, part) => (
  <node>
    <Glory size={680} y={-20} opacity={170} />
    {[-1, 1].map((side) => (
      <Sprite picture="rain-packet" width={150} height={200} x={side * 270} y={-30} rotation={side * 16} />
    ))}
    <Label {...text.gold} string="红包雨来啦" size={84} outline={{ color: 0xb3101f, width: 16 }} y={200} />
    <Digits {...number} ref={part.time1} />
    <Digits {...number} ref={part.time2} />
    <Label {...text.gold} string="点击落下的红包，抢现金和金币" size={30} y={-220} />
  </node>
));
