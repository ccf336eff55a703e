/*
 * Keeps the player's gem count in `config.seaGem` and derives the bar, the number and the call
 * button from it. The count comes from the requested config, from fish drops once they have
 * landed, and from the answer to a call, which holds the new total. A call runs from `callBoat` to
 * `onBoat`; the player's own boat then plays, may open the wheel, and ends in `endShow`.
 * `callTimeout` and `isShowingBoat` lock the button in between, so each path has to clear them.
 * Other players' boats and wheels are only shown at their seats.
 */
import {
  Button,
  build,
  Component,
  Digits,
  Label,
  type Node,
  type ProgressBar,
  Sprite,
  scaleTo,
  screen,
  type Timer,
  world,
} from '#engine';
import { gx, Linker, newBuryingPoint, Popup, Prefaber, type ResultOf } from '#framework';
import { COIN, EVENT_PROPS_CHANGE, PendingCredit } from '#platform';
import { collectionOf } from '#src/room/awards/props.tsx';
import {
  ErrorCodeMsg,
  PirateCallBoatMsg,
  PirateFishDropMsg,
  PirateTurntableEventDropMsg,
} from '#src/room/messages/index.ts';
import { keepRequesting, Meter, PushButton, text } from '#ui';
import { showOthersBoat, showOthersWheel } from './boats/other-seats.ts';
import { amountOf, type BoatOutcome, spawnBox } from './boats/outcome.ts';
import type { PirateConfig } from './endpoints.ts';
import { Boat, onWood, Plate } from './looks.tsx';
import type { PirateLuckDraw } from './PirateLuckDraw.tsx';
import { BOAT_NAMES, BOATSTAYTIME, BoatEvent, PIRATE_BOX_GUIDE } from './terms.ts';

const PIRATE_COST_TIPS = 'PIRATE_COST_TIPS';
const BOAT_SHOWS = ['PirateBoatAnim1', 'PirateBoatAnim2', 'PirateBoatAnim3'] as const;
const SHOW_ORDER = 10;
const ANSWER_SECONDS = 10;
const SPEECH = { every: 60, seconds: 20 };
const BAR_WIDTH = 168;

/**
 * The pirate room's panel: it counts the player's gems, summons boats with them, and starts the boat animations of all
 * seats.
 */
export class PirateStoneCollectPop extends Component {
  static readonly BOATSTAYTIME = BOATSTAYTIME;

  pirateStoneNumber!: Digits;
  gem!: Node;
  callBtn!: Button;
  progressBar!: ProgressBar;
  markers!: Node;
  config?: PirateConfig;
  /** The index of the highest level that the gems reach; -1 for none. */
  canCalledBoatLv = 0;
  /** From the player's own boat to the end of its wheel. */
  isShowingBoat = false;
  private luckDraw?: PirateLuckDraw;
  /** Runs while a call is unanswered. */
  private callTimeout?: Timer;
  /** The player's drops that are still in flight. A new total includes them, and empties this. */
  private readonly flying = new Set<{ pirateStoneNum: number }>();

  override start() {
    newBuryingPoint('P_VELQUIN0120');
    keepRequesting(this, Linker('GetPirateConfigInfo'), (config) => this.take(config));
    const link = gx.WSLinkManager;
    link?.on(PirateFishDropMsg, (drop) => this.onFishDrop(drop), this);
    link?.on(PirateCallBoatMsg, (answer) => this.onBoat(answer), this);
    link?.on(PirateTurntableEventDropMsg, (result) => this.onWheelResult(result), this);
    link?.on(ErrorCodeMsg, () => this.callTimeout && this.endCall(), this);
    this.watchOtherGems();
    this.every(SPEECH.every, () => {
      const pirates = gx.FishManager?.getTypeFishes('PIRATE') ?? [];
      // With no pirate about, the index is 0 and finds nothing, so nobody speaks.
      pirates[Math.floor(world.random() * pirates.length)]?.speak('击杀我得宝石！', SPEECH.seconds);
    });
  }

