import { bus, Component, defineEvent, type Point } from '#engine';
import { Prefaber } from '#framework';
import type { CannonBattery } from './battery.ts';

/** Sent on the bus with what somebody has said in the room's chat. */
export const ON_NEWROOM_MSG_RECEIVED = defineEvent<{ playerId: number; msg: string }>(
  'ON_NEWROOM_MSG_RECEIVED',
);

/** What can pop up over a seat, and where it hangs. */
const places = {
  PlayerInfoPopup: { x: 0, y: 0 },
  FishChatLayer: { x: 13, y: 240 },
} satisfies Record<string, Point>;

/** The bubbles over a seat: chat and player info. Each is loaded on first use. */
export class SeatBubbles extends Component {
  battery!: CannonBattery;
  private readonly bubbles = new Map<string, unknown>();

  override onLoad() {
    this.listen(bus, ON_NEWROOM_MSG_RECEIVED, ({ detail }) =>
      this.open('FishChatLayer', (chat) => chat.show(detail.playerId, detail.msg)),
    );
  }

  showPlayer() {
    this.open('PlayerInfoPopup', (info) => info.playShow(this.battery));
  }

  hidePlayer() {
    (this.bubbles.get('PlayerInfoPopup') as { playHide(): void } | undefined)?.playHide();
  }

  /** Requests made while the bubble is loading are dropped. */
  // biome-ignore lint/suspicious/noExplicitAny: the screens say themselves what they are.
  private open(name: keyof typeof places, use: (bubble: any) => void) {
    if (this.bubbles.has(name)) {
      const bubble = this.bubbles.get(name);
      if (bubble) use(bubble);
      return;
    }
    this.bubbles.set(name, undefined);
    Prefaber(name)
      .attachTo(this.node, places[name])
      .load(
        (bubble) => {
          this.bubbles.set(name, bubble);
          use(bubble);
        },
        () => this.bubbles.delete(name),
      );
  }
}
