import { CCGlobal } from '#framework';

const TITLES: Record<number, string> = { 10001: '深蓝猎场', 10002: '潮汐宝湾' };

/** The game's name in this edition. */
export const editionTitle = () => TITLES[CCGlobal.appInfo?.gameId ?? 0] ?? '珊瑚奇航';
