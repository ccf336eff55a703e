import { Component, Digits, easings, forever, type Node, Sprite, scaleTo, screen } from '#engine';
import { minutesClock, Panel } from '#ui';

/** The timer shows a warning from this many seconds left. */
const WARNING_SECONDS = 5;

/** The timer's y offset: at a boss's feet, or above a treasure box. */
const HEIGHTS = { boss: -205, box: 55 };

/** Counts down the time until a boss or a treasure box leaves. */
export class BossTimer extends Component {
  plate!: Node;
  label!: Digits;
  /** The warning that time is running out. */
  bossTimeAnim!: Node;

  playTime(seconds: number) {
    this.plate.y = HEIGHTS.boss;
    this.label.string = minutesClock(seconds);
    if (seconds >= WARNING_SECONDS + 1 || this.bossTimeAnim.active) return;
    this.bossTimeAnim.active = true;
    this.bossTimeAnim.run(forever(scaleTo(0.25, 1.25, easings.sine.out), scaleTo(0.25, 1)));
  }

  /** A box always stays for less than a minute. */
  playPirateTime(seconds: number) {
    this.plate.y = HEIGHTS.box;
    this.label.string = Math.floor(seconds % 60);
  }
}

export default screen(BossTimer, (_, part) => (
  <node>
    <node ref={part.plate} scale={0.72}>
      <Sprite
        nodeRef={part.bossTimeAnim}
        picture="halo"
        width={420}
        height={220}
        color={0xff2a1a}
        active={false}
      />
      <Panel picture="purse" width={230} height={78} opacity={230} />
      <Digits ref={part.label} font="white-clock" size={52} />
    </node>
  </node>
));
