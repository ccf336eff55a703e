import type { Node, Point } from '#engine';
import { gx } from '#framework';
import { FISH_CAUGHT } from '#src/room/fish/events.ts';
import type { Fish } from '#src/room/fish/fish.ts';
import { GuideEvent } from './guide-event.ts';
import { PanelGuide } from './panel-guide.ts';

/** Seconds from the catch to the guide, in which the stone flies to its panel. */
const STONE_GUIDE_DELAY = 3.5;

/** The tip follows a fish only in the middle of the screen. */
const isInRange = ({ x, y }: Point) => Math.abs(x) <= 300 && Math.abs(y) <= 150;

/** The stone room's one-time guides: a tip over an award fish, and the stone panel after the first catch of one. */
export class StoneGuides extends GuideEvent {
  private shouldGuideStoneFish = false;
  /** Fish are reused, so the spawn tells whether it is still the same one. */
  private tracked: { fish: Fish; spawn: Fish['data']; tip: Node } | undefined;

  override onLoad() {
    this.shouldGuideStoneFish = !gx.GameManager.getItem('GUID_AWARD_FISH');
    if (gx.FishManager)
      this.listen(gx.FishManager.node, FISH_CAUGHT, ({ detail }) => this.onStoneRoomGuid(detail));
  }

  onStoneRoomGuid({ info }: Fish) {
    if (info.type !== 'AWARD' || gx.GameManager.getItem('STONE_GUID')) return;
    gx.GameManager.setItem('STONE_GUID', true);
    this.after(STONE_GUIDE_DELAY, () =>
      this.node.addComponent(PanelGuide, { guide: this.guide }).show({
        panel: this.menu.operationManager.stoneCollect,
        text: '恭喜获得原石，看看集齐三色石\n可得奖励吧！',
      }),
    );
  }

  override update() {
    if (!this.shouldGuideStoneFish) return;
    if (this.guide.isTeachingToFire) {
      this.cleanView();
      this.tracked = undefined;
    } else {
      this.onAwardFishGuide();
    }
  }

  onAwardFishGuide() {
    if (!this.tracked) {
      const fish = gx.FishManager?.getTypeFishes('AWARD').find(({ position }) => isInRange(position));
      if (!fish) return;
      const tip = this.bindView(this.guide.showArrowTips(0, 0, '击杀奖金鱼，会获得三色原\n石奖励哦!'));
      this.tracked = { fish, spawn: fish.data, tip };
    }
    const { fish, spawn, tip } = this.tracked;
    if (fish.data === spawn && !fish.caught && isInRange(fish.position)) {
      tip.active = !gx.EffectManager?.isAnnouncing;
      tip.setPosition(fish.position.x, fish.position.y + fish.anim.sprite.height / 2 - 20);
      return;
    }
    this.cleanView();
    this.shouldGuideStoneFish = false;
    gx.GameManager.setItem('GUID_AWARD_FISH', true);
  }
}