  /** Shows a gem count. */
  updateView(count: number) {
    this.pirateStoneNumber.string = count;
    // Before the config has arrived only the number changes, and the call button stays off for
    // want of levels.
    if (this.config) {
      this.config.seaGem = count;
      this.progressBar.progress = count / this.topRequirement;
    }
    this.updateCalledBtn();
  }

  /** Forces the call button's state, or else derives it from the gems. */
  updateCalledBtn(interactable?: boolean) {
    const { corsairInfoResponses: levels = [], seaGem: gems = 0 } = this.config ?? {};
    // Relies on the levels being sorted by `take`. With requirements of 100, 300 and 600 and 350
    // gems, the list is true, true, false, and the result is index 1.
    this.canCalledBoatLv = levels.map(({ seaGem }) => seaGem <= gems).lastIndexOf(true);
    const isFree = !this.callTimeout && !this.isShowingBoat;
    // A forced state isn't stored: it lasts until the next call without an argument.
    this.callBtn.disabled = !(interactable ?? (isFree && this.canCalledBoatLv >= 0));
  }

  onNodeClick() {
    newBuryingPoint('A_VELQUIN0115000131');
    const open = (config: PirateConfig) => Popup('PirateInfoPop').show((pop) => pop.init(config));
    if (this.config) open(this.config);
    else this.loadConfig(open);
  }

  onCallBtnClick() {
    if (gx.GameManager.getLocalStorage(PIRATE_COST_TIPS) === 'true') return this.callBoat();
    // Keeps the button off while the dialog is open.
    this.updateCalledBtn(false);
    Popup('ToastDialogPop')
      .finally(this.whileValid(() => this.updateCalledBtn()))
      .show((dialog) =>
        dialog
          .setRichTitle(`确认召唤<color=#ffe04a>${BOAT_NAMES[this.canCalledBoatLv]}</color>海盗船`)
          .setEnsureBtnTxt('召唤')
          .setCancelBtnTxt('取消')
          .onEnsure(this.whileValid(() => this.callBoat()))
          .onToggle(({ isChecked }) => gx.GameManager.setLocalStorage(PIRATE_COST_TIPS, isChecked)),
      );
  }

  private get topRequirement() {
    // The last level needs the most gems and stands for the full bar. The 1 keeps the divisions
    // valid when there are no levels.
    return this.config?.corsairInfoResponses.at(-1)?.seaGem ?? 1;
  }

  private loadConfig(done?: (config: PirateConfig) => void) {
    Linker('GetPirateConfigInfo')
      .for(this)
      .request((config) => {
        this.take(config);
        done?.(config);
      }, 'ignore');
  }

  private take(config: PirateConfig) {
    // Sorts the config's own array in place, since `topRequirement` and `updateCalledBtn` read it
    // again later and count on the order.
    const levels = config.corsairInfoResponses.sort((a, b) => a.level - b.level);
    // Must come before the markers, because `topRequirement` reads `this.config`.
    this.config = config;
    this.markers.destroyChildren();
    for (const [index, { seaGem }] of levels.entries()) {
      // A level at 300 gems, with 600 for the highest, gets x = 300 / 600 * 168 = 84, the middle
      // of the bar.
      const x = (seaGem / this.topRequirement) * BAR_WIDTH;
      this.markers.addChild(build(<Marker level={index + 1} gems={seaGem} x={x} />));
    }
    // Drops still in flight are part of the new total. Left in the set, they would be added a
    // second time on landing.
    this.flying.clear();
    this.updateView(config.seaGem);
  }

