import { Component } from '#engine';
import { type OnClose, type SinglePopup, Steps, trycatch } from '#framework';

type Next = () => void;

/**
 * Popups that come one after another. The chain lives on the scene that they are meant for and ends with it, so
 * `onDestroy` always runs.
 */
export abstract class PopupChain extends Component {
  /** Whether a scene change has removed one of its popups. */
  protected wasCleared = false;

  /** Takes the steps in turn. Each calls `next`, or ends the chain with `destroy`. */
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

  /** Opens a popup, and goes on with its result when it has gone. A change of scene ends the chain. */
  protected open<Script>(popup: SinglePopup<Script>, goOn: OnClose<Script>, fill?: (script: Script) => void) {
    let answer: unknown;
    const remember = (result: unknown) => {
      answer = result;
    };
    popup
      .finally((end) => {
        this.wasCleared = end === 'cleared';
        if (this.wasCleared) this.destroy();
        else (goOn as typeof remember)(answer);
      })
      .show(fill, remember as OnClose<Script>);
  }
}
