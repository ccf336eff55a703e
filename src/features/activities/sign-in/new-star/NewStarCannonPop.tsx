/*
 * Presents a fixed cannon skin with up to two more awards, and equips it. `onLoad` fills in the
 * name and starts the button's countdown, while `init` adds the award cells. A press goes through
 * `onButtonClick` to the button's own `equip`, and the popup closes when the button reports back
 * through `onEquipped`.
 */
import { build, Component, having, Label, Layout, type Node, Sprite, screen } from '#engine';
import { closePopup } from '#framework';
import { EquipButton, type SkinEquipper } from '#src/room/awards/shows/equip-button.tsx';
import { CannonSkinsAssets, FeatureFrame, Glory, ItemCell, propById, Sparkles, Sway, text } from '#ui';
import { CANNON_ITEM, CANNON_SKIN } from './new-star-plan-item.tsx';

/** Presents the cannon of the new-star plan's last day, and equips it on a press or after a countdown. */
export class NewStarCannonPop extends Component {
  readonly outsideClose = false;
  cannonName!: Label;
  items!: Node;
  equipButton!: SkinEquipper;

  override onLoad() {
    this.cannonName.string = CannonSkinsAssets.getCannonName(CANNON_SKIN);
    this.equipButton.countDown({ showsZero: true });
  }

  /** Takes the day's awards, with the amounts as they are shown. */
  init(awards: { propId: number; propNumAdd: number }[]) {
    // The cannon is already the large picture, so its item is left out. Filtering comes before the
    // cut, so the cannon doesn't take one of the two places: from the cannon and three others, the
    // first two others are shown.
    for (const award of awards.filter(({ propId }) => propId !== CANNON_ITEM).slice(0, 2)) {
      // Cells are added to those already there, so a second `init` would show both sets.
      this.items.addChild(
        build(
          <ItemCell picture={propById(award.propId).icon} count={`X${award.propNumAdd}`} quality="legend" />,
        ),
      );
    }
  }

  onButtonClick() {
    this.equipButton.equip(CANNON_SKIN);
  }
}

export default screen(NewStarCannonPop, (pop, part) => (
  <FeatureFrame look="royal" title="获得史诗炮台" width={640} height={630} y={-18}>
    <Glory size={480} y={100} />
    <Sprite
      picture={`cannon-${CANNON_SKIN}`}
      width={270}
      height={270}
      y={116}
      also={having(Sway, { y: 10, seconds: 2.6 })}
    />
    <Sparkles width={400} height={280} y={110} />
    <Label {...text.gold} ref={part.cannonName} size={42} y={-38} />
    <Layout nodeRef={part.items} gapX={24} alignX="center" width={400} height={104} y={-128} />
    <EquipButton
      ref={part.equipButton}
      onEquipped={() => closePopup(pop)}
      width={280}
      height={84}
      y={-236}
      click={() => pop.onButtonClick()}
    />
  </FeatureFrame>
));
