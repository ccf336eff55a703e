import { randomInt } from 'node:crypto';
import type { GameServer } from './game-server.ts';
import { Refusal } from './refusal.ts';

const LIFETIME = 5 * 60 * 1000;
const TRIES = 5;

/** What a code is good for. */
type Purpose = 'register' | 'password' | 'login';

interface Code {
  phone: string;
  digits: string;
  until: number;
  tries: number;
}

/** Codes that prove whose phone it is. There is no phone here: whoever runs the server reads them out. */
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

  /** Takes a code back, which is good for one time. */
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

  /** The codes that are still good, the latest first. */
  get open(): Code[] {
    return [...this.codes.values()].filter(({ until }) => until >= this.server.world.now()).reverse();
  }
}
