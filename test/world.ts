import {
  type HttpOutcome,
  type HttpRequest,
  MemoryStore,
  type OtherPage,
  pictures,
  type Socket,
  setWorld,
} from '#engine';
import { readBlankPicture } from './pictures.ts';

/** Noon on a Wednesday, in the local time zone. */
const START = new Date(2025, 0, 15, 12).getTime();
/** The one-way network latency in milliseconds. */
const LATENCY = 20;

/** The servers as the client sees them: scripted by a test, or the local server. */
export interface Servers {
  /** A "timeout" outcome reaches the client only after the request's timeout has elapsed. */
  answer(request: HttpRequest): HttpOutcome | Promise<HttpOutcome>;
  /** Whether the response that the client has just received is to be delivered once more. */
  repeatsResponse?(): boolean;
  /** Receives the server's end of a new connection. Closing it immediately refuses the connection. */
  accept(url: string, client: Socket): void;
}

const NO_SERVERS: Servers = { answer: () => 'offline', accept: (_, client) => client.close() };

interface Timer {
  due: number;
  callback: () => void;
}

/** A world with a manually advanced clock and seeded random numbers. */
export class TestWorld {
  readonly storage = new MemoryStore();
  readonly secrets = new MemoryStore();
  /** The browser tabs that the game has opened. */
  readonly pages: TestPage[] = [];
  copiedText = '';
  now = START;
  private timers: Timer[] = [];

  constructor(
    private seed = 1,
    public servers = NO_SERVERS,
  ) {
    setWorld({
      device: { system: 'other', isBrowser: true, isMobile: false },
      storage: this.storage,
      secrets: this.secrets,
      now: () => Math.floor(this.now),
      uptime: () => Math.floor(this.now) - START,
      random: () => this.random(),
      after: (milliseconds, callback) => this.after(milliseconds, callback),
      post: (request, done) => this.post(request, done),
      openSocket: (url) => this.openSocket(url),
      openPage: () => this.openPage(),
      isOutdated: () => Promise.resolve(false),
      reload() {},
      copyText: (text) => {
        this.copiedText = text;
      },
    });
    pictures.read = readBlankPicture;
  }

  /** Advances the clock, running each timer at the time when it is due. */
  advance(milliseconds: number) {
    const end = this.now + milliseconds;
    for (;;) {
      const next = this.timers.reduce<Timer | undefined>(
        (first, timer) =>
          timer.due <= end && timer.due < (first?.due ?? Number.POSITIVE_INFINITY) ? timer : first,
        undefined,
      );
      if (!next) break;
      this.cancel(next);
      this.now = Math.max(this.now, next.due);
      next.callback();
    }
    this.now = end;
  }

  private after(milliseconds: number, callback: () => void) {
    const timer = { due: this.now + milliseconds, callback };
    this.timers.push(timer);
    return () => this.cancel(timer);
  }

  private cancel(timer: Timer) {
    this.timers = this.timers.filter((other) => other !== timer);
  }

  /** The "mulberry32" generator: small, fast and uniform enough for a game. */
  private random() {
    this.seed = (this.seed + 0x6d2b79f5) | 0;
    let bits = Math.imul(this.seed ^ (this.seed >>> 15), 1 | this.seed);
    bits = (bits + Math.imul(bits ^ (bits >>> 7), 61 | bits)) ^ bits;
    return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
  }

  private post(request: HttpRequest, done: (outcome: HttpOutcome) => void) {
    const stopWaiting = this.after(request.timeout, () => end('timeout'));
    let hasEnded = false;
    const end = (outcome: HttpOutcome) => {
      if (hasEnded) return;
      hasEnded = true;
      stopWaiting();
      done(outcome);
      if (this.servers.repeatsResponse?.()) this.after(LATENCY, () => done(outcome));
    };
    this.after(LATENCY, async () => {
      const outcome = await this.servers.answer(request);
      if (outcome !== 'timeout') this.after(LATENCY, () => end(outcome));
    });
  }

  private openPage() {
    const page = new TestPage();
    this.pages.push(page);
    return page;
  }

  private openSocket(url: string): Socket {
    const after = (callback: () => void) => this.after(LATENCY, callback);
    const client = new SocketEnd(after);
    const server = new SocketEnd(after);
    client.other = server;
    server.other = client;
    after(() => {
      server.state = 'open';
      this.servers.accept(url, server);
      after(() => client.open());
    });
    return client;
  }
}

/** A fake browser tab. */
class TestPage implements OtherPage {
  url = '';
  isClosed = false;

  show(url: string) {
    this.url = url;
  }

  close() {
    this.isClosed = true;
  }
}

/** One end of an in-process connection. Frames arrive at the other end after the latency. */
class SocketEnd implements Socket {
  state: Socket['state'] = 'connecting';
  other!: SocketEnd;
  onopen?: () => void;
  onmessage?: (frame: ArrayBuffer) => void;
  onerror?: (error: unknown) => void;
  onclose?: (reason: unknown) => void;

  constructor(private readonly after: (callback: () => void) => void) {}

  open() {
    if (this.state !== 'connecting') return;
    this.state = 'open';
    this.onopen?.();
  }

  send(frame: ArrayBuffer) {
    if (this.state === 'connecting') throw new Error('Nothing can be sent before the socket is open.');
    if (this.state === 'closed') return;
    const copy = frame.slice(0);
    this.after(() => {
      if (this.other.state === 'open') this.other.onmessage?.(copy);
    });
  }

  close() {
    if (this.state === 'closed') return;
    this.state = 'closed';
    this.after(() => this.onclose?.('closed'));
    this.after(() => this.other.lose());
  }

  private lose() {
    if (this.state === 'closed') return;
    const wasRefused = this.state === 'connecting';
    this.state = 'closed';
    if (wasRefused) this.onerror?.('refused');
    this.onclose?.('lost');
  }
}
