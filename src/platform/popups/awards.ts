import { bus, Component, defineEvent, type Node, stage, world } from '#engine';
import { gx, Popup, type PopupEnd, Prefaber, type ScriptOf, Sound, trycatch } from '#framework';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { type ItemCount, itemAmount, parseAwards, propIds } from '#ui';
import { COIN, type GrantedItem, JEWEL, PHONE_CREDIT } from '../account/props-config.ts';

/** Emitted on the bus when a New Year's word has reached the player. */
export const RECEIVE_WORD = defineEvent('ReceiveSpringWordEvent');

/** The item ids of the server's property types: coins, diamonds and magic crystals. */
const PROPERTY_ITEMS: Record<number, number> = { 1: COIN, 2: JEWEL, 7: propIds.magicCrystal };

const OVER_ALL = 100_000;

/** The gains in a response. They are applied to the account before the response's callback runs. */
export interface Gains {
  props?: GrantedItem[];
  propertyChange?: { propertys?: { propertyType: number; changeValue: number }[] };
}

/** A row for an item, from a count in the server's units. */
export function awardRow(propId: number, count: number) {
  if (propId === PHONE_CREDIT) gx.AccountManager?.phoneConfig.refreshData();
  return { propId, propNumAdd: itemAmount({ propId, propNum: count }) };
}

/** An award list that is showing, or waiting for its turn. */
interface AwardList {
  /** Calls back exactly once when the list has closed, also after a scene change. Release locks here. */
  finally(callback: (end: PopupEnd) => void): void;
}

/**
 * Queues an award list behind those already open. `followUp` runs when it has closed or couldn't be opened, but not when a
 * scene change has removed it: its popups would open in the wrong scene.
 */
export function openAwards(fill: (pop: ScriptOf<'AwardTipsPop'>) => void, followUp?: () => void): AwardList {
  // The animation that leads to a list may be cut short by a logout.
  if (!gx.AccountManager?.isLoggedIn) return { finally: (callback) => callback('cleared') };
  let onEnd: ((end: PopupEnd) => void) | undefined;
  Popup('AwardTipsPop')
    .inTurn()
    .finally((end) => {
      trycatch(() => onEnd?.(end));
      if (end !== 'cleared') followUp?.();
    })
    .show((pop) => {
      fill(pop);
      Sound.playSound('sAcceptAward');
    });
  return {
    finally(callback) {
      onEnd = callback;
    },
  };
}

/** Stands in for a list when there is nothing to show. */
function skipAwards(followUp?: () => void): AwardList {
  followUp?.();
  return { finally: (callback) => callback('unopened') };
}

function fillAwards(pop: ScriptOf<'AwardTipsPop'>, rows: AwardTipEntry[], tips?: string) {
  pop.init();
  pop.UpdatePop(rows);
  pop.showTips(tips);
}

/** Shows the player's awards with a line of text below. The amounts are shown as given. */
export function showAwardTips(rows: AwardTipEntry[], followUp?: () => void, tips?: string) {
  if (!rows.length) return skipAwards(followUp);
  return openAwards((pop) => fillAwards(pop, rows, tips), followUp);
}

/** Seconds between the rows that fly to a node. */
const FLIGHT_GAP = 0.1;

/** The same, and the rows fly into a node when the list closes. */
export function showAwardTipsToNode(rows: AwardTipEntry[], node: Node, followUp?: () => void, tips?: string) {
  return openAwards((pop) => {
    fillAwards(pop, rows, tips);
    pop.setMoveToNode(node, FLIGHT_GAP);
  }, followUp);
}

/** The same without the title, and with a sound for each row. */
export function showAwardTipsWithNoTitle(rows: AwardTipEntry[], followUp?: () => void, tips?: string) {
  return openAwards((pop) => {
    fillAwards(pop.setShowItemNeedSound(true), rows, tips);
    pop.setTitleActive(false);
  }, followUp);
}

/** Shows items counted in the server's units, or those of an award text such as "2:5000,3:55". */
export function showAwardItems(items: string | ItemCount[], followUp?: () => void, tips?: string) {
  const counts = typeof items === 'string' ? parseAwards(items) : items;
  const rows = counts.map(({ propId, propNum }) => awardRow(propId, propNum));
  return showAwardTips(rows, followUp, tips);
}

/** The rows for a response's gains: its items, then its coins, diamonds and crystals. */
export function awardRowsOf(reply: Gains = {}) {
  const items = (reply.props ?? [])
    .filter(({ gain = 0 }) => gain > 0)
    .map(({ propId, gain = 0 }) => awardRow(propId, gain));
  const properties = (reply.propertyChange?.propertys ?? []).map(({ propertyType, changeValue }) => ({
    propId: PROPERTY_ITEMS[propertyType] ?? propertyType,
    propNumAdd: changeValue,
  }));
  return [...items, ...properties];
}

/** Shows a response's gains. */
export function showAwardTipsByData(reply?: Gains, followUp?: () => void, tips?: string) {
  return showAwardTips(awardRowsOf(reply), followUp, tips);
}

/** Shows the summed awards of scratch cards. Each reward is an item and its count, as in "2:100". */
export function showScraptCardAward(
  reply: { UserScratchInfos?: { reward: string }[] } | undefined,
  followUp?: () => void,
) {
  if (!reply) return skipAwards(followUp);
  // Integer keys iterate in ascending order, so the items are sorted by id.
  const totals: Record<string, number> = {};
  for (const { propId, propNum } of parseAwards(reply.UserScratchInfos?.map(({ reward }) => reward))) {
    totals[propId] = (totals[propId] ?? 0) + propNum;
  }
  return showAwardTips(
    Object.entries(totals).map(([id, total]) => awardRow(Number(id), total)),
    followUp,
  );
}

type WordCard = ScriptOf<'SpringFestiveAnim'>;

/** Ends a word's animation when a scene change removes it, so that a payment waiting for it still completes. */
class EndsWithNode extends Component {
  end!: () => void;

  override onDestroy() {
    // Deferred, so that the next animation doesn't open while the scene is being torn down.
    world.after(0, () => this.end());
  }
}

type Word = number | string | { propId: number; propNum: number };

/**
 * Shows a New Year word that the player has won, on the given host node (destroyed with it) or on the scene. It can
 * fly to a target, by default the New Year button.
 */
export function showSpringFestivalAward(
  host: Node | undefined,
  word: Word,
  done?: (card?: Component) => void,
  flies?: boolean,
  place?: { x: number; y: number },
  delay?: number,
) {
  let hasEnded = false;
  const end = (card?: WordCard) => {
    if (hasEnded) return;
    hasEnded = true;
    (host ?? card?.node)?.destroy();
    bus.emits(RECEIVE_WORD);
    done?.(card);
  };
  host?.addComponent(EndsWithNode, { end });
  Prefaber('SpringFestiveAnim')
    .attachTo(host ?? stage.scene!, OVER_ALL)
    .withoutRetry()
    .load(
      (card) => {
        card.node.addComponent(EndsWithNode, { end });
        card.initSpringText(word);
        card.initCallBack(() => end(card));
        card.initAnimView(flies, place, delay);
      },
      () => end(),
    );
}

/** The same, on an overlay that blocks other input. */
export function showSpringFestivalAwardHaveShadow(word: Word, done?: (card?: Component) => void) {
  showSpringFestivalAward(Popup.getScript().createShadow(), word, done);
}
