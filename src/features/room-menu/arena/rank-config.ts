/*
 * Fetches the arena's matches and its current and previous rankings for a requesting component.
 * Each reply is sorted in place before `done` receives it. The room config and the previous
 * rankings are also kept in fields, while today's ranking is only passed on.
 */
import type { Component } from '#engine';
import { Linker } from '#framework';
import { loadContent } from '#ui';
import type { ArenaConfig, ArenaRank, PlayTerms } from './endpoints.ts';

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Instantiated for each new account, as its `arenaRankConfig`. */
    UserArenaRankConfig?: typeof UserArenaRankConfig;
  }
}

/**
 * Sorts ascending by first rank, on which `ArenaRankContent` relies when it picks medals and tints
 * by index.
 */
function sortBands<Rank extends ArenaRank>(info: Rank) {
  info.ranks.sort((a, b) => a.startRank - b.startRank);
  return info;
}

/** Loads the arena's matches and rankings. A callback is dropped when its request fails or its owner has gone. */
export class UserArenaRankConfig {
  roomConfig?: ArenaConfig;
  lastDailyRankConfig?: ArenaRank;
  lastWeekRankConfig?: ArenaRank;

  getRoomInfo(owner: Component, done: (config: ArenaConfig) => void) {
    loadContent(owner, Linker('GetArenaRoomInfo').showLoading(true), (config) => {
      config.matchList.sort((a, b) => a.matchType - b.matchType);
      // Copies the shared rate onto each match, so that a match can be handed on without its
      // config.
      for (const match of config.matchList) match.batteryRate = config.batteryRate;
      this.roomConfig = config;
      done(config);
    });
  }

  /** Today's ranking: 0 of the daily match, 1 of the grand match. */
  getRankConfigByTag(dataType: number, owner: Component, done: (info: ArenaRank & PlayTerms) => void) {
    // Match ids start at 1: tag 0 asks for match 1, and tag 1 for match 2.
    loadContent(owner, Linker('GetArenaRank', { matchId: dataType + 1 }).showLoading(true), ({ info }) =>
      done(sortBands(info)),
    );
  }

  getLastDailyRankConfig(owner: Component, done: (info: ArenaRank) => void) {
    this.loadPrevious(1, 'lastDailyRankConfig', owner, done);
  }

  getLastWeekRankConfig(owner: Component, done: (info: ArenaRank) => void) {
    this.loadPrevious(2, 'lastWeekRankConfig', owner, done);
  }

  /**
   * Here id 1 stands for yesterday's daily ranking and 2 for last week's, each kept in its own
   * field.
   */
  private loadPrevious(
    matchId: number,
    field: 'lastDailyRankConfig' | 'lastWeekRankConfig',
    owner: Component,
    done: (info: ArenaRank) => void,
  ) {
    loadContent(owner, Linker('GetArenaBeforeRank', { matchId }).showLoading(true), ({ info }) => {
      this[field] = sortBands(info);
      done(info);
    });
  }
}
