/** The help that a new player gets in the tutorial, once. Beyond it the rooms' usual odds hold. */
export const tutorial = {
  /** Every so many hits on clownfish are a sure catch with a diamond, until the player has had `luckyCatches`. */
  hitsPerLuckyCatch: 2,
  luckyCatches: 5,
  /** In the lock-on step, the golden shark is caught with this hit. */
  sharkHits: 10,
  sharkJewels: 3,
};
