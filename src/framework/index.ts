/** The services that every screen stands on. */
export * from './gx.ts';
export * from './screens.ts';
export * from './sound.ts';
export * from './wire/message.ts';
