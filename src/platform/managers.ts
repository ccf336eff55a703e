export {};

/**
 * Managers that are already used but not yet implemented. Move a declaration to its implementation when that is
 * written.
 */
declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Parts of the account that other features bring along. Each new account makes one of each. */
    UserStoneConfig?: new () => {
      updateStoneNumHttp(stone: { red?: number; golden?: number; purple?: number }): void;
    };
  }
}
