import type { Node, Point } from '#engine';
import { gx, newBuryingPoint, Popup, Prefaber, type ResultOf, ROOM, type ScriptOf } from '#framework';
import { isOn } from '#platform';
import { loadOnto } from '#src/room/menus/helpers.ts';
import { PLACES, pin } from '#src/room/menus/places.ts';
import {
  NewPlayerFireInfoMsg,
  PirateTurntableConfigMsg,
  PirateTurntableEventDropMsg,
  SharePotAwardMsg,
  StoneAwardsMsg,
} from '#src/room/messages/index.ts';
import { findPot, ROOM_POT, SHARE_POT } from '#src/room/pots/pots.ts';
import { ROOM_MENUS } from '../rooms.ts';
import PhoneChargeScreen from './FreePhoneCharge.tsx';
import { PanelRotation } from './rotation.ts';

type FireInfo = ResultOf<typeof NewPlayerFireInfoMsg>;

/** After this time a panel that failed to load is requested again. */
const RETRY_SECONDS = 10;

/** How far below the top edge collected items land. */
const LANDING_DEPTH = 50;
/** How much lower a panel stands under the phone-credit panel. */
const UNDER_PHONE_CHARGE = 25;

/** The place at the top of a room in which the panels of its events take turns. */
export class OperationManager extends PanelRotation {
  /** Holds the room's own panels, which show together as the first of the rotation. It covers the screen. */
  containerNode!: Node;

  // Each is set when it has loaded.
  phoneCharge?: Node;
  pokerPop?: Node;
  stoneCollect?: Node;
  crystalMenu?: ScriptOf<'CrystalMenu'>;
  pirateCollect?: ScriptOf<'PirateStoneCollectPop'>;
  taskNewbie?: ScriptOf<'TaskNewbie'>;
  newPlayerPanel?: ScriptOf<'NewPlayerRedPackPanel'>;
  pirateLuckDraw?: ScriptOf<'PirateLuckDraw'>;

  /** Messages for the red-pack panel that came while it was loading. */
  private readonly fireInfos: FireInfo[] = [];

  override onLoad() {
    this.addOperation(this.containerNode);
    const link = gx.WSLinkManager;
    const chest = () => Popup('TreasuresAwardPop').inTurn();
    const share = () => Popup('SharePotAwardPop').inTurn();
    link?.on(StoneAwardsMsg, (award) => chest().show((pop) => pop.init(award)), this);
    link?.on(SharePotAwardMsg, (award) => share().show((pop) => pop.init(award)), this);
    link?.on(PirateTurntableConfigMsg, (config) => this.onPirateTurntableConfig(config), this);
    link?.on(NewPlayerFireInfoMsg, (info) => this.nextFrame(() => this.onNewPlayerFireInfo(info)), this);
  }

  /** Called once, when a normal room is entered. */
  init() {
    this.initCollectPanel();
    this.initPot();
  }

  /** Where the room's event items fly. */
  getOperationPosition(): Point {
    const { x, y, height } = this.containerNode;
    return { x, y: y + height / 2 - LANDING_DEPTH };
  }

  private initCollectPanel() {
    const room = ROOM_MENUS[gx.account.roomConfig.kind];
    if (room?.fillSlot) room.fillSlot(this);
    else this.removeOperation(this.containerNode);
  }

  initPhoneCharge() {
    if (!gx.account.phoneConfig.isFirst || !isOn('huafei_roomExchange')) return;
    const panel = this.containerNode.addChildByClone(PhoneChargeScreen);
    this.phoneCharge = panel.node;
    pin(panel.node, PLACES.phoneCharge);
    newBuryingPoint('A_VELQUIN0115000071');
    panel.updateState();
  }

  /** Adds the bar of newbie tasks, which only the first room has. */
  initTaskNewbiePanel(animFlag?: boolean) {
    if (!isOn('newbieTask') || gx.account.roomConfig.kind !== ROOM.first) return;
    loadOnto('TaskNewbie', this.containerNode, (bar) => {
      this.taskNewbie = bar;
      this.placeInContainer(bar.node);
      bar.initAnimFlag(animFlag);
    });
  }

  /** Places one of the room's own panels. */
  placeInContainer(node: Node) {
    const lower = this.phoneCharge?.isValid ? UNDER_PHONE_CHARGE : 0;
    pin(node, { ...PLACES.slotPanel, top: PLACES.slotPanel.top + lower });
    return node;
  }

  private join(node: Node) {
    pin(node, PLACES.slotPanel);
    this.addOperation(node);
  }

  private initPot() {
    const roomId = gx.account.roomConfig.enterRoomId;
    findPot(this, roomId, (info) => {
      const name = info.type === SHARE_POT ? 'SharePot' : info.type === ROOM_POT && ROOM_MENUS[roomId]?.pot;
      if (!name) return;
      loadOnto(name, this.node, (pot) => {
        this.join(pot.node);
        pot.init(info, roomId).setEndCbk(() => {
          this.removeOperation(pot.node);
          pot.node.destroy();
        });
      });
    });
  }

  private onNewPlayerFireInfo(info: FireInfo) {
    if (this.newPlayerPanel) {
      if (this.newPlayerPanel.isValid) this.newPlayerPanel.onNewPlayerFireInfo(info);
      return;
    }
    if (this.fireInfos.push(info) === 1) this.loadRedPack();
  }

  /** Tries again when it fails, since the server sends the next message only after a draw. */
  private loadRedPack() {
    Prefaber('NewPlayerRedPackPanel')
      .attachTo(this.node)
      .load(
        (panel) => {
          this.newPlayerPanel = panel;
          this.join(panel.node);
          for (const waiting of this.fireInfos.splice(0)) this.onNewPlayerFireInfo(waiting);
        },
        () => this.after(RETRY_SECONDS, () => this.loadRedPack()),
      );
  }

  /** Opens the pirates' wheel. After one spin, no further wheel is opened during this visit to the room. */
  private onPirateTurntableConfig(config: ResultOf<typeof PirateTurntableConfigMsg>) {
    // After a reconnect the server offers again a wheel that may still be open.
    if (this.pirateLuckDraw || this.pirateCollect?.isShowingBoat) return;
    const link = gx.scene.WSLinkManager;
    loadOnto('PirateLuckDraw', gx.scene.AwardManager.node, (wheel) => {
      // Both offers may have waited for the wheel's file.
      if (this.pirateLuckDraw) {
        wheel.node.destroy();
        return;
      }
      const onResult = (drop: ResultOf<typeof PirateTurntableEventDropMsg>) => {
        if (drop.playerId !== gx.account.userId) return;
        wheel.onPirateTurntableEventDrop(drop);
        link.off(PirateTurntableConfigMsg, this);
      };
      link.on(PirateTurntableEventDropMsg, onResult, wheel);
      this.pirateLuckDraw = wheel;
      wheel.init(config, () => {
        wheel.node.destroy();
        this.pirateLuckDraw = undefined;
      });
    });
  }
}
