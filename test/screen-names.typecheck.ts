import { expectTypeOf } from 'vitest';
import { closePopup, gx, Popup, Prefaber, type ScriptOf } from '#framework';

/** Never called: the type check fails if one of these mistakes compiles. */
function _mistakes(pop: ScriptOf<'ChargeTipsPop'>) {
  // @ts-expect-error A misspelt popup.
  Popup('ChargeTipPop');
  // @ts-expect-error A misspelt screen.
  Prefaber('WaitingSing');
  // @ts-expect-error A misspelt layer.
  gx.SceneManager.loadLayer('HomeLayr');
  // @ts-expect-error A misspelt scene.
  gx.SceneManager.loadScene('HomScene');
  // @ts-expect-error A popup is not a scene.
  gx.SceneManager.loadScene('ChargeTipsPop');
  // @ts-expect-error A result of the wrong type.
  closePopup(pop, 'yes');
  // @ts-expect-error This popup has no result.
  Popup('UpdateTipsPop').show(undefined, (result: boolean) => result);
  Popup('ChargeTipsPop').show(undefined, (result) =>
    expectTypeOf(result).toEqualTypeOf<boolean | undefined>(),
  );
}
