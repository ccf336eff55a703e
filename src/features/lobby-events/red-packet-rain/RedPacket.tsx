/*
 * Draws a falling packet and handles its tap. `init` prepares it for a new fall and must run
 * before a tap has any effect. The tap asks the server for a prize, the reply hands any win to the
 * layer, and the packet then opens on the prize or on the empty text. A token per tap separates
 * the win, which counts in any case, from the opening, which is skipped once the packet has been
 * reused.
 */
import {
  Button,
  build,
  Component,
  easings,
  fadeOut,
  forever,
  jumpBy,
  Label,
  type Node,
  removeSelf,
  rotateTo,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
  world,
} from '#engine';
import { Linker, Sound } from '#framework';
import { type ItemCount, text } from '#ui';
import { amountText, isCash, showIcon } from './winnings.ts';

const BURST_COINS = 6;

/** What a packet needs of the rain's layer. */
interface Collector {
  addMoney(won: ItemCount): void;
}

/** One falling packet. It is reused many times in a rain. */
export class RedPacket extends Component {
  closed!: Node;
  opened!: Node;
  empty!: Node;
  prize!: Node;
  icon!: Sprite;
  amount!: Label;
  burst!: Node;
  private layer?: Collector;
  /** Identifies the current tap, so that a late reply doesn't open the packet after it has been reused. */
  private tap?: object;

  init(layer: Collector) {
    this.layer = layer;
    // Allows a new tap and also makes a reply to the previous one stale.
    this.tap = undefined;
    this.closed.active = true;
    this.opened.active = false;
    this.burst.destroyChildren();
    // Stops the old sway and any tap animation before the scale is reset, as they would otherwise
    // carry on into the new fall.
    this.closed.stopActions();
    this.closed.scale = 1;
    const sway = (degrees: number) => rotateTo(0.5 + world.random() / 2, degrees, easings.sine.inOut);
    this.closed.run(forever(sway(12), sway(-12)));
  }

  onOpenClick() {
    const { layer } = this;
    // The token remains after the reply, so a packet can be tapped once per fall.
    if (this.tap || !layer) return;
    const tap = {};
    this.tap = tap;
    this.closed.run(scaleTo(0.08, 1.25));
    let won: ItemCount | undefined;
    Linker('SnatchRedPacket')
      .finally(
        this.whileValid((end) => {
          if (this.tap !== tap) return;
          // Without a response it is unknown whether the packet was empty.
          if (end === 'lost') this.closed.active = false;
          else this.open(won);
        }),
      )
      .request((reply) => {
        const [first] = reply?.propInfos ?? [];
        // Cash of zero or less counts as an empty packet.
        if (!first || (isCash(first) && first.propNum <= 0)) return;
        won = first;
        // Doesn't check the token: a late win must still be added even if this packet is falling
        // again.
        layer.addMoney(first);
      });
  }

  private open(won?: ItemCount) {
    this.closed.active = false;
    this.opened.active = true;
    this.empty.active = !won;
    this.prize.active = Boolean(won);
    this.opened.scale = 0.7;
    this.opened.run(scaleTo(0.25, 1, easings.back.out));
    Sound.playSound(won ? 'sPacketWin' : 'sPacketEmpty');
    if (!won) return;
    showIcon(this.icon, won, 40);
    this.amount.string = amountText(won);
    for (let index = 0; index < BURST_COINS; index++) {
      // Spreads the coins evenly around the centre: index 0 flies to -140 and index 5 to 140.
      const x = (index - (BURST_COINS - 1) / 2) * 56;
      const coin = this.burst.addChild(build(<Sprite picture="coin" width={38} height={38} y={40} />));
      const flight = jumpBy(0.6, x, 0, 90 + 70 * world.random());
      // A coin removes itself after its flight, so coins don't pile up while the packet is reused.
      coin.run(sequence(together(flight, fadeOut(0.6, easings.quart.in)), removeSelf()));
    }
  }
}

export default screen(RedPacket, (packet, part) => (
  <node>
    <Button name="closed" nodeRef={part.closed} click={() => packet.onOpenClick()} width={136} height={180}>
      <Sprite picture="halo" color={0xffb347} opacity={150} width={230} height={260} />
      <Sprite picture="rain-packet" width={105} height={140} />
    </Button>
    <Sprite nodeRef={part.opened} picture="rain-packet-open" width={120} height={180} active={false}>
      <Label {...text.paper} nodeRef={part.empty} string="空的" color={0x9a8570} y={20} />
      <node nodeRef={part.prize}>
        <Sprite ref={part.icon} y={38} />
        <Label {...text.paper} ref={part.amount} color={0xd3122e} size={28} y={0} fit={86} />
      </node>
    </Sprite>
    <node nodeRef={part.burst} />
  </node>
));
