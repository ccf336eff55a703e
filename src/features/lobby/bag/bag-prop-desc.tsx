/*
 * Presents one item or skin in a panel that slides down over the grid and back up. Both show
 * methods fill the title, picture and text through a common opening step, then replace the details
 * with what suits the entry: an equip button, VIP card controls, or a price and a gift button. A
 * flag marks the slide, and closing is ignored until it has ended. Equipping asks the server and
 * redraws the details from its reply, while giving is handed to the owner of this view.
 */
import {
  Component,
  type Element,
  easings,
  having,
  Label,
  Mask,
  moveTo,
  type Node,
  RichText,
  redraw,
  Sprite,
  screen,
} from '#engine';
import { gx, Linker, RequestLock, Sound, Toast } from '#framework';
import type { BagSkin, Prop } from '#platform';
import { isOn } from '#platform';
import {
  CannonSkinsAssets,
  CloseButton,
  colors,
  isFreeTrial,
  Panel,
  PushButton,
  skinTimeLeft,
  text,
} from '#ui';
import { VipCards } from './vip-cards.tsx';

const AREA = { width: 752, height: 576 };
const PANEL_HEIGHT = 380;
/**
 * (576 - 380) / 2 = 98 puts the top edge of the panel at the top of the area.
 */
const SHOWN_Y = (AREA.height - PANEL_HEIGHT) / 2;
/**
 * At 98 + 380 = 478 the bottom edge touches the top of the area, so the mask hides the whole
 * panel.
 */
const HIDDEN_Y = SHOWN_Y + PANEL_HEIGHT;
/** The middle of the column beside the picture. */
const TEXT_X = 104;
const BUTTON = { width: 220, x: TEXT_X, y: -116 };

const GIFTABLE = 16;
/**
 * Recognised by its name, in upper or lower case, so a renamed card would lose its controls.
 */
const isVipCard = ({ name }: Prop) => /vip经验/i.test(name);
/** The pictures of skins from events and the shop have wider margins. */
const skinPictureSize = (skinId: number) => (skinId >= 4001 && skinId < 6000 ? 120 : 80);

/** Describes an item or a skin, and equips, uses or gives it. It slides in over the grid. */
export class BagPropDescPopItem extends Component {
  panel!: Node;
  title!: Label;
  picture!: Sprite;
  about!: RichText;
  /** Holds the parts that differ between the views. */
  details!: Node;
  onGive?: (prop: Prop) => void;
  /**
   * Public because the grid also ignores taps while the panel slides.
   */
  isMoving = false;
  /**
   * The skin on show, or undefined while an item shows. A late equip reply relies on this to leave
   * an item's details alone.
   */
  private skin?: BagSkin;
  private readonly lock = new RequestLock();

  showSkin(skin: BagSkin) {
    this.skin = skin;
    const picture = CannonSkinsAssets.getCannonSkin(skin.skinId);
    this.open(skin.cannonName, skin.cannonDesc, picture, skinPictureSize(skin.skinId));
    this.showSkinDetails(skin);
  }

  /**
   * Asks the account for the equipped skin on each call, so calling it again after equipping is
   * enough to add the tick and disable the button. The time left shows only for a skin that is
   * neither equipped nor a system skin.
   */
  private showSkinDetails(skin: BagSkin) {
    const isEquipped = gx.account.batteryConfig.getEquipBattery() === skin.skinId;
    this.setDetails(
      <node>
        {isEquipped && <Sprite name="equipped" picture="tick" width={70} height={64} x={-168} y={-72} />}
        {!isEquipped && !skin.isSystem && (
          <Label {...text.gold} string={skinTimeLeft(skin.useEndTime)} x={TEXT_X} y={-44} />
        )}
        <PushButton
          {...BUTTON}
          name="equip"
          text={isEquipped ? '已装备' : '装备'}
          disabled={isEquipped}
          click={() => this.equip(skin)}
        />
      </node>,
    );
  }

