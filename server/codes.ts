import { randomInt } from 'node:crypto';
import type { GameServer } from './game-server.ts';
import { dayOf } from './kit/days.ts';
import { Refusal } from './kit/refusal.ts';

const LIFETIME = 5 * 60 * 1000;
/** Wrong tries for one code, and for all codes that a phone gets in a day. */
const TRIES = 5;
const TRIES_A_DAY = 20;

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
  private readonly misses = new Map<string, { day: string; count: number }>();

  constructor(private readonly server: GameServer) {}

  send(purpose: Purpose, phone: string) {
    const { options, world } = this.server;
    if (this.missesOf(purpose + phone).count >= TRIES_A_DAY)
      throw new Refusal('验证码错误次数过多，请明天再试');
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
      const misses = this.missesOf(purpose + phone);
      misses.count++;
      if (code.tries === TRIES || misses.count === TRIES_A_DAY) this.codes.delete(purpose + phone);
      throw new Refusal('验证码错误');
    }
    this.codes.delete(purpose + phone);
  }

  /** Today's wrong tries. A new code doesn't reset them. */
  private missesOf(key: string) {
    const day = dayOf(this.server.world.now());
    const known = this.misses.get(key);
    if (known?.day === day) return known;
    const misses = { day, count: 0 };
    this.misses.set(key, misses);
    return misses;
  }

  /** The valid codes, newest first. */
  get open(): Code[] {
    return [...this.codes.values()].filter(({ until }) => until >= this.server.world.now()).reverse();
  }
}
