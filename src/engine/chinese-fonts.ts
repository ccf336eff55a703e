/** The fonts that devices have for Chinese, as a CSS font stack. */
export const CHINESE_FONTS =
  '"Noto Sans SC", "Noto Sans CJK SC", "PingFang SC", "Microsoft YaHei", "Heiti SC", sans-serif';
