import { randomBytes } from 'node:crypto';
import type { GameServer } from '../game-server.ts';
import type { Feature } from '../kit/feature.ts';
import { parseObject } from '../kit/json.ts';
import { type Order, ordersOf } from '../kit/mall.ts';
import type { Player } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';

/** No money is taken here, and the method's name must make that clear. */
const TEST_METHOD = { name: '本地测试支付', icon: 'icon-card', value: 'test' };

const UNPAID = 0;
const PAID = 3;

/** Orders for the mall's goods, and a payment page that takes no money. */
export default function payment({ codes, mall, players }: GameServer): Feature {
  /** The mobile numbers of unpaid card orders. Nothing that a payer has entered is saved. */
  const cardMobiles = new Map<string, string>();

  /** Order numbers can't be guessed: whoever knows one may pay for it. */
  function find(sn: string) {
    const player = players.byId(Number.parseInt(sn, 10));
    const order = player && ordersOf(player)[sn];
    return order && { player, order };
  }

  function ownOrder(player: Player, sn: string) {
    const found = find(sn);
    if (found?.player !== player) throw new Refusal('订单不存在');
    return found.order;
  }

  function sendCardCode(sn: string, payer: unknown) {
    const mobile = String(parseObject(String(payer))?.bankMobile);
    if (!/^1\d{10}$/.test(mobile)) throw new Refusal('请填写正确的手机号');
    cardMobiles.set(sn, mobile);
    codes.send('payment', mobile);
  }

  /** Returns the reason if the order can't be paid any more. */
  function pay(player: Player, order: Order): string | undefined {
    try {
      mall.settle(player, order);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return error.message;
    }
  }

  return {
    forPlayers: {
      GetGiftInfoByType: (player, { productType, sort }) =>
        mall.shelf(player, Number(productType), Number(sort ?? 0)),

      WebGetPayBrand: () => 'local',
      WebGetPayType: () => [TEST_METHOD],

      // The pay page and the card form (`joinCreateOrder`) share this path.
      WebCreateOrder(player, body) {
        const { productId, payMethod } = body;
        const order = mall.order(player, String(productId));
        if (payMethod !== TEST_METHOD.value) throw new Refusal('不支持的支付方式');
        const sn = `${player.id}-${randomBytes(12).toString('base64url')}`;
        if ('thirdParams' in body) sendCardCode(sn, body.thirdParams);
        ordersOf(player)[sn] = order;
        return { url: `/api/pay/${sn}`, platformOrderSn: sn, orderNum: sn };
      },

      joinPay(player, { orderNum, smsCode }) {
        const sn = String(orderNum);
        const order = ownOrder(player, sn);
        if (order.paidAt) return {};
        codes.redeem('payment', cardMobiles.get(sn) ?? '', smsCode);
        cardMobiles.delete(sn);
        mall.settle(player, order);
        return {};
      },

      WebcheckOrder: (player, _body, { appended: sn }) => ({
        payStatus: ownOrder(player, sn).paidAt ? PAID : UNPAID,
      }),
    },

    pages: {
      '/api/pay/'(sn, isPressed) {
        const found = find(sn);
        if (!found) return '<h1>订单不存在</h1>';
        const { player, order } = found;
        const refusal = isPressed && pay(player, order);
        const { name, price } = order.goods;
        const heading = `<h1>${TEST_METHOD.name}</h1><p>${name}</p><p class="price">¥${price}</p>`;
        if (refusal) return `${heading}<p>未能支付：${refusal}</p>`;
        return order.paidAt
          ? `${heading}<p>支付成功，请关闭本页返回游戏。</p>`
          : `${heading}<form method="post"><button>确认支付</button></form><p>这里不会收取任何费用。</p>`;
      },
    },
  };
}
