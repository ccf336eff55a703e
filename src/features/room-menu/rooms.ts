import { gx, newBuryingPoint } from '#framework';
import { isOn } from '#src/room/menus/helpers.ts';
import type { RoomEntry } from '#src/room/messages/index.ts';
import type { MenuLayer } from './MenuLayer.tsx';

type Builder = (menu: MenuLayer, entry: RoomEntry) => void;

/** A newcomer is shown offers from this step of the phone-credit guide on. */
const OFFERS_STEP = 2;

function newcomersRoom(menu: MenuLayer) {
  const game = gx.GameManager!;
  // While the gold exchange guide is pending, that guide adds the warhead panel.
  if (!isOn('GoldExchangeGuide') || game.getItem('GOLD_EXCHANGE_GUIDE')) menu.initWarheadPropButton();
  menu.checkInitExchangeButton();
  if (Number(game.getItem('HUAFEI_EXCHANGE_GUIDE')) >= OFFERS_STEP) menu.initGetCoinsButton();
  menu.guide.startGuide();
}

function warheadButtons(menu: MenuLayer) {
  menu.initWarheadPropButton();
  menu.initExchangeButton();
  menu.initGetCoinsButton();
}

function eventRoomButtons(menu: MenuLayer) {
  menu.initSuperBagBtn();
  menu.initRoomGiftButton();
  menu.initFreeAwardsButton();
  menu.initTaskButton();
}

/** What each kind of room adds to the common part of the menu, by room mark. */
export const ROOM_MENUS: Partial<Record<string, Builder>> = {
  room1(menu) {
    newBuryingPoint('P_VELQUIN0002');
    menu.initExchangeButton();
    menu.initGetCoinsButton();
    menu.guide.startGuide();
  },
  room2(menu) {
    newBuryingPoint('P_VELQUIN0118');
    eventRoomButtons(menu);
    menu.initKingCardButton();
    menu.guide.onHFLayerGuid('POKER_GUID');
  },
  room3(menu) {
    newBuryingPoint('P_VELQUIN0007');
    eventRoomButtons(menu);
    menu.guide.startGuide();
  },
  room4(menu) {
    newBuryingPoint('P_VELQUIN0004');
    menu.initGetCoinsButton();
    menu.initExchangeButton();
    menu.initRoomGiftButton();
    menu.initTaskButton();
    menu.initDragonBallButton();
  },
  room5(menu) {
    eventRoomButtons(menu);
    menu.guide.startGuide();
  },
  room6: eventRoomButtons,
  room7(menu, { pearlCoolTime }) {
    menu.initPearlExchangeButton();
    menu.initCoralButton(pearlCoolTime);
    menu.guide.startGuide();
    menu.initNorthSeaButton();
  },
  room8: newcomersRoom,
  room9: newcomersRoom,
  room10(menu) {
    warheadButtons(menu);
    menu.guide.startGuide();
  },
  room11(menu) {
    warheadButtons(menu);
    menu.initDragonBallButton();
  },
  room101(menu) {
    menu.initTaskButton();
    menu.initDragonBallButton();
    menu.initFreeAwardsButton();
    menu.initSuperBagBtn();
  },
};
