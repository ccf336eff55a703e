/*
 * Lists payment tiers with their awards and lets the player claim those reached. Each load turns
 * the reply into rows with a state, sorts them and sets the badge from them. A claim changes its
 * row's state in place and works out the badge again from the list's entries. The daily and the
 * weekly activity share the page; only the daily one shows a period, and only the other records
 * tracking events.
 */
import { bus, Label, screen } from '#engine';
import { ActivityLinker, gx, isHostType, Linker, newBuryingPoint, serverClock } from '#framework';
import { activityBadge, FRESH_ACTIVITY_RED } from '#platform';
import {
  AwardRow,
  ClaimButton,
  fromReply,
  ListRow,
  Meter,
  notifyBadge,
  PagedList,
  type PagedListView,
  PushButton,
  text,
} from '#ui';
import { ActivityPage, BELOW_BANNER, Hero, Icon, PageFrame } from '../activity-page.tsx';
import type { ReturnInfo, ReturnTier } from '../endpoints.ts';
import { ActivityType } from '../pages.ts';

const ROW_HEIGHT = 100;
/** In the order of the list. */
const STATES = ['claimable', 'short', 'claimed'] as const;

interface Tier extends ReturnTier {
  state: (typeof STATES)[number];
  /** What the player has paid in the period. */
  paid: number;
}

/**
 * `status` lists the claimed ids, as in "3,5". An empty one splits into a single empty string,
 * which matches no id, and a missing `cond` gives an empty list.
 */
function readTiers({ cond = [], recharge: paid, status = '' }: ReturnInfo): Tier[] {
  const claimed = status.split(',');
  const stateOf = ({ id, recharge }: ReturnTier): Tier['state'] => {
    // Comes first, so a tier above the paid sum is short whatever `status` says. Paying exactly
    // the sum is enough: 100 of 100 is claimable.
    if (recharge > paid) return 'short';
    return claimed.includes(String(id)) ? 'claimed' : 'claimable';
  };
  // Sorts by state, then by sum. With 60 paid and tier 10 claimed, tiers 10, 50, 30 and 100 come
  // out as 30, 50, 100, 10. The spread makes copies, so a later change of `state` leaves the reply
  // untouched.
  return cond
    .map((tier) => ({ ...tier, paid, state: stateOf(tier) }))
    .sort((a, b) => STATES.indexOf(a.state) - STATES.indexOf(b.state) || a.recharge - b.recharge);
}

/** The weekly and the daily recharge return: awards for reaching sums of payments. */
export class ReturnGoldNode extends ActivityPage {
  list!: PagedListView<Tier>;
  period!: Label;
  protected override readonly badgeFollowsClaims = true;

  private get isDaily() {
    return this.activityType === ActivityType.dailyReturn;
  }

  override onLoad() {
    this.reloadOnChanges();
  }

  initUI() {
    // The server's day, so a wrong clock on the device does not change the period.
    const day = serverClock.format('yyyy.MM.dd');
    this.showHeading();
    this.period.string = this.isDaily ? `活动时间：${day} 00:00-${day} 23:59` : '';
    this.list.reload();
  }

  loadTiers() {
    const { activityId, activityType } = this;
    const link = ActivityLinker(6, { activityId, activityType, pageCount: 0, pageNum: 0 });
    return fromReply(link.showLoading(true), (info) => {
      const tiers = readTiers(info);
      // Done on each load, so that the badge agrees with the rows about to be shown.
      this.updateBadge(tiers);
      return tiers;
    });
  }

  /** The lobby recounts its badges from the account's activity list, so that entry is kept up to date too. */
  private updateBadge(tiers: readonly Tier[]) {
    this.canDrawAble = tiers.some(({ state }) => state === 'claimable');
    const entry = gx.account.initConfig.activity?.find(({ activityId }) => activityId === this.activityId);
    // The account may have no activity list, or none with this id; the page's own flag and the
    // badge are then still set.
    if (entry) entry.canDrawAble = this.canDrawAble;
    notifyBadge(activityBadge(this.activityId), this.canDrawAble);
  }

  onClaimed(tier: Tier) {
    if (!this.isDaily) newBuryingPoint('A_VELQUIN0114000827', { Receive_state: 1 });
    // Must precede `updateBadge`, which reads the states: after the last claimable tier is
    // claimed, the badge goes out.
    tier.state = 'claimed';
    this.updateBadge(this.list.entries);
    gx.PopupManager.showAwardItems(tier.award);
    // Sent last, so that listeners find the account's entry already up to date.
    bus.emits(FRESH_ACTIVITY_RED);
  }

  onBtnCZ() {
    if (!this.isDaily) newBuryingPoint('A_VELQUIN0114000826');
    gx.PopupManager.showAllPackage();
  }
}

/**
 * The right end of a row depends on the state: a claim button once the sum is reached, otherwise a
 * button to the shop, which is left out on the WEIXIN_IOS host. The meter gets the plain ratio,
 * which passes 1 when more than the sum was paid: 150 of 100 gives 1.5.
 */
function ReturnGoldItem({ page, tier }: { page: ReturnGoldNode; tier: Tier }) {
  const { id, recharge, paid, state, award } = tier;
  const bar = { width: 250, height: 30 };
  return (
    <ListRow
      name={`tier-${id}`}
      marked={state === 'claimable'}
      width={BELOW_BANNER.width}
      height={ROW_HEIGHT}
    >
      <node x={-290}>
        <Label {...text.count} string={`累计充值满${recharge}元`} size={26} y={21} fit={260} />
        <Meter progress={paid / recharge} {...bar} y={-19}>
          <Label {...text.count} string={`${paid}/${recharge}`} size={18} />
        </Meter>
      </node>
      <AwardRow awards={award} size={80} width={372} align="left" x={54} y={1} />
      {state !== 'short' && (
        <ClaimButton
          x={348}
          claim={{
            state: state === 'claimed' ? 'claimed' : 'ready',
            request: () => Linker('GetActivityReward', { activityId: page.activityId, param: id }),
            onClaimed: () => page.onClaimed(tier),
          }}
        />
      )}
      {state === 'short' && !isHostType('WEIXIN_IOS') && (
        <PushButton text="充值" look="green" click={() => page.onBtnCZ()} width={160} height={68} x={348} />
      )}
    </ListRow>
  );
}

const art = (
  <Hero size={120} x={220}>
    <Icon picture="coins-3" size={86} x={-86} y={-10} />
    <Icon picture="jewels-3" size={78} x={84} y={-12} />
    <Icon picture="icon-gift" size={106} />
  </Hero>
);

/**
 * The list does not load by itself; `initUI` starts the load after setting the period.
 */
export default screen(ReturnGoldNode, (page, part) => (
  <PageFrame {...{ page, part, art }} color={0xf2459b}>
    <Label {...text.count} ref={part.period} size={20} anchorX={0} x={-430} y={197} fit={500} />
    <PagedList
      {...BELOW_BANNER}
      ref={part.list}
      autoLoad={false}
      rowHeight={ROW_HEIGHT}
      load={() => page.loadTiers()}
      row={(tier) => <ReturnGoldItem page={page} tier={tier} />}
    />
  </PageFrame>
));
