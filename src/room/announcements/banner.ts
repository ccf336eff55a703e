import { type Action, Component, call, delay, fadeOut, removeSelf, sequence } from '#engine';

/** Base of the room's banners: shows for a set time, destroys itself and calls back once. */
export abstract class Banner extends Component {
  /** How long it is shown. */
  seconds = 2.4;
  private done: (() => void) | undefined;

  /** Plays the entrance animation. */
  abstract enter(): void;

  /** The exit animation. */
  leave(): Action {
    return fadeOut(0.3);
  }

  play(done?: () => void) {
    this.done = done;
    this.node.keepsTime = true;
    this.enter();
    this.node.run(
      sequence(
        delay(this.seconds),
        this.leave(),
        call(() => this.done?.()),
        removeSelf(),
      ),
    );
  }
}
