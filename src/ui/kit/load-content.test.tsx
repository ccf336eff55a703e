/*
 * Checks what a panel shows when its content arrives, fails, is damaged or comes too late. A local
 * server gives the scripted answers, the panel loads through `loadContent` or `loadList`, and the
 * texts below its node tell whether the content or the retry button shows.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Component, type HttpOutcome, Label, Node, stage } from '#engine';
import { Linker } from '#framework';
import { expectError } from '../../../test/faults.ts';
import { after, envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import { loadContent, loadList } from './load-content.tsx';

let game: Awaited<ReturnType<typeof play>>;
let server: LocalServer;
let panel: Panel;

/**
 * Adds a label for each fish and removes none, so a reply that gets through by mistake leaves an
 * extra text.
 */
class Panel extends Component {
  load() {
    loadContent(this, Linker('GetFishConfig').showMessage(false), ({ fish }) => {
      for (const { name } of fish!) this.node.addChild(new Node()).addComponent(Label).string = name;
    });
  }
}

// A new panel for each test also means that `load-content.tsx`, which keeps its state by
// component, knows nothing about it yet.
beforeEach(async () => {
  for (const method of ['warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  server = new LocalServer();
  game = await play({ servers: server });
  stage.showScene(new Node('scene'));
  panel = stage.scene!.addChild(new Node('panel')).addComponent(Panel);
});

const respond = (answer: () => HttpOutcome | Promise<HttpOutcome>) =>
  server.intercept('GetFishConfig', answer);
const content = (name: string) => envelope({ code: 200, data: { fish: [{ name }] } });

async function load() {
  panel.load();
  await game.step(0.1);
  return game.texts('panel');
}

// A `fish` of 1 passes as a reply, but the loop in `Panel.load` throws on it. That happens before
// the panel counts as filled, so the button appears here too.
test.each<[string, HttpOutcome, string?]>([
  ['without data', envelope({ code: 200, data: null })],
  ['with an empty list', envelope({ code: 200, data: [] })],
  ['with too little data', envelope({ code: 200, data: { fish: 1 } }), 'not iterable'],
  ['of a refusal', envelope({ code: 500, message: '服务器繁忙' })],
  ['of a closed feature', envelope({ code: 46 })],
])('after a response %s, a button loads the content again', async (_, outcome, error) => {
  if (error) expectError(error);
  respond(() => outcome);
  expect(await load()).toEqual(['重新加载']);
  // The next attempt may fail for another reason.
  for (const next of [outcome, 'offline'] as const) {
    // A press removes the old button before it loads, so each failure must bring back exactly one.
    respond(() => next);
    await game.press('重新加载');
    expect(game.texts('panel')).toEqual(['重新加载']);
  }
  respond(() => content('fish'));
  await game.press('重新加载');
  expect(game.texts('panel')).toEqual(['fish']);
  // What shows already stays.
  respond(() => outcome);
  // The panel counts as filled since the success, so a failure adds no button.
  expect(await load()).toEqual(['fish']);
});

test('a list that may be empty shows that, but not that it is damaged', async () => {
  const show = vi.fn();
  // The first list has no usable row and counts as a failure; the second is empty, which
  // `loadList` passes on to `show`.
  const answer = vi.fn().mockReturnValueOnce([null]).mockReturnValue([]);
  server.intercept('GetResortList', () => envelope({ code: 200, data: answer() }));
  loadList(panel, Linker('GetResortList'), show);
  await game.step(0.1);
  expect(show).not.toHaveBeenCalled();
  await game.press('重新加载');
  expect(show).toHaveBeenCalledExactlyOnceWith([]);
});

test('only the last of several responses counts', async () => {
  respond(() => after(2, () => content('late')));
  await load();
  respond(() => 'offline');
  await load();
  respond(() => content('new'));
  await load();
  // Gives the first, delayed reply time to arrive. The third load is the latest by then, so "late"
  // is dropped.
  await game.step(3);
  expect(game.texts('panel')).toEqual(['new']);
});
