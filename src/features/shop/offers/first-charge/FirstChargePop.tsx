import { build, Label, Layout, type Node, Sprite, screen, stage } from '#engine';
import { closePopup, gx, isInRoom, Popup, SdkLinker } from '#framework';
import { FIRST_CHARGED, type MallProduct } from '#platform';
import { OfferPop } from '#src/platform/pay/offer-pop.ts';
import { CannonLevelMsg } from '#src/room/messages/cannons.ts';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import { CloseButton, daysText, loadContent, SecondsCounter, TitleRibbon } from '#ui';
import { offerNextCalabash } from './calabash.ts';
import { FirstChargeItem } from './first-charge-item.tsx';

/** After this pack is bought, the VIP card is offered instead of a calabash. */
const LAST_CARD = 2;

const timeText = (left: number) => `倒计时：${daysText(left)}`;

/** The product as this player gets it: a cannon level that they already have is replaced, and `awardSkinId` is set. */
function asReceived(product: MallProduct): MallProduct {
  const { ownCannonLevel } = gx.account;
  const awardsList = (product.awardsList ?? []).map((award) =>
    award.awardsReplace && ownCannonLevel >= award.awardsNum ? award.awardsReplace : award,
  );
  const awardSkinId = awardsList.map(({ remark = '' }) => Number.parseInt(remark, 10)).find((id) => id > 0);
  return { ...product, awardsList, awardSkinId };
}

/** Lets the room follow if a pack has raised the cannon level. Not every host has refreshed the account by now. */
function updateRoom(levelBefore: number) {
  const account = gx.AccountManager;
  const room = gx.ControlManager;
  if (!account || !isInRoom()) return;
  const follow = () => {
    if (gx.ControlManager !== room) return;
    const { ownCannonLevel, roomConfig } = account;
    const menu = room?.menuLayer;
    if (menu?.unlockPanel?.isValid) {
      menu.unlockPanel.bubble?.updateBubble();
      menu.unlockPanel.onJewelsChange();
    }
    // A higher level makes every shot dearer. The pearl room has a cannon of its own.
    if (ownCannonLevel <= levelBefore || roomConfig.isPearl()) return;
    const highest = roomConfig.getEnterRoomConfig()?.enterMaxBatteryLv ?? ownCannonLevel;
    gx.WSLinkManager?.send(CannonLevelMsg, { level: Math.min(ownCannonLevel, highest) });
    menu?.guide?.upGrade({ grade: ownCannonLevel });
  };
  account.refreshAccount(() => account.cannonConfig.refreshData(follow));
}

/** Three packs for the first payment, of which a new player may buy one. */
export class FirstChargePop extends OfferPop {
  readonly outsideClose = false;
  declare closeResult: typeof FIRST_CHARGED;
  cardRow!: Node;
  private cards: FirstChargeItem[] = [];

  override onLoad() {
    loadContent(this, SdkLinker('GetNewFirstCharge'), ({ list, countDown }) => {
      this.cards = list.map((product, index) => this.addCard({ ...product, countDown }, index));
      if (countDown > 0) this.countDown(Math.floor(countDown / 1000));
    });
  }

  private addCard(product: MallProduct, index: number) {
    const card = build(
      <FirstChargeItem name={`card-${index}`} width={340} height={520} onBuy={(it) => this.buy(it)} />,
    );
    return this.cardRow.addChild(card).getComponent(FirstChargeItem)!.init(product, index);
  }

  private countDown(seconds: number) {
    const counter = new SecondsCounter(this, (left) => {
      for (const card of this.cards) card.updateCountdown(timeText(left));
    });
    counter.countDown(seconds, () => this.expire(), { showsZero: true });
  }

  /** Ends the offer. Waits for a payment in progress, so that the popup still closes with its result. */
  private expire() {
    if (gx.account.isOpenPayCalled) {
      this.after(1, () => this.expire());
      return;
    }
    gx.account.firstChargeEndTime = 0;
    closePopup(this);
  }

  private buy(card: FirstChargeItem) {
    const { scene } = stage;
    const account = gx.account;
    const { ownCannonLevel } = account;
    account.openPay(asReceived(card.product), () => {
      updateRoom(ownCannonLevel);
      if (this.isValid) {
        card.markBought();
        closePopup(this, FIRST_CHARGED);
      }
      if (stage.scene !== scene) return;
      if (card.index === LAST_CARD) Popup('VipCardPop').show((pop) => pop.init('week'));
      else offerNextCalabash(0);
    });
  }
}

export default screen(FirstChargePop, (_, part) => (
  <node width={1120} height={700}>
    <Sprite picture="halo" width={1500} height={900} color={0xff7a2a} opacity={150} />
    <Layout nodeRef={part.cardRow} gapX={22} width={1120} height={520} y={-30} />
    <Sprite picture="coins-4" width={130} height={110} x={-270} y={292} />
    <Sprite picture="jewels-4" width={130} height={110} x={270} y={292} />
    <TitleRibbon title="首充大礼 三选一" y={288} />
    <Label {...offerText.small} string="本活动有效期内仅限新用户参与，且礼包只能三选一" y={-320} />
    <CloseButton x={520} y={290} />
  </node>
));
