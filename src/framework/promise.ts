/** Does its work and then calls `next`, at once or later; without that call the chain ends here. */
export type Step<Abort = undefined> = (next: () => void, abort: Abort) => void;

/** Steps that run one after the other. A chain runs once. */
class StepChain<Abort> {
  private readonly callbacks: Step<Abort>[] = [];
  private progress?: (finished: number, total: number) => void;

  // biome-ignore lint/suspicious/noThenProperty: no one awaits a chain, and its callers know the step by this name.
  then(step: Step<Abort>): this {
    this.callbacks.push(step);
    return this;
  }

  /** Tells after each step how many have ended. */
  counting(progress: (finished: number, total: number) => void): this {
    this.progress = progress;
    return this;
  }

  /** Runs the steps. Each gets the abort value, as a rule a callback for its failure, beside `next`. */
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
 * Begins a chain of steps.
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
