/*
 * Draws up to two cards of awards for the day's payments and lets the player claim them. Loading
 * goes through the account, and drawing then reads the award text, the VIP level and the statuses
 * back from it. A claim writes the new status to the account first, then updates the badge and
 * redraws from the same fields. The whole load is repeated when a new day starts, so the account
 * stays the only state that is shared.
 */
import { Component, Label, Layout, type Node, redraw, Sprite, screen } from '#engine';
import { gx, Linker } from '#framework';
import { EVENT_NEW_DAY } from '#platform';
import { offerText } from '#src/ui/kit/offer-looks.tsx';
import {
  ClaimButton,
  colors,
  countText,
  FeatureFrame,
  FrameWell,
  GoldPlate,
  ItemCell,
  loadThrough,
  notifyBadge,
  parseAwards,
  Showpiece,
} from '#ui';
import { TwoRows } from '../award-cells.tsx';

/** The states of a card, by the server's status. */
const STATES = ['locked', 'ready', 'claimed'] as const;
/**
 * These two are positions in STATES, so they must change together with its order: 1 is 'ready' and
 * 2 is 'claimed'.
 */
const CLAIMABLE = 1;
const CLAIMED = 2;

/**
 * For each card, type goes to the server with a claim, and status names the account field that is
 * read for the state and written after the claim.
 */
const KINDS = {
  any: { type: 1, status: 'dailyChargeAnyStatus', tint: 0x2fa8ff, picture: 'chest-silver' },
  single: { type: 2, status: 'dailyChargeSingleSumStatus', tint: 0xb850ff, picture: 'chest-gold' },
} as const;

interface Card {
  kind: keyof typeof KINDS;
  condition: string;
  awards: string;
}

/** Reads "awards#level&condition&awards|level&…". A card without awards, or without a row for the level, is left out. */
function readCards(text = '', vipLevel?: number): Card[] {
  // With "A#1&50&B|2&100&C" and level 2, any is "A", sum is "100" and awards is "C".
  const [any, table = ''] = text.split('#');
  const rows = table.split('|').map((row) => row.split('&'));
  // The level in the table is text, so the number is turned into a string before comparing. An
  // unknown level matches no row and leaves sum and awards undefined.
  const [, sum, awards] = rows.find(([level]) => level === String(vipLevel)) ?? [];
  const cards: Card[] = [
    { kind: 'any', condition: '充值任意金额', awards: any ?? '' },
    { kind: 'single', condition: `单笔充值${sum}`, awards: awards ?? '' },
  ];
  // This also keeps a label with an undefined sum off the screen, because a missing row leaves its
  // awards empty too.
  return cards.filter((card) => card.awards);
}

function DailyChargeItem({ card, onClaimed }: { card: Card; onClaimed: () => void }) {
  const account = gx.account;
  const { type, status, tint, picture } = KINDS[card.kind];
  // A missing status counts as 0, and a number outside STATES falls back to locked, so neither can
  // be claimed.
  const state = STATES[account[status] ?? 0] ?? 'locked';
  const items = parseAwards(card.awards);
  // TwoRows puts at most three cells in the upper row. From four items on there are two rows,
  // hence smaller cells here and a taller well below.
  const size = items.length > 3 ? 70 : 92;
  return (
    <GoldPlate name={card.kind} width={360} height={470} look={tint}>
      <Showpiece
        picture={state === 'locked' ? picture : `${picture}-open`}
        size={140}
        y={88}
        glow={colors.gold}
      />
      <Label {...offerText.headline} string={card.condition} size={32} y={188} fit={300} />
      <FrameWell width={310} height={items.length > 3 ? 156 : 124} y={-54} />
      <TwoRows
        cells={items.map((item) => (
          <ItemCell item={item} count={countText(item)} size={size} quality="legend" />
        ))}
        upper={3}
        pitch={74}
        width={310}
        y={-54}
      />
      {state === 'claimed' && (
        <FrameWell name="claimedMask" width={310} height={items.length > 3 ? 156 : 124} y={-54}>
          <Sprite picture="tick" width={80} height={80} />
        </FrameWell>
      )}
      <ClaimButton
        width={220}
        height={76}
        y={-174}
        claim={{
          state,
          request: () => Linker('GetDailyChargeAward', { type }),
          onClaimed(reply) {
            gx.PopupManager.showAwardTipsByData(reply);
            // Must come before onClaimed, which works out the badge and redraws the cards from
            // this field.
            account[status] = CLAIMED;
            onClaimed();
          },
        }}
      />
    </GoldPlate>
  );
}

/** The two awards for the day's first payment: one for any sum, and one for a sum that depends on the VIP level. */
export class DailyFirstChargePop extends Component {
  readonly outsideClose = false;
  view!: Node;

  override onLoad() {
    this.load();
    this.listen(gx.account, EVENT_NEW_DAY, () => this.load());
  }

  private load() {
    loadThrough(
      this,
      (done, failed) => gx.account.getDailyFirstChargeStatus(done, failed),
      () => this.draw(),
    );
  }

  /**
   * Rebuilds both cards from the account, so it can run after a load as well as after a claim,
   * without another request.
   */
  private draw() {
    const { dailyChargeAward, dailyChargeVipLevel } = gx.account;
    redraw(
      this.view,
      <Layout gapX={16} width={740} height={470}>
        {readCards(dailyChargeAward, dailyChargeVipLevel).map((card) => (
          <DailyChargeItem card={card} onClaimed={() => this.onClaimed()} />
        ))}
      </Layout>,
    );
  }

  private onClaimed() {
    const account = gx.account;
    // The badge stays on while either award is still claimable. It is updated before the validity
    // check, so a claim that ends after the popup has closed still counts.
    notifyBadge(
      'DAILY_FIRST_CHARGE',
      Object.values(KINDS).some(({ status }) => account[status] === CLAIMABLE),
    );
    if (this.isValid) this.draw();
  }
}

export default screen(DailyFirstChargePop, (_, part) => (
  <FeatureFrame title="每日首充" width={1100} height={590} look={0xffa228}>
    <Showpiece picture="lobby-daily-charge" size={190} x={-376} y={70} glow={0xfff6c0} />
    <Label {...offerText.headline} string={'天天充值\n天天有礼'} lineHeight={54} x={-376} y={-116} />
    <Label {...offerText.small} string="每日0点重置，记得领取" x={-376} y={-204} />
    <node ref={part.view} x={144} y={-20} />
  </FeatureFrame>
));
