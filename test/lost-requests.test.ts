/*
 * Checks that the game recovers when one message frame vanishes between it and the server.
 * LossyServer wraps both directions of a socket and swallows the first frame whose id matches
 * `toLose`. The flows set that through `lose`, then play on and wait for what the player should
 * see. Each flow in `flows` runs twice in a fresh lobby session, once losing the frame alone and
 * once with the sockets closed too.
 */
import { expect, test } from 'vitest';
import type { Socket } from '#engine';
import { type AnyMessage, gx, Popup, Transfer } from '#framework';
import { entryOf } from '#server/features/arena/entries.ts';
import { dailyMatch, huntTimes } from '#server/tables/arena.ts';
import { WorldPlayersMsg } from '#src/features/duel/messages.ts';
import type { AbyssPlayersPop } from '#src/features/duel/panels/AbyssPlayersPop.tsx';
import { HomeChatEnterRoomMsg } from '#src/features/lobby/chat/messages.ts';
import { messageIdOf } from '#src/framework/wire/frame.ts';
import { FightResultMsg, FightTaskAwardMsg, FightTaskInfoMsg } from '#src/room/messages/index.ts';
import { RoomServer } from './room.ts';
import { arriveInLobby, type Session } from './session.ts';

/** Loses one chosen frame, in either direction, and optionally the connection with it. */
class LossyServer extends RoomServer {
  cutsConnection = false;
  /** Cleared once its frame has been lost. */
  toLose?: AnyMessage;

  override accept(url: string, client: Socket) {
    const { send } = client;
    // Replaced before `super.accept`, so that frames the server sends while accepting are filtered
    // too. `onmessage` is wrapped afterwards, because the handler it wraps is read from the client
    // once `super.accept` has run.
    client.send = (frame) => this.loses(frame) || send.call(client, frame);
    super.accept(url, client);
    const { onmessage } = client;
    client.onmessage = (frame) => this.loses(frame) || onmessage?.(frame);
  }

  private loses(frame: ArrayBuffer) {
    if (!this.toLose || messageIdOf(frame) !== this.toLose.id) return false;
    // Cleared before the cut, so a repeat of the same message gets through, even over a new
    // connection.
    this.toLose = undefined;
    if (this.cutsConnection) this.cut();
    return true;
  }
}

/** Makes the next frame of a message get lost, runs `action`, and waits for the loss. */
type Lose = (message: AnyMessage, action?: () => unknown) => Promise<void>;

const playOf = ({ player, server }: Session) => entryOf(player, dailyMatch, server.now).play!;
const seatOf = ({ player, server }: Session) => server.game.rooms.seatOf(player)!;

async function signUp({ game }: Session) {
  gx.SceneManager.loadLayer('ArenaLayer');
  await game.press(`fight_${dailyMatch.id - 1}`);
  // Zero seconds returns right after the tap, which leaves the caller to run the game on.
  await game.press('免费参赛', 0);
}

async function awaitHunt(session: Session) {
  await session.game.until(() => gx.ControlManager?.menuLayer?.fightMenu && !Transfer.transfer);
  await session.game.see('限时任务');
  // The announcement must also disappear: a hunt counts as begun once its title has come and gone.
  await session.game.until(() => !session.game.texts().includes('限时任务'));
}

function finishHunt(session: Session) {
  const { player, server } = session;
  for (const { name, total } of playOf(session).hunt!.targets) {
    const fish = { id: 0, order: 0, kind: name, value: 1 };
    const caught = { player, seat: seatOf(session), fish, by: 'bullet', stake: 1, coins: 0 } as const;
    // One event per fish: a target with a total of 3 gets three catches of its kind.
    for (let count = 0; count < total; count++) server.game.events.emit('catch', caught);
  }
}

const flows: Record<string, (session: Session, lose: Lose) => Promise<void>> = {
  async "a match's first hunt starts"(session, lose) {
    await lose(FightTaskInfoMsg, () => signUp(session));
    await awaitHunt(session);
  },

  async 'the next hunt starts'(session, lose) {
    await signUp(session);
    await awaitHunt(session);
    finishHunt(session);
    await session.game.see('任务完成');
    // No action is passed, because the next hunt's message follows from the finished one while
    // `lose` runs the game.
    await lose(FightTaskInfoMsg);
    await awaitHunt(session);
  },

  async 'a finished hunt is paid before its time runs out'(session, lose) {
    await signUp(session);
    await awaitHunt(session);
    // Read before the hunt is finished, so the comparison below uses this hunt's deadline and not
    // that of a later one.
    const { end } = playOf(session).hunt!;
    await lose(FightTaskAwardMsg, () => finishHunt(session));
    await session.game.see('任务完成');
    expect(session.server.now).toBeLessThan(end);
  },

  async "a match's result shows"(session, lose) {
    await signUp(session);
    await awaitHunt(session);
    await lose(FightResultMsg, () => {
      playOf(session).shots = 0;
    });
    await session.game.step(huntTimes.seconds);
    await session.game.see('本局最终积分');
  },

  async 'the chat is entered'({ game }, lose) {
    await lose(HomeChatEnterRoomMsg, () => game.press('HomeChatOpenBtn'));
    const { lines } = gx.GameChatRoom!;
    // Either the notice of an empty chat or a first line proves that the answer came.
    await game.until(() => lines.emptyNotice.active || lines.list.totalCount);
  },
};

async function arrive(cutsConnection: boolean) {
  const server = Object.assign(new LossyServer(), { cutsConnection });
  const session = await arriveInLobby({ as: 'veteran', server });
  const lose: Lose = async (message, action) => {
    // Set before the action runs, since its frame may be sent at once. The wait below fails after
    // 60 virtual seconds if no such frame passes.
    server.toLose = message;
    await action?.();
    await session.game.until(() => !server.toLose);
  };
  return { session, lose };
}

// The title uses the first two values of a row, and the flow itself comes third.
test.each(
  Object.entries(flows).flatMap(([name, flow]) => [
    [name, 'alone', flow] as const,
    [name, 'with the connection', flow] as const,
  ]),
)('%s although a frame is lost %s', async (_name, loss, flow) => {
  const { session, lose } = await arrive(loss !== 'alone');
  await flow(session, lose);
});

// A lost connection reloads the duel, which closes the list.
test("the duel's list of players fills although its request is lost", async () => {
  const { session, lose } = await arrive(false);
  const { game } = session;
  gx.SceneManager.enterAbyssDuelRoom();
  await game.until(() => gx.CannonManager?.own?.data && !Transfer.transfer);
  await lose(WorldPlayersMsg, () => Popup('AbyssPlayersPop').show());
  await game.until(() => game.find('AbyssPlayersPop')?.getScript<AbyssPlayersPop>()?.list.entries.length);
});
