import { build, Component, defineEvent, Label, type Node, Sprite } from '#engine';
import { gx, type HttpLink } from '#framework';
import { isOn } from '#platform';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { GoodsCard, type GoodsCardProps, GuideShadow, TextButton } from '#ui';
import type { Prize } from './endpoints.ts';

/** Bubbles up from a cell to the shop when a balance has changed. */
export const REFRESH_BALANCE = defineEvent('Refresh_UserInfo');

export const CELL_SIZE = { width: 208, height: 246 };
const PICTURE_SIZE: [number, number] = [92, 92];
const CORNERS = ['热门', '新品', '限量', '超值'];
/** A highlight copies the cell as it is on screen, so it waits for the shop's opening animation. */
const GUIDE_DELAY = 0.35;

/** The shop's interface for its cells. */
export interface CellHost extends Component {
  closeResult: 'changed';
  readonly userMark: boolean;
  readonly needStormGuide: boolean;
  itemFlag?: Node;
  update30View(on: boolean): void;
  turnToCell(cell: Node): void;
}

export const cornerText = (cornerDesc?: string) => CORNERS[Number(cornerDesc) - 1];
export const stockText = (count?: number) => (count === undefined ? undefined : `剩余：${count}件`);
export const prizeRow = ({ awardsImage, awardsName }: Prize): AwardTipEntry => ({
  propImg: awardsImage,
  name: awardsName,
});
export const vipRefusal = (level: number) => `商品过于神秘，需要VIP${level}及以上用户才可兑换`;

export const exchangesLeft = () => gx.account.propsConfig.getPropByName('exchangeTimes').propNum;

export const countRefusal = () =>
  isOn('exchangeLimit') && exchangesLeft() <= 0 && '兑换次数不足，参与游戏可获得兑换次数';

/** One prize of the exchange shop. Its button is its child "BuyBtn". */
export abstract class ExchangeCell extends Component {
  /** An exchange is under way, and taps are ignored. */
  isExchange = false;
  /** The remaining count; without one, none is shown or checked. */
  surplusTimes?: number;
  private picture = '';

  protected readonly unlock = () => {
    this.isExchange = false;
  };

  protected get isSoldOut() {
    return this.surplusTimes !== undefined && this.surplusTimes <= 0;
  }

  updateSurplusTimes() {
    if (!this.surplusTimes || !this.isValid) return;
    this.surplusTimes--;
    this.node.find('note', Label)!.string = stockText(this.surplusTimes)!;
    if (this.isSoldOut) this.node.find('BuyBtn', TextButton)!.setLook('off');
  }

  loadAwardImage(picture: string) {
    this.node.find('showcase/picture', Sprite)?.loadPropImage(picture, ...PICTURE_SIZE);
  }

  /** The card's parts become the cell's own children, where the guides look for them. */
  protected showCard(props: GoodsCardProps) {
    this.picture = props.picture ?? '';
    const card = build(
      <GoodsCard {...CELL_SIZE} pictureSize={PICTURE_SIZE} isUnavailable={this.isSoldOut} {...props} />,
    );
    for (const part of [...card.children]) this.node.addChild(part);
    card.destroy();
  }

  /** Sends the exchange. Unless it succeeds, the cell is free again before `onFailure` runs. */
  protected send(link: HttpLink<unknown>, onSuccess: () => void, onFailure?: (code?: number) => void) {
    let code: number | undefined;
    link
      .finally((end) => {
        if (end === 'success') {
          if (this.isValid) this.node.emitEvent(REFRESH_BALANCE);
          return;
        }
        this.unlock();
        if (end === 'failure' && this.isValid) onFailure?.(code);
      })
      .request(onSuccess, (_, failure) => {
        code = failure;
      });
  }

  /** Shows what the exchange has brought, and frees the cell afterwards. */
  protected showAward(row: AwardTipEntry, followUp?: () => void) {
    gx.PopupManager.showAwardTips([row], followUp).finally(this.unlock);
  }

  /** Darkens everything but this cell, until it is tapped. */
  protected highlight(shop: CellHost, onTap: () => void, onShown: () => void) {
    this.nextFrame(() => shop.turnToCell(this.node));
    this.after(GUIDE_DELAY, () => {
      // The player may have turned the page meanwhile.
      shop.turnToCell(this.node);
      GuideShadow(this.node)
        .setForce(true)
        .setShowHandTap(true, { x: 0, y: -95 })
        .setCbk(onTap)
        .show((copy) => {
          copy.getComponent(ExchangeCell)?.loadAwardImage(this.picture);
          onShown();
        });
    });
  }
}
