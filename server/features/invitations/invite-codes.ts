import type { InviteCode } from '#src/features/lobby/invitations/endpoints.ts';
import type { GameServer } from '../../game-server.ts';
import { readPhone } from '../../kit/checks.ts';
import type { Player } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { drawQrCode } from './qr-code.ts';

const RESEND_MILLISECONDS = 60_000;

/** Eight digits. The factor is coprime to the range, so no two ids share a code, and a typo hardly hits another one. */
const codeOf = ({ id }: Player) => String(10_000_000 + ((id * 7_654_321) % 90_000_000));

export const inviteCodeOf = (player: Player): InviteCode => ({
  code: codeOf(player),
  qrCode: `invitations/${codeOf(player)}.svg`,
});

/** Draws the file that `qrCode` names. */
export function drawInviteCode(file: string) {
  const [, code] = /^invitations\/(\d{8})\.svg$/.exec(file) ?? [];
  return code && drawQrCode(code);
}

/** A player who has entered another player's code. */
export interface Bond {
  player: number;
  owner: number;
  phone: string;
  /** In milliseconds since 1970. */
  boundAt: number;
}

/** The bonds of one kind. Each player and each phone number can enter only one code. */
export class Bonds<Extra extends object> {
  /** When each player and each phone number last asked for an SMS code. */
  private readonly sentAt = new Map<string | number, number>();

  constructor(
    private readonly server: GameServer,
    private readonly kind: 'invitation' | 'apprenticeship',
  ) {
    // A player may have been removed from the file by hand.
    const isKnown = (id: number) => server.players.byId(id) !== undefined;
    this.state.bonds = this.all.filter(({ player, owner }) => isKnown(player) && isKnown(owner));
  }

  private get state() {
    return this.server.state(this.kind, () => ({ bonds: [] as (Bond & Extra)[] }));
  }

  private get all() {
    return this.state.bonds;
  }

  /** The bond that the player made by entering a code. */
  of({ id }: Pick<Player, 'id'>) {
    return this.all.find(({ player }) => player === id);
  }

  /** The bonds made with the player's own code, newest first. */
  to({ id }: Player) {
    return this.all.filter(({ owner }) => owner === id).reverse();
  }

  sendCode(player: Player, value: unknown) {
    const phone = this.readUnusedPhone(player, value);
    const now = this.server.world.now();
    const senders = [player.id, phone];
    if (senders.some((sender) => now - (this.sentAt.get(sender) ?? 0) < RESEND_MILLISECONDS))
      return { mark: 0 };
    for (const sender of senders) this.sentAt.set(sender, now);
    this.server.codes.send(this.kind, phone);
    return { mark: 1 };
  }

  /** Checks a request and records the bond. `describe` gives the fields that this kind adds. */
  bind(
    player: Player,
    body: { phone?: unknown; inviteCode?: unknown; indentifyCode?: unknown },
    describe: (owner: Player) => Extra,
  ) {
    const { players, codes, world } = this.server;
    const phone = this.readUnusedPhone(player, body.phone);
    const owner = players.all.find((other) => codeOf(other) === body.inviteCode);
    if (!owner) throw new Refusal('您的邀请码有误');
    if (owner === player) throw new Refusal('不能填写自己的邀请码');
    if (this.of(owner)?.owner === player.id) throw new Refusal('不能互相填写邀请码');
    codes.redeem(this.kind, phone, body.indentifyCode);
    const bond = { player: player.id, owner: owner.id, phone, boundAt: world.now(), ...describe(owner) };
    this.all.push(bond);
    return { bond, owner };
  }

  private readUnusedPhone(player: Player, value: unknown) {
    const phone = readPhone(value);
    if (this.of(player)) throw new Refusal('您已经绑定过邀请码');
    if (this.all.some((bond) => bond.phone === phone)) throw new Refusal('您的手机已经绑定过其他邀请码');
    return phone;
  }
}
