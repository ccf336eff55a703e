import { call, delay, moveTo, Sprite, screen, sequence, stage, world } from '#engine';
import { gx, Popup } from '#framework';
import { type ItemCount, PoolLayer } from '#ui';
import Packet, { type RedPacket } from './RedPacket.tsx';
import CountDown, { TIME_OUT } from './RedPacketCountDown.tsx';
import ResultPop from './RedPacketResultPop.tsx';

const DEFAULT_PACKETS = 50;
const POOL_SIZE = 20;
const WAVE = { packets: 10, seconds: 3 };
const FALL_SECONDS = 3;
const COLUMN_WIDTH = 100;
/** Seconds between the end of the rain and its summary. */
const SUMMARY_DELAY = 3;

/** The rain: a countdown, waves of packets, and then the summary of what the player has won. */
export class RedPacketLayer extends PoolLayer<RedPacket> {
  /** Removes the layer with its overlay. */
  onEnd = () => this.node.destroy();
  /** One entry per item, in the order of the first wins. */
  private readonly winnings: ItemCount[] = [];
  private packetsLeft = 0;

  /** `count` is the countdown and `duration` the length of the rain, both in seconds. */
  initCountDown(count: number, duration: number) {
    this.node.keepsTime = true;
    this.packetsLeft = gx.account.redpacketNum || DEFAULT_PACKETS;
    if (count <= 0) return this.startRain(duration);
    this.listen(this.node, TIME_OUT, () => this.startRain(duration));
    this.node.addChildByClone(CountDown).countFrom(count);
  }

  addMoney(won: ItemCount) {
    const { propId, propNum } = won;
    if (!this.isValid) {
      // The summary has been shown already.
      gx.PopupManager.showAwardItems([won]);
      gx.account.refreshAccount();
      return;
    }
    const entry = this.winnings.find((won) => won.propId === propId);
    if (entry) entry.propNum += propNum;
    else this.winnings.push({ propId, propNum });
  }

  override createObject() {
    return this.node.addChildByClone(Packet);
  }

  override resetObject(packet: RedPacket) {
    packet.init(this);
    packet.node.active = false;
  }

  private startRain(duration: number) {
    this.after(duration + SUMMARY_DELAY, () => this.showSummary());
    for (const packet of Array.from({ length: POOL_SIZE }, () => this.produce()!)) this.reclaim(packet);
    this.dropWave();
  }

  private dropWave() {
    const count = Math.min(this.packetsLeft, WAVE.packets);
    this.packetsLeft -= count;
    for (let index = 0; index < count; index++) this.drop(this.produce()!);
    if (this.packetsLeft > 0) this.after(WAVE.seconds, () => this.dropWave());
  }

  private drop(packet: RedPacket) {
    const { width, height } = stage.root;
    const { node } = packet;
    const columns = Math.floor(width / COLUMN_WIDTH) - 2;
    const x = COLUMN_WIDTH * (Math.ceil(world.random() * columns) + 0.5) - width / 2;
    node.active = true;
    packet.init(this);
    node.scale = 0.75 + world.random() / 2;
    node.setPosition(x, height / 2 + 100 + 200 * world.random());
    const fall = moveTo(FALL_SECONDS, x, -width / 2 - 60);
    node.run(
      sequence(
        delay(WAVE.seconds * world.random()),
        fall,
        call(() => this.reclaim(packet)),
      ),
    );
  }

  private showSummary() {
    gx.account.refreshAccount();
    // It has loaded with the rain, since no other popup opens before it has closed.
    Popup(ResultPop)
      .first()
      .show((pop) => pop.init(this.winnings));
    this.onEnd();
  }
}

export default screen(RedPacketLayer, () => (
  <node fill>
    <Sprite picture="halo" color={0xe01828} opacity={170} left={-300} right={-300} top={-420} height={1000} />
    <Sprite picture="rain-lantern" width={170} height={170} left={10} top={-8} />
    <Sprite picture="rain-lantern" width={170} height={170} right={10} top={-8} />
  </node>
));
