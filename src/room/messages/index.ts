/** Every message between a room and its server. The local server reads the same tables. */
export * from '#src/framework/wire/exit-room-msg.ts';
export * from '#src/framework/wire/heartbeat-msg.ts';
export * from '#src/platform/account/messages.ts';
export * from './arena.ts';
export * from './bonuses.ts';
export * from './cannons.ts';
export * from './drops.ts';
export * from './entry.ts';
export * from './fish.ts';
export * from './newcomers.ts';
export * from './pirates.ts';
export * from './players.ts';
export * from './pots.ts';
export * from './records.ts';
export * from './robots.ts';
export * from './stones.ts';
export * from './weapons.ts';
