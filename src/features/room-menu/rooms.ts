/*
 * Decides by room which buttons the menu gets, which panels load into the slot at the top and
 * which pot panel is used. OperationManager looks up `fillSlot` by the room's kind, but `pot` by
 * the id of the entered room. A room may have no entry, so each lookup must allow for undefined.
 * Panels arrive later through callbacks, which store them on the slot and place them there. Both
 * menu classes are imported as types only, since operation-manager.ts itself imports this table at
 * run time.
 */
import { gx, newBuryingPoint, ROOM, type ScriptOf } from '#framework';
import { isOn } from '#platform';
import { loadOnto } from '#src/room/menus/helpers.ts';
import type { RoomEntry } from '#src/room/messages/index.ts';
import type { MenuLayer } from './MenuLayer.tsx';
import type { OperationManager } from './slot/operation-manager.ts';

interface RoomMenu {
  /** Adds buttons to the common part of the menu, and starts the guide. */
  build(menu: MenuLayer, entry: RoomEntry): void;
  /** Loads the room's own panels into the slot at the top. Without this, only pots and the red pack show there. */
  fillSlot?(slot: OperationManager): void;
  /**
   * Used only for a pot of type ROOM_POT. A shared pot loads 'SharePot' whatever stands here.
   */
  pot?: 'RoomPot_1' | 'RoomPot_2' | 'RoomPot_3';
}

/** A newcomer is shown offers from this step of the phone-credit guide on. */
const OFFERS_STEP = 2;

function newcomersRoom(menu: MenuLayer) {
  const game = gx.GameManager;
  // While the gold exchange guide is pending, that guide adds the warhead panel.
  if (!isOn('GoldExchangeGuide') || game.getItem('GOLD_EXCHANGE_GUIDE')) menu.initWarheadPropButton();
  menu.checkInitExchangeButton();
  // The stored step is converted before it is compared: '1' is too early and '2' adds the button.
  // A missing value becomes 0 or NaN, and neither passes.
  if (Number(game.getItem('HUAFEI_EXCHANGE_GUIDE')) >= OFFERS_STEP) menu.initGetCoinsButton();
  menu.guide.startGuide();
}

function warheadButtons(menu: MenuLayer) {
  menu.initWarheadPropButton();
  menu.initExchangeButton();
  menu.initGetCoinsButton();
}

/**
 * Shared by the poker, crystal, stone and pirate rooms, so a button added here appears in all
 * four. The pirate room has no others of its own.
 */
function eventRoomButtons(menu: MenuLayer) {
  menu.initSuperBagBtn();
  menu.initRoomGiftButton();
  menu.initFreeAwardsButton();
  menu.initTaskButton();
}

/** What each room has besides the common part of the menu. */
export const ROOM_MENUS: Partial<Record<number, RoomMenu>> = {
  [ROOM.first]: {
    build(menu) {
      newBuryingPoint('P_VELQUIN0002');
      menu.initExchangeButton();
      menu.initGetCoinsButton();
      menu.guide.startGuide();
    },
    fillSlot: (slot) => slot.initPhoneCharge(),
  },
  [ROOM.poker]: {
    build(menu) {
      newBuryingPoint('P_VELQUIN0118');
      eventRoomButtons(menu);
      menu.initKingCardButton();
      menu.guide.onHFLayerGuid('POKER_GUID');
    },
    fillSlot(slot) {
      // Must come before the collect panel is placed: `placeInContainer` sets a panel 25 lower if
      // the phone-credit panel exists by then. In the other order the two could overlap.
      slot.initPhoneCharge();
      loadOnto('PokerCollectPop', slot.containerNode, (panel) => {
        // `placeInContainer` returns the node it was given, so one line both places and stores it.
        slot.pokerPop = slot.placeInContainer(panel.node);
        openRequestedRanking(panel);
      });
    },
  },
  [ROOM.crystal]: {
    build(menu) {
      newBuryingPoint('P_VELQUIN0007');
      eventRoomButtons(menu);
      menu.guide.startGuide();
    },
    fillSlot(slot) {
      if (!isOn('crystal_exchange')) return;
      loadOnto('CrystalMenu', slot.containerNode, (panel) => {
        slot.crystalMenu = panel;
        slot.placeInContainer(panel.node);
      });
    },
  },
  [ROOM.dragonBall]: {
    build(menu) {
      newBuryingPoint('P_VELQUIN0004');
      menu.initGetCoinsButton();
      menu.initExchangeButton();
      menu.initRoomGiftButton();
      menu.initTaskButton();
      menu.initDragonBallButton();
    },
  },
  [ROOM.stone]: {
    build(menu) {
      eventRoomButtons(menu);
      menu.guide.startGuide();
    },
    fillSlot(slot) {
      loadOnto('StoneCollect', slot.containerNode, (panel) => {
        slot.stoneCollect = slot.placeInContainer(panel.node);
      });
    },
  },
  [ROOM.pirate]: {
    build: eventRoomButtons,
    fillSlot(slot) {
      loadOnto('PirateStoneCollectPop', slot.containerNode, (panel) => {
        slot.pirateCollect = panel;
        slot.placeInContainer(panel.node);
      });
    },
  },
  [ROOM.pearl]: {
    build(menu, { pearlCoolTime }) {
      menu.initPearlExchangeButton();
      menu.initCoralButton(pearlCoolTime);
      menu.guide.startGuide();
      menu.initNorthSeaButton();
    },
  },
  [ROOM.shallows]: { build: newcomersRoom },
  [ROOM.blueHole]: { build: newcomersRoom, pot: 'RoomPot_1' },
  [ROOM.shipwreck]: {
    build(menu) {
      warheadButtons(menu);
      menu.guide.startGuide();
    },
    pot: 'RoomPot_2',
  },
  [ROOM.dragonPalace]: {
    build(menu) {
      warheadButtons(menu);
      menu.initDragonBallButton();
    },
    pot: 'RoomPot_3',
  },
  [ROOM.vipDragonBall]: {
    build(menu) {
      menu.initTaskButton();
      menu.initDragonBallButton();
      menu.initFreeAwardsButton();
      menu.initSuperBagBtn();
    },
  },
};

/** Opens the poker ranking that the player entered the room for. */
function openRequestedRanking(panel: ScriptOf<'PokerCollectPop'>) {
  const scenes = gx.SceneManager;
  const ranking = scenes.autoOpenLayer;
  if (!ranking) return;
  // Cleared before the ranking opens, so that one request opens it once and a later visit to the
  // room doesn't repeat it.
  delete scenes.autoOpenLayer;
  // 'PokerTotalScore' leads to the total list; whatever else was requested leads to the luck list.
  panel.openPop((pop: ScriptOf<'PokerPop'>) =>
    ranking === 'PokerTotalScore' ? pop.jumpToTotalScoreList() : pop.jumpToLuckScoreList(),
  );
}
