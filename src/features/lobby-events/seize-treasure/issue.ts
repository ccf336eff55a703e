import { gx, Popup } from '#framework';
import { clock, propIds } from '#ui';
import type { TreasureIssue } from './endpoints.ts';

export const TICKET = propIds.treasureTicket;

export const issueText = ({ issue }: Pick<TreasureIssue, 'issue'>) => `第${issue}期`;

export const countdownText = (seconds: number) => `倒计时：${clock(seconds)}`;

/** "03-08 12:00". */
export const drawTimeText = ({ endTime }: TreasureIssue) => endTime.slice(5, 16);

/** Reads "name,head,count" from the right, since a name may contain commas. The count may be missing. */
export function parseWinner(info = '') {
  const fields = info.split(',');
  const hasCount = fields.length > 2 && isHead(fields.at(-2)!);
  const count = hasCount ? fields.pop()! : '';
  const head = fields.length > 1 ? fields.pop()! : '';
  return { name: fields.join(','), head: head === NO_HEAD ? '' : head, count };
}

/** How servers write a missing head in a text. */
const NO_HEAD = 'null';

/** A head is the number of a built-in picture or a URL. */
const isHead = (text: string) => text === '' || text === NO_HEAD || /^\d+$|[./]/.test(text);

/** What the player lacks to take part, if anything. */
export function lockText({ treasureCondition }: TreasureIssue) {
  const { vipLv = 0, batteryGrade = 0 } = parseCondition(treasureCondition);
  const { vipLevel, ownCannonLevel } = gx.account;
  if (vipLevel < vipLv) return `VIP${vipLv}可参与`;
  return ownCannonLevel < batteryGrade ? `解锁${batteryGrade}倍炮可参与` : undefined;
}

function parseCondition(json = '{}'): { vipLv?: number; batteryGrade?: number } {
  try {
    return JSON.parse(json) ?? {};
  } catch {
    // The server checks the condition again with every bet.
    return {};
  }
}

export function showMyCodes(issueId: number) {
  Popup('SeizeTreasureMyCodePop')
    .slideIn(800, 0.3, 0.1)
    .show((pop) => pop.init(issueId));
}
