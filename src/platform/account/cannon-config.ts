/** The cannon's levels. */
export class UserCannonConfig {
  /** Makes room for the player's own level among the others. Runs whenever it has changed. */
  fitOldVersionCannonLevel() {}
}
