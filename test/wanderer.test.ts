import { expect, onTestFailed, test, vi } from 'vitest';
import { type HttpRequest, stage } from '#engine';
import { gx, oneOf } from '#framework';
import { rooms } from '#server/tables/rooms.ts';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { BadNetwork } from './bad-network.ts';
import { envelope } from './local-server.ts';
import { logIn } from './session.ts';
import { isLikely, Wanderer } from './wanderer.ts';

/** `WANDER_SEEDS=100-199 npx vitest run wanderer` tries other seeds; `WANDER_SEEDS=107` repeats one. */
const [FIRST = 0, LAST = FIRST] = (process.env.WANDER_SEEDS ?? '0-3').split('-').map(Number);
const MOVES = 60;

/** Also refuses requests, and notes those that the server doesn't know. */
class WatchedNetwork extends BadNetwork {
  /** A damaged frame is reported as an error, and this test tolerates none. */
  override cutsFrames = false;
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

/** What the game logs when a programmer has made a mistake, and then carries on. */
const MISTAKES = /There is no (popup|endpoint)|nothing to point at|can't be loaded|must equal|Please use/;

const walks = Array.from({ length: LAST - FIRST + 1 }, (_, index) => FIRST + index).map((seed) => ({
  seed,
  as: seed % 2 ? ('veteran' as const) : ('new' as const),
  network: seed % 4 < 2 ? 'good' : 'bad',
}));

function enterAnyRoom() {
  const open = Object.entries(rooms).filter(
    ([, { levels, match }]) => !match && levels[0] <= gx.AccountManager!.cannonLevel,
  );
  goToRoom(Number(oneOf(open)[0]));
}

const openArena = () => gx.SceneManager!.loadLayer('ArenaLayer');
const enterDuel = () => gx.SceneManager!.enterAbyssDuelRoom();

test.each(walks)(
  'a $as player wanders over a $network network (seed $seed)',
  { timeout: 300_000 },
  async ({ seed, as, network }) => {
    const errors = vi.spyOn(console, 'error').mockReturnValue().mockClear();
    const server = new WatchedNetwork();
    server.game.rooms.robotsPerTable = 2;
    server.game.options.hasRain = true;
    const session = await logIn({ server, seed, as, tutorial: as === 'new', greetings: true, guides: true });
    const { game, player } = session;
    const warnings = vi.mocked(console.warn).mockClear();
    const wanderer = new Wanderer(session);
    onTestFailed(() => {
      process.stderr.write(`The last moves of seed ${seed}:\n${wanderer.trail.slice(-15).join('\n')}\n`);
    });

    async function roam(setOut?: () => void) {
      server.isBad = network === 'bad';
      setOut?.();
      await wanderer.wander(MOVES / 2);
      if (server.isBad && isLikely(0.5)) server.cut();
      await wanderer.wander(MOVES / 2);
      server.isBad = false;
      await wanderer.findWayOn();
    }

    /** Some time passes, in which the player may have lost nearly everything. */
    async function returnToLobby() {
      if (isLikely(0.3)) server.advanceDays(oneOf([1, 1, 3, 8]));
      if (isLikely(0.15)) player.change({ coin: -player.coins, jewel: -player.count('jewel') });
      gx.AccountManager!.refreshAccount();
      gx.SceneManager!.loadScene('HomeScene');
      await game.step(1);
      await wanderer.findWayOn();
    }

    await game.until(() => stage.scene);
    await roam();
    // Left to chance, few walks would see a room or the duel.
    for (const setOut of [
      undefined,
      enterAnyRoom,
      oneOf([undefined, openArena]),
      as === 'new' ? enterAnyRoom : enterDuel,
    ]) {
      await returnToLobby();
      await roam(setOut);
    }
    expect([...server.unknownRequests]).toEqual([]);
    const logged = [...errors.mock.calls, ...warnings.mock.calls].map(String);
    expect(logged.filter((line) => MISTAKES.test(line))).toEqual([]);
  },
);
