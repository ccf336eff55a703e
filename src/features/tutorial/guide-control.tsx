import { build, CLICK, Component, type Node, type Point, stage, type Timer, Widget } from '#engine';
import {
  BREAKOFF,
  CCGlobal,
  gx,
  newBuryingPoint,
  OPEN_ERROR,
  Popup,
  type ResultOf,
  Sound,
  Transfer,
} from '#framework';
import { bridge } from '#platform';
import { EnterRoomMsg } from '#src/room/messages/index.ts';
import { BUTTON_CLICK } from '#src/room/props/events.ts';
import { takeFishValues } from '#src/room/scene/fishing-scene.tsx';
import { offerToConnectAgain } from '#src/room/scene/link-failures.ts';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import { colors, PushButton } from '#ui';
import { markFinished, RESPONSE_TIMEOUT } from './link.ts';
import { FINISHED, GuideBulletFireMsg, GuideStepOrderMsg, STEP_NAMES, type StepName } from './messages.ts';
import { GuideRefreshFish } from './refresh-fish.ts';
import { adaptPropButtons, adaptSeat, adaptSound, locateButton } from './room-rules.ts';
import ActorScreen from './screens/GuideActor.tsx';
import TransferScreen from './screens/GuideTransferLayer.tsx';
import { StepTracker, StepTrackerBar } from './screens/step-tracker.tsx';
import { TipBubble } from './screens/tips.tsx';
import { GuideStepCannon } from './steps/cannon.ts';
import { GuideStepLocate } from './steps/locate.ts';
import { GuideStepShotFish } from './steps/shot-fish.ts';
import type { GuideStepBase } from './steps/step-base.ts';
import { GuideStepWelcome } from './steps/welcome.ts';

const STEPS: Record<StepName, new () => GuideStepBase> = {
  GuideStepWelcome,
  GuideStepShotFish,
  GuideStepCannon,
  GuideStepLocate,
};

/** The step tracker and the skip button lie above whatever a step shows. */
const CONTROLS_ORDER = 1000;
/** Lower than in a room, so that the open drawer clears the skip button. */
const DRAWER_TOP = 230;

const SkipButton = ({ click }: { click: () => void }) => (
  <PushButton
    name="guideSkipBtn"
    text="跳过 >>"
    look="plain"
    width={160}
    height={68}
    top={14}
    right={20}
    click={click}
  />
);

/** Runs the tutorial's steps in the order that the server names, and hands the player over to their first real room. */
export class GuideControlManager extends Component {
  skipBtn!: Node;
  tracker!: StepTracker;
  currStep: GuideStepBase | undefined;
  /** "closing": the end has been reported and its response is awaited. */
  private phase: 'running' | 'closing' | 'over' = 'running';
  private timeout?: Timer;
  private restoreSound?: () => void;

  readonly onLocatePropClick = () => newBuryingPoint('A_VELQUIN0001000021');

  override onLoad() {
    const link = gx.scene.WSLinkManager;
    link.on(EnterRoomMsg, () => this.onEnterRoom(), this);
    link.on(GuideStepOrderMsg, (reply) => this.onOrder(reply), this);
    link.on(GuideBulletFireMsg, (hit) => gx.CannonManager?.onBulletHitFishMsg(hit), this);
    // The link's dialog leads the player out.
    this.listen(link.node, BREAKOFF, () => this.stop());
    this.listen(link.node, OPEN_ERROR, () => this.offerToReturn());
    this.tracker = this.node
      .addChild(build(<StepTrackerBar top={14} />), CONTROLS_ORDER)
      .getComponent(StepTracker)!;
    this.skipBtn = this.node.addChild(
      build(<SkipButton click={() => this.skipAllGuide()} />),
      CONTROLS_ORDER,
    );
    bridge.adapt('down', this.skipBtn);
    // The first step's pictures load while the tutorial's server is awaited.
    ActorScreen.create().destroy();
    newBuryingPoint('P_VELQUIN0001');
  }

  override onDisable() {
    this.restoreSound?.();
  }

  private onEnterRoom() {
    const { battery, drawerMenu } = gx.scene.ControlManager;
    this.restoreSound = adaptSound();
    adaptSeat(battery!);
    if (battery?.propButtons) adaptPropButtons(battery.propButtons);
    locateButton()?.on(BUTTON_CLICK, this.onLocatePropClick, this);
    if (drawerMenu) {
      const pin = drawerMenu.node.getComponent(Widget)!;
      pin.top = DRAWER_TOP + stage.coveredCorner.height;
      pin.updateAlignment();
      drawerMenu.onBackHomeScene = () => {
        newBuryingPoint('A_VELQUIN0001000025');
        this.showExitPop();
      };
    }
    const offerToReturn = this.whileValid(() => this.offerToReturn());
    this.waitAtMost(offerToReturn);
    gx.SceneManager.loadFishValues(
      this.whileValid(() => this.begin()),
      offerToReturn,
    );
  }

