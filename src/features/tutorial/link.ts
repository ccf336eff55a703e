import { type AnyMessage, type BreakOff, gx, type ParamsOf, WebSocketLink } from '#framework';

/** Seconds that the tutorial waits for a response before it goes on without one. */
export const RESPONSE_TIMEOUT = 8;

/** Keeps this device from opening the tutorial again, for when the server can't be told that it is over. */
export const markFinished = () => gx.GameManager.setLocalStorage('GUIDE_SCENE_FINISH', true);

function leaveToLobby() {
  markFinished();
  gx.GameManager.closeNormalNewerGuide();
  gx.SceneManager.loadScene('HomeScene');
}

/**
 * Answers the ordinary room messages itself, one per frame, and sends the others to the server. The server keeps no
 * session for those, so after a lost connection the tutorial goes on with a new one.
 */
export class GuideWebSocketLink extends WebSocketLink {
  readonly sendsWithGuide: { message: AnyMessage; params: object }[] = [];

  override send<M extends AnyMessage>(message: M, ...params: ParamsOf<M>) {
    if (!message.getGuideTestData) super.send(message, ...params);
    else if (!this.isBreakOff) this.sendsWithGuide.push({ message, params: params[0] ?? {} });
  }

  override update(seconds: number) {
    super.update(seconds);
    const next = this.sendsWithGuide.shift();
    if (next) this.deliver(next.message, next.message.getGuideTestData?.(next.params));
  }

  override reconnect() {
    this.retryConnect();
  }

  /** The room's idle limit ends the tutorial for good. */
  override onBreakoff(info: string | BreakOff = {}) {
    super.onBreakoff({ okCbk: leaveToLobby, ...(typeof info === 'string' ? { error: info } : info) });
  }
}
