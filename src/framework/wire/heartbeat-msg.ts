import { message } from './message.ts';

/** Keeps the connection alive. The server responds with its clock, in seconds. */
export const HeartBeatMsg = message('HeartBeatMsg', 7, { optional: { timestamp: 'int' } });
