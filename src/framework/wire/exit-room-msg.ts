import { message } from './message.ts';

/** Leaves the room. The server responds once it has saved the player's state. */
export const ExitRoomMsg = message('ExitRoomMsg', 14, { optional: { code: 'byte' } });
