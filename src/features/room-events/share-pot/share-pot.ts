import { Component, Digits, type Node } from '#engine';
import { gx, Linker, Popup, poll } from '#framework';
import type { PotInfo } from '#src/room/pots/pots.ts';

const POLL_SECONDS = 5;

/** Shows the pot that a room's players share, in the digits below its node. */
export class SharePot extends Component {
  /** Advertises the firepower ranking. The lobby's plate has none. */
  rankNode?: Node;
  private rankMark = 0;

  init(pot: PotInfo, roomId = gx.account.roomConfig.enterRoomId) {
    this.show(pot);
    this.after(POLL_SECONDS, () =>
      poll(this, {
        seconds: POLL_SECONDS,
        link: () => Linker('GetPoolInfo', { roomId }),
        onReply: (reply) => this.show(reply),
      }),
    );
    return this;
  }

  /** The slot gives every pot an end callback, but a shared pot never ends. */
  setEndCbk(_onEnd: () => void) {
    return this;
  }

  onClick() {
    Popup('SharePotPop').show((pop) => pop.init(this.rankMark));
  }

  private show({ pool = 0, rankMark = 0 }: PotInfo) {
    this.rankMark = rankMark;
    if (this.rankNode) this.rankNode.active = rankMark !== 0;
    this.node.getComponentsBelow(Digits)[0]!.updateCountText(pool);
  }
}
