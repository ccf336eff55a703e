/*
 * Shows one skin in the wardrobe as worn, wearable or locked. `init` sets what depends on the skin
 * and its lock, then calls `onUnwear` to settle the card and the buttons. From then on the owner
 * moves the mark with `onWeared` and `onUnwear`, and also supplies the click handlers of both
 * buttons.
 */
import { Component, easings, Label, type Node, Sprite, scaleTo, screen } from '#engine';
import { CannonSkinsAssets, colors, Panel, PushButton, type TextButton, text } from '#ui';

const CELL = { width: 180, height: 244 };
const LOCKED_TINT = 0x969696;

export interface WardrobeSkin {
  skinId: number;
  /** Whether the player may wear it. */
  isUnlock: boolean;
}

/** One skin in the wardrobe. */
export class CannonSkinItem extends Component {
  data: WardrobeSkin = { skinId: 0, isUnlock: true };
  face!: Node;
  card!: Sprite;
  icon!: Sprite;
  title!: Label;
  lock!: Node;
  worn!: Node;
  getBtn!: TextButton;
  wearBtn!: TextButton;

  init(data: WardrobeSkin) {
    const { skinId, isUnlock } = data;
    this.data = data;
    this.icon.loadPropImage(CannonSkinsAssets.getCannonSkin(skinId), 130, 130);
    this.title.string = CannonSkinsAssets.getCannonName(skinId);
    this.lock.active = this.getBtn.node.active = !isUnlock;
    // Tints the face alone; the lock and the buttons are its siblings and keep their colours.
    // Nothing here removes the tint, so a cell should serve one skin only.
    if (!isUnlock) this.face.setCascadeColor(LOCKED_TINT);
    this.onUnwear();
  }

  onWeared() {
    this.showWorn(true);
    // Starts small so that the icon visibly pops: the easing overshoots full size before it
    // settles at 1.
    this.icon.node.scale = 0.6;
    this.icon.node.run(scaleTo(0.35, 1, easings.back.out));
  }

  onUnwear() {
    this.showWorn(false);
  }

  private showWorn(isWorn: boolean) {
    const { isUnlock } = this.data;
    this.card.picture = isWorn ? 'card-gold' : isUnlock ? 'card-epic' : 'card';
    this.worn.active = isWorn && isUnlock;
    this.wearBtn.node.active = !isWorn && isUnlock;
  }
}

/**
 * The two buttons and the worn note share one spot, because the conditions in `init` and
 * `showWorn` let just one of them be active at a time.
 */
const BUTTON = { width: 148, height: 64, y: -78 };

export const SkinCell = screen(CannonSkinItem, (_, part) => (
  <node {...CELL}>
    <node ref={part.face}>
      <Panel ref={part.card} picture="card" {...CELL} />
      <Sprite picture="rays" width={150} height={150} y={42} opacity={110} />
      <Sprite ref={part.icon} y={46} />
      <Label {...text.count} ref={part.title} y={-28} fit={150} />
    </node>
    <Sprite nodeRef={part.lock} picture="icon-lock" width={42} height={42} x={58} y={90} />
    <Label {...text.gold} nodeRef={part.worn} string="使用中" color={colors.white} y={BUTTON.y} />
    <PushButton name="get" ref={part.getBtn} text="获取" look="gold" {...BUTTON} />
    <PushButton name="wear" ref={part.wearBtn} text="装备" look="green" {...BUTTON} />
  </node>
));
