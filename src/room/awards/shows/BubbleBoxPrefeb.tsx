/*
 * Keeps a floating bubble in step with the account's cannon level. `start` subscribes to level
 * changes and screen touches and then fills the bubble through `updateBubble`, which also runs
 * after each upgrade. When a level has no box, the bubble destroys itself for good, so a later
 * level with a box needs a new one.
 */
import { Component, easings, forever, Label, moveBy, type Node, Sprite, scaleTo, screen } from '#engine';
import { gx } from '#framework';
import { EVENT_CANNON_UPGRADE, parseBoxRule } from '#platform';
import { BOX_KINDS, Panel, text } from '#ui';
import { TOUCH_SCREEN } from '../../scene/control-manager.ts';

/** A bubble on the unlock panel with the box that the next cannon level grants. A tap shows its details. */
export class BubbleBoxPrefeb extends Component {
  bubble!: Node;
  icon!: Sprite;
  plate!: Node;
  multiple!: Label;
  detail!: Node;
  detailIcon!: Sprite;
  boxName!: Label;
  boxType!: Label;
  description!: Label;

  override start() {
    // The two moves cancel out, so the bubble bobs by 6 without drifting. The details are outside
    // this node and stay still.
    this.bubble.run(forever(moveBy(1, 0, 6, easings.sine.inOut), moveBy(1, 0, -6, easings.sine.inOut)));
    this.listen(gx.account, EVENT_CANNON_UPGRADE, () => this.updateBubble());
    if (gx.ControlManager) this.listen(gx.ControlManager.node, TOUCH_SCREEN, () => this.closeBubbleBox());
    this.updateBubble();
  }

  /** Shows the box of the current cannon level, or removes the bubble when that has none. */
  updateBubble() {
    const { cannonConfig, cannonLevel } = gx.account;
    const { boxRule, boxIcon = '', boxDescr = '' } = cannonConfig.getLevelConfig(cannonLevel) ?? {};
    // A level without any configuration ends up here too, through the empty object above.
    if (!boxRule) {
      const panel = gx.ControlManager?.menuLayer?.unlockPanel;
      // Clears the panel's reference only if it still points to this bubble, so that one which has
      // since taken its place is kept.
      if (panel?.bubble === this) panel.bubble = undefined;
      this.node.destroy();
      return;
    }
    const { caption, name, kind } = parseBoxRule(boxRule);
    this.icon.loadImage(boxIcon, 67, 67);
    this.detailIcon.loadImage(boxIcon, 63, 63);
    this.plate.active = caption !== '';
    // The plate draws the suffix as a label of its own, so a caption of `80倍奖励` leaves `80` here.
    this.multiple.string = caption.replace('倍奖励', '');
    this.boxName.string = name;
    this.boxType.string = BOX_KINDS[kind] ?? '';
    this.description.string = boxDescr;
  }

  onBubbleClick() {
    const { detail } = this;
    detail.active = !detail.active;
    // A quick second tap may come while the details are still growing. Stopping that and resetting
    // the scale lets each opening start from 0.6.
    detail.stopActions();
    detail.scale = 0.6;
    if (detail.active) detail.run(scaleTo(0.2, 1, easings.back.out));
  }

  closeBubbleBox() {
    this.detail.active = false;
  }
}

/**
 * On the plate, the number is anchored at its right end and the suffix at its left, 1 apart, so
 * they read as one text whatever the number's length.
 */
export default screen(BubbleBoxPrefeb, (box, part) => (
  <node y={3}>
    <node ref={part.bubble} name="bubble" width={96} height={96} click={() => box.onBubbleClick()}>
      <Sprite picture="halo" width={150} height={150} color={0xffd84a} opacity={170} />
      <Sprite ref={part.icon} width={67} height={67} y={4} />
      <Sprite picture="air-bubble" width={100} height={100} />
      <Panel nodeRef={part.plate} picture="purse" width={104} height={28} y={-42}>
        <Label {...text.gold} ref={part.multiple} size={20} anchorX={1} x={-12} fit={34} />
        <Label {...text.count} size={16} string="倍奖励" anchorX={0} x={-11} fit={56} />
      </Panel>
    </node>
    <node ref={part.detail} name="detail" x={58} active={false}>
      <Panel picture="bubble" width={330} height={170} x={165} swallowsTouches>
        <Sprite picture="item-legend" width={80} height={80} x={-110} y={34} />
        <Sprite ref={part.detailIcon} width={63} height={63} x={-110} y={36} />
        <Label {...text.gold} ref={part.boxName} anchorX={0} x={-58} y={52} fit={200} />
        <Label {...text.hint} ref={part.boxType} anchorX={0} x={-58} y={18} />
        <Label {...text.body} ref={part.description} size={19} y={-42} wrap={296} />
      </Panel>
    </node>
  </node>
));
