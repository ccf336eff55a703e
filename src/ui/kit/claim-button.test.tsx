/*
 * Runs claim buttons against a scripted server and checks their texts, their state and a log of
 * requests and `onClaimed` calls. `showButton` sets up the game and the first button; the tests
 * then press, replace or rebuild buttons while a response is still a second away, and step 2
 * seconds to let it arrive.
 */
import { expect, test } from 'vitest';
import { build, type HttpOutcome, stage } from '#engine';
import { Linker, RequestLock } from '#framework';
import { after, envelope } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { type Claim, ClaimButton, type ClaimControl, ClaimView } from './claim-button.tsx';

/** Shows a ready button whose requests get these responses, each after a second. */
async function showButton(...answers: HttpOutcome[]) {
  const log: string[] = [];
  const answer = () => {
    log.push('request');
    return after(1, () => answers.shift()!);
  };
  const game = await play({ servers: { answer, accept() {} } });
  const claimOf = (name: string): Claim<unknown> => ({
    state: 'ready',
    // The name's length goes into the body, so claims with the same name share an identity, while
    // "first" (5) and "the second" (10) differ.
    request: () => Linker('GetDailyChargeAward', { type: name.length }).showMessage(false),
    onClaimed: () => log.push(name),
  });
  let button!: ClaimControl;
  stage.showScene(build(<ClaimButton claim={claimOf('first')} ref={(it) => (button = it)} />));
  return { game, button, log, claimOf };
}

const GRANTED = envelope({ code: 200, data: {} });

test.each<[string, HttpOutcome]>([
  ['a refusal', envelope({ code: 400, message: '尚未满足领取条件' })],
  ['a response that reaches no callback', envelope({ code: 46 })],
])('a claim button sends one request at a time, and is ready again after %s', async (_, failure) => {
  const { game, button, log } = await showButton(failure, GRANTED);
  // The first pass gets the failure and the second gets `GRANTED`, which shows that the lock was
  // released in between.
  for (const outcome of ['领取', '已领取']) {
    game.tap('ClaimButton');
    // This second press finds the lock held and must send nothing.
    button.press();
    expect(game.texts()).toEqual(['领取中']);
    await game.step(2);
    expect(game.texts()).toEqual([outcome]);
  }
  game.tap('已领取');
  await game.step(2);
  expect(log).toEqual(['request', 'request', 'first']);
});

test('a button that was given another claim meanwhile does not mark that one as claimed', async () => {
  const { game, button, log, claimOf } = await showButton(GRANTED);
  game.tap('领取');
  // The new claim gets a fresh lock, so success on the old lock can't mark it, though the old
  // `onClaimed` still runs.
  button.setClaim(claimOf('the second'));
  await game.step(2);
  expect([button.state, log]).toEqual(['ready', ['request', 'first']]);
});

test('a claim outlives its button: one that is built meanwhile shows it as pending, and then as claimed', async () => {
  const { game, log, claimOf } = await showButton(GRANTED);
  game.tap('领取');
  stage.showScene(build(<ClaimButton claim={claimOf('first')} />));
  // The rebuilt button found the held lock through `claimLocks`, so this tap sends nothing.
  game.tap('ClaimButton');
  expect(game.texts()).toEqual(['领取中']);
  await game.step(2);
  expect([game.texts(), log]).toEqual([['已领取'], ['request', 'first']]);
  // The next day it can be claimed again.
  stage.showScene(build(<ClaimButton claim={claimOf('first')} />));
  // The finished lock is no longer held, so `setClaim` makes a new one and the claim's own state
  // counts.
  expect(game.texts()).toEqual(['领取']);
});

test('of the buttons that share a lock, only the pressed one is pending, and all wait for its request', async () => {
  const { game, log } = await showButton(GRANTED, GRANTED);
  const lock = new RequestLock();
  const onClaim = () => Linker('GetDailyChargeAward', { type: 1 }).holding(lock).request();
  stage.showScene(
    build(
      <node>
        <ClaimView name="left" state="ready" lock={lock} onClaim={onClaim} x={-200} />
        <ClaimView name="right" state="ready" lock={lock} onClaim={onClaim} x={200} />
      </node>,
    ),
  );
  game.tap('left');
  game.tap('right');
  expect(game.texts()).toEqual(['领取中', '领取']);
  await game.step(2);
  // A plain `ClaimView` returns to ready, since its owner decides when it is claimed. A request
  // from the right button would have added a second log entry.
  expect([game.texts(), log]).toEqual([['领取', '领取'], ['request']]);
});
