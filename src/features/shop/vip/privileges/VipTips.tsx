/*
 * Explains why a prop can't be used yet and offers one button that closes the popup and opens the
 * shop. What init stores decides which shop tab onGet asks for.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { closePopup, gx } from '#framework';
import { FeatureFrame, Glory, PushButton, type TextButton, text } from '#ui';

/** Says what unlocks a prop, and leads to the shop. */
export class VipTips extends Component {
  icon!: Sprite;
  tips!: Label;
  button!: TextButton;
  private shopTab?: string;

  /**
   * The VIP case changes only the text: icon-vip, the button's 获取vip and an undefined shopTab stay
   * as they are. For 'freeze', openLevel is ignored.
   */
  init(openLevel: number | undefined, propName: string | undefined) {
    // Freezing is unlocked by a cannon level, which costs diamonds.
    if (propName === 'freeze') {
      this.icon.picture = 'freeze';
      this.tips.string = '解锁50倍炮才能使用此技能哦';
      this.button.text = '马上解锁';
      this.shopTab = 'diamond';
    } else {
      this.tips.string = `Vip${openLevel}以上用户才能使用此技能哦`;
    }
  }

  onGet() {
    closePopup(this);
    // Without a tab from init, this passes undefined.
    gx.PopupManager.showShopPop(this.shopTab);
  }
}

export default screen(VipTips, (pop, part) => (
  <FeatureFrame look="royal" title="技能未解锁" width={620} height={420}>
    <Glory size={250} y={66} />
    <Sprite ref={part.icon} picture="icon-vip" width={120} height={120} y={70} />
    <Label {...text.heading} ref={part.tips} size={30} y={-42} fit={540} />
    <PushButton ref={part.button} text="获取vip" width={240} y={-128} click={() => pop.onGet()} />
  </FeatureFrame>
));
