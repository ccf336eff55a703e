import { afterAll, expect, onTestFailed, test, vi } from 'vitest';
import { type HttpRequest, stage } from '#engine';
import { gx, Linker, oneOf } from '#framework';
import { rooms } from '#server/tables/rooms.ts';
import { goToRoom } from '#src/dev/shortcuts.ts';
import { type Mode, modes } from '#src/features/lobby/modes/modes.ts';
import { screenFiles } from '#src/screens.gen.ts';
import { BadNetwork, DAMAGED_FRAME } from './bad-network.ts';
import { allowError } from './faults.ts';
import { expectInSync, logIn, type Session } from './session.ts';
import { isLikely, Wanderer } from './wanderer.ts';

/**
 * `WANDER_SEEDS=100-199 npx vitest run wanderer` tries other seeds; `WANDER_SEEDS=107` repeats one. With `WANDER_HARD=1`
 * every walk has a bad network and frequent absences.
 */
const [FIRST = 0, LAST = FIRST] = (process.env.WANDER_SEEDS ?? '0-3').split('-').map(Number);
const IS_HARD = process.env.WANDER_HARD === '1';
const MOVES = 60;

/** Also records the requests that the server doesn't know. */
class WatchedNetwork extends BadNetwork {
  readonly unknownRequests = new Set<string>();

  override async answer(request: HttpRequest) {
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
  network: seed % 4 < 2 && !IS_HARD ? 'good' : 'bad',
}));

/** The wanderer may log out and come back as a visitor or under a new account. */
const currentSession = ({ game, server, player, account }: Session): Session => ({
  game,
  server,
  get account() {
    return gx.AccountManager ?? account;
  },
  get player() {
    return server.game.players.byId(this.account.userId) ?? player;
  },
});

/** The rooms take turns over the seeds, so that a range of seeds visits each about equally often. */
function enterRoom(turn: number) {
  const { cannonLevel } = gx.account;
  const open = Object.entries(rooms).filter(([, { levels }]) => levels[0] <= cannonLevel);
  const roomId = Number(open[turn % open.length]![0]);
  if (rooms[roomId]!.match) enterMatch(roomId);
  else goToRoom(roomId);
}

function enterMatch(roomId: number) {
  Linker('GetArenaRoomInfo').request(({ matchList }) => {
    const match = matchList.find((it) => it.roomId === roomId)!;
    gx.SceneManager.enterFightRoom(match.matchId, match);
  }, 'ignore');
}

const openMode = () =>
  gx.SceneManager.loadLayer(oneOf(Object.values<Mode>(modes).flatMap(({ layer }) => layer ?? [])));
const enterDuel = () => gx.SceneManager.enterAbyssDuelRoom();

/** The names of the nodes and scripts that any walk has seen. */
const seenNames = new Set<string>();

// A range of seeds also reports which screens it has never reached.
afterAll(async () => {
  if (!process.env.WANDER_SEEDS || FIRST === LAST) return;
  const missed: string[] = [];
  for (const [name, load] of Object.entries(screenFiles)) {
    if (!seenNames.has((await load()).default.screenName)) missed.push(name);
  }
  const total = Object.keys(screenFiles).length;
  process.stderr.write(`Saw ${total - missed.length} of ${total} screens. Not seen: ${missed.join(' ')}\n`);
});

test.each(walks)(
  'a $as player wanders over a $network network (seed $seed)',
  { timeout: 300_000 },
  async ({ seed, as, network }) => {
    const errors = vi.spyOn(console, 'error').mockReturnValue().mockClear();
    if (network === 'bad') allowError(DAMAGED_FRAME);
    const server = new WatchedNetwork();
    server.game.rooms.robotsPerTable = 2;
    server.game.options.hasRain = true;
    const login = await logIn({ server, seed, as, tutorial: as === 'new', greetings: true, guides: true });
    const { game } = login;
    const session = currentSession(login);
    const warnings = vi.mocked(console.warn).mockClear();
    const wanderer = new Wanderer(session, seenNames);
    wanderer.failsTaps = network === 'bad';
    if (IS_HARD) wanderer.absences = 0.03;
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
      await wanderer.expectLocksToOpen();
      await wanderer.findWayOn();
      await wanderer.returnToLobby();
      await wanderer.expectLocksToOpen();
      // The refresh that follows a lost response may have been lost too. Another one comes after being hidden.
      if (network === 'bad') await wanderer.lookAway();
      await settleAccount();
    }

    /**
     * Waits for pending credits: winnings come when their animations end, and an abandoned bet's when its round ends.
     */
    async function settleAccount() {
      const check = () => expectInSync(session);
      for (let seconds = 0; seconds < 60 && throws(check); seconds++) await game.step(1);
      check();
    }

    /** Some time passes, in which the player may have lost nearly everything, or a newcomer may have advanced. */
    async function takeBreak() {
      const { player } = session;
      if (isLikely(0.3)) server.advanceDays(oneOf([1, 1, 3, 8]));
      if (isLikely(0.15)) player.change({ coin: -player.coins, jewel: -player.count('jewel') });
      else if (as === 'new' && isLikely(0.2))
        player.change({ coin: 200_000, cardHF: 50 }, { cannonLevel: Math.max(player.cannonLevel, 1000) });
      await wanderer.lookAway();
      gx.SceneManager.loadScene('HomeScene');
      await game.step(1);
      await wanderer.findWayOn();
      await wanderer.returnToLobby();
    }

    await game.until(() => stage.scene);
    await roam();
    // Left to chance, few walks would see a room, a mode's page or the duel.
    const turn = 2 * Math.floor(seed / 2);
    for (const setOut of [
      undefined,
      () => enterRoom(turn),
      openMode,
      as === 'veteran' && isLikely(0.4) ? enterDuel : () => enterRoom(turn + 1),
    ]) {
      await takeBreak();
      await roam(setOut);
    }
    expect([...server.unknownRequests]).toEqual([]);
    const logged = [...errors.mock.calls, ...warnings.mock.calls].map(String);
    expect(logged.filter((line) => MISTAKES.test(line))).toEqual([]);
  },
);

function throws(check: () => void) {
  try {
    check();
    return false;
  } catch {
    return true;
  }
}