  /** Gems also come with gift packs, for which the room sends no message. */
  private watchOtherGems() {
    const account = gx.account;
    const owned = () => account.propsConfig.getPropByName('pirateStone').propNum;
    let known = owned();
    this.listen(account, EVENT_PROPS_CHANGE, () => {
      // The event also comes for changes to other props, which are no concern here.
      if (owned() === known) return;
      known = owned();
      // Tells the player's own drops from other gains. With 50 gems shown and drops of 5 and 3 in
      // flight, an owned count of 58 is explained, while 78 makes the panel load the config again.
      const expected = [...this.flying].reduce(
        (sum, drop) => sum + drop.pirateStoneNum,
        this.config?.seaGem ?? 0,
      );
      if (known !== expected) this.loadConfig();
    });
  }

  private onFishDrop(drop: ResultOf<typeof PirateFishDropMsg>) {
    const awards = gx.scene.AwardManager;
    const seat = gx.scene.CannonManager.getOccupied(drop.place);
    if (!seat) return;
    const fish = gx.scene.FishManager.getFishById(drop.fishId, 0);
    // The fish may be gone by now, and then the flight starts from the position for (0, 0).
    const { x, y } = awards.getAwardPosition(fish?.position ?? { x: 0, y: 0 });
    const target = collectionOf(seat);
    // Has to happen before the flight, so that `watchOtherGems` can account for the gems while
    // they are still on their way.
    if (drop.playerId === gx.account.userId) this.flying.add(drop);
    const land = this.whileValid(() => {
      // The delete fails for other players' drops, which were never added, and for drops that a
      // newer total has already covered. In both cases the count must stay as it is.
      if (!this.flying.delete(drop) || !this.config) return;
      this.updateView(this.config.seaGem + drop.pirateStoneNum);
      this.gem.scale = 1.5;
      this.gem.run(scaleTo(0.3, 1));
    });
    const { propsLayer } = awards;
    propsLayer.flyCollectPropItem('pirateStone', drop.pirateStoneNum, 0, { x: x - 60, y: y + 100 }, target);
    const scoreStart = { x: x + 60, y: y + 100 };
    // Only this second flight carries `land`, so the gems are counted when the score arrives.
    propsLayer.flyCollectPropItem(
      'pirateScore',
      drop.integralNum,
      drop.integralAddNum,
      scoreStart,
      target,
      land,
    );
  }

  private callBoat() {
    // The timer has to exist before the button is updated, because `updateCalledBtn` takes it as
    // the sign of an open call.
    this.callTimeout = this.after(ANSWER_SECONDS, () => this.endCall());
    this.updateCalledBtn();
    gx.WSLinkManager?.send(PirateCallBoatMsg);
  }

  private endCall() {
    this.callTimeout?.cancel();
    this.callTimeout = undefined;
    this.updateCalledBtn();
  }

  private onBoat(answer: ResultOf<typeof PirateCallBoatMsg>) {
    // Takes the coins out of the items, so that they are counted once: coin entries of 100 and 50
    // give a `coinNumber` of 150, and none of them stays in `propInfo`.
    const outcome: BoatOutcome = {
      ...answer,
      coinNumber: amountOf(answer.propInfo, COIN),
      propInfo: answer.propInfo.filter(({ propId }) => propId !== COIN),
    };
    if (answer.userId === gx.account.userId) this.showOwnBoat(outcome);
    else
      showOthersBoat(
        outcome,
        this.whileValid(() => this.updateCalledBtn(false)),
      );
  }

