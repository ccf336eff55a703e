/*
 * Shows the stone room's treasure popup with three pages: the box, the points ranking and the
 * mermaid's payments. The opener passes the pool number that it is showing, and heartbeats keep it
 * up to date afterwards. The holders and the next award are loaded once when the popup loads. The
 * pages exist side by side and a tab change only switches which is active, while the remembered
 * tab decides which rules open.
 */
import {
  bus,
  Component,
  Digits,
  having,
  Label,
  type Node,
  type Parts,
  RichText,
  Sprite,
  screen,
} from '#engine';
import { gx, Linker, newBuryingPoint, ON_BEAT_HTTP_RECEIVED, Popup } from '#framework';
import {
  AwardRow,
  FeatureFrame,
  FrameWell,
  Glory,
  IconButton,
  loadContent,
  Panel,
  PushButton,
  Sparkles,
  Sway,
  TabBar,
  text,
} from '#ui';
import type { TreasureBox } from './endpoints.ts';
import { MermaidPage } from './mermaid-page.tsx';
import { STONES } from './stone-config.ts';
import { StoneRankPage } from './treasures-rank-list.tsx';

const BOX_TAB = 1;
const RANK_TAB = 2;
/**
 * All three pages share this area, so switching tabs leaves the layout in place.
 */
const PAGE = { x: 104, y: -14, width: 840, height: 562 };
const SIDE_X = -424;

const gold = (value: number | string) => `<color=#ffe04a>${value}</color>`;

/** The stone room's treasure: its pool and next draw, the rankings, and what the mermaid pays. */
export class TreasuresPop extends Component {
  pages!: Node;
  poolLabel!: Digits;
  /** Says that the pool is about to open. */
  poolState!: Node;
  holders!: RichText;
  nextAward!: AwardRow;
  ruleButton!: Node;
  private tab = BOX_TAB;

  override onLoad() {
    // Shares its request with the history in TreasuresMyKeyPop, but uses only the counts and the
    // next award.
    loadContent(this.holders, Linker('GetTreasureBox'), (box) => this.showBox(box));
    this.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail: { stoneAwardsPoolNum: pool } }) => {
      // A heartbeat without a pool number leaves the last one standing.
      if (pool === undefined) return;
      this.poolLabel.string = pool;
      // The plate starts hidden and changes only here; init sets the number alone.
      this.poolState.active = gx.account.userStoneConfig!.isAboutToOpen(pool);
    });
  }

  init(pool: number, onOpen?: () => void) {
    // Lets the opener react at once: the room panel passes a callback that takes down its win
    // banner.
    onOpen?.();
    this.poolLabel.string = pool;
  }

  /** Tabs count from 1. */
  onTabChangeClick(tab: number) {
    this.tab = tab;
    // Children are indexed from 0, so tab 2 shows the child at index 1. The pages must stay in the
    // order of the tab titles.
    for (const [index, page] of this.pages.children.entries()) page.active = index + 1 === tab;
    // The third tab has no rules of its own, so the button is hidden there.
    this.ruleButton.active = tab <= RANK_TAB;
    if (tab === RANK_TAB) newBuryingPoint('A_VELQUIN0119001067');
  }

  showRule() {
    // The button is visible only on the first two tabs, so anything but the box tab means the
    // ranking.
    newBuryingPoint(this.tab === BOX_TAB ? 'A_VELQUIN0119001066' : 'A_VELQUIN0119001070');
    Popup('TreasuresRulePop').show((pop) => pop.init(this.tab));
  }

  private showBox({ voucherUserCount, voucherCount, nextAward = [] }: TreasureBox) {
    this.holders.string = `距离下次奖励已有${gold(voucherUserCount)}人获得${gold(voucherCount)}钥匙`;
    // A reply without a next award empties the row.
    this.nextAward.awards = nextAward;
  }
}

/**
 * The lower well spells out the recipe: stones at -335, -210 and -85, joined by plus signs, with
 * an equals sign after the last one and the key at 46.
 */
const BoxPage = ({ part }: { part: Parts<TreasuresPop> }) => (
  <node {...PAGE}>
    <Glory size={420} x={-225} y={95} />
    <Sprite
      picture="chest-gold-open"
      width={270}
      height={270}
      x={-225}
      y={100}
      also={having(Sway, { y: 6, seconds: 3 })}
    />
    <Sparkles width={300} height={260} x={-225} y={100} />
    <Panel
      nodeRef={part.poolState}
      picture="button-danger"
      width={240}
      height={64}
      x={-225}
      y={-22}
      active={false}
    >
      <Label {...text.count} string="宝箱即将开启" size={26} y={4} />
    </Panel>
    <Label {...text.heading} string="宝箱奖池" size={32} x={175} y={218} />
    <Panel picture="purse" width={430} height={92} x={175} y={146}>
      <Sprite picture="coin" width={60} height={60} x={-168} />
      <Digits ref={part.poolLabel} font="gold" size={60} x={28} fit={320} />
    </Panel>
    <RichText {...text.body} ref={part.holders} x={175} y={70} />
    <Label {...text.heading} string="下期奖励" x={115} y={-4} />
    <AwardRow ref={part.nextAward} max={1} size={92} quality="legend" x={235} y={-4} />
    <FrameWell width={820} height={200} y={-176}>
      {STONES.map(({ picture }, index) => (
        <node x={-335 + index * 125} y={26}>
          <Sprite picture={picture} width={84} height={84} />
          <Label {...text.gold} string={index < STONES.length - 1 ? '+' : '='} size={40} x={62} />
        </node>
      ))}
      <Sprite picture="icon-key" width={96} height={96} x={46} y={26} />
      <Label {...text.body} string="捕获奖金鱼掉落原石，集齐三色自动合成钥匙" size={22} x={-140} y={-56} />
      <PushButton text="我的钥匙" width={220} x={268} click={() => Popup('TreasuresMyKeyPop').show()} />
    </FrameWell>
  </node>
);

/**
 * The side column stands outside the pages, so the ranking gets its x less the page's own: -424 -
 * 104 = -528.
 */
export default screen(TreasuresPop, (pop, part) => (
  <FeatureFrame look="ember" title="原石宝藏" width={1110} height={660} y={-14}>
    <TabBar
      vertical
      tabs={['原石宝箱', '积分排行', '人鱼宝藏']}
      change={(index) => pop.onTabChangeClick(index + 1)}
      width={200}
      x={SIDE_X}
      y={163}
    />
    <node ref={part.pages}>
      <BoxPage part={part} />
      <StoneRankPage {...PAGE} sideX={SIDE_X - PAGE.x} active={false} />
      <MermaidPage {...PAGE} active={false} />
    </node>
    <IconButton
      nodeRef={part.ruleButton}
      icon="icon-rules"
      caption="规则"
      x={SIDE_X - 48}
      y={-240}
      click={() => pop.showRule()}
    />
  </FeatureFrame>
));
