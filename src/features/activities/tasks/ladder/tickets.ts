import { gx } from '#framework';

export const TICKETS_PER_YUAN = 1000;

/** The prizes that tickets can be cashed out for, keyed by the value that is sent to the server. */
export const PRIZES = {
  '0': { name: '红包', picture: 'redPacket' },
  '1': { name: '话费', picture: 'cardHF' },
  '2': { name: '京东卡', picture: 'cardJD' },
};

export type Choice = keyof typeof PRIZES;

export const ticketBalance = () => gx.account.propsConfig.getPropByName('redPacketTicket').propNum;

/** The tickets that one cash-out takes. */
export const drawThreshold = () => gx.account.taskConfig.sproutTaskData?.drawThreshold ?? 0;

/** What one cash-out is worth, in whole yuan. */
export const prizeYuan = () => Math.floor(drawThreshold() / TICKETS_PER_YUAN);

/** What tickets are worth, rounded down to the fen. */
export const valueText = (tickets: number) =>
  `(约${((10 * Math.floor(tickets / 10)) / TICKETS_PER_YUAN).toFixed(2)}元)`;
