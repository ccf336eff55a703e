import {
  FISH_NUMBERS,
  GuideBulletFireMsg,
  GuideCannonUpgradeMsg,
  type GuideFish,
  GuideStepOrderMsg,
  STEP_NAMES,
} from '#src/features/tutorial/messages.ts';
import { PropertyChangeMsg } from '#src/room/messages/index.ts';
import type { GameServer } from '../game-server.ts';
import { unlockCannon } from '../kit/cannons.ts';
import type { Feature } from '../kit/feature.ts';
import { type Player, playerState, TUTORIAL_FINISHED } from '../kit/player.ts';
import { type Connection, on } from '../room/connection.ts';
import { senderOf } from '../room/login.ts';
import { cannonLevels } from '../tables/cannons.ts';
import { returnToPlayers } from '../tables/catches.ts';
import { fishValues } from '../tables/fish.ts';
import { tutorial } from '../tables/tutorial.ts';

const CANNON_STEP = STEP_NAMES.indexOf('GuideStepCannon');
const LOCATE_STEP = STEP_NAMES.indexOf('GuideStepLocate');
/** How many caught fish a connection remembers, so that bullets still in flight don't catch them again. */
const REMEMBERED_CATCHES = 50;

const progressOf = playerState('tutorial', () => ({
  clownfishHits: 0,
  sharkHits: 0,
  sharkStakes: 0,
  hasUpgraded: false,
}));

const kindOf = (number: number) =>
  (Object.keys(FISH_NUMBERS) as GuideFish[]).find((kind) => FISH_NUMBERS[kind] === number);

type Prize = { coin: number; jewel: number };

/**
 * The prize depends on the total cost of all hits on the shark, so that raising the level for the last one gains
 * nothing.
 */
function hitShark(player: Player, level: number): Prize | undefined {
  const progress = progressOf(player);
  const stakes = progress.sharkStakes + level;
  const round = ++progress.sharkHits / tutorial.sharkHits;
  const isCaught = Number.isInteger(round);
  progress.sharkStakes = isCaught ? 0 : stakes;
  if (!isCaught) return undefined;
  // After a reload the step needs another shark. That one only refunds its shots.
  if (round > 1) return { coin: stakes, jewel: 0 };
  const averageLevel = Math.round(stakes / tutorial.sharkHits);
  return { coin: fishValues.fish_jinshayu * averageLevel, jewel: tutorial.sharkJewels };
}

function isLuckyHit(player: Player) {
  const round = ++progressOf(player).clownfishHits / tutorial.hitsPerLuckyCatch;
  return Number.isInteger(round) && round <= tutorial.luckyCatches;
}

/** Decides a hit: by the script while that helps the player, and otherwise by the rooms' odds. */
function prizeOf(player: Player, kind: GuideFish, level: number, chance: number): Prize | undefined {
  const times = fishValues[kind];
  if (kind === 'fish_jinshayu') {
    if (player.guideStep === LOCATE_STEP) return hitShark(player, level);
  } else if (player.guideStep !== TUTORIAL_FINISHED && isLuckyHit(player)) {
    return { coin: times * level, jewel: 1 };
  }
  return chance < returnToPlayers / times ? { coin: times * level, jewel: 0 } : undefined;
}

/** Makes the next cannon level affordable. */
function topUpJewels(connection: Connection, player: Player) {
  const next = Object.entries(cannonLevels).find(([level]) => Number(level) > player.cannonLevel);
  const missing = (next?.[1].jewel ?? 0) - player.count('jewel');
  if (missing > 0) connection.send(PropertyChangeMsg, player.change({ jewel: missing }).propertyChange);
}

/** The tutorial: its steps, its hits and its one cannon upgrade. Nobody is seated, so every message names its player. */
export default function tutorialFeature(server: GameServer): Feature {
  const { events, players, world } = server;
  const catches = new WeakMap<Connection, number[]>();

  // A player who lost the tutorial's connection and has fished since must not get it again on another device.
  events.on('seatTaken', ({ player }) => {
    player.guideStep = TUTORIAL_FINISHED;
  });

  const order = on(GuideStepOrderMsg, (connection: Connection, { order, token }) => {
    const player = senderOf(players, token);
    const isAhead =
      player.guideStep !== TUTORIAL_FINISHED && order > player.guideStep && order < STEP_NAMES.length;
    if (isAhead || order === TUTORIAL_FINISHED) player.guideStep = order;
    if (isAhead && order === CANNON_STEP) topUpJewels(connection, player);
    connection.send(GuideStepOrderMsg, { code: 0, order: player.guideStep, cannonLevel: player.cannonLevel });
  });

  // Shots are not reported, so a bullet is paid for when it hits.
  const hit = on(GuideBulletFireMsg, (connection: Connection, { fishConfigId, fishId, level, token }) => {
    const player = senderOf(players, token);
    const kind = kindOf(fishConfigId);
    const caught = catches.get(connection) ?? [];
    if (!kind || level < 1 || level > player.cannonLevel || caught.includes(fishId)) return;
    player.change({ coin: -level });
    const prize = prizeOf(player, kind, level, world.random());
    const gains = prize ?? { coin: 0, jewel: 0 };
    player.change(gains);
    if (prize) catches.set(connection, [...caught, fishId].slice(-REMEMBERED_CATCHES));
    connection.send(GuideBulletFireMsg, {
      fishId,
      gainCoins: gains.coin,
      coins: player.coins,
      gainJewels: gains.jewel,
      jewels: player.count('jewel'),
    });
  });

  const upgrade = on(GuideCannonUpgradeMsg, (connection: Connection, { token }) => {
    const player = senderOf(players, token);
    const progress = progressOf(player);
    if (player.guideStep !== CANNON_STEP || progress.hasUpgraded) {
      connection.send(GuideCannonUpgradeMsg, {});
      return;
    }
    const { boxAward, props, propertyChange } = unlockCannon(server, player);
    progress.hasUpgraded = true;
    connection.send(GuideCannonUpgradeMsg, { propertyChange: propertyChange.propertys, boxAward, props });
  });

  return {
    status: () => ({ guideSwitch: true }),
    room: { connectionHandlers: [order, hit, upgrade] },
  };
}
