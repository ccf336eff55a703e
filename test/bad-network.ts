import { type HttpRequest, type Socket, world } from '#engine';
import { after } from './local-server.ts';
import { RoomServer } from './room.ts';

/** Answers and frames come late, twice, cut short or never. Connections from better times stay good. */
export class BadNetwork extends RoomServer {
  isBad = false;
  /** When false, frames that would be cut short are lost. */
  cutsFrames = true;

  override async answer(request: HttpRequest) {
    const chance = this.isBad ? world.random() : 1;
    if (chance < 0.05) return 'offline';
    const outcome = super.answer(request);
    if (chance < 0.1) return 'timeout';
    return chance < 0.2 ? after(10 * world.random(), () => outcome) : outcome;
  }

  override accept(url: string, client: Socket) {
    if (!this.isBad) {
      this.game.accept(url, client);
      return;
    }
    const { send } = client;
    client.send = (frame) => this.carry(frame, (it) => send.call(client, it));
    super.accept(url, client);
    const { onmessage } = client;
    client.onmessage = (frame) => this.carry(frame, (it) => onmessage?.(it));
  }

  private carry(frame: ArrayBuffer, deliver: (frame: ArrayBuffer) => void) {
    const chance = this.isBad ? world.random() : 1;
    if (chance < 0.01) world.after(3000 * world.random(), () => deliver(frame));
    else if (chance < 0.02 && this.cutsFrames) deliver(frame.slice(0, frame.byteLength * world.random()));
    else if (chance > 0.03) deliver(frame);
    if (chance > 0.03 && chance < 0.04) deliver(frame);
  }
}
