import { Component } from '#engine';
import { type OnClose, type SinglePopup, Steps, trycatch } from '#framework';

export type Next = () => void;

/** A sequence of popups. The chain is attached to their scene and destroyed with it, so `onDestroy` always runs. */
export abstract class PopupChain extends Component {
  /** Whether a scene change has removed one of its popups. */
  protected wasCleared = false;

  /** Runs the steps in order. Each calls `next`, or ends the chain with `destroy`. */
  protected run(steps: ((next: Next) => void)[], done: () => void) {
    const chain = Steps();
    for (const step of steps) {
      chain.then((next) =>
        trycatch(
          () => step.call(this, this.whileValid(next)),
          () => this.destroy(),
        ),
      );
    }
    chain.finish(done);
  }

  /** Opens a popup, and continues with its result when it closes. A scene change ends the chain. */
  protected open<Script>(
    popup: SinglePopup<Script>,
    proceed: OnClose<Script>,
    fill?: (script: Script) => void,
  ) {
    let answer: unknown;
    const remember = (result: unknown) => {
      answer = result;
    };
    popup
      .finally((end) => {
        this.wasCleared = end === 'cleared';
        if (this.wasCleared) this.destroy();
        else (proceed as typeof remember)(answer);
      })
      .show(fill, remember as OnClose<Script>);
  }
}
