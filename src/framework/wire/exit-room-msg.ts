import { message } from './message.ts';

/** Leaves the room. The server answers when it has put everything in order. */
export const ExitRoomMsg = message('ExitRoomMsg', 14, { receive: { code: 'byte' } });
