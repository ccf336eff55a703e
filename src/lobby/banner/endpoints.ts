export interface BannerMessage {
  /** Rises over time. */
  id: number;
  /** 1 for a system message. */
  type: number;
  /** The channels that a system message is for, joined by ",". */
  channel?: string;
  /** A rich text. */
  content: string;
  /** How often it scrolls by. Without it, it is only in the list of good news. */
  playTime?: number;
  /** Orders that list. */
  priority: number;
}

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    GetHorseLampMsg: { reply: { messages?: readonly BannerMessage[] } };
  }
}
