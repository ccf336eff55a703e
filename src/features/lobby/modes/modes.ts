import { gx, type ScreenName } from '#framework';
import { isOn, type SwitchName } from '#platform';

export interface Mode {
  /** The layer that the mode's card opens. Absent if the mode has none. */
  layer?: ScreenName;
  /** The switch that makes the mode visible. */
  shownBy?: SwitchName;
  /** The switch that lets players enter the mode. */
  openedBy?: SwitchName;
  event?: string;
}

/** The lobby's modes, with their layers, switches and analytics events. */
export const modes = {
  modelNormal: { layer: 'RoomLayer', openedBy: 'normal', event: 'A_VELQUIN0114000933' },
  modelHappy: { layer: 'RoomHappyLayer' },
  modelFight: { layer: 'ArenaLayer', openedBy: 'fight', event: 'A_VELQUIN0114000928' },
  modelWarhead: { openedBy: 'modelWarhead' },
  modelResort: {
    layer: 'ResortLayer',
    shownBy: 'showResort',
    openedBy: 'resort',
    event: 'A_VELQUIN0114000932',
  },
} as const satisfies Record<string, Mode>;

export type ModeName = keyof typeof modes;

// The login screen already builds the cards, to load their pictures.
const allows = (gate?: SwitchName) => !gate || !gx.AccountManager || isOn(gate);

/** Whether the mode is visible to this player. */
export const isShown = (name: ModeName) => allows((modes[name] as Mode).shownBy);

/** Whether the player may enter the mode now. */
export const isOpen = (name: ModeName) => allows((modes[name] as Mode).openedBy);
