/*
 * Fills three columns around a room with buttons once the server's entry response has arrived.
 * `onLoad` waits for that message, and its handler either sets up the short menu of a fight room
 * or runs the common steps and then hands the menu to the builder of the room's kind, which picks
 * among the `init…` methods. Buttons created on the spot are in their fields at once, while
 * screens that must load first reach their fields in a callback. The columns and the slot come
 * from the JSX at the end, whose refs must be set before a button is added. After the setup,
 * account refreshes are passed on to the gift and super bag buttons.
 */
import {
  Button,
  bus,
  Component,
  delay,
  having,
  jumpTo,
  type Node,
  type Point,
  type Screen,
  Sprite,
  scaleTo,
  screen,
  sequence,
} from '#engine';
import { gx, isHostType, ON_BEAT_HTTP_RECEIVED, Popup, ROOM, type ScriptOf } from '#framework';
import { ACTIVITY, EVENT_REFRESH_ACCOUNT, isOn, ROOM_POT_GUIDE_FINISH } from '#platform';
import { loadOnto, onClick } from '#src/room/menus/helpers.ts';
import { BOTTOM_MARGIN, PLACES, pin } from '#src/room/menus/places.ts';
import RoomGiftScreen, { type RoomGiftButton } from '#src/room/menus/RoomGiftButton.tsx';
import UnlockScreen, { type UnlockPanel } from '#src/room/menus/UnlockPanel.tsx';
import { EnterRoomMsg, type RoomEntry } from '#src/room/messages/index.ts';
import { RECEIVE } from '#src/room/scene/control-manager.ts';
import { BUTTON_SIZE, IconButton, notifyBadge, WidgetFix } from '#ui';
import FightMenuScreen, { type FightMenuLayer } from './arena/match/FightMenuLayer.tsx';
import DragonBallScreen, { type DragonBallButton } from './buttons/DragonBallButton.tsx';
import FreeAwardsScreen, { type FreeAwardsButton } from './buttons/FreeAwardsButton.tsx';
import * as plain from './buttons/plain-buttons.tsx';
import SuperBagScreen, { type SuperBagButton } from './buttons/SuperBagButton.tsx';
import TaskScreen from './buttons/TaskButton.tsx';
import { ExchangeGuides } from './guides/exchange-guides.ts';
import { GuideLayer } from './guides/guide-layer.ts';
import { GuideControlContinue, ShotHint } from './guides/shot-hints.ts';
import { MenuColumn } from './menu-column.ts';
import WarheadScreen, { type WarheadPanel } from './panels/WarheadPanel.tsx';
import { ROOM_MENUS } from './rooms.ts';
import { OperationManager } from './slot/operation-manager.ts';

/**
 * Merges the public members of `MenuLayer` into the control manager's `RoomMenu` type, without
 * those inherited from `Component`. `Partial` makes them optional, so code that reaches a menu
 * through that type has to allow for a missing member.
 */
declare module '#src/room/scene/control-manager.ts' {
  interface RoomMenu extends Partial<Omit<MenuLayer, keyof Component>> {}
}

/** Order values in a column; all other buttons have 0. */
const ORDER = { unlock: -2, freeDraw: -1, superBag: -1, roomGift: 1, freeAwards: 2, task: 3 };

/** The cannon levels from which these buttons show. */
const LEVELS = { hundredMission: 20, freeDraw: 60, seacraft: 100 };
/** From this version of the task system on, tasks have no button in the rooms. */
const LOBBY_TASKS_VERSION = 114;
/** The stored end of the auto-fire trial once the player has been told that it is over. */
const TRIAL_OVER = -1;

/**
 * The buttons and panels around a fishing room. They are built once, from the first entry response; `ROOM_MENUS` says
 * which room gets which. A member stays undefined in rooms without its button, and no `init…` adds a button twice.
 */
export class MenuLayer extends Component {
  /**
   * The three columns and the operation manager are filled in by the refs in the JSX below, hence
   * the `!`.
   */
  menuLeft!: MenuColumn;
  menuRight!: MenuColumn;
  menuRight2!: MenuColumn;
  operationManager!: OperationManager;

