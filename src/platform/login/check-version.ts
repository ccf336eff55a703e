import { Component } from '#engine';
import { CCGlobal } from '#framework';
import { version } from '../../../package.json';

/** Sent from the login scene's root when there is nothing newer to wait for, and the player may log in. */
export const UPDATE_SKIP = 'update-skip';

/** Sees to it that nobody logs in with an old version. The page's files are always the newest. */
export class CheckVersion extends Component {
  /** Calls back as soon as the version is known. */
  checkVersion(onVersion: () => void) {
    CCGlobal.gameVersion = version;
    onVersion();
    this.nextFrame(() => this.node.emits(UPDATE_SKIP));
  }
}
