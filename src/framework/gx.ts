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
 * Users import only `gx` and must handle a missing member: `gx.FishManager?.findFish(id)`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the providing modules declare its members.
export interface Registry {}

export const gx: Registry = {};
