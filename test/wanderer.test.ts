import { expect, onTestFailed, test, vi } from 'vitest';
import { type HttpRequest, stage } from '#engine';
import { gx } from '#framework';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { BadNetwork } from './bad-network.ts';
import { allowError } from './faults.ts';
import { envelope } from './local-server.ts';
import { logIn } from './session.ts';
import { isLikely, oneOf, Wanderer } from './wanderer.ts';

/** `WANDER_SEEDS=100-199 npx vitest run wanderer` tries other seeds; `WANDER_SEEDS=107` repeats one. */
const [FIRST = 0, LAST = FIRST] = (process.env.WANDER_SEEDS ?? '0-3').split('-').map(Number);
const MOVES = 60;

/** Also refuses requests, and notes those that the server doesn't know. */
class WatchedNetwork extends BadNetwork {
  readonly unknownRequests = new Set<string>();

  override async answer(request: HttpRequest) {
    if (this.isBad && isLikely(0.04)) return envelope({ code: 500, message: '服务器繁忙' });
    const outcome = await super.answer(request);
    if (typeof outcome === 'object' && outcome.body.includes('不认识这个接口')) {
      this.unknownRequests.add(request.url);
    }
    return outcome;
  }
}

const walks = Array.from({ length: LAST - FIRST + 1 }, (_, index) => FIRST + index).map((seed) => ({
  seed,
  as: seed % 2 ? ('veteran' as const) : ('new' as const),
  network: seed % 4 < 2 ? 'good' : 'bad',
}));

test.each(walks)(
  'a $as player wanders over a $network network (seed $seed)',
  { timeout: 300_000 },
  async ({ seed, as, network }) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const server = new WatchedNetwork();
    server.game.rooms.robotsPerTable = 2;
    server.game.options.hasRain = true;
    const session = await logIn({ server, seed, as, tutorial: as === 'new', greetings: true, guides: true });
    await session.game.until(() => stage.scene);
    const wanderer = new Wanderer(session);
    onTestFailed(() => {
      process.stderr.write(`The last moves of seed ${seed}:\n${wanderer.trail.slice(-15).join('\n')}\n`);
    });
    // Frames that were cut short are dropped with one.
    if (network === 'bad') allowError(/RangeError.*(bounds|frame)/i);

    const enterRoom = () => {
      const { roomConfig } = session.account;
      goToRoom(
        as === 'new'
          ? 1
          : oneOf([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11].filter((id) => roomConfig.getRoomConfigById(id))),
      );
    };
    const enterDuel = () => gx.SceneManager!.enterAbyssDuelRoom();
    const stay = () => {};
    // Left to chance, few walks would see a room or the duel.
    for (const setOut of [stay, stay, enterRoom, stay, as === 'new' ? enterRoom : enterDuel]) {
      if (setOut !== stay && stage.scene?.name !== 'HomeScene') {
        gx.SceneManager!.loadScene('HomeScene');
        await session.game.until(() => stage.scene?.name === 'HomeScene');
        await wanderer.findWayOn();
      }
      server.isBad = network === 'bad';
      setOut();
      await wanderer.wander(MOVES / 2);
      if (server.isBad && isLikely(0.5)) server.cut();
      await wanderer.wander(MOVES / 2);
      server.isBad = false;
      await wanderer.findWayOn();
    }
    expect([...server.unknownRequests]).toEqual([]);
  },
);