  unlockPanel?: UnlockPanel;
  warheadPanel?: WarheadPanel;
  dragonBallButton?: DragonBallButton;
  superBagBtn?: SuperBagButton;
  roomGiftButtonScript?: RoomGiftButton;
  freeAwardsButton?: FreeAwardsButton;
  exchangeShopButtonNode?: Node;
  getCoinsButton?: Node;
  gameShopButton?: Node;
  taskButton?: Node;
  seacraftBtn?: Node;
  richManBtn?: Node;

  // Other features' screens: each is set when it has loaded.
  freeDrawPanel?: ScriptOf<'FreeDrawPanel'>;
  kingCardButton?: ScriptOf<'KingCardButton'>;
  hundredMissionBtn?: ScriptOf<'HundredMissionBtn'>;
  pearlExchange?: ScriptOf<'PearlExchangeButton'>;
  newYearButton?: ScriptOf<'NewYearButton'>;
  fightMenu?: FightMenuLayer;

  /** The screens that a guide may request again while they are still loading. */
  private readonly requested = new Set<'FreeDrawPanel' | 'HundredMissionBtn'>();

  /**
   * Found on the menu's own node, where the `also` list of the JSX attaches it. Taking the
   * component off that list would make this `!` untrue; the same goes for `exchangeGuides`.
   */
  get guide() {
    return this.node.getComponent(GuideLayer)!;
  }

  get exchangeGuides() {
    return this.node.getComponent(ExchangeGuides)!;
  }

  private get account() {
    return gx.account;
  }

  override onLoad() {
    // `once` keeps a later entry response from running the whole setup again.
    gx.WSLinkManager?.once(EnterRoomMsg, (entry) => this.onEnterRoomMsg(entry), this);
  }

  /**
   * A fight room gets the lamp, the shop button and the fight menu, then the method returns. So
   * neither the slot's `init` nor the room's builder runs there, and no listener for account
   * refreshes is added.
   */
  onEnterRoomMsg(entry: RoomEntry) {
    this.inithorseRaceLampView();
    if (gx.SceneManager.roomData.isFightRoom) {
      this.initGameShopButton();
      // The match's end must find it.
      this.fightMenu = this.node.addChild(FightMenuScreen.create()).getScript<FightMenuLayer>()!;
      return;
    }
    this.operationManager.init();
    this.onEnterNormal();
    // A room kind without an entry in the table is left with the common buttons, because the
    // optional chain skips `build`.
    ROOM_MENUS[this.account.roomConfig.kind]?.build(this, entry);
    this.initNewYearButton();
    if (!this.account.roomConfig.isPearl()) {
      this.initSeacraftButton();
      this.initRichManButton();
    }
    // A frame later the buttons above are already in `menuRight2`, so this one joins after them.
    // The call stands outside the check for pearl rooms and is made for those too.
    this.nextFrame(() => this.initHundredMissionBtn());
  }

  /**
   * Pearl rooms refresh the cannon data and get none of the three buttons of the other branch.
   * Both branches end with the listener for account refreshes.
   */
  private onEnterNormal() {
    const { account } = this;
    if (account.roomConfig.isPearl()) {
      account.cannonConfig.refreshData();
    } else {
      this.initUnlockCannonButton();
      this.initFreeDrawButton();
      this.initAutoTrialButton();
    }
    this.listen(account, EVENT_REFRESH_ACCOUNT, () => this.onRefreshAccount());
  }

  /**
   * Runs on each account refresh. Either button may be missing, for instance the gift button where
   * `canSell` is false, hence the optional chains.
   */
  private onRefreshAccount() {
    this.roomGiftButtonScript?.init();
    this.superBagBtn?.onBuyFirstCharge();
  }