  private showOwnBoat(outcome: BoatOutcome) {
    const { eventId, boatLevel, coinNumber, propInfo } = outcome;
    const credit = new PendingCredit();
    // Reported before `updateView`, which derives `canCalledBoatLv` anew from the gems that are
    // left.
    newBuryingPoint('A_VELQUIN0120001077', { ship_type: this.canCalledBoatLv });
    if (eventId === BoatEvent.box) newBuryingPoint('A_VELQUIN0120001079');
    if (boatLevel > 1 && !gx.GameManager.getItem(PIRATE_BOX_GUIDE))
      gx.GameManager.setItem(PIRATE_BOX_GUIDE, 1);
    // Set before `endCall`, which updates the button and would otherwise enable it if enough gems
    // remain.
    this.isShowingBoat = true;
    this.endCall();
    this.flying.clear();
    this.updateView(outcome.stoneNum);

    const goOn = this.whileValid(() => {
      if (eventId === BoatEvent.wheel) this.showPirateLuckDraw(outcome);
      // The call button is enabled again when the box ends.
      else if (eventId === BoatEvent.box) this.isShowingBoat = false;
      else this.endShow();
    });
    // Boat levels count from 1, so level 2 takes index 1, `PirateBoatAnim2`.
    Prefaber(BOAT_SHOWS[boatLevel - 1] ?? BOAT_SHOWS[0])
      .attachTo(gx.scene.AwardManager.node, SHOW_ORDER)
      .load(
        (boat) =>
          boat.init(outcome, credit, () => {
            boat.node.destroy();
            goOn();
          }),
        () => {
          // If the boat can't be loaded, its cargo is credited without a show, and `goOn` still
          // follows, so a wheel isn't lost.
          credit.pay([{ propId: COIN, propNum: coinNumber }, ...propInfo]);
          goOn();
        },
      );
    // Doesn't wait for the boat's show, unlike the box of another player, which comes after
    // `BOATSTAYTIME`.
    if (eventId === BoatEvent.box) spawnBox(outcome);
  }

  private showPirateLuckDraw(outcome: BoatOutcome) {
    // Also serves as the failure callback, since `isShowingBoat` would otherwise stay set and lock
    // the call button.
    const end = this.whileValid(() => this.endShow());
    Prefaber('PirateLuckDraw')
      .attachTo(gx.scene.AwardManager.node, SHOW_ORDER)
      .load((wheel) => {
        newBuryingPoint('A_VELQUIN0120001078');
        this.luckDraw = wheel;
        wheel.init(outcome, () => {
          wheel.node.destroy();
          end();
        });
      }, end);
  }

  private endShow() {
    // Dropped together with the wheel, so that a late result isn't passed to a destroyed one.
    this.luckDraw = undefined;
    this.isShowingBoat = false;
    this.updateCalledBtn();
  }

  private onWheelResult(result: ResultOf<typeof PirateTurntableEventDropMsg>) {
    if (result.playerId === gx.account.userId) this.luckDraw?.onPirateTurntableEventDrop(result);
    else showOthersWheel(result);
  }
}

/**
 * The tick is left out for the last of `BOAT_NAMES`. The boats grow with the level, from 34 at
 * level 1 to 42 at level 3.
 */
const Marker = ({ level, gems, x }: { level: number; gems: number; x: number }) => (
  <node name="stoneItem" x={x}>
    {level < BOAT_NAMES.length && <Sprite picture="white" width={3} height={18} color={0x3a1400} />}
    <Boat level={level} size={30 + level * 4} y={32} />
    <Label {...text.count} name="number" string={String(gems)} size={18} y={-22} />
  </node>
);

export default screen(PirateStoneCollectPop, (panel, part) => (
  <Button width={420} height={104} shrinks={false} click={() => panel.onNodeClick()}>
    <Plate width={420} height={104} />
    <node x={-156}>
      <Label {...onWood} string="我的宝石" size={17} y={29} />
      <Sprite nodeRef={part.gem} picture="pirateStone" width={38} height={38} y={0} />
      <Digits ref={part.pirateStoneNumber} font="gold" size={26} fit={70} string="0" y={-29} />
    </node>
    <node x={-108} y={-10}>
      <Meter ref={part.progressBar} progress={0} width={BAR_WIDTH} height={24} x={BAR_WIDTH / 2} />
      <node ref={part.markers} />
    </node>
    <PushButton
      ref={part.callBtn}
      text="召唤"
      width={104}
      height={68}
      x={146}
      disabled
      click={() => panel.onCallBtnClick()}
    />
  </Button>
));
