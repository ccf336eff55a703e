/*
 * Shows up to three pages under one tab bar. init must run first: it keeps the config, fills the
 * boats page and decides which tabs exist. The bar then reports an index to onTopClick, which
 * builds a missing page and leaves just the chosen one active. The treasure page also acts back on
 * the bar, since a running draw locks the tabs.
 */
import { build, Component, Digits, Label, type Node, RichText, Sprite, screen } from '#engine';
import { CLOSE, gx, newBuryingPoint, Popup, serverClock } from '#framework';
import { isOn } from '#platform';
import { BadgeDot, Panel, PushButton, TabBar, text } from '#ui';
import type { PirateConfig } from '../endpoints.ts';
import { BOAT_LIGHTS, Boat, onWood, PirateFrame, Plate, titleOnWood, WOODEN_TABS } from '../looks.tsx';
import { BOAT_NAMES, PIRATE_BOX_GUIDE } from '../terms.ts';
import { type PirateBox, PirateBoxPage } from './pirate-box.tsx';
import { RankInfoPage } from './rank-info.tsx';

const TIP_SECONDS = 6;
const BOAT_CELLS = ['boatJunior', 'boatIntermediate', 'boatSenior'];

const TABS = {
  boats: { title: '海盗船', record: 'A_VELQUIN0115000133' },
  treasure: { title: '海盗宝藏', record: 'A_VELQUIN0115000134' },
  ranking: { title: '积分排行', record: 'A_VELQUIN0115000135' },
};
type Tab = keyof typeof TABS;

/**
 * Compares the opening time with the server's clock, and asks for the pirateBox switch as well.
 * Dashes become slashes because not every engine parses a dashed date that is followed by a space
 * and a time. A time that cannot be parsed gives NaN, and no comparison with NaN holds, so the
 * treasure stays closed.
 */
function isTreasureOpen() {
  const { initConfig } = gx.account;
  const opensAt = Date.parse(initConfig?.pirateTime?.replaceAll('-', '/') ?? '');
  return opensAt <= serverClock.now && isOn('pirateBox');
}

/** The pirate room's boats, its treasure draw and its ranking. */
export class PirateInfoPop extends Component {
  readonly outsideClose = false;
  tabBar!: TabBar;
  content!: Node;
  boatLayer!: Node;
  gems!: Digits;
  tip!: Node;
  treasureHint!: Node;
  box?: PirateBox;
  private config?: PirateConfig;
  /**
   * The visible tabs in the order of the bar, which is how an index from the bar finds its tab.
   */
  private tabs: Tab[] = [];
  /** Each page is built on its first visit, and then kept. */
  private readonly pages: Partial<Record<Tab, Node>> = {};

  init(config: PirateConfig) {
    this.config = config;
    // The boats exist from the start, and must be listed among the pages for onTopClick to hide
    // them.
    this.pages.boats = this.boatLayer;
    this.gems.string = config.seaGem;
    // The slice keeps the index within the three cell names, however many boats the config lists.
    for (const [index, boat] of config.corsairInfoResponses.slice(0, BOAT_CELLS.length).entries()) {
      this.boatLayer.addChild(build(<BoatCell index={index} gems={boat.seaGem} cargo={boat.descr} />), -1);
    }
    this.after(TIP_SECONDS, () => {
      this.tip.active = false;
    });
    const hasTreasure = isTreasureOpen();
    // Without the treasure, index 1 means the ranking; with it, index 1 is the treasure and index
    // 2 the ranking.
    this.tabs = hasTreasure ? ['boats', 'treasure', 'ranking'] : ['boats', 'ranking'];
    this.tabBar.setTabs(this.tabs.map((tab) => TABS[tab].title));
    // The preference is read back as text, hence the comparison with '1'. It moves on to 2 before
    // the hint appears, so the next opening shows no hint.
    if (hasTreasure && gx.GameManager.getItem(PIRATE_BOX_GUIDE) === '1') {
      gx.GameManager.setItem(PIRATE_BOX_GUIDE, 2);
      this.treasureHint.active = true;
      newBuryingPoint('A_VELQUIN0115000139');
    }
    newBuryingPoint('A_VELQUIN0115000132');
    this.listen(this.node, CLOSE, () => newBuryingPoint('A_VELQUIN0120001072'));
  }

