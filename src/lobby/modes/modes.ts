import { gx, type ScreenName } from '#framework';

type Gate = Parameters<NonNullable<typeof gx.AccountManager>['switchConfig']['findStateByName']>[0];

export interface Mode {
  /** Absent for a mode that has only a card so far. */
  layer?: ScreenName;
  /** The switch that shows it. */
  shownBy?: Gate;
  /** The switch that opens it. */
  openedBy?: Gate;
  event?: string;
}

/** Where the lobby's modes lead. */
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

const isOn = (gate?: Gate) => !gate || gx.AccountManager?.switchConfig.findStateByName(gate) !== false;

/** Whether there is such a mode for this player. */
export const isShown = (name: ModeName) => isOn((modes[name] as Mode).shownBy);

/** Whether the player may go there now. */
export const isOpen = (name: ModeName) => isOn((modes[name] as Mode).openedBy);
