/** The player's pieces of phone credit, ten to the yuan. */
export class UserPhoneConfig {
  refreshData(_done?: () => void) {}

  /** Item 3 has a new count. */
  onPropsChange() {}
}
