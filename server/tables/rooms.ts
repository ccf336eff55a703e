import { ROOM } from '#src/framework/rooms.ts';
import type { FishKind } from '#src/room/fish/kinds.ts';
import type { Items } from '../kit/player.ts';

interface Room {
  name: string;
  /** The range of allowed cannon levels. The lowest is also the entry requirement. */
  levels: [lowest: number, highest: number];
  /** The coins required to enter. */
  coins?: number;
  vip?: number;
  /** How many tables of four seats the players choose from. Without it, they are seated automatically. */
  tables?: number;
  /** One of the arena's rooms. In a free one, shots cost no coins and catches pay none. */
  match?: 'free' | 'paid';
  /** Twice as many golden fish swim there. */
  isGolden?: true;
  music: number;
  about: string;
  /** The prizes advertised for the room. */
  prizes: Items;
  /** The fish that it is known for. */
  stars: FishKind[];
}

/** The rooms by id. The id also determines the kind of room; `seas` lists its fish. */
export const rooms: Record<number, Room> = {
  [ROOM.first]: {
    name: '虾将迎宾',
    levels: [1, 100],
    music: 1,
    about: '风平浪静，鱼儿又多又慢，最适合练习瞄准。',
    prizes: { coin: 20_000, cardHF: 10 },
    stars: ['fish_huafeiyu', 'fish_jiguangyu', 'fish_xiabing'],
  },
  [ROOM.shallows]: {
    name: '珊瑚浅海',
    levels: [50, 1000],
    coins: 20_000,
    music: 8,
    about: '珊瑚丛中金光闪闪，奖金鱼常在这里出没。',
    prizes: { coin: 200_000, treasureTicket: 5 },
    stars: ['fish_haidaochuan', 'fish_jinshayu', 'fish_jinhaigui'],
  },
  [ROOM.blueHole]: {
    name: '蓝洞深渊',
    levels: [500, 5000],
    coins: 200_000,
    music: 4,
    about: '越往深处，鱼儿越大。麒麟巨兽就住在洞底。',
    prizes: { coin: 1_000_000, treasureTicket: 20 },
    stars: ['fish_qilinjushou', 'fish_haidaochuan', 'fish_leiyinlong'],
  },
  [ROOM.shipwreck]: {
    name: '沉船秘境',
    levels: [3000, 30_000],
    coins: 2_000_000,
    isGolden: true,
    music: 6,
    about: '沉船里的财宝引来了成群的黄金鱼，远古巨龙守在一旁。',
    prizes: { coin: 6_000_000, treasureTicket: 100 },
    stars: ['fish_yuangujulong', 'fish_qilinjushou', 'fish_jinshayu'],
  },
  [ROOM.dragonPalace]: {
    name: '龙宫圣殿',
    levels: [10_000, 100_000],
    coins: 10_000_000,
    isGolden: true,
    music: 7,
    about: '只有顶尖的渔夫才能到达的地方，深海巨龙等您来挑战。',
    prizes: { coin: 40_000_000, warhead4: 5 },
    stars: ['fish_shenhaijulong', 'fish_yuangujulong', 'fish_qilinjushou'],
  },

  [ROOM.poker]: {
    name: '扑克海域',
    levels: [50, 1000],
    coins: 10_000,
    music: 2,
    about: '捕获花色鱼收集扑克，组成牌型兑换大奖。',
    prizes: { coin: 250_000, cardHF: 20 },
    stars: ['fish_king', 'fish_spades', 'fish_hearts'],
  },
  [ROOM.crystal]: {
    name: '魔晶洞窟',
    levels: [100, 5000],
    coins: 50_000,
    music: 3,
    about: '洞里的魔晶鱼不掉金币，掉的是可以兑换弹头的魔晶。',
    prizes: { magicCrystal: 100, warhead1: 1 },
    stars: ['fish_zimojing', 'fish_hongmojing', 'fish_lanmojing'],
  },
  [ROOM.dragonBall]: {
    name: '龙珠海域',
    levels: [1000, 20_000],
    coins: 500_000,
    music: 4,
    about: '用龙珠召唤哪吒，和同桌的渔夫一起挑战。',
    prizes: { coin: 20_000_000, warhead4: 1 },
    stars: ['fish_nezha', 'fish_shenhaijulong', 'fish_jinli'],
  },
  [ROOM.stone]: {
    name: '原石礁',
    levels: [200, 8000],
    coins: 100_000,
    music: 5,
    about: '人鱼宝藏就在这里：奖金鱼身上带着原石，集齐三色就能打开宝箱。',
    prizes: { redStone: 1, purpleStone: 1, yelloStone: 1 },
    stars: ['fish_meirenyu', 'fish_qilinjushou', 'fish_yuangujulong'],
  },
  [ROOM.pirate]: {
    name: '海盗湾',
    levels: [300, 8000],
    coins: 100_000,
    music: 6,
    about: '海盗们抢来的宝石，正等着您去夺回来。',
    prizes: { coin: 2_000_000, pirateStone: 5 },
    stars: ['fish_haidao3', 'fish_haidao2', 'fish_baoxiang'],
  },
  [ROOM.pearl]: {
    name: '北冥海域',
    levels: [200, 20_000],
    music: 7,
    about: '这里的炮弹是珍珠。吹响珊瑚角，会有神秘的海龟回应。',
    prizes: { pearl: 1_000_000, warhead2: 1 },
    stars: ['fish_guichengxiang', 'fish_shenhaijulong', 'fish_jiguangyu'],
  },
  [ROOM.vipDragonBall]: {
    name: '龙珠贵宾厅',
    levels: [5000, 100_000],
    coins: 5_000_000,
    vip: 3,
    tables: 8,
    isGolden: true,
    music: 4,
    about: '贵宾专属的龙珠海域，黄金鱼加倍，座位自己挑。',
    prizes: { coin: 40_000_000, warhead4: 5 },
    stars: ['fish_nezha', 'fish_shenhaijulong', 'fish_jinli'],
  },

  [ROOM.dailyMatch]: {
    name: '话费赛',
    levels: [1, 1],
    match: 'free',
    isGolden: true,
    music: 8,
    about: '人人同一门炮，比的是眼力。',
    prizes: { cardHF: 50 },
    stars: [],
  },
  [ROOM.awardMatch]: {
    name: '大奖赛',
    levels: [100, 100_000],
    match: 'paid',
    isGolden: true,
    music: 8,
    about: '炮倍越高，积分加成越多。',
    prizes: { warhead3: 1 },
    stars: [],
  },
};
