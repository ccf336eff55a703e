import {
  type Clip,
  Clips,
  Component,
  delay,
  fadeIn,
  fadeOut,
  Layout,
  screen,
  sequence,
  tintTo,
} from '#engine';
import { FishPicture } from '#src/room/art/fish-picture.ts';
import { PushButton, SeaBackdrop } from '#ui';

const newAnimation: Clip = {
  name: 'newAnimation',
  times: Number.POSITIVE_INFINITY,
  tracks: {
    x: [
      [0, 0],
      [1, 160],
      [3, -160],
      [4, 0],
    ],
  },
};

const COMMANDS = ['play', 'pause', 'resume', 'speed', 'color', 'fadeout'] as const;

/** A widget for trying an animation's controls by hand. It is on the development page. */
export class DragonTest extends Component {
  anim!: Clips;
  private isStarted = false;

  override onLoad() {
    this.node.zOrder = 100_000;
  }

  onCommand(command: (typeof COMMANDS)[number]) {
    const { anim } = this;
    if (command === 'play') {
      this.isStarted = true;
      anim.play('newAnimation');
    }
    if (!this.isStarted) return;
    if (command === 'pause') anim.pause();
    if (command === 'play' || command === 'resume') anim.resume();
    if (command === 'speed') anim.speed = 2;
    if (command === 'color') anim.node.run(sequence(tintTo(0.2, 0xff7878), delay(2), tintTo(0.2, 0xffffff)));
    if (command === 'fadeout') anim.node.run(sequence(fadeOut(0.5), delay(2), fadeIn(0.5)));
  }
}

export default screen(DragonTest, (test, part) => (
  <node fill>
    <SeaBackdrop />
    <Clips name="anim" ref={part.anim} clips={[newAnimation]} y={80}>
      <FishPicture kind="fish_shenhaijulong" ref={(it) => it.pause()} />
    </Clips>
    <Layout gapX={8} grows y={-240}>
      {COMMANDS.map((command) => (
        <PushButton text={command} look="plain" width={180} click={() => test.onCommand(command)} />
      ))}
    </Layout>
  </node>
));
