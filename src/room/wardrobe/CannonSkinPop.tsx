/*
 * Lists cannon skins as cells, marks the worn one and sends the player's choice to the server.
 * `init` rebuilds the cells from the account's data. A press on a wear button only sends a
 * message: the mark moves when the account's refresh event makes `markWorn` read the skin again.
 * The get button of a locked skin closes this pop-up and leads to where the skin can be obtained.
 */
import { Component, Layout, type Node, ScrollView, screen } from '#engine';
import { closePopup, gx, Popup, Toast } from '#framework';
import { EVENT_REFRESH_WQUIPMENT, isOn, LEVEL_OF_LEVEL_SKIN, SKIN_IDS } from '#platform';
import { Panel, PopupFrame } from '#ui';
import { CannonSkinMsg } from '../messages/cannons.ts';
import type { CannonBattery } from '../seats/battery.ts';
import { type CannonSkinItem, SkinCell, type WardrobeSkin } from './skin-item.tsx';

/** Skins that are listed even if the player doesn't own them. */
const ADVERTISED: number[] = [SKIN_IDS.pioneer, SKIN_IDS.firstCharge];
/** VIP skins have their VIP level as their id. */
const isVipSkin = (skinId: number) => skinId < 1000;

/**
 * The order of the result is the order of the cells. At VIP level 3, the VIP skins 1 to 3 are
 * unlocked and 4 upwards are locked.
 */
function listSkins(isNoble: boolean): WardrobeSkin[] {
  const { batteryConfig, vipConfig, ownCannonLevel, vipLevel } = gx.account;
  const owns = (skinId: number) => batteryConfig.getHasBatteryById(skinId) !== undefined;
  const vipLevels = (vipConfig.data ?? []).map((row) => row.vipLevel).filter((level) => level > 0);
  // A skin stays only if the lookup by id still finds it among the owned ones and it has a config
  // entry.
  const others = batteryConfig
    .gethasBattery()
    .map(({ skinCannonId }) => skinCannonId)
    .filter((skinId) => owns(skinId) && batteryConfig.getBatteryById(skinId));
  // The `Set` keeps an advertised skin that is also owned from being listed twice; it appears at
  // its advertised position, ahead of the other owned skins.
  return [
    { skinId: SKIN_IDS.base, isUnlock: true },
    { skinId: SKIN_IDS.level, isUnlock: ownCannonLevel >= LEVEL_OF_LEVEL_SKIN },
    { skinId: SKIN_IDS.noble, isUnlock: isNoble },
    ...vipLevels.map((skinId) => ({ skinId, isUnlock: skinId <= vipLevel })),
    ...[...new Set([...ADVERTISED, ...others])].map((skinId) => ({ skinId, isUnlock: owns(skinId) })),
  ];
}

/** The wardrobe: the skins that the cannon can wear, and how to get the others. */
export class CannonSkinPop extends Component {
  scroller!: ScrollView;
  container!: Node;
  private cells: CannonSkinItem[] = [];
  /**
   * The cell that carries the mark, or undefined if the worn skin has no cell.
   */
  private wearItem: CannonSkinItem | undefined;

  override onLoad() {
    // The seat manager equips a skin when the server has confirmed it for the player's seat.
    this.listen(gx.account, EVENT_REFRESH_WQUIPMENT, () => this.markWorn());
  }

  init(battery?: CannonBattery) {
    this.container.destroyChildren();
    this.cells = listSkins(Boolean(battery?.data?.isNoble)).map((skin) => this.addCell(skin));
    this.markWorn();
    const worn = this.wearItem?.node;
    // Cells lie at negative y below the container's top, so `-worn.y` is the distance down to the
    // cell. Taking off half the view's height centres it: for y -600 in a view 530 high the offset
    // is 335.
    if (worn) this.scroller.scrollToOffset({ y: -worn.y - this.scroller.node.height / 2 });
  }

  private addCell(skin: WardrobeSkin) {
    const cell = this.container.addChildByClone(SkinCell);
    cell.node.name = `skin-${skin.skinId}`;
    cell.init(skin);
    cell.wearBtn.click = () => this.onWearItem(skin);
    cell.getBtn.click = () => this.onGetItem(skin);
    return cell;
  }

  private markWorn() {
    const { skinId } = gx.account.cannonConfig;
    const cell = this.cells.find(({ data }) => data.skinId === skinId);
    // Without this, a refresh that leaves the skin unchanged would replay the cell's animation.
    if (cell === this.wearItem) return;
    // After a repeated `init` the old cell has been destroyed along with the container's children.
    if (this.wearItem?.isValid) this.wearItem.onUnwear();
    this.wearItem = cell;
    cell?.onWeared();
  }

  onWearItem({ skinId }: WardrobeSkin) {
    gx.WSLinkManager?.send(CannonSkinMsg, { skinId });
  }

  /** Opens the screen where a locked skin can be obtained. */
  onGetItem({ skinId }: WardrobeSkin) {
    const { showFirstChargeBtn } = gx.account;
    closePopup(this);
    // The base skin's id would pass as well, but that skin is always unlocked and so has no
    // visible get button.
    if (isVipSkin(skinId)) {
      Popup('VipPrivilegeNewPop').show();
    } else if (skinId === SKIN_IDS.level) {
      Toast('20倍炮解锁哦').show();
    } else if (skinId !== SKIN_IDS.firstCharge) {
      // The noble and pioneer skins end up here. The remaining skins are listed only when owned,
      // so they are not locked.
      Popup('VipCardPop')
        .openingScale(1)
        .show((pop) => pop.init('week'));
    } else if (showFirstChargeBtn && isOn('firstCharge')) {
      Popup('FirstChargePop').openingScale(1).show();
    } else {
      // Reached for the first-charge skin when its offer is no longer shown or is switched off.
      Popup('BatteryShopPop').show();
    }
  }
}

export default screen(CannonSkinPop, (_, part) => (
  <PopupFrame title="更换炮台" width={1060} height={640}>
    <Panel picture="well" width={988} height={546} y={-14} />
    <ScrollView ref={part.scroller} width={972} height={530} y={-14}>
      <Layout nodeRef={part.container} type="grid" alignX="left" width={948} gapX={12} gapY={8} grows />
    </ScrollView>
  </PopupFrame>
));
