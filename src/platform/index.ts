/** What the game runs in, and the player's account. */
export * from './account/account-manager.ts';
export type * from './account/account-status.ts';
export type * from './account/configuration.ts';
export * from './account/events.ts';
export * from './account/prop-names.ts';
export * from './account/props-config.ts';
export * from './game-manager.ts';
export * from './host/channel-manager.ts';
export * from './host/device-id.ts';
export * from './host/open.ts';
export type * from './host/operations.ts';
export * from './host/platform-login.ts';
export { Proxy } from './host/proxy.ts';
export type { PageSettings } from './host/web.ts';
export type * from './pay/goods.ts';
