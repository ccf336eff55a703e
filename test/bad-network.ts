import { type HttpOutcome, type HttpRequest, type Socket, world } from '#engine';
import { after, envelope } from './local-server.ts';
import { RoomServer } from './room.ts';

/** What the game reports when it drops a frame that was cut short. */
export const DAMAGED_FRAME =
  /RangeError: (The frame is cut off|Offset is outside the bounds of the DataView)/;

/**
 * While `isBad`, requests and frames are late, doubled or lost, requests are refused, responses lack their data and
 * frames are cut short.
 */
export class BadNetwork extends RoomServer {
  isBad = false;
  /** Connections that are opened while this is set never fail, as those of scripted players must not. */
  sparesNewConnections = false;

  override async answer(request: HttpRequest) {
    const chance = this.roll();
    if (chance < 0.05) return 'offline';
    if (chance < 0.09) return envelope({ code: 500, message: '服务器繁忙' });
    const outcome = super.answer(request);
    // The server has acted on the request, but the client never learns of it.
    if (chance < 0.14) return 'timeout';
    // The request arrives twice, and the client gets the second response.
    if (chance < 0.18) return super.answer(request);
    if (chance < 0.23) return withoutData(await outcome);
    return chance < 0.28 ? after(10 * world.random(), () => outcome) : outcome;
  }

  repeatsResponse() {
    return this.roll() < 0.05;
  }

  override accept(url: string, client: Socket) {
    if (this.sparesNewConnections) {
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
    const chance = this.roll();
    if (chance < 0.01) world.after(3000 * world.random(), () => deliver(frame));
    else if (chance < 0.02) deliver(frame.slice(0, frame.byteLength * world.random()));
    else if (chance > 0.03) deliver(frame);
    if (chance > 0.03 && chance < 0.04) deliver(frame);
  }

  /** A random number below 1, or 1 while the network is good. */
  private roll() {
    return this.isBad ? world.random() : 1;
  }
}

/** Leaves a success without its data. */
function withoutData(outcome: HttpOutcome): HttpOutcome {
  if (typeof outcome !== 'object' || JSON.parse(outcome.body).code !== 200) return outcome;
  return envelope({ code: 200, data: null });
}
