import type { ServerAddresses } from '#framework';

const { env } = import.meta;

/**
 * Where the servers are. A build for players names them, as in `VITE_GAME_URL=https://… npm run build`; without that, the
 * local server on the game's own port answers.
 */
export const servers: ServerAddresses = {
  gameUrl: env.VITE_GAME_URL ?? '/api/game',
  platformUrl: env.VITE_PLATFORM_URL ?? '/api/platform',
  fileUrl: env.VITE_FILE_URL ?? '/api/files/',
  mobileFileUrl: env.VITE_MOBILE_FILE_URL,
  dataUrl: env.VITE_DATA_URL,
};
