import type { Component } from '#engine';
import { gx, Linker } from '#framework';
import { isStormPlayer } from '#platform';
import { STORM_CORNER } from '#src/platform/prize-types.ts';
import { propIds } from '#ui';

export const STANDARD_WARHEADS: number[] = [propIds.warhead4, propIds.warheadHeiJin, propIds.warheadZuanShi];

/** A server preference: the guide's warhead has been spent on a box. */
export const USE_GUIDE_WARHEAD = 'USE_GUIDE_WARHEAD';

/** The exchange list tells its warheads apart only by name. */
const WARHEADS_BY_NAME = new Map<string, number>([
  ['青铜弹头', propIds.warhead1],
  ['白银弹头', propIds.warhead2],
  ['黄金弹头', propIds.warhead3],
  ['白金弹头', propIds.warhead4],
  ['新手弹头', propIds.warhead5],
  ['新手弹头1', propIds.warhead6],
  ['新手弹头2', propIds.warhead7],
  ['初级弹头', propIds.warheadChuJi],
  ['黑铁弹头', propIds.warheadHeiTie],
  ['黑金弹头', propIds.warheadHeiJin],
  ['钻石弹头', propIds.warheadZuanShi],
]);

/** Calls back with the extra warhead that a new player may spend once, or with nothing, also when the request fails. */
export function findGuideWarhead(owner: Component, done: (propId?: number) => void) {
  if (!isStormPlayer('NEW') || gx.GameManager.getItem(USE_GUIDE_WARHEAD)) {
    done();
    return;
  }
  let propId: number | undefined;
  Linker('GetExchangeList', { page: 1, pageSize: 100 })
    .for(owner)
    .showLoading(true)
    .finally(() => owner.isValid && done(propId))
    .request(({ list } = {}) => {
      propId = WARHEADS_BY_NAME.get(list?.find(({ cornerDesc }) => cornerDesc === STORM_CORNER)?.name ?? '');
    }, 'ignore');
}
