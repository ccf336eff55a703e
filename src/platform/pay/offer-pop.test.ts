/*
 * Opens each listed purchase popup in the lobby and presses the back key twice. The popup must
 * stay while the account has a pending payment, and close once the payments are cleared.
 */
import { expect, test } from 'vitest';
import { bus, KEY_UP, world } from '#engine';
import { Popup, type ScreenName } from '#framework';
import { arriveInLobby } from '../../../test/session.ts';

test('the back key closes no offer during a payment', async () => {
  const { game, account } = await arriveInLobby({ as: 'veteran' });
  const names: ScreenName[] = [
    ...(['ShopPop', 'VipCardPop', 'SuperFundPop', 'HundredMissionPop', 'MonthEndPop'] as const),
    ...(['ActivityPop', 'ChanceGiftPop'] as const),
  ];
  // One step lets the key take effect before the popup is looked up again.
  const pressBack = async (name: string) => {
    bus.emits(KEY_UP, 'Escape');
    await game.step(1);
    return game.find(name)?.isRunning === true;
  };
  for (const name of names) {
    Popup(name).show();
    await game.until(() => game.find(name)?.isRunning);
    account.payments.add({ start: world.uptime() });
    expect(await pressBack(name), name).toBe(true);
    account.payments.clear();
    expect(await pressBack(name), name).toBe(false);
  }
});
