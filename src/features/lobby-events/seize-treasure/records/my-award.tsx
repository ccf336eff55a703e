/*
 * Lists the player's won prizes and lets each be claimed once. Loaded rows become entries that
 * carry their own request lock. A claim writes the reply back into its entry and then redraws the
 * list, so the entry is the single source for what a row shows. Prizes that are delivered by phone
 * first ask for a number, and offer their delivery details afterwards.
 */
import { Label, type NodeProps } from '#engine';
import { dateOf, gx, Linker, Popup, RequestLock, Toast } from '#framework';
import { ClaimView, FrameWell, fromReply, PagedList, type PagedListView, PushButton, text } from '#ui';
import type { TreasureAwardRow } from '../endpoints.ts';
import { AWARD_BY_PHONE, AWARD_DIRECT } from '../terms.ts';
import { PrizeCell, ROW } from './prize-cell.tsx';

/** Rows are rebuilt as they scroll, so the lock is kept with the entry. */
type Entry = TreasureAwardRow & { lock: RequestLock };

/**
 * An entry without a `sendId` has no delivery to show, so nothing opens.
 */
function showDelivery({ sendId }: Entry) {
  if (sendId !== undefined) Popup('RecordAward').show((pop) => pop.setSendId(sendId));
}

function claim(entry: Entry, onClaimed: () => void) {
  const { issue, treasureId, awardType, lock } = entry;
  // Direct prizes send 0 in place of a phone number.
  const send = (phone: string | 0) =>
    Linker('GetTreasureLuckyAward', { issue, treasureId, phone })
      .holding(lock)
      .request((reply) => {
        // The entry is changed in place and before `onClaimed`, because the redraw builds the row
        // from these two fields. With `drawStatus` at 1 the claim button gives way to the delivery
        // button or the claimed label.
        entry.drawStatus = reply.treasureInfo.drawStatus;
        entry.sendId = reply.treasureInfo.sendId;
        onClaimed();
        Toast('领取成功！').show();
        if (reply.props || reply.propertyChange) gx.PopupManager.showAwardTipsByData(reply);
        if (awardType === AWARD_BY_PHONE) showDelivery(entry);
      });
  // If the phone popup closes without a number, `phone` is empty and no request is sent, so the
  // prize stays claimable.
  if (awardType !== AWARD_BY_PHONE) send(0);
  else Popup('SeizeTreasurePhonePop').show(undefined, (phone) => phone && send(phone));
}

/**
 * The button gets the same lock that the request holds, so a row that is rebuilt during a claim
 * still finds its entry's lock.
 */
function MyAwardItem({ entry, onClaimed }: { entry: Entry; onClaimed: () => void }) {
  const isClaimed = entry.drawStatus === 1;
  const place = { width: 170, height: 70, x: 340 };
  return (
    <FrameWell {...ROW}>
      <PrizeCell row={entry} style="plain" />
      <Label {...text.body} string={dateOf(entry.endTime).format('yy/M/d hh:mm:ss')} x={50} />
      {!isClaimed && (
        <ClaimView {...place} state="ready" lock={entry.lock} onClaim={() => claim(entry, onClaimed)} />
      )}
      {isClaimed && entry.awardType === AWARD_BY_PHONE && (
        <PushButton {...place} text="查看" look="plain" click={() => showDelivery(entry)} />
      )}
      {isClaimed && entry.awardType === AWARD_DIRECT && (
        <Label {...text.heading} string="已领取" x={place.x} />
      )}
    </FrameWell>
  );
}

/**
 * `map` makes a new array of new objects, so adding locks and sorting leave the reply's rows
 * alone. The highest id comes first.
 */
const toEntries = (rows: TreasureAwardRow[]) =>
  rows.map((row) => ({ ...row, lock: new RequestLock() })).sort((a, b) => b.id - a.id);

/** The prizes that the player has won, to be claimed. */
export function MyAward(props: NodeProps & { height: number }) {
  // Assigned by `ref` and read later by the claim callback. A reply can arrive after the popup has
  // closed, hence the `isValid` check before the redraw.
  let list: PagedListView<Entry>;
  return (
    <PagedList<Entry>
      {...props}
      ref={(it) => {
        list = it;
      }}
      width={ROW.width}
      rowHeight={ROW.height}
      load={() => fromReply(Linker('GetTreasureAwardHistory'), toEntries)}
      row={(entry) => <MyAwardItem entry={entry} onClaimed={() => list.isValid && list.redraw()} />}
    />
  );
}
