/** The help that a new player gets in the tutorial, once. After that the usual odds apply. */
export const tutorial = {
  /** One in this many hits on clownfish is a sure catch with a diamond, until the player has had `luckyCatches`. */
  hitsPerLuckyCatch: 2,
  luckyCatches: 5,
  /** In the lock-on step, the golden shark is caught after this many hits. */
  sharkHits: 10,
  sharkJewels: 3,
};