  /** For a server that can't be reached. A retry starts again at the step that the server has recorded. */
  private offerToReturn() {
    if (this.phase !== 'running') return;
    offerToConnectAgain(gx.scene.WSLinkManager, () => {
      Transfer.show();
      gx.account.refreshAccount(undefined, () => gx.SceneManager.loadScene('GuideScene'));
    });
  }

  private begin() {
    if (this.phase !== 'running') return;
    this.timeout?.cancel();
    takeFishValues();
    this.node.addComponent(GuideRefreshFish);
    const { guideStep = 0 } = gx.account.statusData;
    Transfer.hide(
      false,
      this.whileValid(() => this.phase === 'running' && this.startOrder(guideStep)),
    );
  }

  private waitAtMost(giveUp: () => void) {
    this.timeout?.cancel();
    this.timeout = this.after(RESPONSE_TIMEOUT, giveUp);
  }

  // The steps

  /** Starts the step with this number. An unknown number skips the rest of the tutorial. */
  private startOrder(order: number) {
    const name = STEP_NAMES[order];
    if (name) this.startGuide(name);
    else this.skipAllGuide();
  }

  startGuide(name: StepName) {
    this.endStep();
    this.tracker.show(STEP_NAMES.indexOf(name));
    this.currStep = this.node.addComponent(STEPS[name]).init(this, name);
  }

  private endStep() {
    this.currStep?.destroy();
    this.currStep = undefined;
  }

  /** Ends the running step, and reports the named one as done. This is also how a step ends normally. */
  skipGuide(name = this.currStep?.stepName) {
    this.endStep();
    if (name) this.onStepFinish(name);
  }

  onStepFinish(name: StepName) {
    const next = STEP_NAMES.indexOf(name) + 1;
    const order = next < STEP_NAMES.length ? next : FINISHED;
    if (order === FINISHED) this.phase = 'closing';
    gx.WSLinkManager?.sendUntilAnswered(this, GuideStepOrderMsg, { order, token: CCGlobal.accessToken });
    this.waitAtMost(() => {
      if (order !== FINISHED) {
        this.startOrder(order);
        return;
      }
      markFinished();
      this.finish();
    });
  }

  skipAllGuide() {
    if (this.phase !== 'running') return;
    this.currStep?.onGuideSkip();
    this.hideControls();
    this.skipGuide('GuideStepLocate');
  }

  private onOrder({ order, cannonLevel }: ResultOf<typeof GuideStepOrderMsg>) {
    if (cannonLevel !== undefined) gx.account.cannonLevel = cannonLevel;
    if (order <= 0) {
      this.finish();
    } else if (this.phase === 'running' && !this.currStep) {
      // A late response changes neither a skip nor the step that was started without it.
      this.timeout?.cancel();
      this.startOrder(order);
    }
  }

  showExitPop() {
    if (this.phase !== 'running') return;
    const skip = this.whileValid(() => {
      this.skipAllGuide();
      newBuryingPoint('A_VELQUIN0001000027');
    });
    Popup('GameExitPop').show((pop) => {
      pop.init('exitGuide', skip);
      const stay = pop.exitGuideTips.find('cancelBtn');
      // The popup may be reused, and keeps its listeners.
      stay?.offOwner(this);
      stay?.once(CLICK, () => newBuryingPoint('A_VELQUIN0001000026'), this);
    });
  }

  // Hints

  showTapHint(position: Point, parent = this.node) {
    return parent.addChild(build(<HandTap name="tapHint" color={colors.gold} {...position} />), 2);
  }

  showTipsPop(text: string, position: Point, parent = this.node) {
    return parent.addChild(build(<TipBubble string={text} {...position} />), 2);
  }

  // The end

  private hideControls() {
    this.skipBtn.active = this.tracker.node.active = false;
  }

  private stop() {
    this.phase = 'over';
    this.timeout?.cancel();
    this.endStep();
    this.hideControls();
  }

  private finish() {
    if (this.phase === 'over') return;
    this.stop();
    // A running lock-on would go on spending coins behind the gift.
    gx.ControlManager?.battery?.cleanProps();
    newBuryingPoint('A_VELQUIN0001000022');
    gx.GameManager.closeNormalNewerGuide();
    gx.PopupManager.showNewPlayerSailPackagePop(
      () => Sound.playMusic('sGuideStepGiftPop', false),
      this.whileValid(() => this.setSail()),
    );
  }

  private setSail() {
    const scenes = gx.SceneManager;
    Sound.stopMusic('sGuideStepGiftPop');
    Sound.playMusic('sGuideStepFishComing', false);
    Transfer.hide();
    Transfer.transfer = Transfer.parent.addChildByClone(TransferScreen);
    Transfer.transfer.show();
    const toLobby = this.whileValid(() => scenes.loadScene('HomeScene'));
    scenes.enterGameRoom(gx.account.roomConfig.defaultRoomId, 0, toLobby);
    newBuryingPoint('A_VELQUIN0001000024');
  }
}
