/*
 * Opens the same dialog three times and presses a different button each time. The callbacks belong
 * to one button each, while `closed` is given to `show` and so hears about the closing whichever
 * button caused it.
 */
import { expect, test, vi } from 'vitest';
import { Popup } from '#framework';
import { play } from '../../../test/play.ts';

test("each of a dialog's buttons runs its own callback and closes the dialog", async () => {
  const game = await play();
  const [confirm, cancel, close] = [vi.fn(), vi.fn(), vi.fn()];
  const closed = vi.fn();
  for (const button of ['删除', '保留', 'GameDialogPop/close']) {
    Popup('GameDialogPop').show(
      (pop) =>
        pop
          .setContent('确定要删除这封邮件吗？')
          .setPositiveBtnTxt('删除')
          .setNegativeBtnTxt('保留')
          .setPositiveCallback(confirm)
          .setNegativeCallback(cancel)
          .setCloseCallback(close),
      closed,
    );
    await game.see('确定要删除这封邮件吗？');
    await game.press(button);
    expect(game.find('GameDialogPop')).toBeUndefined();
  }
  // Three rounds give one call per button's callback, but three for `closed`.
  expect([confirm, cancel, close, closed].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 1, 3]);
});
