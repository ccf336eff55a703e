import { world } from '#engine';
import { CCGlobal, gx, isHostType, Toast } from '#framework';
import { bridge } from '#platform';
import type { ResortGame } from './endpoints.ts';

/** The access token goes only over HTTPS, to the game's own server or to this machine. */
const SECURE_ADDRESS = /^(https:\/\/|\/(?![/\\\s])|http:\/\/(localhost|127\.0\.0\.1)(:\d+)?(\/|$))/i;

const cannonLevelOf = ({ extraParam = '' }: ResortGame) =>
  Number(/(?:^|,)\s*min_score:\s*(\d+)/.exec(extraParam)?.[1] ?? 0);

/** Empty for a game that is open to everybody. */
export function conditionsOf(game: ResortGame) {
  const level = cannonLevelOf(game);
  const coins = game.enterMinCoin ?? 0;
  if (!level) return coins > 0 ? `金币 ：${coins}` : '';
  return `炮等级 ：${level}${coins > 0 ? `\n金\u3000币 ：${coins}` : ''}`;
}

/** The page's address with the player's login, or nothing if that would be sent unprotected. */
export function addressOf(
  { address, displayMode }: Pick<ResortGame, 'address' | 'displayMode'>,
  token: string,
  channel: string,
) {
  if (!SECURE_ADDRESS.test(address)) return undefined;
  const query = `token=${encodeURIComponent(token)}${displayMode === 0 ? '' : '&vertical'}&channel=${encodeURIComponent(channel)}`;
  const [page = '', ...fragment] = address.split('#');
  return [`${page}${page.includes('?') ? '&' : '?'}${query}`, ...fragment].join('#');
}

export function openGame(game: ResortGame) {
  const { coins, ownCannonLevel } = gx.account;
  const address = addressOf(game, CCGlobal.accessToken, String(CCGlobal.appInfo?.appChannel ?? ''));
  if ((game.enterMinCoin ?? 0) > coins) Toast('金币不足，无法进入').show();
  else if (cannonLevelOf(game) > ownCannonLevel) Toast('炮等级不足，无法进入').show();
  else if (!address) Toast('该游戏暂时无法进入').show();
  else if (isHostType('WEB')) openInBrowser(address);
  else bridge('openUrl', address).called();
}

function openInBrowser(address: string) {
  const page = world.openPage('正在打开…');
  if (page) page.show(address);
  else Toast('浏览器拦截了游戏页面，请允许弹出窗口后重试').show();
}
