/*
 * Shows one tab per draw level with the prizes of that level, and below them what the player still
 * lacks for the next one. Data arrives through initData, either from the caller that opened the
 * popup or from the two chained requests in onLoad, so it may run more than once. It stores the
 * levels and selects the tab of the level that would be drawn; choosing a tab then fills the
 * cards. The draw button hands that same level to the DrawAnimation popup, whichever tab is open.
 */
import {
  Button,
  Component,
  Digits,
  easings,
  Label,
  Layout,
  type Node,
  type ProgressBar,
  Sprite,
  scaleTo,
  screen,
} from '#engine';
import { closePopup, Linker, newBuryingPoint, Popup } from '#framework';
import { FittedFish } from '#src/room/art/sea-window.tsx';
import {
  CLICK_CANCEL,
  CLICK_START,
  loadContent,
  Meter,
  Panel,
  PopupFrame,
  PushButton,
  RadioButton,
  text,
} from '#ui';
import type { DrawCondition, DrawLevel } from './endpoints.ts';
import { type FreeDrawItem, PrizeCard } from './free-draw-item.tsx';
import { findLevels, hintOnce } from './levels.ts';

/**
 * The position in this list is the link to the data: entry 0 belongs to levels[0], and so on. A
 * change of order here must match the order of the server's levels.
 */
const TABS = [
  { name: 'FreeDrawCommon', title: '普通抽奖', icon: 'draw-clover' },
  { name: 'FreeDrawBronze', title: '青铜抽奖', icon: 'medal-3' },
  { name: 'FreeDrawSilver', title: '白银抽奖', icon: 'medal-2' },
  { name: 'FreeDrawGold', title: '黄金抽奖', icon: 'medal-1' },
  { name: 'FreeDrawPlatinum', title: '白金抽奖', icon: 'icon-vip' },
  { name: 'FreeDrawDiamond', title: '钻石抽奖', icon: 'jewel' },
];

/** The levels of the lucky draw with their prizes, and the player's progress towards the next one. */
export class FreeDrawPop extends Component {
  tabs!: RadioButton;
  awardListView!: Node;
  goldPool!: Digits;
  progress!: ProgressBar;
  progressBarText!: Digits;
  progressName!: Label;
  progressToyIcon!: Node;
  OpenAwardPoolBtn!: Node;
  DrawButton!: Node;

  private levels: DrawLevel[] = [];
  /**
   * Unset until initData has run, which makes onDrawClick do nothing before then.
   */
  private drawnLevel?: DrawLevel;
  /**
   * Grows to the longest prize list chosen so far and is then reused.
   */
  private readonly cells: FreeDrawItem[] = [];
  private tapHand?: Node;

  override onLoad() {
    newBuryingPoint('A_VELQUIN0115000951');
    const { tabs } = this;
    // The buttons must come in the order of TABS, because onTabChosen uses a button's index to
    // find its level.
    tabs.buttonArray = tabs.node.getComponentsBelow(Button);
    this.listen(tabs.node, CLICK_START, ({ detail }) => this.onTabChosen(detail));
    this.listen(tabs.node, CLICK_CANCEL, ({ detail }) => showTab(detail, false));
    // The levels are requested only after the condition has arrived, since initData needs both at
    // once.
    const loadLevels = (condition: DrawCondition) =>
      loadContent(this, Linker('GetFreeDrawLists'), (levels) => this.initData(levels, condition));
    loadContent(this, Linker('GetDrawCondition'), loadLevels);
    this.tapHand = hintOnce(1, this.DrawButton);
  }

  initData(levels: DrawLevel[], condition: DrawCondition) {
    const { current, drawn } = findLevels(levels, condition);
    const goal = levels[current];
    // An empty list gives a current index of -1, so there is no goal and the popup stays as it
    // was.
    if (!goal) return;
    // Stored before setState, because onTabChosen reads the prizes from this field.
    this.levels = levels;
    this.drawnLevel = levels[drawn];
    this.tabs.setState(drawn);
    // Kills are asked for first, and points only once the kills suffice. With 6 kills and 12400
    // points against a goal of 5 and 20000, the text is 12400:20000 and the bar stands at 0.62.
    const needsKills = condition.kill < goal.kill;
    const figure = needsKills ? 'kill' : 'score';
    this.progressToyIcon.active = needsKills;
    this.progressName.node.active = !needsKills;
    // The fallback covers a list with more levels than there are tabs.
    this.progressName.string = `${TABS[current]?.title ?? ''}所需奖池`;
    this.progressBarText.string = `${condition[figure]}:${goal[figure]}`;
    this.progress.progress = condition[figure] / goal[figure];
    this.goldPool.string = condition.score;
    // An index of 1 or more means that the first level is met. At 0 there is nothing to draw yet,
    // and the button that leads to the fish takes its place.
    this.DrawButton.active = current >= 1;
    this.OpenAwardPoolBtn.active = current < 1;
  }

