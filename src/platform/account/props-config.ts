import { gx, Linker, type OnFailure, usableRows } from '#framework';
import { type ItemCount, type PropName, propIds, propNames } from '#ui';
import { requestOnce } from '../ask.ts';

/** A kind of item as the server describes it. */
export interface PropRow extends ItemCount {
  name: string;
  icon: string;
  desc?: string;
  /** Its kind, such as "RED_PACK" for what is counted in hundredths. */
  propType?: string;
  /** Its rarity, from 1. */
  propLv?: number;
  /** 1 if the bag lists it. */
  show?: number;
  /** 16 if it can be given to another player. */
  effectType?: number;
  /** The price in diamonds when the player has none left. */
  buyDiamond?: number;
  /** For "crazy" and "clone": pairs of two numbers, as "10,2#10,3"; the second is a strength. */
  effectValue?: string;
}

export const { jewel: JEWEL, coin: COIN, cardHF: PHONE_CREDIT, pearl: PEARL } = propIds;

/** For items whose own names are too long for a row. */
const shortNames: Record<number, string> = {
  1: '钻石',
  2: '金币',
  3: '话费',
  11: '锁定',
  12: '冰冻',
  13: '1级狂暴',
  14: '2级狂暴',
  15: '1级影分身',
  16: '2级影分身',
  17: '日活跃值',
  18: '周活跃值',
  23: '免费狂暴',
  26: '免费影分身',
};

/** Kinds of goods in the exchange shop. */
const shopTypes = { coin: 1, cardHF: 3, cardJD: 4, paoLevel: 7, shiwu: 9, gameAward: 112 };

/** The cannon level that "freeze" requires. */
export const FREEZE_LEVEL = 50;
const FREE_STRENGTH = 2;
/** Items whose strength grows with the VIP level, in the order in which a VIP level lists them. */
const GROWING: (PropName | undefined)[] = ['crazy', 'clone'];

/** An item's total in the reply to a request that grants something. */
export interface GrantedItem extends ItemCount {
  /** What the request has brought, as `watchGains` found. */
  gain?: number;
}

/** What the player owns besides coins and diamonds. */
export class UserPropsConfig {
  /** Absent until it is loaded at login. */
  data?: Prop[];
  /** What requests have brought of each item so far, by id. */
  private readonly brought = new Map<number, number>();

  initConfigData({ prop }: { prop: PropRow[] }) {
    this.data = usableRows(prop)?.map(describe);
  }

  refreshData(done?: () => void, failed?: OnFailure) {
    const link = Linker('GetPropsList').showMessage(false);
    requestOnce(
      () => this.data,
      link,
      (reply) => this.initConfigData(reply),
      done,
      failed,
    );
  }

  /** Never fails: an item that the server hasn't described is returned with a count of 0. */
  getPropById(id: number): Prop {
    return this.data?.find(({ propId }) => propId === id) ?? unknownProp(id);
  }

  getPropByName(name: PropName): Prop {
    return this.getPropById(propIds[name]);
  }

  getPropNameById = nameOf;

  getPropDescById(id: number) {
    return shortNames[id] ?? this.getPropById(id).name;
  }

  getShopPropTypeByName(name: keyof typeof shopTypes) {
    return shopTypes[name];
  }

  /** The strength of "crazy" and "clone" at a VIP level, if it has any there. */
  getPropLevel(name: PropName | undefined, vipLevel: number): number | undefined {
    if (name === 'crazyFree' || name === 'cloneFree') return FREE_STRENGTH;
    const place = GROWING.indexOf(name);
    const vip = gx.AccountManager?.vipConfig.getConfigByVipLevel(vipLevel);
    const step = vip?.openSkillArray?.[place];
    if (!name || !step) return undefined;
    const pair = this.getPropByName(name).effectValue?.split('#')[step - 1];
    return pair ? Number.parseInt(pair.split(',')[1] ?? '', 10) : undefined;
  }

  /** Applies new counts, and stores each increase in `propNumAdd`. */
  onPropsChange(props: ItemCount[]) {
    for (const { propId, propNum } of props) {
      const prop = this.getPropById(propId);
      prop.propNumAdd = propNum - prop.propNum;
      prop.propNum = propNum;
      if (propId === PHONE_CREDIT) gx.AccountManager?.phoneConfig.onPropsChange();
    }
  }

  /**
   * Call it when a request is sent. The result notes on each total of the reply what the request has brought. That can't be
   * told from the counts then held: a room's message or a refresh may have applied the same totals already.
   */
  watchGains() {
    const { brought, data = [] } = this;
    const broughtOf = (id: number) => brought.get(id) ?? 0;
    const others = new Map(data.map(({ propId, propNum }) => [propId, propNum - broughtOf(propId)]));
    return (props: GrantedItem[]) => {
      for (const item of props) {
        const { propId, propNum } = item;
        item.gain = propNum - broughtOf(propId) - (others.get(propId) ?? propNum);
        brought.set(propId, broughtOf(propId) + item.gain);
      }
    };
  }

  /** Sets the initial counts, without recording an increase. */
  initPropsNum(props: ItemCount[]) {
    for (const { propId, propNum } of props) this.getPropById(propId).propNum = propNum;
  }

  /** Reloads the counts after the server has converted some items into others. */
  updateUserProp() {
    Linker('UpdateUserProp').request(({ userProp = [] } = {}) =>
      this.onPropsChange(userProp.filter(({ propId }) => propId !== PHONE_CREDIT)),
    );
  }
}

const nameOf = (id: number) => propNames[id];

/** Adds the client's own fields to an item's row. */
function describe(row: PropRow) {
  const propName = nameOf(row.propId);
  const place = GROWING.indexOf(propName);
  return {
    ...row,
    propName,
    /** "locate", "freeze", "crazy" or "clone" for items that affect the cannon. */
    propType: /crazy|clone|locate|freeze/.exec(propName ?? '')?.[0] ?? row.propType,
    /** The last increase of the count. */
    propNumAdd: 0,
    /** The VIP level that unlocks the item. */
    get openLevel() {
      const rows = gx.AccountManager?.vipConfig.data;
      return place < 0 ? undefined : rows?.find((vip) => vip.openSkillArray?.[place] === 1)?.vipLevel;
    },
    /** Its strength for this player. */
    get propLevel() {
      const { AccountManager: account } = gx;
      return account?.propsConfig.getPropLevel(propName, account.vipLevel);
    },
    /** Whether this player may use it on the cannon. */
    get propEnabled(): boolean {
      if (propName === 'freeze') return (gx.AccountManager?.ownCannonLevel ?? 0) >= FREEZE_LEVEL;
      return this.propLevel !== undefined;
    },
  };
}

export type Prop = ReturnType<typeof describe>;

function unknownProp(propId: number) {
  const name = nameOf(propId);
  return describe({ propId, name: '', propNum: 0, icon: name ? `${name}.png` : '' });
}
