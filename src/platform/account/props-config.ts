/** A kind of item, and how many of it the player has. */
export interface PropRow {
  propId: number;
  name: string;
  icon: string;
  propNum: number;
}
