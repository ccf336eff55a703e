/*
 * Draws a fund's day as a cell whose panel, glow, tick and button all follow from one state.
 * `stateOf` derives that state from the day's number and the purchase record, and `lookOf` turns
 * the award into a picture and a caption. The cell keeps nothing itself: the popup builds new
 * cells after a change and handles the click through `onDraw`.
 */
import { Label, Sprite } from '#engine';
import type { RequestLock } from '#framework';
import { type BoughtFund, COIN, type FundConfig } from '#platform';
import {
  ClaimView,
  countText,
  Glory,
  type ItemCount,
  Panel,
  parseAwards,
  propById,
  Sparkles,
  text,
} from '#ui';

export type FundDay = FundConfig['fundAwardResponses'][number];
/**
 * 'BEFORE_BUY' also covers the days of a bought fund that the player has not reached yet.
 */
type DayState = 'BEFORE_BUY' | 'CAN_GET' | 'GOT';

const WIDTH = 144;
const HEIGHT = 270;

function stateOf(day: number, bought?: BoughtFund): DayState {
  // With 3 logins and "1,2" already drawn, day 2 is 'GOT', day 3 'CAN_GET' and day 4 'BEFORE_BUY'.
  // Without a purchase the logins count as 0, so day 1 is out of reach too.
  if (day > (bought?.loginTimes ?? 0)) return 'BEFORE_BUY';
  // Compared as whole numbers, since a text search would find day 1 in "10".
  return bought?.fundDrawInfo?.split(',').map(Number).includes(day) ? 'GOT' : 'CAN_GET';
}

/**
 * Two awards share the gift icon and get a line each; a third would not be shown. Without awards
 * the result is undefined, and the cell leaves out picture and caption.
 */
function lookOf([first, second]: ItemCount[]) {
  if (!first) return undefined;
  const count = countText(first, 'plain');
  if (second)
    return {
      picture: 'icon-gift',
      caption: `${count}\n${propById(second.propId).name}${countText(second, 'plain')}`,
    };
  return { picture: first.propId === COIN ? 'coins-3' : propById(first.propId).icon, caption: count };
}

interface SuperFundItemProps {
  day: FundDay;
  bought?: BoughtFund;
  /** Whether the fund can still be bought or claimed. Its first day then has a button even before the purchase. */
  isOpen: boolean;
  lock: RequestLock;
  onDraw: () => void;
}

/** One day of a fund, with its award and state. */
export function SuperFundItem({ day, bought, isOpen, lock, onDraw }: SuperFundItemProps) {
  const number = Number(day.fundDayIndex);
  const state = stateOf(number, bought);
  const isReached = state !== 'BEFORE_BUY';
  // Before the purchase, the first day's button is ready so that a click on it can lead to buying.
  const canDraw = isReached || (number === 1 && isOpen);
  const glows = Boolean(day.showStatus) && state !== 'GOT';
  const look = lookOf(parseAwards(day.fundAward));
  return (
    <node name={`day${number}`} width={WIDTH} height={HEIGHT}>
      <Panel picture={isReached ? 'card-gold' : 'card'} width={WIDTH} height={HEIGHT} />
      {glows && <Glory size={160} y={38} />}
      <Label {...text.count} string={`第${number}天`} size={26} y={102} />
      {look && <Sprite width={88} height={88} y={38} ref={(it) => it.loadPropImage(look.picture, 88, 88)} />}
      {look && (
        <Label {...text.count} string={look.caption} size={21} lineHeight={24} y={-30} fit={WIDTH - 22} />
      )}
      {glows && <Sparkles count={3} width={110} height={110} y={38} />}
      {state === 'GOT' && <Panel picture="frame-well" width={WIDTH} height={HEIGHT - 4} y={2} />}
      {state === 'GOT' && <Sprite picture="tick" width={76} height={76} y={34} />}
      <ClaimView
        name="Button"
        state={state === 'GOT' ? 'claimed' : canDraw ? 'ready' : 'locked'}
        texts={{ locked: '领取' }}
        lock={lock}
        width={122}
        height={64}
        y={-90}
        onClaim={onDraw}
      />
    </node>
  );
}
