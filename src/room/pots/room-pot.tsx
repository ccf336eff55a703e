import { Component, Digits, fadeIn, type NodeProps, Sprite } from '#engine';
import { gx, Prefaber, poll } from '#framework';
import { Panel } from '#ui';
import { findPot, NO_POT, type PotInfo, potLink, ROOM_POT } from './pots.ts';

/** Seconds between polls of a pot, and the coins by which each room's pot grows meanwhile. */
const PERIOD = 20;
const growth: Record<number, number> = { 9: 122_000, 10: 150_000, 11: 200_000 };

/** Shows what is in a room's pot in the digits below its node, growing steadily between polls. */
export class RoomPot extends Component {
  roomId = 0;
  private onEnd?: () => void;

  init({ pool }: PotInfo, roomId = gx.account.roomConfig.enterRoomId) {
    this.roomId = roomId;
    this.show(pool);
    this.after(PERIOD, () => this.startPolling());
    return this;
  }

  /** The callback runs when the server says that the room has no pot any more. */
  setEndCbk(onEnd: () => void) {
    this.onEnd = onEnd;
    return this;
  }

  protected startPolling() {
    const polling = poll(this, {
      seconds: PERIOD,
      showMessage: false,
      link: () => potLink(this.roomId),
      onReply: ({ pool }) => this.show(pool),
      onFailure: (message) => {
        if (message !== NO_POT) return;
        polling.cancel();
        this.onEnd?.();
      },
    });
  }

  protected show(coins = 0) {
    this.node
      .getComponentsBelow(Digits)[0]!
      .updateCountTextSlow(coins, coins + (growth[this.roomId] ?? 0), PERIOD);
  }
}

/** The pot on a card in the lobby. It stays invisible if the room has none. */
class CardPot extends RoomPot {
  /** Whether it also shows a shared pot itself, rather than handing over to that pot's panel, and keeps asking for one. */
  showsAnyPot = false;

  override onLoad() {
    const { node, roomId } = this;
    this.setEndCbk(() => {
      node.active = false;
    });
    if (this.showsAnyPot) {
      this.startPolling();
      return;
    }
    findPot(this, roomId, (pot) => {
      if (pot.type === ROOM_POT) {
        this.init(pot, roomId);
        return;
      }
      Prefaber('RoomScrollSharePot')
        .attachTo(node.parent!, node.position)
        .load((panel) => panel.init(pot, roomId));
    });
  }

  protected override show(coins?: number) {
    if (!this.node.opacity) this.node.run(fadeIn(0.3));
    super.show(coins);
  }
}

/** A pot's coins on a small plate. */
export const PotFace = ({ picture }: { picture: string }) => (
  <Panel picture="purse" width={250} height={48}>
    <Sprite picture={picture} width={74} height={65} x={-112} y={6} />
    <Digits name="coins" font="gold" size={30} x={18} fit={176} />
  </Panel>
);

/** A plate with a room's pot. */
export const PotPlate = (props: NodeProps & { roomId: number; showsAnyPot?: boolean }) => (
  <CardPot {...props} opacity={0}>
    <PotFace picture="chest-gold-open" />
  </CardPot>
);
