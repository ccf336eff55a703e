// What a payment drops. The local server grants by the same rules.

/** The `rechargeMoneyMax` of a price band without an upper end. */
export const OPEN_BAND = -1;

/** Prices in yuan, from the minimum to just below the maximum, and the word that they give. */
interface WordBand {
  wordTag: number;
  rechargeMoneyMin: number;
  rechargeMoneyMax: number;
}

/** A closed band gives one word; the open band gives one for each multiple of its minimum. */
export function wordForPrice(bands: readonly WordBand[], price: number) {
  const band = bands.find(
    ({ rechargeMoneyMin: min, rechargeMoneyMax: max }) => price >= min && (price < max || max === OPEN_BAND),
  );
  if (!band) return undefined;
  const isPerMinimum = band.rechargeMoneyMax === OPEN_BAND && band.rechargeMoneyMin > 0;
  return { propId: band.wordTag, propNum: isPerMinimum ? Math.floor(price / band.rechargeMoneyMin) : 1 };
}

/** Counting in fen keeps prices such as 0.1 exact. */
const toFen = (yuan: number) => Math.round(yuan * 100);

/** Adds a price to the progress, and gives the full steps that this completes and the progress left, in yuan. */
export function addPayment(progress: number, price: number, step: number) {
  const total = toFen(progress) + toFen(price);
  if (!(step > 0)) return { count: 0, rest: total / 100 };
  return { count: Math.floor(total / toFen(step)), rest: (total % toFen(step)) / 100 };
}

/** Works back from a progress that already counts the price to the progress before it. */
export function progressBefore(progress: number, price: number, step: number) {
  const before = toFen(progress) - toFen(price);
  return (before >= 0 ? before : ((before % toFen(step)) + toFen(step)) % toFen(step)) / 100;
}
