import type { ServerAddresses } from '#framework';
import type { PageSettings } from '#platform';

/**
 * The servers' URLs. A production build sets them, as in `VITE_GAME_URL=https://… npm run build`; the default is the
 * local server on the game's own port. Production needs https, since the password digest is enough to log in.
 */
export const servers: ServerAddresses = {
  gameUrl: import.meta.env.VITE_GAME_URL ?? '/api/game',
  platformUrl: import.meta.env.VITE_PLATFORM_URL ?? '/api/platform',
  fileUrl: import.meta.env.VITE_FILE_URL ?? '/api/files/',
  mobileFileUrl: import.meta.env.VITE_MOBILE_FILE_URL,
  dataUrl: import.meta.env.VITE_DATA_URL,
};

export const page: PageSettings = {
  deviceId: import.meta.env.VITE_DEVICE_ID,
  ip: import.meta.env.VITE_DEVICE_IP ?? '192.168.0.2',
  wechatAppId: import.meta.env.VITE_WECHAT_APP_ID,
  jdAppId: import.meta.env.VITE_JD_APP_ID,
};

/** The customer service's account number in its chat network. */
export const customerService: string = import.meta.env.VITE_CUSTOMER_SERVICE ?? '';
