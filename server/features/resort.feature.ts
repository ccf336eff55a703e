/*
 * Answers the client's request for the resort's games and serves the page behind each address it
 * lists. Both read the same entries, so the id in an address leads back to its game.
 */
import type { Feature } from '../kit/feature.ts';
import { resortGames } from '../tables/resort.ts';

const PAGES = '/api/resort/';

/** Lists the resort's games. They are hosted elsewhere, so a local page stands in for each. */
export default function resort(): Feature {
  const games = Object.entries(resortGames);
  return {
    forPlayers: {
      GetResortList: () =>
        games.map(([id, { name, icon, coins, cannonLevel, isVertical }]) => ({
          name,
          icon,
          address: PAGES + id,
          enterMinCoin: coins,
          extraParam: cannonLevel ? `min_score:${cannonLevel}` : undefined,
          displayMode: isVertical ? 1 : 0,
        })),
    },
    pages: {
      // A query string may follow the id, so the part before the first question mark is compared.
      [PAGES](appended) {
        const [, game] = games.find(([id]) => id === appended.split('?')[0]) ?? [];
        if (!game) return '<h1>没有这个游戏</h1>';
        return `<h1>${game.name}</h1><p>度假村的游戏由其他网站提供，本地服务器只显示这个页面。</p><p>关闭页面即可回到游戏。</p>`;
      },
    },
  };
}