  private onTabChosen(tab: Button) {
    showTab(tab, true);
    // Before the levels have arrived there are no prizes, and existing cards are hidden.
    const prizes = this.levels[this.tabs.buttonArray.indexOf(tab)]?.props ?? [];
    while (this.cells.length < prizes.length) this.cells.push(this.awardListView.addChildByClone(PrizeCard));
    for (const [index, cell] of this.cells.entries()) {
      const prize = prizes[index];
      // After a tab with six prizes, one with four hides the last two cards instead of removing
      // them.
      cell.node.active = prize !== undefined;
      if (prize) cell.initView(prize);
    }
    // Set anew on each choice, so the list springs open again from 0.8.
    this.awardListView.scaleY = 0.8;
    this.awardListView.run(scaleTo(0.25, 1, easings.back.out));
  }

  onCheckFishClick() {
    closePopup(this);
    Popup('FishSpeciesPop').show();
  }

  onDrawClick() {
    const level = this.drawnLevel;
    if (!level) return;
    newBuryingPoint('A_VELQUIN0115000952');
    this.tapHand?.destroy();
    closePopup(this);
    // The level was read into a constant before closing, so the callback does not depend on this
    // popup's fields.
    Popup('DrawAnimation').show((cards) => cards.initAnim(level));
  }
}

function showTab({ node }: Button, isChosen: boolean) {
  // Relies on each tab holding a child named face, as the markup below gives it.
  node.find('face', Sprite)!.picture = isChosen ? 'button-gold' : 'tab';
}

/**
 * Subtracting 2.5 centres exactly six tabs, from -415 to 415, with gaps of 4 between widths of
 * 162. The kill caption and the points caption share one place, so initData shows just one of
 * them.
 */
export default screen(FreeDrawPop, (pop, part) => (
  <PopupFrame title="幸运抽奖" width={1100} height={620}>
    <Panel picture="draw-table" width={1046} height={566} />
    <Sprite picture="halo" width={1000} height={420} y={30} color={0xff7ae0} opacity={120} />
    <RadioButton ref={part.tabs} y={208}>
      {TABS.map(({ name, title, icon }, index) => (
        <Button name={name} width={162} height={68} x={(index - 2.5) * 166} shrinks={false}>
          <Panel name="face" picture="tab" width={162} height={68} />
          <Sprite picture={icon} width={40} height={40} x={-50} y={3} />
          <Label {...text.count} string={title} x={20} y={3} />
        </Button>
      ))}
    </RadioButton>
    <Layout nodeRef={part.awardListView} grows gapX={16} height={200} y={54} />
    <Label {...text.body} string="击杀奖金鱼可持续积累奖池!" y={-82} />
    <node x={-370} y={-188}>
      <Panel picture="well" width={250} height={124} />
      <Sprite picture="coins-3" width={72} height={63} x={-72} y={28} />
      <Label {...text.heading} string="我的奖池" x={30} y={26} />
      <Digits ref={part.goldPool} font="gold" size={40} string="0" y={-28} fit={220} />
    </node>
    <node x={-10} y={-188}>
      <Panel picture="well" width={440} height={124} />
      <node ref={part.progressToyIcon} y={26}>
        <FittedFish kind="fish_jinbianyu" width={70} height={52} x={-116} />
        <Label {...text.heading} string="击杀奖池鱼数量" x={24} />
      </node>
      <Label {...text.gold} ref={part.progressName} y={26} active={false} />
      <Meter ref={part.progress} width={390} height={38} y={-26} look="gold" />
      <Digits ref={part.progressBarText} font="white-ratio" size={24} y={-26} fit={350} />
    </node>
    <node x={360} y={-190}>
      <PushButton
        nodeRef={part.OpenAwardPoolBtn}
        text="查看奖金鱼"
        look="plain"
        width={250}
        height={92}
        click={() => pop.onCheckFishClick()}
      />
      <PushButton
        name="DrawButton"
        nodeRef={part.DrawButton}
        text="抽奖"
        width={250}
        height={92}
        active={false}
        click={() => pop.onDrawClick()}
      />
    </node>
  </PopupFrame>
));
