import { easings, forever, type Node, scaleTo } from '#engine';
import { text } from '#ui';

const DARK = { color: 0x3a0a1e, width: 6 };

/** Text styles that are legible on every offer's background. */
export const offerText = {
  headline: { ...text.gold, size: 40, outline: { color: 0x5a1e00, width: 8 } },
  line: { ...text.count, size: 24, outline: DARK },
  small: { ...text.count, size: 20, color: 0xffefc8, outline: { ...DARK, width: 4 } },
  /** For a struck-through price. It has no outline, which would merge with the line. */
  oldPrice: { ...text.body, size: 28, color: 0xffffff },
};

/** A `nodeRef` that makes the main button pulse. Put it on a wrapper, since a button scales itself when pressed. */
export const breathe = (node: Node) =>
  node.run(forever(scaleTo(0.7, 1.05, easings.sine.inOut), scaleTo(0.7, 1, easings.sine.inOut)));
