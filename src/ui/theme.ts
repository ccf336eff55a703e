import type { Label } from '#engine';

/** Every colour that code sets. Pictures have their own, drawn to match. */
export const colors = {
  white: 0xffffff,
  /** Texts on blue panels, from loud to quiet. */
  text: 0xeaf6ff,
  hint: 0x9fd0f7,
  faint: 0x6fa4d8,
  /** What is won or owned: coins, prizes, ranks. */
  gold: 0xffe04a,
  good: 0x8dff5a,
  bad: 0xff7468,
  /** Texts on light panels and on gold. */
  ink: 0x143a6b,
  brown: 0x7a3600,
  /** Outlines of texts on blue, on the main button and on gold. */
  deep: 0x0a2c66,
  ember: 0x9a3200,
} as const;

export const spacing = { small: 8, normal: 16, large: 28 } as const;

/** No button, row or box that answers to a finger is smaller than this. */
export const TOUCH_SIZE = 64;

type TextStyle = Partial<Pick<Label, 'size' | 'color' | 'bold' | 'outline' | 'shadow' | 'lineHeight'>>;

/**
 * The looks of texts, to be spread into a label: `<Label {...text.title} string="邮件" />`. What stands after it wins.
 */
export const text = {
  /** Sentences on a panel. */
  body: { size: 24, color: colors.text },
  /** Explanations and conditions. */
  hint: { size: 20, color: colors.hint },
  /** Names of rows, cells and sections. */
  heading: { size: 26, color: colors.white, bold: true, shadow: { color: colors.deep, distance: 2 } },
  /** A popup's name on its plate. */
  title: {
    size: 36,
    color: colors.white,
    bold: true,
    outline: { color: colors.deep, width: 6 },
    shadow: { color: colors.deep, distance: 3 },
  },
  /** Amounts won or owned. */
  gold: { size: 26, color: colors.gold, bold: true, outline: { color: colors.brown, width: 4 } },
  /** Short texts that lie on a picture, such as an item's count. */
  count: { size: 20, color: colors.white, bold: true, outline: { color: colors.deep, width: 5 } },
} satisfies Record<string, TextStyle>;
