import type { Component } from '#engine';
import { gx, Linker } from '#framework';
import { isStormPlayer } from '#platform';
import { STORM_CORNER } from '#src/shop/prizes/prize-types.ts';

export const STANDARD_WARHEADS = [30, 132, 133];

/** A server preference: the guide's warhead has been spent on a box. */
export const USE_GUIDE_WARHEAD = 'USE_GUIDE_WARHEAD';

/** The exchange list tells its warheads apart only by name. */
const WARHEADS_BY_NAME = new Map([
  ['青铜弹头', 27],
  ['白银弹头', 28],
  ['黄金弹头', 29],
  ['白金弹头', 30],
  ['新手弹头', 65],
  ['新手弹头1', 73],
  ['新手弹头2', 74],
  ['初级弹头', 100],
  ['黑铁弹头', 101],
  ['黑金弹头', 132],
  ['钻石弹头', 133],
]);

/** Calls back with the extra warhead that a new player may spend once, or with nothing, also when the request fails. */
export function findGuideWarhead(owner: Component, done: (propId?: number) => void) {
  if (!isStormPlayer('NEW') || gx.GameManager!.getItem(USE_GUIDE_WARHEAD)) {
    done();
    return;
  }
  let propId: number | undefined;
  Linker('GetExchangeList', { page: 1, pageSize: 100 })
    .for(owner)
    .showLoading(true)
    .finally(() => owner.isValid && done(propId))
    .request(({ list }) => {
      propId = WARHEADS_BY_NAME.get(list?.find(({ cornerDesc }) => cornerDesc === STORM_CORNER)?.name ?? '');
    });
}
