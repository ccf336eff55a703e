/*
 * Lets the player choose a prize and pay for it with fragments. On load the configured prizes
 * become cells; clicking one goes through `select`, which updates the mark, the preview and the
 * cost, and then the button according to the fragments owned. Forging sends the chosen id, shows
 * the awards and accepts the next forging once they are closed. If the guide was started, the
 * first awards to close are followed by an offer to go back to a game room.
 */
import {
  build,
  Component,
  clone,
  easings,
  forever,
  having,
  Label,
  Layout,
  moveBy,
  type Node,
  RichText,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { gx, Linker, newBuryingPoint, Sound, Toast } from '#framework';
import { EVENT_PROPS_CHANGE } from '#platform';
import {
  countText,
  FittedPicture,
  FrameWell,
  Glory,
  GuideShadow,
  Panel,
  PushButton,
  propById,
  Sparkles,
  type TextButton,
  text,
} from '#ui';
import type { ForgeEntry } from './endpoints.ts';

const CELLS = 6;
/**
 * Six cells fill the grid of 660 by 400 in three columns and two rows: 3 × 204 plus two gaps of 12
 * is 636, and 2 × 190 plus one gap of 8 is 388.
 */
const CELL = { width: 204, height: 190 };

/** Moves its node up and down by `height` in a loop. A guide's copy of the node moves too. */
class Bob extends Component {
  /**
   * Read once, on load. A negative value makes the node start downwards, as the preview does with
   * -30. Each loop adds the height and takes it away again, so the node does not drift.
   */
  height = 20;

  override onLoad() {
    const move = (height: number) => moveBy(1, 0, height, easings.quad.inOut);
    this.node.run(forever(sequence(move(this.height), move(-this.height))));
  }
}

/** The storm's second tab: fragments are forged into a prize of the player's choice. */
export class StormForgeNode extends Component {
  cells!: Node;
  tip!: Node;
  preview!: Sprite;
  cost!: RichText;
  fragments!: Label;
  button!: TextButton;
  highlight!: Node;
  private entries: ForgeEntry[] = [];
  private selected?: ForgeEntry;
  private isPending = false;
  private isGuiding = false;

  override onLoad() {
    const { warheadStormPropExchangess: entries = [] } = gx.account.initConfig;
    // Sorts a copy, since `sort` works in place and would reorder the account's configuration.
    // Entries beyond the sixth in `seq` order are not shown.
    this.entries = [...entries].sort((a, b) => a.seq - b.seq).slice(0, CELLS);
    for (const entry of this.entries)
      this.cells.addChild(build(<ForgeCell entry={entry} select={() => this.select(entry)} />));
    // Must come after the cells are added: their marks start out visible, and this call turns them
    // off and puts the cost and button in their empty state.
    this.clearSelect();
    this.listen(gx.account, EVENT_PROPS_CHANGE, () => this.updateForgePropNum());
    newBuryingPoint('A_VELQUIN0116000205');
  }

  clearSelect() {
    this.select(undefined);
  }

  /**
   * Relies on the cells having the same order as `entries`. Without an entry no cell matches, so
   * every mark goes off, the preview is hidden and the cost reads ???.
   */
  private select(entry: ForgeEntry | undefined) {
    this.selected = entry;
    for (const [index, cell] of this.cells.children.entries())
      cell.find('mark')!.active = this.entries[index] === entry;
    this.preview.node.active = Boolean(entry);
    if (entry) this.preview.loadPropImage(propById(entry.targetPropId).icon, 130, 130);
    this.cost.string = `需要消耗<color=#ffeb0f>${entry?.sourcePropNum ?? '???'}</c><br/>个锻造碎片`;
    this.updateForgePropNum();
  }

  /**
   * Runs on every selection and whenever the player's props change. The button needs a selection
   * and enough fragments: at a cost of 30, 29 leave it disabled and 30 enable it.
   */
  updateForgePropNum() {
    const { propNum } = gx.account.propsConfig.getPropByName('forgeFragment');
    const canForge = this.selected !== undefined && propNum >= this.selected.sourcePropNum;
    this.fragments.string = `剩余锻造碎片：${propNum}个`;
    this.button.disabled = !canForge;
    this.highlight.active = canForge;
  }

  /**
   * Points at the first cell and selects it in the callback; with no entries it does nothing. The
   * tip is copied into the guide's parent, with its position converted to that parent's
   * coordinates so that the copy lines up with the original.
   */
  showForgeGuide() {
    const [first] = this.entries;
    if (!first) return;
    this.isGuiding = true;
    GuideShadow(this.cells.children[0])
      .setForce(true)
      .setCbk(() => this.select(first))
      .show(({ parent }) => parent?.addChild(clone(this.tip)).setPosition(parent.pointFrom(this.tip)));
  }

  /**
   * A click while a forging is under way gets a message, and one without a selection is ignored.
   * The pending flag is released here only on failure; after a success it stays until the awards
   * are closed, so one click cannot pay twice.
   */
  onForge() {
    const { selected } = this;
    if (this.isPending) Toast('锻造中，请稍候').show();
    if (this.isPending || !selected) return;
    this.isPending = true;
    Sound.playSound('sCannonUnlock');
    Linker('WarheadStormForge', { id: selected.id })
      .finally((end) => {
        if (end !== 'success') this.isPending = false;
      })
      .request((reply) =>
        gx.PopupManager.showAwardTipsByData(reply).finally(this.whileValid(() => this.onAwardsClosed())),
      );
    newBuryingPoint('A_VELQUIN0116000207', { evevntcontent: selected.targetPropNum });
  }

  /**
   * The guide flag is cleared after the first awards, so later forgings in this tab do not bring
   * up the offer again.
   */
  private onAwardsClosed() {
    if (this.isGuiding) offerReturnToRoom();
    this.isGuiding = false;
    this.isPending = false;
    newBuryingPoint('A_VELQUIN0116000208');
  }
}

/**
 * Confirming enters the account's default normal room; declining only records the event and leaves
 * the player in the forge.
 */
function offerReturnToRoom() {
  newBuryingPoint('A_VELQUIN0116000209');
  Toast('兑换成功，马上就能兑换话费啦！\n让我们返回渔场继续赢取话费吧！')
    .dialogStyle((dialog) => dialog.setEnsureBtnTxt('继续赢话费'))
    .show(
      () => {
        gx.SceneManager.enterGameRoom(gx.account.roomConfig.defaultNormalRoomId);
        newBuryingPoint('A_VELQUIN0116000210');
      },
      () => newBuryingPoint('A_VELQUIN0116000211'),
    );
}

/**
 * The panel named `mark` is the frame that `select` switches on and off by that name. It lies
 * above the ground panel but below the picture and label, so it does not cover them.
 */
function ForgeCell({ entry, select }: { entry: ForgeEntry; select: () => void }) {
  const { name, icon } = propById(entry.targetPropId);
  const amount = countText({ propId: entry.targetPropId, propNum: entry.targetPropNum }, 'plain');
  return (
    <node {...CELL} click={select}>
      <Panel picture="frame-ground" {...CELL} color={0x5a0c24} />
      <Panel name="mark" picture="frame-light" {...CELL} color={0xffc83a} />
      <Sprite picture="halo" width={170} height={150} y={22} color={0xff9a3c} />
      <node y={14} also={having(Bob)}>
        <FittedPicture picture={icon} size={80} />
      </node>
      <Label {...text.gold} size={24} string={name + amount} y={-56} fit={170} />
    </node>
  );
}

/**
 * The tip has a ref because the guide copies it. The highlight is placed before the button so that
 * it glows behind it.
 */
export const ForgeTab = screen(StormForgeNode, (tab, part) => (
  <node>
    <Label {...text.heading} nodeRef={part.tip} string="选择想要的锻造奖励" x={-210} y={192} />
    <Layout nodeRef={part.cells} type="grid" width={660} height={400} gapX={12} gapY={8} x={-210} y={-28} />
    <FrameWell width={390} height={430} x={340} y={-10}>
      <Glory size={250} y={96} />
      <Sprite picture="storm-anvil" width={200} height={100} y={4} />
      <node y={140} also={having(Bob, { height: -30 })}>
        <Sprite ref={part.preview} />
      </node>
      <Sparkles width={220} height={160} y={100} count={4} />
      <Sprite picture="forgeFragment" width={64} height={64} x={-112} y={-76} />
      <RichText {...text.body} ref={part.cost} size={22} x={10} y={-76} />
      <Sprite nodeRef={part.highlight} picture="halo" width={380} height={150} y={-144} color={0xffe27a} />
      <PushButton
        ref={part.button}
        name="forge"
        text="开始锻造"
        width={240}
        height={72}
        y={-144}
        click={() => tab.onForge()}
      />
      <Label {...text.body} ref={part.fragments} size={20} y={-194} fit={350} />
    </FrameWell>
  </node>
));
