import type { WebSocketLink } from './wire/link.ts';

/**
 * Registry members that are already used but not yet implemented. Move a declaration to its implementation when that
 * is written.
 */
declare module './gx.ts' {
  interface Registry {
    /** The link to the server of the room, duel or tutorial that is played. */
    WSLinkManager?: WebSocketLink;
    /** The lobby's chat, once it has been opened. */
    GameChatRoom?: {
      onChatOpen(side: string): void;
      /** Enters the room's channel. */
      onRoomClick(event: string, type: string): void;
      onGameShow(): void;
      onGameHide(): void;
      onUserLogout(): void;
    };
  }
}
