/**
 * The managers of the running scene, such as a room. The module that provides one declares it, and sets it when its scene
 * loads:
 *
 * ```ts
 * declare module '#src/framework/gx.ts' {
 *   interface SceneManagers {
 *     FishManager: FishManager;
 *   }
 * }
 * ```
 */
// biome-ignore lint/suspicious/noEmptyInterface: the providing modules declare its members.
export interface SceneManagers {}

/**
 * Everything else that is reached by name. The managers without a question mark exist from the game's start; a comment
 * says when the others do.
 */
export interface Registry extends Partial<SceneManagers> {}

type Account = Registry extends { AccountManager?: infer Type } ? NonNullable<Type> : never;

const scene = new Proxy({} as SceneManagers, {
  get: (_, name: keyof SceneManagers) => demand(gx[name], `The running scene has no ${String(name)}.`),
});

function demand<Member>(member: Member | undefined, complaint: string): Member {
  if (member === undefined) throw new Error(complaint);
  return member;
}

class Gx {
  /** The account of the player who is logged in. Code that also runs without one reads `gx.AccountManager?.`. */
  get account(): Account {
    return demand(gx.AccountManager as Account | undefined, 'No player is logged in.');
  }

  /** For code that only runs in a scene with these managers. Any other reads `gx.FishManager?.`. */
  get scene(): SceneManagers {
    return scene;
  }
}

/** The registry. Its users import nothing from the modules that provide its members. */
export const gx = new Gx() as Gx & Registry;
