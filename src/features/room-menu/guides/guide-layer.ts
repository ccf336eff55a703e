import { gx, Popup, Prefaber, ROOM } from '#framework';
import { type CannonUpgrade, EVENT_CANNON_UPGRADE, isOn } from '#platform';
import { showBox } from '../boxes/show-box.ts';
import type { MenuLayer } from '../MenuLayer.tsx';
import { GuideHints } from './guide-hints.tsx';
import { MILESTONES } from './milestones.ts';
import { PanelGuide } from './panel-guide.ts';
import { PropTips } from './prop-tips.ts';
import { RoomInvitation } from './room-invitation.ts';
import { ShotHint } from './shot-hints.ts';
import { type GuideStep, STEPS } from './steps.ts';
import { StoneGuides } from './stone-guides.ts';

/** The regular steps. Any other step is followed by the first. */
const FIRST_STEP = 'TAP_HIT_FISH';
const FINISHED = 'GUIDE_FINISH';

const POKER_GUIDE_DELAY = 2;
/** On a first visit the panel may still be loading when the delay is over. */
const POKER_GUIDE_TRIES = 8;
const POKER_TEXTS = {
  POKER_GUID: '击杀扑克鱼可获得花色，\n花色可兑换金币哦！',
  POKER_CHANGE: '兑换"财源滚滚"，有机会得随\n机话费奖励，上榜也有奖励哦！',
};
type PokerGuide = keyof typeof POKER_TEXTS;

/**
 * The in-room guide, on the menu's root node. It runs a new player's steps, reacts to unlocked cannon levels and
 * introduces a room's features. What has been shown is marked in the player's preferences.
 */
export class GuideLayer extends GuideHints {
  /** The name of the step in progress. */
  EventName = '';
  propTips!: PropTips;
  invitation!: RoomInvitation;
  private step?: GuideStep | undefined;
  /** The poker guide in progress. */
  private hFGuidType?: PokerGuide | undefined;

  get menu() {
    return this.node.getScript<MenuLayer>()!;
  }

  /** While this is true, no other hint competes for the player's touch. */
  get isTeachingToFire() {
    return this.step?.stepName === FIRST_STEP || this.node.getComponent(ShotHint)!.isShowing;
  }

  override onLoad() {
    const { node } = this;
    if (!isOn('playerGuide') && this.getGuideStep() !== FINISHED)
      gx.GameManager.setItem('GUIDE_STEP', FINISHED);
    this.propTips = node.addComponent(PropTips, { guide: this });
    this.invitation = node.addComponent(RoomInvitation);
    if (gx.account.roomConfig.kind === ROOM.stone) node.addComponent(StoneGuides, { guide: this });
    this.listen(gx.account, EVENT_CANNON_UPGRADE, ({ detail }) =>
      this.onBoxGuide(detail, (upgrade) => this.upGrade(upgrade)),
    );
  }

  // The steps

  /** Runs the stored step. A step that is already running goes on. */
  startGuide() {
    if (this.step) return;
    const name = this.getGuideStep();
    this.run(name);
    if (name === FIRST_STEP || name === FINISHED) this.menu.operationManager.initTaskNewbiePanel();
    this.invitation.initRoomGuide();
  }

  /** A stored name that this client doesn't know counts as no step. */
  getGuideStep() {
    const stored = gx.GameManager.getItem('GUIDE_STEP');
    this.EventName = stored === FINISHED || this.createGuide(stored) ? stored : FIRST_STEP;
    return this.EventName;
  }

  createGuide(name: string) {
    return Object.hasOwn(STEPS, name) ? STEPS[name] : undefined;
  }

  onGuideFinish(step: GuideStep, name: string) {
    step.destroy();
    this.EventName = name === FIRST_STEP ? FINISHED : FIRST_STEP;
    gx.GameManager.setItem('GUIDE_STEP', this.EventName);
    this.run(this.EventName);
  }

  private run(stepName: string) {
    const type = this.createGuide(stepName);
    this.step = type && this.node.addComponent(type, { guide: this, stepName });
    if (!type) this.onAllGuideEnd();
  }

  onAllGuideEnd() {
    this.propTips.begin();
  }

  onLocateProp({ propId }: { propId: number }) {
    this.propTips.recommendLocate(propId);
  }

  // Cannon levels

  /** Shows the box that an unlock has brought, if any. `next` runs after that, unless the room has been left. */
  onBoxGuide(upgrade: CannonUpgrade, next: (upgrade: CannonUpgrade) => void) {
    showBox(
      upgrade,
      this.whileValid(() => next(upgrade)),
    );
  }

  /** Applies a newly unlocked cannon level to the menu and to the room invitation. */
  upGrade({ grade }: Pick<CannonUpgrade, 'grade'>) {
    MILESTONES[grade]?.(this.menu);
    this.invitation.onGrade(grade);
  }

  /** Announces the arena, whose button then flies into the free-awards fold-out. */
  onArenaButton() {
    const button = this.menu.freeAwardsButton;
    if (!button) return;
    const ignoreBackKey = () => {};
    const shadow = Popup.getScript().createShadow(undefined, ignoreBackKey);
    const reveal = () => {
      shadow.destroy();
      if (button.isValid) button.revealFightButton();
    };
    Prefaber('FightOpenAnim')
      .attachTo(shadow)
      .withoutRetry()
      .load((anim) => anim.play(shadow.pointFrom(button.node), reveal), reveal);
  }

  // The poker room

  /** Points at the poker panel once for each type, and then starts the steps. */
  onHFLayerGuid(type: PokerGuide) {
    if (this.hFGuidType) return;
    if (gx.GameManager.getItem(type)) {
      this.startGuide();
      return;
    }
    this.hFGuidType = type;
    this.showPokerGuide(type, POKER_GUIDE_TRIES);
  }

  private showPokerGuide(type: PokerGuide, tries: number) {
    this.after(POKER_GUIDE_DELAY, () => {
      const { pokerPop, phoneCharge } = this.menu.operationManager;
      if (!pokerPop && tries > 1) return this.showPokerGuide(type, tries - 1);
      this.node.addComponent(PanelGuide, { guide: this }).show({
        panel: pokerPop,
        companion: phoneCharge,
        text: POKER_TEXTS[type],
        onEnd: (wasTapped) => this.onPokerGuideEnd(type, wasTapped),
      });
    });
  }

  private onPokerGuideEnd(type: PokerGuide, wasTapped: boolean) {
    this.hFGuidType = undefined;
    if (wasTapped) gx.GameManager.setItem(type, true);
    if (wasTapped && type === 'POKER_CHANGE') gx.GameManager.setLocalStorage('FIRST_POKER_CHANGE', 1);
    this.startGuide();
  }
}
