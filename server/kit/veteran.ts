import { cannonLevels } from '../tables/cannons.ts';
import { vipLevels } from '../tables/vip.ts';
import { type Items, type Player, playerState, TUTORIAL_FINISHED } from './player.ts';

const LEVEL = 30;

export const developmentOf = playerState('development', () => ({ isVeteran: false }));

const each = (count: number, names: (keyof Items)[]): Items =>
  Object.fromEntries(names.map((name) => [name, count]));

const supplies: Items = {
  coin: 100_000_000,
  jewel: 10_000,
  pearl: 5_000_000,
  ...each(1000, ['cardHF', 'magicCrystal', 'pirateScore', 'treasureTicket', 'redPacketTicket']),
  ...each(50, [
    'locate',
    'freeze',
    'crazy',
    'clone',
    'fightTicket',
    'pirateStone',
    'vipExperience',
    'exchangeTimes',
  ]),
  ...each(10, ['queenCard', 'crystalToken', 'yelloStone', 'purpleStone', 'redStone']),
  ...each(10, ['pokerSpades', 'pokerHearts', 'pokerClubs', 'pokerDiamonds', 'pokerKing']),
  ...each(5, ['warheadChuJi', 'warheadHeiTie', 'warheadHeiJin', 'warheadZuanShi']),
  ...each(5, ['warhead1', 'warhead2', 'warhead3', 'warhead4', 'warhead5', 'warhead6', 'warhead7']),
  ...each(5, ['wordLao', 'wordDong', 'wordGuang', 'wordRong']),
};

/** For development and tests: adds what a player needs to enter every room and to try every feature. */
export function makeVeteran(player: Player): Player {
  const cannonLevel = Math.max(...Object.keys(cannonLevels).map(Number));
  player.change(supplies, { level: LEVEL, cannonLevel });
  player.paid = vipLevels.at(-1)!.paid * 10;
  player.guideStep = TUTORIAL_FINISHED;
  developmentOf(player).isVeteran = true;
  return player;
}

/** A veteran with a very long name and very large amounts, to check that every screen has room for them. */
export function makeExtremeVeteran(player: Player): Player {
  const items = each(99_999, Object.keys(supplies) as (keyof Items)[]);
  makeVeteran(player).change({ ...items, coin: 1_888_888_888, jewel: 8_888_888, pearl: 1_888_888_888 });
  player.name = '横扫七大洋的传奇捕鱼大王';
  return player;
}
