import type { ItemCount } from '#ui';

/** A mail or a notice. */
export interface MailRecord {
  id: number;
  title: string;
  /** The title of the opened mail, unless it is empty. */
  subTitle?: string;
  /** Rich text; plain text in a message from a player. */
  content: string;
  /** "yyyy-MM-dd hh:mm:ss". */
  createTime: string;
  /** 1 when read. */
  readStatus?: number;
  /** An award text such as "2:5000,11:3". */
  attachment?: string;
  /** Set once the attachment has been claimed. */
  attachmentReceivingTime?: number | string;
  /** The sender's user id. */
  sender?: number;
  sendRoleHeadImg?: string;
}

interface Claimed {
  props?: ItemCount[];
  propertyChange?: { propertys?: { propertyType: number; changeValue: number }[] };
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `system` holds the notices, `award` the system mails. */
    GetEmailList: {
      reply: { system?: MailRecord[]; award?: MailRecord[]; give?: MailRecord[]; message?: MailRecord[] };
    };
    GetAttachment: { body: { mailId: number }; reply: Claimed };
    /** Claims and reads all mails of a type. There is no reply when there was nothing to claim. */
    GetOneKeyAward: { body: { type: number }; reply: Claimed | undefined };
    SetMailReaded: { body: { idList: number[] } };
    /** Deletes one mail, or all finished ones of a tab. */
    GetOneKeyDelete: { body: { type: number; mailId?: number; deleteGiveMailType?: number } };
    SendEmail: { body: { content: string; target: number } };
  }
}
