export const chat = {
  /** The VIP level needed to speak. */
  vipLevel: { world: 0, room: 0 },
  /** How many lines a channel keeps. */
  history: 50,
  /** Less than the client's own wait, so that a slow network costs no line. */
  secondsBetweenLines: 2,
  bannedWords: ['赌博', '代充', '外挂', '收金币', '卖金币', '加微信'],
  /** So many lines with banned words mute a player for some minutes. */
  mute: { strikes: 3, minutes: 10 },
};
