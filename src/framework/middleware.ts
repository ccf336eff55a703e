/**
 * A chain of hooks that receive the same arguments before a final callback does. A hook that doesn't call `next` stops
 * the chain.
 *
 * ```ts
 * const success = new MiddleWare<[reply: Reply]>();
 * success.use((reply, next) => {
 *   merge(reply);
 *   next();
 * });
 * success.start(reply, (reply) => show(reply));
 * ```
 */
export class MiddleWare<Args extends unknown[]> {
  private readonly hooks: ((...args: [...Args, next: () => void]) => void)[] = [];

  /** Appends a hook. Runs that are in progress and haven't reached the end will call it too. */
  use(hook: (...args: [...Args, next: () => void]) => void): number {
    return this.hooks.push(hook);
  }

  start(...args: [...Args, final?: (...args: Args) => void]) {
    const final = args.pop() as ((...args: Args) => void) | undefined;
    const values = args as unknown as Args;
    let position = 0;
    const next = () => {
      const hook = this.hooks[position++];
      if (hook) hook(...values, next);
      else final?.(...values);
    };
    next();
  }
}
