/** The rich-man event's activity type. */
export const RICH_MAN = 14;
