/*
 * Collects the development sheets under the names by which the page's query selects them. Each
 * entry is a function that returns a new node, so a sheet is built when it is shown and not on
 * import. Most contents come from their own modules, while those for the general kit, the login
 * page, the pictures and some other components are written here. The order of the keys is the
 * order of the links, and the first sheet is what the list opens with.
 */
import { build, type Element, Label, Layout, type Node, ScrollView, Sprite } from '#engine';
import DragonTest from '#src/features/editor/DragonTest.tsx';
import {
  Avatar,
  AwardCell,
  BadgeDot,
  BayBackdrop,
  CheckBox,
  Countdown,
  catalogue,
  EmptyNotice,
  IconButton,
  InputBox,
  ItemCell,
  ListRow,
  Meter,
  Panel,
  PopupFrame,
  PriceButton,
  PushButton,
  RankSign,
  SeaBackdrop,
  SectionHeading,
  Switch,
  TabBar,
  text,
} from '#ui';
import { cells } from './cells.tsx';
import { drawing } from './drawing.tsx';
import { effectList } from './effects.tsx';
import { fishes } from './fishes.tsx';
import { lists } from './lists.tsx';
import { menus } from './menus.tsx';
import { motion } from './motion.tsx';
import { offers } from './offers.tsx';
import { sea } from './sea.tsx';
import { services } from './services.tsx';
import { sounds } from './sounds.tsx';

/**
 * The width of a picture's cell, from which the rest follows: the image gets a box of 82 by 76,
 * and the name sits 46 below the centre, shrunk to fit the width.
 */
const CELL = 100;

/** A registered picture at its own aspect ratio, with its name. */
const picture = (name: string) => (
  <node width={CELL} height={CELL + 6}>
    <Sprite ref={(it) => it.loadImage(name, CELL - 18, CELL - 24, undefined, undefined, true)} y={8} />
    <Label string={name} size={13} y={-CELL / 2 + 4} fit={CELL} />
  </node>
);

/**
 * Sorting works on the new array of keys, so the catalogue keeps its order. At 100 per cell and a
 * gap of 4, twelve cells take 1244 of the width of 1270.
 */
const pictures = () => (
  <ScrollView fill>
    <Layout type="grid" grows gapX={4} width={1270}>
      {Object.keys(catalogue).sort().map(picture)}
    </Layout>
  </ScrollView>
);

/**
 * The arrays of looks, texts, pictures and captions are paired by index, so an entry added to one
 * needs a partner in the other. The five looks fill rows of three: index 4 lands at x 0 and y 226,
 * and the disabled button takes the free sixth place beside it. The item counts grow tenfold from
 * x1 to x10000, which shows how the cell copes with longer numbers.
 */
const kit = () => (
  <node fill>
    <SeaBackdrop />
    <PopupFrame title="排行榜" tabs={['今日', '昨日', '本周']} width={620} height={560} x={-310} y={50}>
      <Panel picture="well" width={540} height={300} y={0} />
      {[1, 2, 4].map((rank, index) => (
        <ListRow width={516} y={94 - index * 92} marked={index === 1}>
          <RankSign rank={rank} x={-214} />
          <Avatar head={rank} size={66} x={-140} />
          <Label {...text.heading} string="海风船长" x={-20} />
          <Label {...text.gold} string="x128万" x={180} />
        </ListRow>
      ))}
      <PushButton text="领取奖励" y={-200} x={120} />
      <PushButton text="关闭" look="plain" y={-200} x={-120} />
    </PopupFrame>
    <node x={330}>
      {(['main', 'plain', 'gold', 'green', 'danger'] as const).map((look, index) => (
        <PushButton
          text={['领取', '取消', '购买', '确定', '删除'][index]}
          look={look}
          x={-200 + (index % 3) * 200}
          y={310 - Math.floor(index / 3) * 84}
          width={190}
        />
      ))}
      <PushButton text="已领取" disabled x={200} y={226} width={190} />
      <PriceButton icon="jewel" price={1280} before={1680} x={-200} y={110} />
      <CheckBox text="不再提示" isChecked x={40} y={110} />
      <Switch isChecked x={200} y={128} />
      <Switch x={200} y={80} />
      {(['common', 'fine', 'rare', 'epic', 'legend'] as const).map((quality, index) => (
        <ItemCell
          picture={['coral', 'freeze', 'jewel', 'dragonBall', 'coin'][index] as string}
          quality={quality}
          count={`x${10 ** index}`}
          x={-240 + index * 116}
          y={-6}
        />
      ))}
      <InputBox placeholder="请输入手机号" width={300} x={-150} y={-104} />
      <Meter progress={0.62} text="62/100" x={150} y={-90} />
      <Meter progress={0.3} look="gold" height={24} x={150} y={-124} />
      <Countdown size={34} ref={(it) => it.countDown(3725)} x={-220} y={-170} />
      <SectionHeading title="活动奖励" width={360} x={90} y={-170} />
      {['mail', 'shop', 'rank', 'settings', 'gift'].map((icon, index) => (
        <IconButton
          icon={`icon-${icon}`}
          caption={['邮件', '商城', '排行', '设置', '礼包'][index]}
          round={index > 2}
          x={-240 + index * 110}
          y={-250}
        >
          {index === 0 && <BadgeDot x={34} y={34} />}
        </IconButton>
      ))}
    </node>
  </node>
);

