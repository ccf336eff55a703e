import type { OwnedSkin } from '#src/platform/account/battery-config.ts';
import type { ItemCount } from '#src/ui/amounts.ts';
import { type PropName, propIds } from '#src/ui/items.ts';
import { newPlayer } from '../tables/new-player.ts';
import { vipLevels } from '../tables/vip.ts';
import { roundOf } from './days.ts';
import { Refusal, SHORT_OF_ITEMS } from './refusal.ts';

export { propIds };

/** Amounts by item name, including coins and diamonds. */
export type Items = Partial<Record<PropName, number>>;

export const itemEntries = (items: Items) => Object.entries(items) as [PropName, number][];

export const multiplyItems = (items: Items, factor: number): Items =>
  Object.fromEntries(itemEntries(items).map(([name, count]) => [name, count * factor]));

export function sumItems(list: readonly Items[]): Items {
  const total: Items = {};
  for (const [name, count] of list.flatMap(itemEntries)) total[name] = (total[name] ?? 0) + count;
  return total;
}

/** Items as they go over the wire. */
export const countsOf = (items: Items): ItemCount[] =>
  itemEntries(items).map(([name, propNum]) => ({ propId: propIds[name], propNum }));

/** Items in the client's text form: "id:count" pairs joined by a separator. */
export const itemsText = (items: Items, sign = ',') =>
  countsOf(items)
    .map(({ propId, propNum }) => `${propId}:${propNum}`)
    .join(sign);

/** The `guideStep` of a player who has finished the tutorial. */
export const TUTORIAL_FINISHED = -1;

export const BUILT_IN_HEADS = 6;
/** Rooms send totals in 32 bits. */
export const MAX_TOTAL = 2 ** 31 - 1;

/** Values that are reported as properties rather than items, with their type codes. */
const propertyTypes = { coin: 1, jewel: 2, level: 3, cannonLevel: 4 };
/** Error codes for an insufficient balance. */
const shortages: Partial<Record<PropName, number>> = { coin: 6, jewel: 7 };

/** New totals, in the form that the client applies from a reply. */
export interface Changes {
  props: ItemCount[];
  propertyChange: { propertys: { propertyType: number; changeValue: number; value: number }[] };
}

/** A player's record. Every field is saved. */
export class Player {
  name: string;
  /** An avatar's URL, or the number of a built-in avatar. */
  head: string;
  /** Absent for visitors. Passwords are stored only as hashes. */
  account?: { phone: string; password: string; superPassword: string };

  private readonly items: Items = { ...newPlayer.items };
  level = 1;
  /** Earned since the last level-up. */
  exp = 0;
  /** The highest unlocked cannon level. */
  cannonLevel = newPlayer.cannonLevel;
  skin = 0;
  readonly skins: OwnedSkin[] = [];
  /** The total of all payments, in tenths of a yuan. */
  paid = 0;
  /** VIP experience that was not paid for, in the same unit. */
  bonusVipExp = 0;
  /** The player's current tutorial step, or `TUTORIAL_FINISHED`. */
  guideStep = 0;
  preferences: Record<string, unknown> = {};
  /** State owned by features; see `playerState`. */
  readonly state: Record<string, object> = {};

  constructor(
    readonly id: number,
    readonly createTime: number,
  ) {
    this.name = `渔夫${id}`;
    this.head = String(1 + (id % BUILT_IN_HEADS));
  }

  count(name: PropName) {
    return this.items[name] ?? 0;
  }

  get coins() {
    return this.count('coin');
  }

  /** Everything but coins and diamonds. */
  get props(): ItemCount[] {
    const { coin, jewel, ...props } = this.items;
    return countsOf(props);
  }

  get vipExp() {
    return this.paid + this.bonusVipExp;
  }

  get vipLevel() {
    return vipLevels.filter(({ paid }) => this.vipExp >= paid * 10).length;
  }

  /**
   * Adds or removes items and sets levels: the only place where that happens. If anything is short, it throws a
   * `Refusal` and changes nothing.
   *
   * ```ts
   * return player.change({ jewel: -20, crazy: 1 });
   * ```
   */
  change(items: Items, levels: { level?: number; cannonLevel?: number } = {}): Changes {
    const entries = itemEntries(items);
    for (const [name, amount] of entries) {
      if (this.count(name) + amount < 0) throw new Refusal(shortages[name] ?? SHORT_OF_ITEMS);
    }
    const changes: Changes = { props: [], propertyChange: { propertys: [] } };
    const report = (property: keyof typeof propertyTypes, changeValue: number, value: number) =>
      changes.propertyChange.propertys.push({
        propertyType: propertyTypes[property],
        changeValue,
        value,
      });
    for (const [name, amount] of entries) {
      const total = Math.min(this.count(name) + amount, MAX_TOTAL);
      this.items[name] = total;
      if (name === 'coin' || name === 'jewel') report(name, amount, total);
      else changes.props.push({ propId: propIds[name], propNum: total });
    }
    for (const [name, value] of Object.entries(levels) as ['level' | 'cannonLevel', number][]) {
      report(name, value - this[name], value);
      this[name] = value;
    }
    return changes;
  }
}

/**
 * Gives a feature its own saved state in every player's record:
 *
 * ```ts
 * const signInOf = playerState('signIn', () => ({ days: [] as string[] }));
 * signInOf(player).days.push(today);
 * ```
 */
export function playerState<State extends object>(feature: string, create: () => State) {
  return (player: Player) => {
    player.state[feature] ??= create();
    return player.state[feature] as State;
  };
}

/**
 * Like `playerState`, but resets every `days` days: 1 for daily, 7 for weekly.
 *
 * ```ts
 * const drawsOf = periodicState('draws', 1, () => ({ used: 0 }));
 * drawsOf(player, world.now()).used++;
 * ```
 */
export function periodicState<State extends object>(feature: string, days: number, create: () => State) {
  const slotOf = playerState(feature, (): { start?: number; state?: State } => ({}));
  return (player: Player, now: number): State => {
    const slot = slotOf(player);
    const { start } = roundOf(days, now);
    if (slot.start !== start || !slot.state) {
      slot.start = start;
      slot.state = create();
    }
    return slot.state;
  };
}
