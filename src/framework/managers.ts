import type { WebSocketLink } from './wire/link.ts';

/**
 * Members of the registry that are asked for already and still to be written. Whoever writes one takes its lines from here
 * and declares the real thing beside it.
 */
declare module './gx.ts' {
  interface Registry {
    /** The link to the server of the room, duel or tutorial that is played. */
    WSLinkManager?: WebSocketLink;
    /** The lobby's chat, once it has been opened. */
    GameChatRoom?: {
      onChatOpen(side: string): void;
      onGameShow(): void;
      onGameHide(): void;
      onUserLogout(): void;
    };
  }
}