/**
 * Shows only the look of the page: neither button has a click handler, so pressing them logs
 * nobody in.
 */
const login = () => (
  <node fill>
    <BayBackdrop />
    <Sprite picture="logo-10002" width={680} height={300} y={170} />
    <PushButton text="游客登录" width={300} height={90} x={-180} y={-190} look="plain" />
    <PushButton text="微信登录" width={300} height={90} x={180} y={-190} look="green" />
  </node>
);

/**
 * The three cards pair a panel with a picture by index and stand 200 apart, at x 120, 320 and 520.
 */
const others = () => (
  <node fill>
    <SeaBackdrop />
    <TabBar tabs={['充值', '礼包', '兑换']} vertical width={180} x={-500} />
    <Panel picture="paper" width={380} height={200} x={-180} y={200}>
      <Label {...text.paper} string="每日登录可领取金币，连续七天另有大奖。" wrap={330} />
    </Panel>
    <EmptyNotice notice="暂无邮件" x={-180} y={-80} />
    {[0, 1, 2].map((index) => (
      <Panel
        picture={['card', 'card-epic', 'card-gold'][index]}
        width={180}
        height={260}
        x={120 + index * 200}
        y={170}
      >
        <Sprite picture={['coins-2', 'jewels-3', 'chest-gold-open'][index]} width={150} height={131} y={26} />
        <PriceButton price="￥6" width={150} height={64} y={-84} />
      </Panel>
    ))}
    <AwardCell picture="warhead3" caption="黄金弹头" count="x2" quality="legend" x={100} y={-80} />
    <AwardCell picture="redPacket" caption="红包" count="x1" quality="epic" x={240} y={-80} />
    <Avatar head={1} frame={1} x={400} y={-80} />
    <Avatar head={2} x={520} y={-80} />
  </node>
);

/**
 * Calls the content anew each time, so side effects such as setting a badge or an account happen
 * when the sheet is shown. The lists and the dragon bring their own create function and don't need
 * this wrapper.
 */
const sheet = (content: () => Element) => () => build(content());

/** The background for previews of a single screen. */
export const backdrop = sheet(() => <SeaBackdrop />);

/** The development page's sheets, shown in addition to the screens. */
export const sheets: Record<string, () => Node> = {
  kit: sheet(kit),
  others: sheet(others),
  cells: sheet(cells),
  offers: sheet(offers),
  lists: lists.create,
  menus: sheet(menus),
  motion: sheet(motion),
  login: sheet(login),
  pictures: sheet(pictures),
  sounds: sheet(sounds),
  services: sheet(services),
  drawing: sheet(drawing),
  effects: sheet(effectList),
  dragon: DragonTest.create,
  fishes: sheet(fishes),
  sea: sheet(sea),
};
