import { Component, Digits, fadeIn, type NodeProps, Sprite, type Timer } from '#engine';
import { Linker, Prefaber } from '#framework';
import { Panel } from '#ui';

/** The coins that the players of a room have gathered. */
export interface PotInfo {
  /** 2 for a pot that they share, 3 for one that a single player wins. */
  type: number;
  pool: number;
}

const ROOM_POT = 3;
/** What the server says of rooms without a pot. */
const NO_POT = '当前房间没有奖池';

/** Seconds between polls of a pot, and the coins by which each room's pot grows meanwhile. */
const PERIOD = 20;
const growth: Record<number, number> = { 9: 122_000, 10: 150_000, 11: 200_000 };

/** What is in a room's pot, growing before the player's eyes. Without a pot there is nothing to see. */
export class RoomPot extends Component {
  roomId = 0;
  /** Whether it also shows a shared pot itself, rather than handing over to that pot's panel. */
  showsAnyPot = false;

  private asking?: Timer;

  override onLoad() {
    this.asking = this.every(PERIOD, () => this.ask());
    this.ask();
  }

  private ask() {
    Linker('GetPoolInfo', { roomId: this.roomId })
      .for(this)
      .showMessage(false)
      .request(
        (pot) => {
          if (this.showsAnyPot || pot.type === ROOM_POT) {
            this.show(pot.pool);
            return;
          }
          // Shared pots do their own polling.
          this.asking?.cancel();
          Prefaber('RoomScrollSharePot')
            .attachTo(this.node.parent!, this.node.position)
            .load((panel) => panel.init(pot, this.roomId));
        },
        (message) => {
          if (message !== NO_POT) return;
          this.asking?.cancel();
          this.node.opacity = 0;
        },
      );
  }

  private show(coins: number) {
    const label = this.node.find('coins', Digits)!;
    if (!label.string) this.node.run(fadeIn(0.3));
    label.updateCountTextSlow(coins, coins + (growth[this.roomId] ?? 0), PERIOD);
  }
}

/** A plate with a room's pot. */
export const PotPlate = (props: NodeProps & { roomId: number; showsAnyPot?: boolean }) => (
  <RoomPot {...props} opacity={0}>
    <Panel picture="purse" width={250} height={48} />
    <Sprite picture="chest-gold-open" width={74} height={65} x={-112} y={6} />
    <Digits name="coins" font="gold" size={30} x={18} fit={176} />
  </RoomPot>
);
