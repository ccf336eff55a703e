import { randomInt } from 'node:crypto';
import type { GameServer } from './game-server.ts';
import { Refusal } from './refusal.ts';

const LIFETIME = 5 * 60 * 1000;
const TRIES = 5;

/** What a code may be used for. */
type Purpose =
  'register' | 'cashOut' | 'bind' | 'password' | 'login' | 'payment' | 'invitation' | 'apprenticeship';

interface Code {
  phone: string;
  digits: string;
  until: number;
  tries: number;
}

/** SMS verification codes. No SMS is sent: the codes are shown to the server's operator. */
export class Codes {
  private readonly codes = new Map<string, Code>();

  constructor(private readonly server: GameServer) {}

  send(purpose: Purpose, phone: string) {
    const { options, world } = this.server;
    const digits = String(randomInt(1_000_000)).padStart(6, '0');
    this.codes.delete(purpose + phone);
    this.codes.set(purpose + phone, { phone, digits, until: world.now() + LIFETIME, tries: 0 });
    options.sendCode?.(phone, digits);
  }

  /** Checks a code and invalidates it. Refuses a wrong or expired one. */
  redeem(purpose: Purpose, phone: string, digits: unknown) {
    const code = this.codes.get(purpose + phone);
    if (!code || code.until < this.server.world.now()) throw new Refusal('验证码已失效，请重新获取');
    if (code.digits !== digits) {
      code.tries++;
      if (code.tries === TRIES) this.codes.delete(purpose + phone);
      throw new Refusal('验证码错误');
    }
    this.codes.delete(purpose + phone);
  }

  /** The valid codes, newest first. */
  get open(): Code[] {
    return [...this.codes.values()].filter(({ until }) => until >= this.server.world.now()).reverse();
  }
}
