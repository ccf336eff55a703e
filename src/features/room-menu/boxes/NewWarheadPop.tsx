import { Component, Label, Sprite, screen } from '#engine';
import { closePopup, gx } from '#framework';
import type { CannonUpgrade } from '#platform';
import { Showcase } from '#src/room/awards/shows/showcase.tsx';
import { CannonWarhead } from '#src/room/weapons/warhead/cannon-warhead.ts';
import { PushButton, text } from '#ui';

const ICON_SIZE = 230;
/**
 * Seconds until the aiming is cancelled and the player keeps the warhead. Aiming consumes every touch, and not every
 * room has a panel to cancel it.
 */
const LONGEST_AIM = 30;

/** The warhead of a cannon level. Its only button starts aiming it. */
export class NewWarheadPop extends Component {
  readonly outsideClose = false;
  warheadIcon!: Sprite;
  propId?: number | undefined;

  init({ upGradeData, nowCannonLvConfig }: Pick<CannonUpgrade, 'upGradeData' | 'nowCannonLvConfig'>) {
    this.propId = upGradeData.boxAward?.[0]?.propId;
    this.warheadIcon.loadImage(nowCannonLvConfig?.boxIcon ?? '', ICON_SIZE, ICON_SIZE);
  }

  onButtonClick() {
    const seat = gx.ControlManager?.battery;
    if (seat && this.propId) {
      const warhead = seat.node.addComponent(CannonWarhead).init(this.propId);
      warhead.after(LONGEST_AIM, () => warhead.destroy());
    }
    closePopup(this);
  }

  onGameBack() {
    this.onButtonClick();
  }
}

export default screen(NewWarheadPop, (pop, part) => (
  <node width={900} height={680}>
    <Showcase title="获得弹头" glow={0xff4a3a} y={-30}>
      <Sprite ref={part.warheadIcon} width={ICON_SIZE} height={ICON_SIZE} />
    </Showcase>
    <Label {...text.count} string="点击一条奖金鱼，弹头必定将它捕获！" size={28} y={-150} />
    <PushButton text="立即使用" width={260} height={84} y={-240} click={() => pop.onButtonClick()} />
  </node>
));
