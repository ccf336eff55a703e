export const chat = {
  /** The VIP level needed to speak. */
  vipLevel: { world: 0, room: 0 },
  /** How many lines a channel keeps. */
  history: 50,
  /** Shorter than the client's own cooldown, so that network delay doesn't get a message rejected. */
  secondsBetweenLines: 2,
  bannedWords: ['赌博', '代充', '外挂', '收金币', '卖金币', '加微信'],
  /** `strikes` messages with banned words mute a player for `minutes`. */
  mute: { strikes: 3, minutes: 10 },
};
