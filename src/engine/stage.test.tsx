/*
 * Checks how the stage fits the design to a screen and how it makes up for time in which no frames
 * ran. The layout tests resize the stage, step it once and compare positions in design units. The
 * time tests replace `world.now` with a settable clock and play a course of frames, messages and
 * clock changes. The stage is shared, so its size and what it knows of the clock carry over from
 * test to test.
 */
import { afterAll, expect, test } from 'vitest';
import { build, Component, Node, setWorld, stage, Widget, world } from '#engine';

afterAll(() => stage.resize(1280, 720));

/**
 * Takes one parameter because `map` also passes the index, which `closeTo` would take as its
 * precision.
 */
const near = (value: number) => expect.closeTo(value);

test('what is pinned keeps clear of a notch and a home bar, while the scenery and shades reach the edges', () => {
  stage.showScene(new Node());
  const button = stage.root.addChild(build(<node width={100} height={50} left={0} bottom={0} />));
  const shade = stage.root.addChild(build(<node fill="bleed" />));
  stage.resize(1688, 780, 94, 42);
  stage.step(0.01);
  // The safe area is 1688 - 2 * 94 = 1500 by 780 - 42 = 738 pixels. The height is the tighter fit,
  // so 738 pixels make 720 units.
  const unit = 738 / 720;
  expect([stage.root.width, stage.root.height]).toEqual([1500 / unit, 720].map(near));
  const { x, y, width, height } = stage.screenBoundingBox;
  expect([x, y, width, height]).toEqual([-844 / unit, -360 - 42 / unit, 1688 / unit, 780 / unit].map(near));
  expect(button.position).toEqual({ x: near(50 - 750 / unit), y: near(-335) });
  expect(shade.width).toBeGreaterThan(width);
  expect(shade.worldBox.y).toBeLessThan(y);
});

test.each([
  ['4:3', 1024, 768, 1280, 960],
  ['16:9', 1920, 1080, 1280, 720],
  ['2:1', 2000, 1000, 1440, 720],
])('the design fills a %s screen, and pinned nodes keep their margins', (_, w, h, width, height) => {
  stage.showScene(new Node());
  const corner = stage.root.addChild(build(<node width={100} height={50} right={10} top={20} />));
  const strip = stage.root.addChild(build(<node height={50} left={30} right={30} bottom={0} scale={0.5} />));
  stage.resize(w, h);
  stage.step(0.01);
  expect(stage.screenBoundingBox).toEqual({ x: -width / 2, y: -height / 2, width, height });
  expect(corner.position).toEqual({ x: width / 2 - 60, y: height / 2 - 45 });
  // The margins hold for the scaled size: at 1280 units the strip spans 1220 in the world, at half
  // its own width.
  expect(strip.worldBox).toEqual({ x: 30 - width / 2, y: -height / 2, width: width - 60, height: 25 });
  (corner.getComponent(Widget) as Widget).right = 0;
  corner.getComponent(Widget)?.updateAlignment();
  expect(corner.x).toBe(width / 2 - 50);
  corner.destroy();
  strip.destroy();
});

/** Adds up the time that it has run for. */
class Stopwatch extends Component {
  time = 0;

  override update(seconds: number) {
    this.time += seconds;
  }
}

/** A device with a clock that can be set. */
class Device {
  clock = 1e9;
  /**
   * Kept apart from `clock`, so that setting the clock doesn't change the length of the next
   * frame.
   */
  private sinceFrame = 0;

  wait(seconds: number) {
    this.clock += seconds;
    this.sinceFrame += seconds;
  }

  frame() {
    stage.step(this.sinceFrame);
    this.sinceFrame = 0;
  }

  /** Runs frames of some seconds each. After `messageAt` seconds of each, a message arrives. */
  frames(count: number, seconds: number, messageAt = 0) {
    for (let i = 0; i < count; i++) {
      this.wait(messageAt);
      if (messageAt) stage.catchUp();
      this.wait(seconds - messageAt);
      this.frame();
    }
  }
}

// With frames of 0.3 s, `step` runs 0.25 s of each. The missing 0.05 s add up until, about every
// fifth frame, they reach 0.25 s and are made up for. The limit of 180 s holds for a single
// absence, so messages arriving every second still add up to 600 s.
test.each<[name: string, live: (device: Device) => void, seconds: number]>([
  ['runs smoothly', (device) => device.frames(600, 1 / 60, 0.01), 10],
  ['has long frames', (device) => device.frames(100, 0.3), 30],
  ['gets a message late in every long frame', (device) => device.frames(100, 0.3, 0.29), 30],
  [
    'stutters',
    (device) => {
      for (let i = 0; i < 50; i++) {
        device.frames(6, 1 / 60, 0.01);
        device.frames(1, 0.5, 0.4);
      }
    },
    30,
  ],
  [
    'is hidden for ten minutes, in which messages arrive',
    (device) => {
      for (let i = 0; i < 600; i++) {
        device.wait(1);
        stage.catchUp();
      }
      device.frame();
    },
    600,
  ],
  ['is hidden for longer than is made up for', (device) => device.frames(1, 600), 180],
  [
    'has its clock set back before an absence',
    (device) => {
      device.clock -= 300;
      device.frames(60, 1 / 60);
      device.frames(1, 10);
    },
    11,
  ],
  [
    'has its clock set forward and back again',
    (device) => {
      device.clock += 300;
      device.frames(60, 1 / 60);
      device.clock -= 300;
      device.frames(60, 1 / 60);
    },
    182,
  ],
])('what keeps time runs for as long as it should when the device %s', (_, live, seconds) => {
  const { now } = world;
  const device = new Device();
  setWorld({ now: () => device.clock * 1000 });
  const scene = new Node();
  scene.keepsTime = true;
  const stopwatch = scene.addComponent(Stopwatch);
  stage.showScene(scene);
  device.frames(1, 0.01);
  // The first frame may make up for time as well: the row that sets the clock back ends about 289
  // s behind the start of the next one, which then gets the full 180 s.
  stopwatch.time = 0;
  live(device);
  setWorld({ now });
  // A frame of up to 0.25 s may still be missing, or be counted ahead.
  expect(Math.abs(stopwatch.time - seconds)).toBeLessThanOrEqual(0.26);
});
