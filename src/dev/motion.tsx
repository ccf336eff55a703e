/*
 * Shows the moving parts of the interface, driven by random numbers and a simulated news request.
 * The refs store the wheel, the ring, the digits and a button in local variables, through which
 * the click handlers start and stop them. Both countdowns run to one shared end time.
 */
import { Sprite, world } from '#engine';
import { HttpLink, serverClock } from '#framework';
import {
  Countdown,
  CountdownLabel,
  daysClock,
  durationText,
  MultiNumScroller,
  NewsLine,
  type NewsReply,
  Panel,
  PrizeRing,
  PrizeWheel,
  PushButton,
  ringPlaces,
  SeaBackdrop,
  type TextButton,
  text,
  type Wheel,
} from '#ui';

/**
 * The wheel has one sector per picture, with the fourth showing a text instead. The ring starts
 * again from the first picture if it has more places.
 */
const PRIZES = ['coins-1', 'jewel', 'warhead1', 'coins-3', 'pearl', 'cardHF', 'jewels-2', 'chest-gold'];
const NEWS = '恭喜 <color=#FFE04A>海上小霸王</color> 在幸运转盘中获得 <color=#9DFF5A>88万金币</color>！';

/** Simulates a request, since the sheets have no server. */
class SampleNews extends HttpLink<NewsReply | undefined> {
  override request(onSuccess: (reply?: NewsReply) => void) {
    world.after(0, () => onSuccess({ messages: [{ content: NEWS, playTime: 6 }] }));
  }
}

/**
 * Gives a whole number from 0 to limit - 1, so it can serve directly as a sector's index.
 */
const below = (limit: number) => Math.floor(world.random() * limit);

/** Wheels, rolling digits, news lines and countdowns. Every third spin of the wheel fails. */
export function motion() {
  // These are set by the refs while the tree is built, so only code that runs later, such as a
  // click handler, may read them.
  let wheel: Wheel;
  let ring: PrizeRing;
  let digits: MultiNumScroller;
  let button: TextButton;
  let spins = 0;
  const spin = () => {
    if (wheel.isSpinning) return;
    wheel.spin();
    // The count rises when the delay ends: spins 1 and 2 stop on a random sector, and spin 3
    // leaves no remainder and is cancelled.
    wheel.after(0.8, () => (++spins % 3 ? wheel.stopOn(below(wheel.count)) : wheel.cancel()));
  };
  const roll = () => {
    const number = below(2_000_000);
    // The button shows the target, to compare with the digits once they have rolled.
    button.text = String(number);
    digits.scrollTo(number);
  };
  // 3.2 days in milliseconds, so the countdowns start at 3 days, 4 hours and 48 minutes.
  const end = serverClock.now + 3.2 * 86_400_000;
  return (
    <node fill>
      <SeaBackdrop />
      <NewsLine link={() => new SampleNews('', undefined)} y={320} />
      <PrizeWheel
        ref={(it) => (wheel = it)}
        sectors={PRIZES.map((picture, index) =>
          index === 3 ? { text: '10倍' } : { picture, text: `x${(index + 1) * 50}` },
        )}
        onHub={spin}
        x={-330}
        y={-10}
      />
      <PrizeRing ref={(it) => (ring = it)} x={300} y={100}>
        {ringPlaces(4, 3, 116).map((place, index) => (
          <Panel picture="item-rare" width={104} height={104} {...place}>
            <Sprite picture={PRIZES[index % PRIZES.length]} width={72} height={72} />
          </Panel>
        ))}
      </PrizeRing>
      <PushButton
        text="开始"
        x={300}
        y={100}
        click={() => ring.isSpinning || ring.stopOn(below(ring.count))}
      />
      <MultiNumScroller ref={(it) => (digits = it)} columns={6} x={200} y={-150} />
      <PushButton ref={(it) => (button = it)} text="滚动" look="gold" x={500} y={-150} click={roll} />
      <Countdown ref={(it) => it.countTo(end)} write={daysClock} size={34} x={150} y={-260} />
      <CountdownLabel
        {...text.heading}
        ref={(it) => it.countTo(end)}
        write={(left) => `剩余${durationText(left)}`}
        x={450}
        y={-260}
      />
    </node>
  );
}
