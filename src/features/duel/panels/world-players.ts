import { decimalFloor, sliceName } from '#framework';
import { WAN } from '#ui';

export interface WorldPlayer {
  name: string;
  head: string;
  score: string;
}

/** Reads "name,head,score" from its end, because players choose their names and may put commas into them. */
export function readWorldPlayer(entry: string): WorldPlayer {
  const parts = entry.split(',');
  const [head = '', score = ''] = parts.splice(Math.max(1, parts.length - 2));
  return {
    name: sliceName(parts.join(','), 9),
    head: /^(\d+$|https?:\/\/)/.test(head) ? head : '',
    score: formatScore(Number(score)),
  };
}

/** Unlike `formatAmount`, it always writes two decimals ("1.00万"), and shows scores of up to 10000 as "0". */
function formatScore(score: number) {
  return Number.isFinite(score) && score > WAN ? `${decimalFloor(score / WAN, 2)}万` : '0';
}
