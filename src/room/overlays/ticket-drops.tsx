/*
 * Lets a ticket pop up at a given point, hang there briefly with its caption and turning rays, and
 * shrink back. `play` gives each kind of ticket a slot, builds its node and runs the motion; the
 * slot is freed when the motion ends.
 */
import {
  build,
  Component,
  delay,
  easings,
  Label,
  moveTo,
  type Node,
  type Point,
  Sprite,
  scaleTo,
  sequence,
  together,
} from '#engine';
import { Sound } from '#framework';
import { TurningRays, text } from '#ui';

/** What fish drop for the lobby's events. */
const TICKETS = {
  lottery: { picture: 'drop-lottery', caption: '抽福卡', light: 0xff8a5a },
  scratchCard: { picture: 'scratch_card_award_icon', caption: '刮刮卡', light: 0xffe04a },
  treasureTicket: { picture: 'treasureTicket', caption: '夺宝券', light: 0x9dff5a },
  richManCoin: { picture: 'rich_man_coin', caption: '大富翁币', light: 0xe08aff },
};

export type Ticket = keyof typeof TICKETS;

const SLOT_HEIGHT = 120;

/** Shows event tickets as they drop. Different tickets that overlap in time are stacked. */
export class TicketDrops extends Component {
  /** The ticket in each slot, from the lowest up. */
  private readonly slots: (Node | undefined)[] = [];

  play(ticket: Ticket, { x, y }: Point) {
    const { slots } = this;
    // A ticket that is still showing is replaced in its own slot. Otherwise the lowest free slot
    // is taken; the extra `undefined` stands for a new one on top, so with two slots taken the
    // result is 2.
    const held = slots.findIndex((drop) => drop?.name === ticket);
    const slot = held >= 0 ? held : [...slots, undefined].indexOf(undefined);
    slots[slot]?.destroy();
    const drop = this.node.addChild(build(<Drop ticket={ticket} />)).setPosition(x, y);
    slots[slot] = drop;
    Sound.playSound('sGetJewel');
    drop.run(
      sequence(
        together(moveTo(0.2, x, y - 20 + SLOT_HEIGHT * slot), scaleTo(0.2, 1, easings.back.out)),
        delay(0.8),
        together(moveTo(0.1, x, y), scaleTo(0.1, 0)),
      ),
      (isFinished) => {
        // A drop that was cut short has been replaced, and its slot may already hold the
        // successor, which must not be cleared.
        if (!isFinished) return;
        slots[slot] = undefined;
        drop.destroy();
      },
    );
  }
}

/**
 * The node's name is the ticket's key, by which `play` finds it again.
 */
function Drop({ ticket }: { ticket: Ticket }) {
  const { picture, caption, light } = TICKETS[ticket];
  return (
    <node name={ticket} scale={0}>
      <Sprite picture="halo" width={220} height={220} color={light} />
      <TurningRays size={210} seconds={4} />
      <Sprite picture={picture} width={92} height={92} y={8} rotation={-10} />
      <Label {...text.gold} string={caption} y={-42} />
    </node>
  );
}
