/*
 * Requests the shop's lists and replaces the stock of certain prizes with the number reserved for
 * the player. Crystals need one request. Phone credit and gold share a single allotment query that
 * names prizes from both lists, so whichever loads first also fetches the other list, if its tab
 * is enabled. The result is kept in `allotments`, and later loads reuse it.
 */
import type { Component } from '#engine';
import { type HttpLink, Linker, usableRows } from '#framework';
import { isOn, isStormPlayer } from '#platform';
import { ask } from '#src/platform/ask.ts';
import { ALLOTMENT_FLAG, ALLOTMENT_TYPES, STORM_CORNER } from '#src/platform/prize-types.ts';
import type { Allotments, AllottedPrize, CrystalEntry, GoldEntry, SynthesisEntry } from './endpoints.ts';

const ONE_PAGE = { page: 1, pageSize: 100 };

/**
 * Only the first award is looked at; without a remark the prize keeps its ordinary stock.
 */
export const isAllotted = ({ awardsList: [award] }: GoldEntry) =>
  award.remark?.includes(ALLOTMENT_FLAG) ?? false;

const synthesisKey = ({ awardsId }: SynthesisEntry) => ({
  type: ALLOTMENT_TYPES.synthesis,
  awardIds: awardsId,
});
const goldKey = ({ awardsList }: GoldEntry) => ({
  type: ALLOTMENT_TYPES.gold,
  awardIds: awardsList[0].awardsId,
});

/** An allotment's key: its list and prize id. Every type other than synthesis means the gold list. */
const keyOf = ({ type, awardIds }: AllottedPrize) =>
  `${type === ALLOTMENT_TYPES.synthesis ? 'synthesis' : 'gold'} ${awardIds}`;

/** Removes the warhead storm's prize unless the player is a newcomer who hasn't received it yet. */
function withoutSpentStormPrize(entries: GoldEntry[]) {
  const isOldPlayer = isStormPlayer('OLD');
  // A missing surplus counts as spent, just like 0. If nothing matches, `spent` is undefined and
  // the filter below keeps every entry.
  const spent = entries.find(
    ({ cornerDesc, surplus }) => cornerDesc === STORM_CORNER && (!surplus || isOldPlayer),
  );
  return entries.filter((entry) => entry !== spent);
}

/**
 * Loads the exchange shop's three lists, with the player's allotments in place of the stock. The shop creates one each
 * time it opens. Each load calls one of its two callbacks.
 */
export class Catalogue {
  /** Whether the allotments of the gold prizes apply to this player. */
  userMark = false;
  /** Loaded once, for both lists. */
  private allotments?: Map<string, number>;

  /**
   * The requests are tied to this component through `for`.
   */
  constructor(private readonly shop: Component) {}

  loadCrystal(done: (entries: CrystalEntry[]) => void, failed: () => void) {
    this.request(Linker('GetCrystalList', ONE_PAGE), (entries) => done(usableRows(entries) ?? []), failed);
  }

  loadSynthesis(done: (entries: SynthesisEntry[]) => void, failed: () => void) {
    const take = (entries: SynthesisEntry[] = []) => {
      // Runs once the allotments are known. `??` lets an allotment of 0 replace a stock of 12,
      // while a prize without one keeps its 12.
      const finish = () =>
        done(
          entries.map((entry) => ({
            ...entry,
            repoNum: this.allotmentOf(synthesisKey(entry)) ?? entry.repoNum,
          })),
        );
      // With the gold tab switched off its list isn't fetched, and the query names phone credit
      // prizes alone.
      if (this.allotments) finish();
      else if (isOn('exchange_gold'))
        this.requestGold((gold) => this.loadAllotments(entries, gold, finish, failed), failed);
      else this.loadAllotments(entries, [], finish, failed);
    };
    this.requestSynthesis(take, failed);
  }

  loadGold(done: (entries: GoldEntry[]) => void, failed: () => void) {
    const take = (all: GoldEntry[]) => {
      // Judged by the surplus in the list itself, before an allotment can replace it.
      const entries = withoutSpentStormPrize(all);
      const finish = () =>
        done(
          entries.map((entry) => ({ ...entry, surplus: this.allotmentOf(goldKey(entry)) ?? entry.surplus })),
        );
      if (this.allotments) finish();
      else if (isOn('exchange_huafei'))
        this.requestSynthesis((other) => this.loadAllotments(other, entries, finish, failed), failed);
      else this.loadAllotments([], entries, finish, failed);
    };
    this.requestGold(take, failed);
  }

  private allotmentOf(prize: AllottedPrize) {
    return this.allotments?.get(keyOf(prize));
  }

  private loadAllotments(
    synthesis: SynthesisEntry[],
    gold: GoldEntry[],
    done: () => void,
    failed: () => void,
  ) {
    // Names only the prizes marked for individual stock, each with its current stock, or 0 where
    // the list gives none.
    const list = [
      ...synthesis
        .filter(({ extParam }) => extParam?.needFishHandle)
        .map((entry) => ({ ...synthesisKey(entry), num: entry.repoNum ?? 0 })),
      ...gold.filter(isAllotted).map((entry) => ({ ...goldKey(entry), num: entry.surplus ?? 0 })),
    ];
    // Rows for prizes that weren't asked about are dropped from the reply.
    const flagged = new Set(list.map(keyOf));
    const take = ({ mark, list: rows = [] }: Allotments = {}) => {
      this.userMark = Boolean(mark);
      // Must be set before `done`, which reads it. A row with 2.7 is stored as 2, and one without
      // `allotNum` is left out. After a failed query the map stays unset, so the next load asks
      // again.
      this.allotments = new Map(
        rows.flatMap((row) =>
          row.allotNum !== undefined && flagged.has(keyOf(row))
            ? [[keyOf(row), Math.trunc(row.allotNum)]]
            : [],
        ),
      );
      done();
    };
    ask(Linker('GetExchangeInfo', { list }).for(this.shop), take, failed);
  }

  private requestSynthesis(done: (entries: SynthesisEntry[]) => void, failed: () => void) {
    this.request(Linker('GetSynthesisList', ONE_PAGE), (entries) => done(usableRows(entries) ?? []), failed);
  }

  private requestGold(done: (entries: GoldEntry[]) => void, failed: () => void) {
    this.request(Linker('GetExchangeList', ONE_PAGE), (reply) => done(usableRows(reply?.list) ?? []), failed);
  }

  private request<Reply>(link: HttpLink<Reply>, done: (reply: Reply) => void, failed: () => void) {
    ask(link.for(this.shop).showLoading(true), done, failed);
  }
}
