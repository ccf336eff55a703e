import { addDigitFont, type DigitFont, type Label } from '#engine';

/** Every colour that code sets. Pictures have their own, drawn to match. */
export const colors = {
  white: 0xffffff,
  /** Texts on blue panels, from most to least prominent. */
  text: 0xeaf6ff,
  hint: 0x9fd0f7,
  faint: 0x6fa4d8,
  /** Rewards and possessions: coins, prizes, ranks. */
  gold: 0xffe04a,
  good: 0x9dff5a,
  bad: 0xff8a7a,
  /** Texts on paper, and on gold. */
  ink: 0x143a6b,
  brown: 0x7a3600,
  /** Outlines of texts on blue. */
  deep: 0x0a2c66,
} as const;

/** Gaps between related, neighbouring and unrelated elements. */
export const spacing = { small: 8, normal: 16, large: 28 } as const;

/** The minimum size of a touch target. */
export const TOUCH_SIZE = 64;

type TextStyle = Partial<Pick<Label, 'size' | 'color' | 'bold' | 'outline' | 'shadow' | 'lineHeight'>>;

/** Text styles to spread into a label: `<Label {...text.title} string="邮件" />`. Later attributes override them. */
export const text = {
  /** Sentences on a panel. */
  body: { size: 24, color: colors.text, bold: true },
  /** Explanations and conditions. */
  hint: { size: 20, color: colors.hint, bold: true },
  /** Names of rows, cells and sections. */
  heading: { size: 26, color: colors.white, bold: true, shadow: { color: colors.deep, distance: 2 } },
  /** A popup's name on its plate. */
  title: {
    size: 36,
    color: colors.white,
    bold: true,
    outline: { color: colors.deep, width: 7 },
    shadow: { color: colors.deep, distance: 3 },
  },
  /** Amounts won or owned, within a text. */
  gold: { size: 26, color: colors.gold, bold: true, outline: { color: colors.brown, width: 5 } },
  /** Short texts on top of a picture, such as an item's count. */
  count: { size: 22, color: colors.white, bold: true, outline: { color: colors.deep, width: 6 } },
  /** Sentences on paper. */
  paper: { size: 24, color: colors.ink, bold: true },
} satisfies Record<string, TextStyle>;

const goldDigits: DigitFont = {
  fill: [
    [0, 0xfffbd6],
    [0.45, 0xffe24d],
    [0.55, 0xffc21f],
    [1, 0xff8a12],
  ],
  edges: { upper: 0xffffff, lower: 0xc85a00 },
  outlines: [{ color: 0x6b2a00, width: 0.2 }],
  shadow: { color: 0x3a1400, distance: 0.05 },
};

const whiteDigits: DigitFont = {
  fill: [
    [0, 0xffffff],
    [0.5, 0xf2faff],
    [1, 0xb4dcff],
  ],
  edges: { upper: 0xffffff, lower: 0x5e9ad8 },
  outlines: [{ color: 0x0a2c66, width: 0.2 }],
  shadow: { color: 0x04183f, distance: 0.05 },
};

/**
 * Character substitutions for a count ("x2.5万"), a gain ("+250"), money ("12.50元"), a clock ("12:05:00") and a
 * countdown ("20s").
 */
const signs = {
  count: { ':': 'x', ';': '.', '=': '.', '<': '万' },
  gain: { ':': '+', ';': '.' },
  money: { ':': '.', ';': '.', '<': '元' },
  clock: { ';': ':' },
  /** An amount of goods: "x60000". */
  amount: { ';': 'x' },
  /** Progress: "60/300". */
  ratio: { ':': '/', '=': '/' },
  seconds: { ':': 's' },
  /** An abbreviated amount: "2.5万". */
  wan: { ';': '.', ':': '万' },
  /** A sum with its unit: "2.5元". */
  yuan: { ';': '.', ':': '元' },
};

/** The fonts of `<Digits font="gold" />`: gold for what is won, white for everything else. */
export function addDigitFonts() {
  for (const [name, font] of Object.entries({ gold: goldDigits, white: whiteDigits })) {
    addDigitFont(name, { ...font, signs: signs.count });
    addDigitFont(`${name}-gain`, { ...font, signs: signs.gain });
    addDigitFont(`${name}-money`, { ...font, signs: signs.money });
    addDigitFont(`${name}-clock`, { ...font, signs: signs.clock });
    addDigitFont(`${name}-amount`, { ...font, signs: signs.amount });
    addDigitFont(`${name}-ratio`, { ...font, signs: signs.ratio });
    addDigitFont(`${name}-seconds`, { ...font, signs: signs.seconds });
    addDigitFont(`${name}-wan`, { ...font, signs: signs.wan });
    addDigitFont(`${name}-yuan`, { ...font, signs: signs.yuan });
  }
}