  onTopClick(index: number) {
    const tab = this.tabs[index]!;
    newBuryingPoint(TABS[tab].record);
    if (tab === 'treasure') {
      // This record counts visits made while the hint was showing, so it has to come before the
      // hint is hidden.
      if (this.treasureHint.active) newBuryingPoint('A_VELQUIN0115000140');
      this.treasureHint.active = false;
      // The same box is kept for later visits, and the tab bar reads its isDrawing.
      this.box ??= this.content.addChildByClone(PirateBoxPage);
      this.pages.treasure = this.box.node;
    } else if (tab === 'ranking') {
      this.pages.ranking ??= this.content.addChild(RankInfoPage.create());
    }
    // Pages not yet visited are absent from the record, so the loop touches built nodes only.
    for (const page of Object.values(this.pages)) page.active = page === this.pages[tab];
  }

  ondetailClick() {
    newBuryingPoint('A_VELQUIN0120001073');
    const { config } = this;
    // Before init there is no config to hand over, and the click then opens nothing.
    if (config) Popup('PirateDetailPop').show((pop) => pop.initLayer(config));
  }
}

/**
 * The middle cell is the origin: indexes 0, 1 and 2 stand at x -324, 0 and 324. Boat levels count
 * from 1, hence index + 1, and the boats grow from 150 to 164 and 178.
 */
const BoatCell = ({ index, gems, cargo }: { index: number; gems: number; cargo: string }) => (
  <Plate name={BOAT_CELLS[index]} width={310} height={410} x={(index - 1) * 324} y={40}>
    <Boat level={index + 1} size={150 + index * 14} y={64} />
    <Label
      {...titleOnWood}
      string={`${BOAT_NAMES[index]}海盗船`}
      size={28}
      color={BOAT_LIGHTS[index]}
      y={170}
    />
    <RichText {...onWood} name="info" string={cargo} size={21} wrap={280} y={-62} />
    <Label {...onWood} string="有概率触发神秘事件" size={19} color={0x9dff5a} y={-126} />
    <Label {...onWood} string="所需宝石" x={-62} y={-168} />
    <Sprite picture="pirateStone" width={44} height={44} x={16} y={-168} />
    <Digits name="number" font="gold" size={36} fit={90} string={String(gems)} anchorX={0} x={44} y={-168} />
  </Plate>
);

/**
 * mayChange refuses a tab change during a draw, so the rolling number is not hidden halfway. Until
 * the box is first built, the optional chain gives undefined and the tabs stay free.
 */
export default screen(PirateInfoPop, (pop, part) => (
  <PirateFrame title="海盗湾" width={1040} height={650} y={-10}>
    <TabBar
      ref={part.tabBar}
      looks={WOODEN_TABS}
      width={690}
      y={246}
      change={(index) => pop.onTopClick(index)}
      mayChange={() => !pop.box?.isDrawing}
    />
    <node ref={part.content} y={-42}>
      <node ref={part.boatLayer}>
        <Label {...onWood} string="我的宝石：" size={26} x={-410} y={-214} />
        <Sprite picture="pirateStone" width={48} height={48} x={-330} y={-214} />
        <Digits ref={part.gems} font="gold" size={40} fit={110} anchorX={0} x={-300} y={-214} />
        <Label {...onWood} nodeRef={part.tip} string="宝石可用于召唤海盗船，掠夺大量宝藏" x={50} y={-214} />
        <PushButton
          text="详情"
          look="gold"
          width={160}
          height={66}
          x={398}
          y={-214}
          click={() => pop.ondetailClick()}
        />
      </node>
    </node>
    <node ref={part.treasureHint} name="treasureHint" active={false} y={190}>
      <Panel picture="bubble" width={330} height={56} />
      <Label {...text.body} string="用海盗核心赢取大额话费" />
      <BadgeDot x={98} y={84} />
    </node>
  </PirateFrame>
));
