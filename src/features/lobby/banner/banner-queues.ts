import { gx, oneLine } from '#framework';
import type { AccountManager } from '#platform';
import type { BannerMessage } from './endpoints.ts';

const SYSTEM_MESSAGE = 1;
/** The maximum number of messages in each queue. The oldest are dropped first. */
const CAPACITY = { system: 9, common: 9, history: 29 };
/** The servers' names of some rooms, each with the name that the game shows. */
const RENAMED = [
  ['娜迦海域', '女王献礼'],
  ['北冥海域', '龟相送福'],
  ['人鱼宝藏', '龟相送福'],
] as const;

export interface QueuedMessage extends BannerMessage {
  /** How often the message has scrolled past in its current turn. */
  played: number;
}

const isPlayable = ({ playTime = 0 }: BannerMessage) => playTime > 0;

/** The banner's messages. They outlive scenes, so a message received in the lobby may show in a room. */
export class BannerQueues {
  system: QueuedMessage[] = [];
  common: QueuedMessage[] = [];
  history: QueuedMessage[] = [];
  private highestId = -1;

  /** Queues the messages of a batch that are new and meant for this channel. */
  take(batch: readonly BannerMessage[], channelId: unknown) {
    for (const message of [...batch].sort((a, b) => a.id - b.id)) {
      const isSystem = message.type === SYSTEM_MESSAGE;
      const isOurs = !isSystem || message.channel?.split(',').some((id) => id.trim() === String(channelId));
      if (message.id <= this.highestId || !isOurs) continue;
      this.highestId = message.id;
      const content = RENAMED.reduce(
        (text, [before, after]) => text.replace(before, after),
        oneLine(message.content),
      );
      const queue = !isPlayable(message) ? 'history' : isSystem ? 'system' : 'common';
      this.add(queue, { ...message, content, played: 0 });
    }
  }

  /** The message whose turn it is. It stays queued until `finish`. */
  next(replaysHistory: boolean): QueuedMessage | undefined {
    return this.system[0] ?? this.common[0] ?? (replaysHistory ? this.history.find(isPlayable) : undefined);
  }

  /** Moves a message to the end of the history. */
  finish(message: QueuedMessage) {
    for (const queue of ['system', 'common', 'history'] as const) {
      this[queue] = this[queue].filter((other) => other !== message);
    }
    message.played = 0;
    this.add('history', message);
  }

  private add(queue: keyof typeof CAPACITY, message: QueuedMessage) {
    this[queue] = [...this[queue], message].slice(-CAPACITY[queue]);
  }
}

const byLogin = new WeakMap<AccountManager, BannerQueues>();

/** The queues of the current login: the next player starts with empty ones. */
export function bannerQueues() {
  const account = gx.account;
  if (!byLogin.has(account)) byLogin.set(account, new BannerQueues());
  return byLogin.get(account)!;
}
