/**
 * The registry of live managers, by name. The module that provides a member declares it and sets it on start:
 *
 * ```ts
 * declare module '#src/framework/gx.ts' {
 *   interface Registry {
 *     FishManager?: FishManager;
 *   }
 * }
 * ```
 *
 * Readers import nothing but `gx` and bear a member's absence: `gx.FishManager?.findFish(id)`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: its members are declared by those who provide them.
export interface Registry {}

export const gx: Registry = {};
