import { MailType } from '#src/features/lobby/mail/mail-rules.ts';
import type { GameServer } from '../game-server.ts';
import { type Items, type Player, playerState } from './player.ts';

export { MailType };

export interface Mail {
  id: number;
  type: MailType;
  title: string;
  /** Rich text; plain text in a message from a player. */
  content: string;
  /** Granted when the player claims it, not when the mail is sent. */
  attachment?: Items;
  /** The id of the player who sent it. */
  sender?: number;
  /** In milliseconds since 1970, as is `claimedAt`. */
  sentAt: number;
  claimedAt?: number;
  isRead: boolean;
}

type Draft = Pick<Mail, 'title' | 'content' | 'attachment' | 'sender'> & Partial<Pick<Mail, 'type'>>;

/** A player's mails, oldest first. */
export const mailboxOf = playerState('mailbox', () => ({ mails: [] as Mail[] }));

/** Puts a mail into a player's mailbox; a system mail, unless it has a type. */
export function sendMail(server: GameServer, player: Player, draft: Draft): Mail {
  const counter = server.state('mailIds', () => ({ last: 0 }));
  const mail: Mail = {
    type: MailType.system,
    ...structuredClone(draft),
    id: ++counter.last,
    sentAt: server.world.now(),
    isRead: false,
  };
  mailboxOf(player).mails.push(mail);
  return mail;
}