  /**
   * Creates the view, puts its node into the column at the place given by `order` and returns the
   * script found on that node. The script is there as soon as the call returns, unlike with
   * `load`, which hands it to a callback.
   */
  private addView<Script extends Component>(view: Screen<Script>, column: MenuColumn, order = 0) {
    return column.add(view.create(), order).getScript<Script>()!;
  }

  // The left column

  initUnlockCannonButton() {
    if (this.account.isCannonLevelFull || !isOn('unLockCannon')) return;
    // `??=` skips its right side when the panel exists, so a repeated call doesn't even create a
    // view. The other fields filled this way rely on the same rule.
    this.unlockPanel ??= this.addView(UnlockScreen, this.menuLeft, ORDER.unlock);
  }

  initFreeDrawButton() {
    // The limit is inclusive: a player with cannon level 59 leaves here, one with level 60 goes
    // on.
    if (this.account.ownCannonLevel < LEVELS.freeDraw || !isOn('freeDraw')) return;
    // `freeDrawPanel` stays undefined until the screen has loaded, so it can't tell that a request
    // is under way. The set is marked before loading starts and can.
    if (this.requested.has('FreeDrawPanel')) return;
    this.requested.add('FreeDrawPanel');
    const keep = (panel: ScriptOf<'FreeDrawPanel'>) => {
      this.freeDrawPanel = panel;
    };
    this.menuLeft.load('FreeDrawPanel', keep, ORDER.freeDraw);
  }

  initWarheadPropButton() {
    if (isOn('warhead')) this.warheadPanel ??= this.addView(WarheadScreen, this.menuLeft);
  }

  initDragonBallButton() {
    this.dragonBallButton ??= this.addView(DragonBallScreen, this.menuLeft);
  }

  initKingCardButton() {
    // The button's `init` has to wait for the screen to load, so it is called in the callback,
    // after the field has been set.
    this.menuLeft.load('KingCardButton', (button) => {
      this.kingCardButton = button;
      button.init();
    });
  }

  initPearlExchangeButton() {
    if (!isOn('pearlExchange')) return;
    this.menuLeft.load('PearlExchangeButton', (button) => {
      this.pearlExchange = button;
      onClick(button.node, () => Popup('PearlExchangePop').show());
    });
  }

  initCoralButton(cooldown?: number) {
    this.menuLeft.load('PearlCoralButton', (button) => button.init(cooldown));
  }

  // The right column

  initSuperBagBtn() {
    this.superBagBtn ??= this.addView(SuperBagScreen, this.menuRight, ORDER.superBag);
  }

  initRoomGiftButton() {
    if (this.roomGiftButtonScript || !canSell() || !isOn('roomCharge')) return;
    const button = this.addView(RoomGiftScreen, this.menuRight, ORDER.roomGift);
    this.roomGiftButtonScript = button;
    button.init();
    const { taskConfig } = this.account;
    if (!taskConfig.openGameRoom) return;
    // `openGameRoom` is a request for a single call. It is reset before it is acted on, so the
    // gift button of a later room doesn't answer it again.
    taskConfig.openGameRoom = false;
    button.onGameShop();
  }

  initFreeAwardsButton() {
    this.freeAwardsButton ??= this.addView(FreeAwardsScreen, this.menuRight, ORDER.freeAwards);
  }

  initGetCoinsButton() {
    if (isOn('shop')) this.getCoinsButton ??= this.menuRight.add(plain.getCoinsButton());
  }

  initGameShopButton() {
    if (canSell()) this.gameShopButton ??= this.menuRight.add(plain.gameShopButton());
  }

