import type { WebSocketLink } from './wire/link.ts';

/**
 * Registry members that are already used but not yet implemented. Move a declaration to its implementation when that
 * is written.
 */
declare module './gx.ts' {
  interface Registry {
    /** The link to the server of the room, duel or tutorial that is played. */
    WSLinkManager?: WebSocketLink;
    /** The chat panel, from when it loads or opens until it closes. */
    GameChatRoom?: {
      onChatOpen(side: 'left' | 'right'): void;
      /** Enters the room's channel. */
      onRoomClick(type?: '2'): void;
      onGameShow(): void;
      onGameHide(): void;
      onUserLogout(): void;
    };
  }
}
