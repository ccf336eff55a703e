import { bus, type Component, defineEvent, type Node, stage } from '#engine';
import { gx, Popup, Prefaber, type ScriptOf, Sound } from '#framework';
import type { AwardTipEntry } from '#src/ui/popups/AwardTipsPop.tsx';
import { PHONE_CREDIT, type PropCount } from '../account/props-config.ts';

/** Sent on the bus when a New Year's word has reached the player. */
export const RECEIVE_WORD = defineEvent('ReceiveSpringWordEvent');

const RED_PACKET = 62;
/** The items that stand for what the server calls properties: coins, diamonds and magic crystal. */
const PROPERTY_ITEMS: Record<number, number> = { 1: 2, 2: 1, 7: 46 };
/** Parts in which some items are counted. */
const PARTS: Record<number, number> = { [PHONE_CREDIT]: 10, [RED_PACKET]: 100 };

const OVER_ALL = 100_000;

/** What a reply may bring. The account has taken it over before anybody else sees the reply. */
interface Gains {
  props?: PropCount[];
  propertyChange?: { propertys?: { propertyType: number; changeValue: number }[] };
}

/** One row for so many of an item, as the server counts them. */
export function awardRow(propId: number, count: number): AwardTipEntry {
  if (propId === PHONE_CREDIT) gx.AccountManager?.phoneConfig.refreshData();
  return { propId, propNumAdd: count / (PARTS[propId] ?? 1) };
}

/** Queues an award list behind those already open. Always calls back when it has closed. */
export function openAwards(fill: (pop: ScriptOf<'AwardTipsPop'>) => void, gone?: () => void) {
  Popup('AwardTipsPop')
    .outsideClose(false)
    .inTurn()
    .finally(() => gone?.())
    .show((pop) => {
      fill(pop);
      Sound.playSound('sAcceptAward');
    });
}

/** Shows the player's awards with a line of text below. Calls back when the list closes. */
export function showAwardTips(rows: AwardTipEntry[], gone?: () => void, tips?: string) {
  openAwards((pop) => {
    pop.init();
    pop.UpdatePop(rows);
    pop.showTips(tips);
  }, gone);
}

/** Shows what a reply has brought. */
export function showAwardTipsByData(reply: Gains | undefined, gone?: () => void, tips?: string) {
  if (!reply) {
    gone?.();
    return;
  }
  const items = (reply.props ?? [])
    .map(({ propId }) => ({ propId, gain: gx.AccountManager!.propsConfig.getPropById(propId).propNumAdd }))
    .filter(({ gain }) => gain > 0)
    .map(({ propId, gain }) => awardRow(propId, gain));
  const properties = (reply.propertyChange?.propertys ?? []).map(({ propertyType, changeValue }) => ({
    propId: PROPERTY_ITEMS[propertyType] ?? propertyType,
    propNumAdd: changeValue,
  }));
  showAwardTips([...items, ...properties], gone, tips);
}

/** Shows what scratch cards have brought, all of them together. Each says it as "2:100", an item and its number. */
export function showScraptCardAward(
  reply: { UserScratchInfos?: { reward: string }[] } | undefined,
  gone?: () => void,
) {
  if (!reply) {
    gone?.();
    return;
  }
  // Their ids being whole numbers, the items come in order.
  const totals: Record<string, number> = {};
  for (const { reward } of reply.UserScratchInfos ?? []) {
    const [id = '', count = ''] = reward.split(':');
    totals[id] = (totals[id] ?? 0) + (Number.parseInt(count, 10) || 0);
  }
  showAwardTips(
    Object.entries(totals).map(([id, total]) => awardRow(Number(id), total)),
    gone,
  );
}

interface WordCard extends Component {
  /** Takes an item, or an item and its number. */
  initSpringText(word: Word): void;
  initCallBack(done: () => void): void;
  initAnimView(flies?: boolean, place?: { x: number; y: number }, delay?: number): void;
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
  const end = (card?: WordCard) => {
    (host ?? card?.node)?.destroy();
    bus.emits(RECEIVE_WORD);
    done?.(card);
  };
  Prefaber('SpringFestiveAnim')
    .attachTo(host ?? stage.scene!, OVER_ALL)
    .load(
      (card: WordCard) => {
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
