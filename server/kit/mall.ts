import { type Award, type MallProduct, vipBonusOf } from '#src/platform/pay/goods.ts';
import type { GameServer } from '../game-server.ts';
import { items as itemTable } from '../tables/items.ts';
import { inWan } from './amounts.ts';
import { roundOf } from './days.ts';
import { type Items, itemEntries, type Player, playerState, propIds } from './player.ts';
import { Refusal } from './refusal.ts';

/** Something that is sold for money. A feature lists its own under `goods`. */
export interface Goods {
  /** Unique; the client knows it as `bizId` and `productCode`. */
  id: string;
  /** By default its items, as in "60钻石赠送3000金币". */
  name?: string;
  /** In yuan. */
  price: number;
  /** What paying grants. A function is evaluated when the order is created, so the player gets what they saw. */
  items: Items | ((player: Player) => Items);
  /** The name of a picture in the client's catalogue. */
  picture?: string;
  /** Lists it in `GetGiftInfoByType`, under this `productType` and `sort` (0 by default). */
  shelf?: { type: number; sort?: number };
  /** How often one player may buy it: ever, or in each round of `days` (1 = daily). Goods of one `group` share the count. */
  limit?: { times: number; days?: number; group?: string };
  /** A further condition. While it is false the goods have `buyFlag` 0 and can't be ordered or paid. */
  isAvailable?: (player: Player) => boolean;
  /** Adds or replaces fields of the product that the client receives. */
  fields?: Partial<MallProduct> | ((player: Player) => Partial<MallProduct>);
  /** Runs exactly once for each paid order, after the items were granted. It must not throw a `Refusal`. */
  onPaid?: (player: Player) => void;
}

/** Goods as they were when they were ordered. */
export interface OrderedGoods {
  id: string;
  name: string;
  price: number;
  items: Items;
  group?: string;
}

export interface Order {
  goods: OrderedGoods;
  /** In milliseconds since 1970. */
  paidAt?: number;
}

/** A player's orders by their numbers. */
export const ordersOf = playerState('orders', (): Record<string, Order> => ({}));

/** What a player has paid for. */
export const paymentsOf = (player: Player) =>
  Object.values(ordersOf(player)).filter((order): order is Required<Order> => order.paidAt !== undefined);

/** The `awardsType` of everything that has none of its own. */
export const ITEM_AWARD = 2;
const awardTypes: Items = { jewel: 0, coin: 1, cardHF: 10 };

/** Items as the rows of a product's `awardsList`. */
export const awardsOf = (items: Items): Award[] =>
  itemEntries(items).map(([name, count]) => ({
    awardsType: awardTypes[name] ?? ITEM_AWARD,
    awardsNum: count,
    awardsName: itemTable[name].name,
    awardsImage: name,
    propId: propIds[name],
    remark: `道具#${itemTable[name].desc}`,
  }));

const nameOf = (items: Items) =>
  itemEntries(items)
    .map(([name, count]) => (count < 10_000 ? count : inWan(count)) + itemTable[name].name)
    .join('赠送');

/** The goods of all features: what they look like to a player, who may buy them, and what paying does. */
export class Mall {
  private readonly goods = new Map<string, Goods>();

  constructor(private readonly server: Pick<GameServer, 'world' | 'events'>) {}

  get all() {
    return [...this.goods.values()];
  }

  add(goods: Goods) {
    if (this.goods.has(goods.id)) throw new Error(`Two products have the id "${goods.id}".`);
    this.goods.set(goods.id, goods);
  }

  /** How many more times the player may buy these goods now. */
  remaining(player: Player, { id, limit }: Goods): number {
    if (!limit) return Number.POSITIVE_INFINITY;
    const since = limit.days ? roundOf(limit.days, this.server.world.now()).start : 0;
    const bought = paymentsOf(player).filter(
      ({ goods, paidAt }) => paidAt >= since && (limit.group ? goods.group === limit.group : goods.id === id),
    );
    return Math.max(0, limit.times - bought.length);
  }

  canBuy(player: Player, goods: Goods): boolean {
    return this.remaining(player, goods) > 0 && (goods.isAvailable?.(player) ?? true);
  }

  /** The goods as the mall's endpoints send them. */
  productOf(player: Player, goods: Goods): MallProduct {
    const { id, name, price, items } = termsOf(player, goods);
    return {
      bizId: id,
      productCode: id,
      name,
      price,
      icon: goods.picture,
      activityType: 0,
      buyFlag: this.canBuy(player, goods) ? 1 : 0,
      awardsList: awardsOf(items),
      ...(typeof goods.fields === 'function' ? goods.fields(player) : goods.fields),
    };
  }

  /** The products on a shelf, in the order in which they were registered. */
  shelf(player: Player, type: number, sort = 0): MallProduct[] {
    return this.all
      .filter(({ shelf }) => shelf?.type === type && (shelf.sort ?? 0) === sort)
      .map((goods) => this.productOf(player, goods));
  }

  /** Creates an unpaid order, or refuses. */
  order(player: Player, id: string): Order {
    return { goods: termsOf(player, this.buyable(player, id)) };
  }

  /** Delivers an order, once. It checks the limit again, because a player can hold several unpaid orders. */
  settle(player: Player, order: Order) {
    if (order.paidAt !== undefined) return;
    const { id, price, items } = order.goods;
    const { onPaid } = this.buyable(player, id);
    player.change(items);
    player.paid += Math.round(10 * price);
    player.change(vipBonusOf(order.goods, player.vipLevel));
    order.paidAt = this.server.world.now();
    onPaid?.(player);
    this.server.events.emit('payment', { player, price, goods: order.goods });
  }

  private buyable(player: Player, id: string): Goods {
    const goods = this.goods.get(id);
    if (!goods) throw new Refusal('该商品已下架');
    // The client recognises both texts, and doesn't offer to pay again.
    if (!this.canBuy(player, goods)) {
      throw new Refusal(
        goods.limit?.days === 1 ? '您今天已购买过此礼包' : '尚未到下次购买时间或已达购买上限',
      );
    }
    return goods;
  }
}

function termsOf(player: Player, { id, name, price, items, limit }: Goods): OrderedGoods {
  const granted = typeof items === 'function' ? items(player) : items;
  return { id, name: name ?? nameOf(granted), price, items: granted, group: limit?.group };
}
