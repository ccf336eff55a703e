import { CCGlobal } from '#framework';

/** The channel whose players are offered a prize for downloading the app. */
export const PRIZE_CHANNEL = 200001172;

const TITLES: Record<number, string> = { 10000: '珊瑚奇航', 10001: '深蓝猎场', 10002: '潮汐宝湾' };

/** The game's name in this edition; absent when the host reports an unknown game id. */
export const knownEditionTitle = () => TITLES[CCGlobal.appInfo?.gameId ?? 0];

/** The game's name in this edition. */
export const editionTitle = () => knownEditionTitle() ?? '珊瑚奇航';
