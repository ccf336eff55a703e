/*
 * Opens the pirate popups and animations with sample data. Each entry is keyed by a name and
 * starts the component it receives, either with fixed values or with a config requested from the
 * server.
 */
import { Linker } from '#framework';
import { PendingCredit } from '#platform';
import type { Samples } from '#src/dev/samples.ts';
import type { PirateBoatAnim } from './boats/boat-show.tsx';

/**
 * The coins grow with the level: 48600, 97200 and 145800. The credit is empty and the end callback
 * does nothing.
 */
const sail = (boatLevel: number) => (boat: PirateBoatAnim) =>
  boat.init(
    { boatLevel, coinNumber: 48_600 * boatLevel, propInfo: [], eventId: 0 },
    new PendingCredit(),
    () => {},
  );

/**
 * Pairs of propId and propNum. The position in the list becomes the rewardId, from 0 to 7.
 */
const turntableRewardConfig = [
  [61, 150],
  [11, 6],
  [2, 20_000],
  [3, 10],
  [61, 300],
  [1, 10],
  [-1, 1],
  [63, 20],
].map(([propId = 0, propNum = 0], rewardId) => ({ propId, propNum, rewardId, rewardLv: 2 }));

export default {
  PirateBoatAnim1: sail(1),
  PirateBoatAnim2: sail(2),
  PirateBoatAnim3: sail(3),
  PirateVirtualBoat: (boat) => boat.show(3),
  PirateWinCoin: (display) => display.show(96_400),
  PirateLuckDraw: (wheel) => wheel.init({ coinNumber: 48_600, turntableRewardConfig }, () => {}),
  PirateInfoPop: (pop) =>
    Linker('GetPirateConfigInfo')
      .for(pop)
      .request((config) => pop.init(config), 'ignore'),
  PirateDetailPop: (pop) =>
    Linker('GetPirateConfigInfo')
      .for(pop)
      .request((config) => pop.initLayer(config), 'ignore'),
} satisfies Samples;