  private equip(skin: BagSkin) {
    const { batteryConfig } = gx.account;
    Linker('UseSkinCannon', { skinCannonId: skin.skinId })
      .holding(this.lock)
      .request((reply) => {
        // A reply without a skin id changes nothing: no toast, no sound, and the equipped skin
        // stays.
        if (reply?.skinCannonId === undefined) return;
        Toast('装备成功！').show();
        Sound.playSound('sCannonChange');
        batteryConfig.setEquipBattery(reply.skinCannonId);
        // The page may be closed, or another entry chosen, before the reply. So this redraws the
        // skin that shows now, which need not be the one from the request.
        if (this.isValid && this.skin) this.showSkinDetails(this.skin);
      });
  }

  showProp(prop: Prop) {
    this.skin = undefined;
    this.open(prop.name, prop.desc, prop.icon, 80);
    if (isVipCard(prop)) {
      this.setDetails(<VipCards prop={prop} x={TEXT_X} />);
      return;
    }
    // A missing price and a price of 0 both count as not for sale, and free trials show no price
    // either.
    const isSold = Boolean(prop.buyDiamond) && !isFreeTrial(prop.propId);
    const isGift = prop.effectType === GIFTABLE && isOn('sendWarHead');
    this.setDetails(
      <node>
        {isSold && <Label {...text.gold} string={`价格：${prop.buyDiamond}钻石/个`} x={TEXT_X} y={-44} />}
        {isGift && <PushButton {...BUTTON} text="赠送" icon="icon-gift" click={() => this.give(prop)} />}
      </node>,
    );
  }

  /**
   * If the panel is still sliding in, close() does nothing, but the gift form opens all the same.
   */
  private give(prop: Prop) {
    this.close();
    this.onGive?.(prop);
  }

  private setDetails(details: Element) {
    redraw(this.details, details);
  }

  /**
   * Starts from the hidden position even if another entry is already on show, so each choice
   * slides in anew.
   */
  private open(name: string, about = '', picture: string, size: number) {
    this.node.active = true;
    this.title.string = name;
    this.about.string = about;
    this.picture.loadPropImage(picture, size, size);
    this.panel.y = HIDDEN_Y;
    this.isMoving = true;
    this.panel.run(moveTo(0.25, 0, SHOWN_Y, easings.back.out), () => {
      this.isMoving = false;
    });
  }

  close() {
    if (this.isMoving) return;
    this.isMoving = true;
    this.panel.run(moveTo(0.1, 0, HIDDEN_Y), (isFinished) => {
      this.isMoving = false;
      // The node is switched off only after a complete slide; doing it earlier would cut the panel
      // off on its way out.
      if (isFinished) this.node.active = false;
    });
  }
}

/**
 * The view starts switched off and is clipped to the area of the grid. A tap beside the panel
 * reaches the backdrop and closes the view; the panel swallows its own touches, so a tap on it
 * does not.
 */
export const Description = screen(BagPropDescPopItem, (view, part) => (
  <node {...AREA} active={false} also={having(Mask)}>
    <node {...AREA} name="backdrop" click={() => view.close()} />
    <Panel {...AREA} picture="well" color={0} opacity={190} />
    <Panel nodeRef={part.panel} picture="card-epic" width={AREA.width} height={PANEL_HEIGHT} swallowsTouches>
      <Sprite picture="rays" width={290} height={290} x={-226} opacity={170} />
      <Sprite ref={part.picture} x={-226} scale={1.8} />
      <Label {...text.title} ref={part.title} color={colors.gold} x={TEXT_X} y={130} fit={340} />
      <RichText {...text.count} ref={part.about} wrap={460} lineHeight={34} anchorY={1} x={TEXT_X} y={90} />
      <node nodeRef={part.details} />
      <CloseButton x={328} y={142} click={() => view.close()} />
    </Panel>
  </node>
));
