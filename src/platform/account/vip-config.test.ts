/*
 * Gives the VIP configuration a player's claims and three levels, then compares the daily and
 * upgrade statuses that it derives. It does so first by calling the two initialisers directly and
 * then through an intercepted reply to `GetVipConfig`, and both ways must end in the same arrays.
 */
import { beforeEach, expect, test } from 'vitest';
import { haveAccount } from '../../../test/account.ts';
import { envelope, LocalServer } from '../../../test/local-server.ts';
import { play } from '../../../test/play.ts';
import type { VipClaims } from './vip-config.ts';

let server: LocalServer;
let game: Awaited<ReturnType<typeof play>>;

beforeEach(async () => {
  server = new LocalServer();
  game = await play({ servers: server });
});

// The game begins on 15 January 2025.
test.each<[string, VipClaims | undefined, daily: number[], upgraded: boolean[]]>([
  ['nothing', undefined, [1, 0, 1], [false, false, false]],
  ['yesterday’s award', { dailyAward: '2025-01-14#2' }, [1, 0, 1], [false, false, false]],
  ['today’s award on a lower level', { dailyAward: '2025-01-15#1' }, [2, 3, 3], [false, false, false]],
  ['awards for levels', { upgradeAward: [1, 10] }, [1, 0, 1], [true, false, true]],
  ['awards for levels, as a text', { upgradeAward: '1,2' }, [1, 0, 1], [true, true, false]],
])('a player who has claimed %s', async (_, claims, daily, upgraded) => {
  const { vipConfig } = haveAccount({ vipLevel: 2, timeLimitVipLevel: 10 });
  // The rows come as 10, 2, 1 while the expected arrays stand for levels 1, 2, 10, so sorting is
  // checked too. With the claim `2025-01-15#1`, level 1 gives 2 and the others 3.
  const config = [10, 2, 1].map((vipLevel) => ({
    vipLevel,
    recharge: vipLevel,
    extraField: '{"dailyAward":"2:5000,11:2"}',
  }));
  const states = () => [
    vipConfig.data?.map(({ dailyStatus }) => dailyStatus),
    vipConfig.data?.map(({ upgradeStatus }) => upgradeStatus),
  ];
  vipConfig.initUserData(claims);
  vipConfig.initConfigData({ config });
  expect(states()).toEqual([daily, upgraded]);
  expect(vipConfig.getConfigByVipLevel(2)?.dailyAward).toEqual(['2:5000', '11:2']);

  server.intercept('GetVipConfig', () => envelope({ code: 200, data: { config, ...claims } }));
  // Without this reset, the wait below would end at once on the levels set above.
  vipConfig.data = undefined;
  vipConfig.refreshData();
  await game.until(() => vipConfig.data);
  expect(states()).toEqual([daily, upgraded]);
});
