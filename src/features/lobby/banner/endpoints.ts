export interface BannerMessage {
  /** Newer messages have higher ids. */
  id: number;
  /** 1 for a system message. */
  type: number;
  /** The channels that a system message is for, joined by ",". */
  channel?: string;
  /** A rich text. */
  content: string;
  /** How many times the message scrolls by. If absent, the message appears only in the good news list. */
  playTime?: number;
  /** The sort key in the good news list. */
  priority: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetHorseLampMsg: { reply: { messages?: readonly BannerMessage[] } | undefined };
  }
}
