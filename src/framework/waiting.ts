import { Component, type Timer } from '#engine';
import { LAYERS, persistentLayer } from './layers.ts';
import { Prefaber } from './prefaber.ts';
import type { ScriptOf } from './screens.ts';

/** Seconds after the last `show` until the indicator hides automatically. */
const LIMIT = 8;

/** The busy indicator. It counts pending waits, so that overlapping ones share one spinner. */
export class CCWaiting extends Component {
  /** The number of pending waits. */
  loadCount = 0;
  private text = '';
  private limit?: Timer;
  private sign?: ScriptOf<'WaitingSign'>;

  override onLoad() {
    Prefaber('WaitingSign')
      .attachTo(this.node)
      .load((sign) => {
        this.sign = sign;
        this.updateSign();
      });
  }

  /** Begins a wait or, with a text, shows that text in a box until the next `hide`. */
  show(text = '') {
    this.limit?.cancel();
    this.limit = this.after(LIMIT, () => this.giveUp());
    if (text) this.text = text;
    else if (++this.loadCount === 1) this.text = '';
    this.updateSign();
  }

  /** Hides the text if there is one, or else ends a wait. */
  hide() {
    if (this.text) this.text = '';
    else if (this.loadCount > 0) this.loadCount--;
    this.updateSign();
  }

  /** Called on timeout, when a `hide` is missing. */
  private giveUp() {
    this.text = '';
    this.loadCount = 0;
    this.updateSign();
  }

  private updateSign() {
    const busy = this.loadCount > 0 || this.text !== '';
    if (!busy) this.limit?.cancel();
    this.sign?.display(busy, this.text);
  }
}

const indicator = persistentLayer(CCWaiting, LAYERS.waiting);

/** The busy indicator, shown while the client waits for a server, the host or a download. */
export const Waiting = {
  show: (text?: string) => indicator().show(text),
  hide: () => indicator().hide(),
  getScript: indicator,
};
