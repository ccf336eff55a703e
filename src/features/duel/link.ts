import { type AnyMessage, type ParamsOf, WebSocketLink } from '#framework';

/** A link for trying the table without a server: a message that defines test data gets that data as its response. */
export class DuelWebSocketLink extends WebSocketLink {
  override init(url: string) {
    super.init(url, false);
  }

  override send<M extends AnyMessage>(message: M, ...params: ParamsOf<M>) {
    const answer = message.getGuideTestData?.(params[0]);
    if (answer) this.nextFrame(() => this.deliver<AnyMessage>(message, answer));
    else super.send(message, ...params);
  }
}
