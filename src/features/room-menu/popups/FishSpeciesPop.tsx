/*
 * Shows the listed fish as a scrolling grid of cells, each with a type, a name and a worth. The
 * template builds the first fifteen cells together with the popup, and `onLoad` adds the rest in
 * small batches. Both parts slice a fresh `listFish()` at the same index, so they fit together
 * only while that list keeps its order between the two calls.
 */
import { build, Component, Label, Layout, type Node, ScrollView, Sprite, screen } from '#engine';
import { Popup } from '#framework';
import { isOn } from '#platform';
import { FittedFish } from '#src/room/art/sea-window.tsx';
import type { FishType } from '#src/room/fish/kinds.ts';
import { colors, Panel, PopupFrame, text } from '#ui';
import { type FishEntry, listFish } from './fish-table.ts';

/**
 * Five columns need 5 × 192 + 4 × 10 + 10 = 1010 of the grid's 1020 units, so a wider cell or gap
 * would break the row. Two rows with padding and gaps reach 416 of the 474 visible units, which
 * leaves part of a third row in view.
 */
const CELL = { width: 192, height: 196 };
const COLUMNS = 5;
/** The cells that show without scrolling. */
const IN_VIEW = 3 * COLUMNS;
const NORMAL_LOOK = { title: '普通', ground: 'item-rare' };
/**
 * Types without an entry here, such as NORMAL, fall back to `NORMAL_LOOK`.
 */
const LOOKS: Partial<Record<FishType, typeof NORMAL_LOOK>> = {
  AWARD: { title: '奖金鱼', ground: 'item-legend' },
  SPECIAL: { title: '特殊', ground: 'item-fine' },
  BOSS: { title: 'BOSS', ground: 'item-epic' },
};

/**
 * The worth is the remark if there is one, otherwise the value. A value of 0 still shows as "0",
 * while a fish with neither gets an empty label.
 */
function FishItem({ kind, name, type, value, remark }: FishEntry) {
  const { title, ground } = LOOKS[type] ?? NORMAL_LOOK;
  return (
    <node name="FishItem" {...CELL}>
      <Panel picture={ground} {...CELL} />
      {type === 'BOSS' && (
        <Sprite name="bossLight" picture="rays" width={180} height={180} y={8} color={colors.gold} />
      )}
      <FittedFish kind={kind} width={156} height={104} y={8} />
      <Label {...text.count} string={title} size={18} color={colors.gold} anchorX={0} x={-80} y={74} />
      <Panel picture="purse" width={172} height={40} y={-66} />
      <Label {...text.count} name="fishName" string={name} size={20} anchorX={0} x={-74} y={-66} fit={88} />
      <Label
        {...text.gold}
        name="fishValue"
        string={remark || String(value ?? '')}
        size={24}
        anchorX={1}
        x={74}
        y={-66}
        fit={58}
      />
    </node>
  );
}

/** What each fish is worth. */
export class FishSpeciesPop extends Component {
  ruleBtn!: Node;
  grid!: Node;

  override onLoad() {
    this.ruleBtn.active = isOn('showFishRate');
    // One row per frame, so that the popup opens smoothly.
    const rest = listFish().slice(IN_VIEW);
    // `splice` takes the cells out of `rest`, so the list shrinks until the timer cancels itself.
    // With 32 fish, 17 remain and arrive as 5, 5, 5 and 2. An empty `rest` adds nothing and
    // cancels on the first run.
    const adding = this.every(0, () => {
      for (const fish of rest.splice(0, COLUMNS)) this.grid.addChild(build(FishItem(fish)));
      if (!rest.length) adding.cancel();
    });
  }

  onRuleClick() {
    Popup('FishChancePrintedPop').show();
  }
}

export default screen(FishSpeciesPop, (pop, part) => (
  <PopupFrame title="鱼种图鉴" width={1120} height={640}>
    <Panel picture="well" width={1044} height={490} y={16} />
    <ScrollView width={1020} height={474} y={16}>
      <Layout
        name="fishItemContainer"
        nodeRef={part.grid}
        type="grid"
        grows
        width={1020}
        gapX={10}
        gapY={10}
        padding={{ left: 10, top: 4, bottom: 4 }}
      >
        {listFish().slice(0, IN_VIEW).map(FishItem)}
      </Layout>
    </ScrollView>
    <Label {...text.body} size={22} string="金边为奖金鱼，捕获奖金鱼会将10%的金币灌入奖池。" y={-260} />
    <node ref={part.ruleBtn} width={140} height={64} x={440} y={-260} click={() => pop.onRuleClick()}>
      <Label {...text.gold} size={24} string="概率公示" />
      <Sprite picture="white" width={100} height={2} y={-17} color={colors.gold} />
    </node>
  </PopupFrame>
));
