import { type Component, defineEvent, Emitter } from '#engine';
import { gx, Linker, newBuryingPoint, type ResultOf } from '#framework';
import { StoneChangeMsg } from '#src/platform/account/messages.ts';
import { type ItemCount, keepRequesting, propIds } from '#ui';
import type { StoneEventConfig } from './endpoints.ts';

declare module '#src/framework/gx.ts' {
  interface Registry {
    /** Created again for each account. */
    UserStoneConfig?: typeof UserStoneConfig;
  }
}

/** Sent by the stone model when a count has changed. */
export const REFRESH_STONE_NUMBER = defineEvent('REFRESH_STONE_NUMBER');
/** Sent by the stone model with the pool that `getStonePoolNum` has fetched. */
export const REFRESH_POOL_NUMBER = defineEvent<{ poolNum: number }>('REFRESH_POOL_NUMBER');

export const STONES = [
  { propId: propIds.redStone, picture: 'redStone', field: 'redStoneNum' },
  { propId: propIds.purpleStone, picture: 'purpleStone', field: 'purpleStoneNum' },
  { propId: propIds.yelloStone, picture: 'yelloStone', field: 'yelloStoneNum' },
] as const;

export type StoneCounts = ResultOf<typeof StoneChangeMsg>;
type Field = keyof StoneCounts;

const FIELDS = [...STONES.map(({ field }) => field), 'stoneKeyNum'] as const;
const NOTHING: StoneCounts = { redStoneNum: 0, purpleStoneNum: 0, yelloStoneNum: 0, stoneKeyNum: 0 };

/** The player's stones and keys. It asks for a key whenever they hold a stone of each colour. */
export class UserStoneConfig extends Emitter {
  /** Absent until `getStoneDataConfig` has loaded it. */
  data?: StoneEventConfig;
  readonly counts = { ...NOTHING };
  /** Numbers the server's reports in the order of their arrival. */
  private lastReport = 0;
  /** The report that each count comes from. */
  private readonly reportOf = { ...NOTHING };

  get keyNum() {
    return this.counts.stoneKeyNum;
  }

  getStoneDataConfig(owner: Component, then: () => void) {
    keepRequesting(owner, Linker('GetStoneConfig'), ({ config }) => {
      this.data = config;
      then();
    });
  }

  getStonePoolNum() {
    Linker('GetStonePoolNumber').request(
      ({ stoneAwardsPoolNum }) => this.emits(REFRESH_POOL_NUMBER, { poolNum: stoneAwardsPoolNum }),
      'ignore',
    );
  }

  /** Applies the counts of the entry response, or any others that are current. */
  setStoneNum(counts: Partial<StoneCounts>) {
    this.take(counts, ++this.lastReport);
  }

  /** For counts that are shown later: the returned function applies those for which nothing newer has arrived since. */
  deferStoneNum(counts: StoneCounts) {
    const report = ++this.lastReport;
    return () => this.take(counts, report);
  }

  updateStoneNumHttp({
    red = 0,
    golden = 0,
    purple = 0,
  }: {
    red?: number;
    golden?: number;
    purple?: number;
  }) {
    this.setStoneNum({ redStoneNum: red, purpleStoneNum: purple, yelloStoneNum: golden });
  }

  /** Updates the stone counts from an item message. */
  resetStoneNum(props: readonly ItemCount[]) {
    const counts: Partial<StoneCounts> = {};
    for (const { propId, propNum } of props) {
      const stone = STONES.find((each) => each.propId === propId);
      if (stone) counts[stone.field] = propNum;
    }
    if (Object.keys(counts).length) this.setStoneNum(counts);
    const [first] = props;
    if (!first) return;
    newBuryingPoint('A_VELQUIN0119001050', {
      rough_type: first.propId,
      rough_numb: first.propNum,
      Key_numb: this.keyNum,
    });
  }

  /** Asks the room for a key if a stone of each colour is held. */
  isCanChangKey() {
    if (STONES.every(({ field }) => this.counts[field] > 0)) gx.WSLinkManager?.send(StoneChangeMsg);
  }

  clearStoneAndPoolData() {
    this.setStoneNum(NOTHING);
  }

  /** Whether a pool is large enough for the draw to be announced, but not yet drawn. */
  isAboutToOpen(pool: number) {
    return this.data !== undefined && pool >= this.data.hintAwardsPoolNum && pool < this.data.awardsPoolNum;
  }

  private take(counts: Partial<Record<Field, number>>, report: number) {
    for (const field of FIELDS) {
      const count = counts[field];
      if (count === undefined || this.reportOf[field] > report) continue;
      this.counts[field] = count;
      this.reportOf[field] = report;
    }
    this.isCanChangKey();
    this.emits(REFRESH_STONE_NUMBER);
  }
}
