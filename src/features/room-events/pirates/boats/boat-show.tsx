/*
 * Holds what the boats of all levels share: the clips, the component that plays them and the tree
 * that is built for a level. `init` chains the steps through the ends of the clips: the boat
 * arrives, then loots while its coins roll up, and `showWin` takes over. The clips reach the nodes
 * by name, so the names in the tracks and in `boatTree` must agree.
 */
import { type Clip, Clips, Component, Digits, easings, having, type Parts, ramp, Sprite } from '#engine';
import { Sound } from '#framework';
import type { PendingCredit } from '#platform';
import { Burst } from '#src/room/awards/burst.ts';
import { Glory, RollingLabel, TitleRibbon } from '#ui';
import { BOAT_LIGHTS, Boat, Plate, Shadow } from '../looks.tsx';
import { BOAT_NAMES } from '../terms.ts';
import type { BoatOutcome } from './outcome.ts';
import { showWin } from './win.ts';

type Cargo = Pick<BoatOutcome, 'boatLevel' | 'coinNumber' | 'propInfo' | 'eventId'>;

const LOOT_SECONDS = 3.6;
const SALVOS = [0, 0.6, 1.2, 1.8, 2.4];

const arrival: Clip = {
  name: 'arrive',
  tracks: {
    'shadow/opacity': ramp(0.4, 0, 185),
    'boat/x': ramp(2.4, -1300, 0),
    'rays/opacity': ramp(0.8, 0, 200, 1.6),
    'title/scale': [
      [0, 0],
      [1.2, 0],
      [1.6, 1, easings.back.out],
    ],
    'purse/opacity': ramp(0.4, 0, 255, 2),
  },
};

const looting = (level: number): Clip => ({
  name: `HaiDaoChuan_XiJinBi_${level}`,
  tracks: {
    'boat/scale': SALVOS.flatMap((at) => [
      [at, 1] as const,
      [at + 0.1, 1.07] as const,
      [at + 0.4, 1] as const,
    ]),
    'boat/x': [
      [0, 0],
      [LOOT_SECONDS - 0.8, 0],
      [LOOT_SECONDS, 1400, easings.cubic.in],
    ],
  },
  events: SALVOS.map((at) => ({ at, call: 'fire' })),
});

/** Plays the boat's clips, and the salvos of coins that they trigger. */
class BoatClips extends Clips {
  burst!: Burst;

  fire() {
    Sound.playSound('sCoinsBoom');
    this.burst.play({ x: 0, y: 0 });
  }
}

/** The player's own boat: it sails in, counts its coins and hands over to the win display. */
export class PirateBoatAnim extends Component {
  clips!: BoatClips;
  coins!: Digits;
  burst!: Burst;

  /** `done` runs after the win display, and after the banner of an event. */
  init({ boatLevel, coinNumber, propInfo, eventId }: Cargo, credit: PendingCredit, done: () => void) {
    const { clips } = this;
    const label = this.coins.node.getComponent(RollingLabel)!;
    // Handed over before a clip plays, since `fire` needs it from the first salvo on.
    clips.burst = this.burst;
    label.setNum(0);
    Sound.playSound('sPirateCallBoat');
    const leave = () => {
      this.node.active = false;
      showWin({ shownCoins: coinNumber, addedCoins: coinNumber, items: propInfo, eventId, credit, done });
    };
    const loot = () => {
      label.setNum(coinNumber);
      // A clip that is broken off reports `completed` as false, and then the chain stops without a
      // win display.
      clips.play(`HaiDaoChuan_XiJinBi_${boatLevel}`, { onEnd: (completed) => completed && leave() });
    };
    clips.play('arrive', { onEnd: (completed) => completed && loot() });
  }
}

export const boatTree = (level: number, part: Parts<PirateBoatAnim>) => (
  <BoatClips ref={part.clips} clips={[arrival, looting(level)]}>
    <Shadow />
    <Glory name="rays" size={1000} color={BOAT_LIGHTS[level - 1]} />
    <Burst
      ref={part.burst}
      look={{ pictures: ['coin'], count: 10 + level * 8, size: 60, reach: 620, light: 0xffe27a }}
    />
    <Boat name="boat" level={level} size={360 + level * 20} y={10} />
    <TitleRibbon name="title" width={480} y={270} title={`${BOAT_NAMES[level - 1]}海盗船`} />
    <Plate name="purse" width={420} height={92} y={-255}>
      <Sprite picture="coins-3" width={116} height={116} x={-190} y={6} />
      <Digits
        ref={part.coins}
        font="gold"
        size={62}
        fit={300}
        x={28}
        also={having(RollingLabel, { rollingTime: 2.6 })}
      />
    </Plate>
  </BoatClips>
);
