import { Component, type Screen, screen } from '#engine';
import { CLOSE, screens } from '#framework';
import type { play } from './play.ts';

/** Records the arguments that it receives, and stays open until the test closes it. */
class FakePopup extends Component {
  tabData?: unknown;

  override onLoad() {
    seen.push(this.node.name);
  }

  init(...told: unknown[]) {
    seen.push(...told);
  }

  initData(told: unknown) {
    seen.push(told);
  }

  initTab() {
    seen.push(this.tabData);
    return [];
  }

  setFirstState() {}
}

let seen: unknown[] = [];

/** Replaces all popups with these fakes. The returned list gets the name of each that opens, and then its arguments. */
export function useFakePopups(names: string[]): unknown[] {
  const file = (name: string) => async () => ({
    default: screen(FakePopup, () => <node width={400} height={300} />, { name }) as Screen,
  });
  screens.setFiles(Object.fromEntries(names.map((name) => [name, file(name)])));
  seen = [];
  return seen;
}

/** Closes every popup that opens, with its result from `answers`, until the condition is true. */
export function closePopups(
  game: Awaited<ReturnType<typeof play>>,
  until: () => unknown,
  answers: Record<string, unknown> = {},
) {
  return game.until(() => {
    for (const name of screens.names) game.find(name)?.emits(CLOSE, answers[name]);
    return until();
  });
}
