/** A step calls `next` when it is done, synchronously or later. If it never does, the chain stops. */
type Step<Abort = undefined> = (next: () => void, abort: Abort) => void;

/** Steps that run one after the other. A chain runs once. */
class StepChain<Abort> {
  private readonly callbacks: Step<Abort>[] = [];
  private progress?: (finished: number, total: number) => void;

  // biome-ignore lint/suspicious/noThenProperty: a chain is never awaited, and `then` is its public API.
  then(step: Step<Abort>): this {
    this.callbacks.push(step);
    return this;
  }

  /** Sets a callback that receives the progress after each step. */
  counting(progress: (finished: number, total: number) => void): this {
    this.progress = progress;
    return this;
  }

  /** Runs the steps. Each receives `next` and the `abort` value, which is usually a failure callback. */
  finish(done?: () => void, abort?: Abort) {
    const total = this.callbacks.length;
    let finished = 0;
    const next = () => {
      if (finished > 0) this.progress?.(finished, total);
      finished++;
      const step = this.callbacks.shift();
      if (step) step(next, abort as Abort);
      else done?.();
    };
    next();
  }
}

/**
 * Creates a chain of steps.
 *
 * ```ts
 * Steps((next) => Popup('SignInPop').finally(next).show())
 *   .then((next) => Popup('ActivityPop').finally(next).show())
 *   .finish();
 * ```
 */
function Steps<Abort = undefined>(first?: Step<Abort>): StepChain<Abort> {
  const chain = new StepChain<Abort>();
  return first ? chain.then(first) : chain;
}

export { Steps, Steps as Promise };
