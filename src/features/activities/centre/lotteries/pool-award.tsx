/*
 * Turns an award string into a centred row of cells, or into a text if there is no award.
 */
import { Label, Layout } from '#engine';
import { countText, ItemCell, type ItemCount, POOL_SHARE, parseAwards, text } from '#ui';

const SIZE = 64;

/** The award of a place in the prize-pool ranking: its share of the pool, and up to two items. */
export function PoolAward({ award, emptyText = '' }: { award?: string; emptyText?: string }) {
  const items: ItemCount[] = [];
  let share: number | undefined;
  for (const [index, pair] of parseAwards(award).entries()) {
    // A share followed by an item gives the percentage cell and that item. Without a share, the
    // first two pairs become items and a third is dropped.
    if (pair.propId === POOL_SHARE) share = pair.propNum;
    else if (index === 0 || share !== undefined) items[0] = pair;
    else if (index === 1) items[1] = pair;
  }
  return (
    <Layout width={3 * SIZE} height={SIZE} gapX={4} alignX="center">
      {share !== undefined && (
        <ItemCell picture="activity-money" quality="epic" size={SIZE} count={`X${share}%`} />
      )}
      {items.map((item) => (
        <ItemCell item={item} size={SIZE} count={countText(item, 'wanTwoDecimals')} />
      ))}
      {!award && emptyText && <Label {...text.body} string={emptyText} />}
    </Layout>
  );
}
