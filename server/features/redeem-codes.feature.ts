/*
 * Offers redeem codes that hand out items, some once per player and others again in each new round
 * of days. The activity entries and rule texts show players where to enter a code, and the sale
 * entry passes them one to copy. ShopCodeChange tidies the text, looks it up, checks when the
 * player last used it, and then gives the items and notes the time.
 */
import type { GameServer } from '../game-server.ts';
import { roundOf } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { awardsOf } from '../kit/mall.ts';
import { playerState } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { ruleUrlOf } from '../kit/rule-picture.ts';
import { saleChannels } from '../tables/activity-centre.ts';
import { redeemCodes, SALE_CODE, WELCOME_CODE } from '../tables/redeem-codes.ts';

/** When the player last used each code. */
const redeemedOf = playerState('redeemCodes', (): Record<string, number> => ({}));

/**
 * The sale's ruleUrl field holds this JSON text rather than a plain address: the rule picture,
 * plus the same code under every sale channel.
 */
const saleSettings = JSON.stringify({
  rule: ruleUrlOf('limited-sale'),
  ...Object.fromEntries(saleChannels.map((channel) => [channel, SALE_CODE])),
});

/** Redeem codes, with their page in the activity centre and the limited sale that hands one out. */
export default function codes({ world }: GameServer): Feature {
  return {
    activities: [
      { type: 7, name: '限时特惠', days: 7, hasTab: true, order: 30, showStatus: 2, ruleUrl: saleSettings },
      { type: 1, name: '兑换码', days: 7, hasTab: true, order: 31, ruleUrl: ruleUrlOf('redeem-code') },
    ],

    rules: {
      'limited-sale': [
        '复制口令后，在“兑换码”页面粘贴，即可领取本周福利。',
        '每位玩家每周可以领取一次，周一0:00重置。',
      ],
      'redeem-code': [
        '点击“兑换”并输入兑换码，奖励会直接放入您的账号。',
        '兑换码不区分大小写，不能重复使用。',
        `见面礼兑换码：${WELCOME_CODE}`,
      ],
    },

    forPlayers: {
      ShopCodeChange(player, { redeemCode }) {
        // Codes match whatever case they are typed in, which requires the keys of redeemCodes to
        // be in upper case.
        const code = typeof redeemCode === 'string' ? redeemCode.trim().toUpperCase() : '';
        if (!Object.hasOwn(redeemCodes, code)) throw new Refusal('兑换码无效');
        const { items, days } = redeemCodes[code]!;
        const redeemed = redeemedOf(player);
        // With days set, a use before the current round's start no longer counts. Without days,
        // since is 0, so any earlier use blocks the code for good. A code not yet used stands at
        // -1, which is below both.
        const since = days ? roundOf(days, world.now()).start : 0;
        if ((redeemed[code] ?? -1) >= since) throw new Refusal('您已经使用过这个兑换码');
        player.change(items);
        redeemed[code] = world.now();
        return awardsOf(items);
      },
    },
  };
}