  initTaskButton() {
    if (this.taskButton || !isOn('task')) return;
    // Version 113 still gets the button, version 114 doesn't. Returning here also skips the
    // listener below, so the task badge isn't set from this menu.
    if (this.account.userTaskVersion >= LOBBY_TASKS_VERSION) return;
    this.taskButton = this.menuRight.add(TaskScreen.create(), ORDER.task);
    // Added together with the button, so the check of `taskButton` above keeps the listener from
    // being added twice. A beat without `detail`, or with another value of `newTask`, leaves the
    // badge as it is.
    this.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail }) => {
      if (detail?.newTask === 1) notifyBadge('totalTask', true);
    });
  }

  initNorthSeaButton() {
    this.menuRight.add(plain.northSeaButton());
  }

  // The exchange button

  initExchangeButton() {
    if (!isOn('exchange')) return;
    this.exchangeShopButtonNode ??= this.menuRight.add(plain.exchangeButton());
    // Runs on every call that passes the switch, also when the button was there before.
    this.exchangeGuides.check();
  }

  /** In the newcomers' rooms the button waits for the guide to the room's pot. */
  checkInitExchangeButton() {
    // With the item stored, the button goes straight into the column. Without it, the button flies
    // in when the guide reports its end.
    if (gx.GameManager.getItem('ROOM_POT_GUIDE')) this.initExchangeButton();
    else this.listen(bus, ROOM_POT_GUIDE_FINISH, () => this.unLockExchangeBtn());
  }

  unLockExchangeBtn() {
    if (!isOn('exchange')) return;
    const onLanded = () => this.exchangeGuides.check();
    // The field is set when the flight starts, not when it ends. A second call therefore starts no
    // second flight, and `getExchangeButtonPosition` already follows the flying button. The guides
    // wait for `onLanded`, when the button is enabled and in its column.
    this.exchangeShopButtonNode ??= this.flyButtonToMenu(this.menuRight, plain.exchangeButton(), onLanded);
  }

  /**
   * Shows a new button in the middle of the screen, from where it jumps to the end of a column. Until it has landed,
   * touches go through it to the sea.
   */
  flyButtonToMenu(column: MenuColumn, button: Node, done?: () => void) {
    const setTouchable = (isTouchable: boolean) => {
      button.getComponent(Button)!.disabled = !isTouchable;
      button.swallowsTouches = isTouchable;
    };
    setTouchable(false);
    // The target is the middle of the next button below the column. Columns have their origin at
    // the top, so with a height of 200 and a button size of 100, y is -200 - 50 = -250 in the
    // column's space. `pointFrom` converts that into this node's space, because the button flies
    // as a child of this node.
    const { x, y } = this.node.pointFrom(column.node, { x: 0, y: -column.node.height - BUTTON_SIZE / 2 });
    this.node.addChild(button).scale = 8;
    // The button shrinks from scale 8 to 1, rests and jumps, which takes 0.25 + 1 + 0.5 = 1.75 in
    // all.
    button.run(sequence(scaleTo(0.25, 1), delay(1), jumpTo(0.5, x, y, 150)), (hasLanded) => {
      // A flight that didn't finish leaves the button out of the column and `done` uncalled.
      // `hideExchangeButton` can destroy the button on its way.
      if (!hasLanded) return;
      setTouchable(true);
      // The jump left x as a value in the menu's space. As a child of the column the button needs
      // 0 instead.
      column.add(button).x = 0;
      done?.();
    });
    return button;
  }

  hideExchangeButton() {
    this.node.off(RECEIVE);
    this.exchangeShopButtonNode?.destroy();
    // Clearing the field makes `getExchangeButtonPosition` return undefined and lets `??=` create
    // a new button later.
    this.exchangeShopButtonNode = undefined;
  }

  /** Where pieces of phone credit fly, in the menu's space. */
  getExchangeButtonPosition(): Point | undefined {
    return this.exchangeShopButtonNode && this.node.pointFrom(this.exchangeShopButtonNode);
  }

  // The second right column

  initSeacraftButton() {
    const { account } = this;
    if (account.roomConfig.kind === ROOM.first || account.ownCannonLevel < LEVELS.seacraft) return;
    if (!account.getActivityIdByType(ACTIVITY.seacraft)) return;
    this.seacraftBtn ??= this.menuRight2.add(plain.seacraftButton());
  }

  initRichManButton() {
    if (!this.account.richManActivityId) return;
    this.richManBtn ??= this.menuRight2.add(plain.richManButton());
  }

  initHundredMissionBtn() {
    const { ownCannonLevel, bountyEndTime, serverTimestamp } = this.account;
    // The end time itself counts as over: the button is requested only while the server's time is
    // below `bountyEndTime`.
    if (ownCannonLevel < LEVELS.hundredMission || !isOn('hunderdMission') || serverTimestamp >= bountyEndTime)
      return;
    if (this.requested.has('HundredMissionBtn')) return;
    this.requested.add('HundredMissionBtn');
    this.menuRight2.load('HundredMissionBtn', (button) => {
      this.hundredMissionBtn = button;
    });
  }

  // Outside the columns

  inithorseRaceLampView() {
    if (!isOn('horseRaceLamp')) return;
    const place = (lamp: ScriptOf<'HorseRaceLamp'>) => {
      pin(lamp.node, PLACES.horseRaceLamp);
      // When there is no configuration for the entered room, the lamp is still shown and its
      // `init` receives undefined.
      lamp.init(this.account.roomConfig.getEnterRoomConfig()?.extra.mark);
    };
    // Fold-outs and hints draw over it.
    loadOnto('HorseRaceLamp', this.node, place, -1);
  }

  /**
   * Chooses among three cases by the stored end of the trial. At server time 500, a stored 600 or
   * no value shows the button, a stored 400 shows the pop-up about the ended trial, and -1 does
   * neither.
   */
  initAutoTrialButton() {
    const end = gx.GameManager.getItem('AUTO_TRIAL_TIME');
    if (!end || this.account.serverTimestamp < Number(end)) {
      loadOnto('AutoTrialButton', this.node, ({ node }) => pin(node, PLACES.autoTrial));
    } else if (Number(end) !== TRIAL_OVER) {
      gx.PopupManager.showVipCardPopAfterTrial();
    }
  }

  initNewYearButton() {
    if (!this.account.initConfig?.wordTagInitConfig) return;
    loadOnto('NewYearButton', this.node, (button) => {
      this.newYearButton = button;
      pin(button.node, PLACES.newYear);
    });
  }
}

