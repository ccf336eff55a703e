import { Button, build, Component, Label, Sprite } from '#engine';
import { dateOf, gx, Popup } from '#framework';
import { countText, formatAmount, type ItemCount, itemAmount, propById } from '../amounts.ts';
import type { Described } from '../popups/DesViewPop.tsx';
import { text } from '../theme.ts';
import { CannonSkinsAssets } from './cannon-skins.ts';

/** An item's rarity, shown by its frame's colour. */
export type Quality = 'common' | 'fine' | 'rare' | 'epic' | 'legend';

interface Skin {
  skinId: number;
  /** Whether it is unlocked by the player's levels. */
  isSystem?: boolean;
  /** When the skin expires; absent if it never does. */
  useEndTime?: string;
  propId?: number;
}

const FREE_TRIAL_IDS = [23, 26];
const SECONDS_A_DAY = 86_400;
/** The minimum horizontal scale of an amount's characters. */
const MIN_SCALE_X = 0.7;

const daysUntil = (date: string) =>
  Math.ceil((dateOf(date).getTime() / 1000 - gx.account.serverTimestamp) / SECONDS_A_DAY);

/** Whether an item is a free trial of another one. */
export const isFreeTrial = (propId: number) => FREE_TRIAL_IDS.includes(propId);

/** A skin's remaining time: "2天", or "永久" if it never expires. */
export const skinTimeLeft = (useEndTime?: string) => (useEndTime ? `${daysUntil(useEndTime)}天` : '永久');

/** The script of an `ItemCell`. */
export class PropItem extends Component {
  quality: Quality = 'rare';
  /** The data for the description that a tap opens. */
  awardData: Described | undefined;

  /** Shows an item and its quantity. Does nothing without an item. */
  initItem(item?: ItemCount) {
    if (!item) return;
    const { icon } = propById(item.propId);
    this.showPicture(icon);
    this.showAmount(itemAmount(item));
    this.showNote(isFreeTrial(item.propId) ? '免费' : '');
    this.setUnselectedFrame();
    this.setAwardData({ propId: item.propId });
  }

  /** Shows a cannon skin and its remaining time. */
  initSkin({ skinId, isSystem, useEndTime, propId }: Skin) {
    const { batteryConfig } = gx.account;
    this.showPicture(CannonSkinsAssets.getCannonSkin(skinId));
    this.showAmount('');
    if (batteryConfig.getEquipBattery() === skinId) this.showNote('已装备');
    else if (isSystem) this.showNote('');
    else this.showNote(skinTimeLeft(useEndTime));
    this.setAwardData(propId ? { propId } : undefined);
  }

  /** Shows a skin awarded for a number of days; 0 means permanently. */
  initCannonSkinItem({ propId, propNum }: ItemCount) {
    this.showPicture(propById(propId).icon);
    this.showNote(propNum ? `${propNum}天` : '永久');
    this.setAwardData({ propId });
  }

  /** Shows a picture by its local name or its file name on the server. */
  showPicture(picture: string) {
    const size = this.node.width * 0.7;
    this.part('picture', Sprite).loadPropImage(picture, size, size);
  }

  /** A long amount is first condensed, which keeps its height, and only then made smaller. */
  showAmount(amount: string | number) {
    const label = this.part('count', Label);
    const room = this.node.width * 0.88;
    label.fit = room / MIN_SCALE_X;
    label.string = amount;
    label.node.scaleX = label.node.width > room ? room / label.node.width : 1;
  }

  refreshPropItemAmount(item: ItemCount) {
    this.showAmount(itemAmount(item));
  }

  FreshNum(item: ItemCount) {
    this.FreshNoFontNum(item, 'x');
  }

  FreshNoFontNum(item: ItemCount, prefix: string) {
    this.showAmount(countText(item, 'wan', prefix));
  }

  FreshNumYuan(item: ItemCount, prefix: string) {
    const amount = formatAmount(itemAmount(item));
    this.showAmount(prefix + amount + (amount.endsWith('万') ? '' : '元'));
  }

  /** Makes a tap open the item's description, unless the owner has set its own click handler. */
  setAwardData(data?: Described) {
    this.awardData = data;
    if (data && !this.node.getComponent(Button))
      this.node.addComponent(Button, { click: () => this.showDescView() });
  }

  showDescView() {
    const { awardData, node } = this;
    if (!awardData) return;
    const bubble = Popup('DesViewPop').shadowOpacity(60);
    bubble.show((pop) => pop.init(node, awardData));
  }

  setSelectedFrame() {
    this.part('frame', Sprite).picture = 'item-legend';
  }

  setUnselectedFrame() {
    this.part('frame', Sprite).picture = `item-${this.quality}`;
  }

  /** Shows a text on a flag in the cell's upper corner. */
  private showNote(note: string) {
    const { node } = this;
    node.find('note')?.destroy();
    if (!note) return;
    node.addChild(
      build(
        <Sprite
          name="note"
          picture="flag"
          width={66}
          height={34}
          x={18 - node.width / 2}
          y={node.height / 2 - 10}
        >
          <Label {...text.count} string={note} size={18} x={-4} y={1} fit={48} />
        </Sprite>,
      ),
    );
  }

  private part<Part extends Component>(name: string, type: new () => Part) {
    return this.node.find(name, type)!;
  }
}
