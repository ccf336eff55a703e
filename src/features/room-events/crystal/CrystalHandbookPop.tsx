/*
 * Presents the crystal fish as cards on one tab and the room's rules on another. The fish data is
 * loaded through `crystals()` on start and combined by position with the local pictures and
 * titles, while the rules are fixed text. Both tabs exist from the beginning, and switching just
 * changes which node is active.
 */
import { build, Component, Label, type Node, Sprite, screen } from '#engine';
import type { CrystalFish } from '#platform';
import { loadThrough, Panel, TabBar, text } from '#ui';
import { CrystalFrame, crystals } from './parts.tsx';

/** In the order of the server's handbook. */
const KINDS = [
  { picture: 'fish_lvmojing', title: '绿魔晶' },
  { picture: 'fish_lanmojing', title: '蓝魔晶' },
  { picture: 'fish_hongmojing', title: '红魔晶' },
  { picture: 'fish_randcrystal', title: '神秘魔晶' },
  { picture: 'fish_zimojing', title: '紫魔晶' },
];

/**
 * Multiplies the server's rate for display: a rate of 2 is shown as 10.
 */
const RATE_FACTOR = 5;
const PITCH = 204;

/**
 * The lines are placed at y = 132, 44, -44 and -132. A fifth would land at -220, outside the
 * panel, which reaches down to -205.
 */
const RULES = [
  '1. 击杀图鉴中的魔晶鱼不获得金币，而是获得魔晶和积分（每个魔晶可得100~200积分）。',
  '2. 魔晶可兑换道具（随机获得金币或弹头），积分参与每日排行，排行每天0:00重置。',
  '3. 每次兑换消耗1次兑换次数（随机获得金币或弹头），或1个兑换令（必定获得弹头）。',
  '4. 兑换次数为VIP特权，每日重置；兑换令可从奖品商城或活动中获得。',
];

/** Shows the crystal fish and the crystal room's rules. */
export class CrystalHandbookPop extends Component {
  cards!: Node;
  rules!: Node;

  override start() {
    loadThrough(
      this,
      (done, failed) => crystals().refreshCrystalHandbook(done, failed),
      () => this.showCards(),
    );
  }

  /**
   * Tab 0 holds the cards and tab 1 the rules, in the order of the `tabs` given to the `TabBar`.
   */
  onToggleClick(tab: number) {
    this.cards.active = tab === 0;
    this.rules.active = tab === 1;
  }

  /**
   * The data is cut to the length of `KINDS`, so every card has a picture and a title. A shorter
   * handbook still sits centred: five cards span x = -408 to 408, three span -204 to 204. Without
   * a handbook no card is added.
   */
  private showCards() {
    const fishes = crystals().crystalHandbook?.slice(0, KINDS.length) ?? [];
    for (const [index, fish] of fishes.entries()) {
      const x = (index - (fishes.length - 1) / 2) * PITCH;
      this.cards.addChild(build(<FishCard {...KINDS[index]!} fish={fish} x={x} />));
    }
  }
}

const FishCard = ({ picture, title, fish, x }: (typeof KINDS)[number] & { fish: CrystalFish; x: number }) => (
  <Panel picture="card-epic" width={PITCH - 8} height={410} x={x}>
    <Label {...text.title} size={30} string={title} y={164} />
    <Sprite picture="halo" width={200} height={200} color={0x9ff0ff} y={62} />
    <Sprite ref={(it) => it.loadPropImage(picture, 164, 150)} y={62} />
    <Label
      {...text.body}
      outline={{ color: 0x4a1a94, width: 4 }}
      size={20}
      lineHeight={28}
      string={fish.description}
      wrap={162}
      anchorY={1}
      y={-26}
    />
    <Label {...text.gold} size={23} string={`魔晶倍率:${RATE_FACTOR * fish.rate}`} fit={168} y={-164} />
  </Panel>
);

export default screen(CrystalHandbookPop, (pop, part) => (
  <CrystalFrame title="魔晶洞窟" width={1130} height={620}>
    <TabBar tabs={['魔晶图鉴', '渔场规则']} width={460} y={212} change={(tab) => pop.onToggleClick(tab)} />
    <node ref={part.cards} y={-46} />
    <Panel nodeRef={part.rules} picture="crystal-tray" width={1010} height={410} y={-46} active={false}>
      {RULES.map((rule, index) => (
        <Label {...text.body} size={24} string={rule} fit={940} anchorX={0} x={-470} y={132 - index * 88} />
      ))}
    </Panel>
  </CrystalFrame>
));