/**
 * Decides on the gift and game shop buttons, which are left out in WeChat on iOS. It may stand
 * below the class because it is called from methods, after the module has been evaluated.
 */
const canSell = () => !isHostType('WEIXIN_IOS');

/**
 * `anchorY: 1` puts a column's origin at its top edge. `flyButtonToMenu` relies on that when it
 * takes minus the height as the bottom edge.
 */
const column = { width: BUTTON_SIZE, anchorY: 1, gapY: 14 };

export default screen(MenuLayer, (menu, part) => (
  <node
    fill
    also={[having(GuideLayer), having(ShotHint), having(GuideControlContinue), having(ExchangeGuides)]}
  >
    <OperationManager
      fill
      ref={(slot) => {
        // The two lookups go by name, so the names `container` and `switch` in the JSX below must
        // stay as they are here.
        slot.containerNode = slot.node.find('container')!;
        slot.switchBtn = slot.node.find('switch')!;
        menu.operationManager = slot;
      }}
    >
      <node name="container" fill />
      <IconButton
        name="switch"
        icon="menu-flip"
        iconSize={26}
        width={64}
        height={64}
        {...PLACES.slotSwitch}
        active={false}
        zOrder={1}
        click={() => menu.operationManager.onChangeClick()}
      >
        <Sprite picture="menu-round-blue" width={52} height={54} zOrder={-1} />
      </IconButton>
    </OperationManager>
    <MenuColumn name="menuRight2" ref={part.menuRight2} {...column} {...PLACES.menuRight2} />
    <MenuColumn name="menuRight" ref={part.menuRight} {...column} {...PLACES.menuRight} />
    <MenuColumn
      name="menuLeft"
      ref={part.menuLeft}
      {...column}
      {...PLACES.menuLeft}
      alignX="left"
      also={having(WidgetFix, { fixType: 'IPHONE_X_FIX' })}
      bottomMargin={BOTTOM_MARGIN.left}
    />
  </node>
));
