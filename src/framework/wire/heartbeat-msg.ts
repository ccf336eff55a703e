import { message } from './message.ts';

/** Says that the connection lives. The server answers with its clock, in seconds. */
export const HeartBeatMsg = message('HeartBeatMsg', 7, { receive: { timestamp: 'int' } });
