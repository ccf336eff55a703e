/*
 * Presents a purchased skin and reveals the other items of the purchase one by one. `init` fills
 * the popup, keeps the skin's id and starts the button's countdown. `onButtonClick` closes the
 * popup and hands that id to the same button component, which does the equipping.
 */
import { build, Component, easings, Layout, type Node, Sprite, scaleTo, screen } from '#engine';
import { closePopup } from '#framework';
import { type AwardTipEntry, awardTipCell } from '#src/ui/popups/AwardTipsPop.tsx';
import { EquipButton, type SkinEquipper } from './equip-button.tsx';
import { Showcase } from './showcase.tsx';

const CELL_SECONDS = 0.3;
const CELL_SIZE = 104;
const CELL_GAP = 24;
const ROW_WIDTH = 1100;

/** Shows a cannon skin that the player has bought, with the rest of the purchase, and equips it after a countdown. */
export class AwardSkinTipsPop extends Component {
  readonly outsideClose = false;
  cannonSprite!: Sprite;
  awardContainer!: Node;
  equipButton!: SkinEquipper;
  private awardSkinId?: number;
  private isEquipping = false;

  /** The first row stands for the skin itself. */
  init(rows: AwardTipEntry[], awardSkinId: number) {
    const { awardContainer } = this;
    this.awardSkinId = awardSkinId;
    this.cannonSprite.loadPropImage(`cannon-${awardSkinId}`, 250, 250);
    const others = rows.slice(1);
    // Shrinks a row that would be too wide: ten cells need 10 * 128 = 1280, giving a scale of
    // about 0.86, while eight need 1024 and keep 1. With no other items the division gives
    // Infinity, and the scale is 1.
    awardContainer.scale = Math.min(1, ROW_WIDTH / (others.length * (CELL_SIZE + CELL_GAP)));
    for (const [index, row] of others.entries()) {
      const cell = awardContainer.addChild(build(awardTipCell(row, CELL_SIZE)));
      cell.opacity = 0;
      this.after(index * CELL_SECONDS, () => {
        cell.opacity = 255;
        cell.scale = 0.3;
        cell.run(scaleTo(0.35, 1, easings.back.out));
      });
    }
    this.equipButton.countDown();
  }

  onButtonClick() {
    const skinId = this.awardSkinId;
    // The flag is never cleared, so one popup equips at most once, however often the button is
    // clicked.
    if (skinId === undefined || this.isEquipping) return;
    this.isEquipping = true;
    closePopup(this);
    this.equipButton.equip(skinId);
  }
}

export default screen(AwardSkinTipsPop, (pop, part) => (
  <node width={ROW_WIDTH} height={680}>
    <Showcase title="获得新炮台" glow={0x9a4aff}>
      <Sprite ref={part.cannonSprite} width={250} height={250} />
    </Showcase>
    <Layout nodeRef={part.awardContainer} width={ROW_WIDTH} height={130} gapX={CELL_GAP} y={-152} />
    <EquipButton ref={part.equipButton} width={250} y={-284} click={() => pop.onButtonClick()} />
  </node>
));
