import { randomBytes } from 'node:crypto';
import type { ReplyOf } from '#src/framework/http/endpoints.ts';
import type { MallProduct } from '#src/platform/pay/goods.ts';
import type { Feature } from '../feature.ts';
import type { GameServer } from '../game-server.ts';
import { type Items, type Player, playerState, propIds } from '../player.ts';
import { Refusal } from '../refusal.ts';
import { type Goods, shelves } from '../tables/goods.ts';
import { items } from '../tables/items.ts';

/** No money is taken here, and whoever pays must see that. */
const TEST_METHOD = { name: '本地测试支付', icon: 'icon-card', value: 'test' };

const UNPAID = 0;
const PAID = 3;
/** From this VIP level on, every payment brings something extra. */
const GENEROUS_LEVEL = 8;

interface Order {
  goods: Goods;
  /** In milliseconds since 1970. */
  paidAt?: number;
}

const ordersOf = playerState('orders', (): { [sn: string]: Order } => ({}));

/** What a player has paid for. */
export const paymentsOf = (player: Player) =>
  Object.values(ordersOf(player)).filter((order): order is Required<Order> => order.paidAt !== undefined);

const goodsByBizId: Record<string, Goods> = Object.assign(Object.create(null), ...Object.values(shelves));

const entriesOf = (goods: Goods) => Object.entries(goods.items) as [keyof Items, number][];

/** Such as "60钻石赠送3000金币". The client tells diamonds from coins by it. */
const nameOf = (goods: Goods) =>
  entriesOf(goods)
    .map(([name, count]) => (count < 10_000 ? count : `${count / 10_000}万`) + items[name].name)
    .join('赠送');

/** What stands on the shop's shelves in this way is what is sold, not a present. */
const SOLD = 2;
const presentTypes: { [Name in keyof Items]: number } = { jewel: 0, coin: 1 };

const productOf = (bizId: string, goods: Goods) => ({
  bizId,
  name: nameOf(goods),
  price: goods.price,
  icon: `items/${goods.picture}.svg`,
  buyFlag: 1,
  awardsList: entriesOf(goods).map(([name, count], index) => ({
    awardsType: index === 0 ? SOLD : (presentTypes[name] ?? SOLD),
    awardsNum: count,
    awardsName: items[name].name,
    awardsImage: `items/${name}.svg`,
    propId: propIds[name],
  })),
});

/** The shop, and a page to pay on that takes no money. */
export default function payment({ events, players, world }: GameServer): Feature {
  /** Order numbers can't be guessed: whoever knows one may pay for it. */
  function find(sn: string) {
    const player = players.byId(Number.parseInt(sn, 10));
    const order = player && ordersOf(player)[sn];
    return order && { player, order };
  }

  function settle(player: Player, order: Order) {
    const { items, price } = order.goods;
    const [sold] = Object.keys(items);
    const isGenerous = player.vipLevel >= GENEROUS_LEVEL;
    player.change(items);
    if (isGenerous) player.change(sold === 'jewel' ? { jewel: price } : { coin: 500 * price });
    player.paid += 10 * price;
    order.paidAt = world.now();
    events.emit('payment', { player, price, goods: order.goods });
  }

  const productsOn = (shelf: keyof typeof shelves): MallProduct[] =>
    Object.entries(shelves[shelf]).map(([bizId, goods]) => productOf(bizId, goods));

  return {
    forPlayers: {
      GetShopConfigList: (_player, _body, { appended }) => productsOn(appended === '/2' ? 'jewels' : 'coins'),

      // Offers that aren't made here.
      GetCalabash: () => [],
      GetNewerMultiData: () => ({ mark: 0 }),

      WebGetPayBrand: () => 'local',
      WebGetPayType: () => [TEST_METHOD],

      WebCreateOrder(player, { productId, payMethod }): ReplyOf<'WebCreateOrder'> {
        const goods = goodsByBizId[String(productId)];
        if (!goods) throw new Refusal('该商品已下架');
        if (payMethod !== TEST_METHOD.value) throw new Refusal('不支持的支付方式');
        const sn = `${player.id}-${randomBytes(12).toString('base64url')}`;
        ordersOf(player)[sn] = { goods };
        return { url: `/api/pay/${sn}`, platformOrderSn: sn };
      },

      WebcheckOrder(player, _body, { appended: sn }) {
        const found = find(sn);
        if (found?.player !== player) throw new Refusal('订单不存在');
        return { payStatus: found.order.paidAt ? PAID : UNPAID };
      },
    },

    pages: {
      '/api/pay/'(sn, isPressed) {
        const found = find(sn);
        if (!found) return '<h1>订单不存在</h1>';
        const { player, order } = found;
        if (isPressed && !order.paidAt) settle(player, order);
        const { goods } = order;
        const heading = `<h1>${TEST_METHOD.name}</h1><p>${nameOf(goods)}</p><p class="price">¥${goods.price}</p>`;
        return order.paidAt
          ? `${heading}<p>支付成功，请关闭本页返回游戏。</p>`
          : `${heading}<form method="post"><button>确认支付</button></form><p>这里不会收取任何费用。</p>`;
      },
    },
  };
}
