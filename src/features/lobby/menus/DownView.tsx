/*
 * Lays out a strip of buttons from tables of entries, and keeps the super fund's and the activity
 * centre's buttons up to date. The fund's entry starts a request whose replies go through
 * `showFund`, which shows or hides the button, keeps the data for the popup and passes it to the
 * button's controller. The popup hands its changes back through the same method. The activity
 * centre's button depends on how many limited activities are visible, which is counted again when
 * the strip's children change.
 */
import {
  CHILDREN_CHANGE,
  CLICK,
  Component,
  delay,
  forever,
  having,
  Layout,
  type Node,
  scaleTo,
  screen,
} from '#engine';
import { ActivityLinker, gx, Linker, newBuryingPoint, Popup } from '#framework';
import { ACTIVITY, activityBadge, hasFundAward, isSuperFundOffered, type SuperFundInfo } from '#platform';
import { BUTTON_SIZE, Countdown, keepRequesting, notifyBadge } from '#ui';
import { CLOSE_PANEL } from '../events.ts';
import RankFold, { type FishRankList } from '../rankings/FishRankList.tsx';
import { activityEntries, dropWhenEnded, freeEntries, monthEndEntry, shrinkInto, TINTS } from './entries.ts';
import { buttonsOf, EntryButton, type MenuButton, type MenuEntry } from './menu-button.tsx';
import { Fold, type MenuFold } from './menu-fold.tsx';

/** With this many limited activities there is no room for the activity centre's button. */
const MAX_LIMITED = 2;

/** Some activities have their own storage keys and badges in this strip. Stored data depends on their spelling. */
const limitedEntries = {
  seacraftBtn: { ...activityEntries.btnSeacraft, color: TINTS.orange },
  richManButton: {
    icon: 'lobby-rich-man',
    caption: '大富翁',
    color: TINTS.red,
    when: () => gx.account.richManActivityId > 0,
    badges: ['RICHMAN'],
    event: 'A_VELQUIN0114000141',
    // One round of the pulse takes 3.7 seconds: 3 at rest, 0.35 growing to 1.2 and 0.35 shrinking
    // back. The badge follows the `userCoin` of the reply.
    start(button) {
      button.node.run(forever(delay(3), scaleTo(0.35, 1.2), scaleTo(0.35, 1)));
      ActivityLinker(ACTIVITY.richMan, { activityId: gx.account.richManActivityId })
        .for(button)
        .request(({ userCoin }) => notifyBadge('RICHMAN', userCoin), 'ignore');
    },
    tap: (button) =>
      Popup('RichManPop').closingAction(shrinkInto(button.node)).show(undefined, dropWhenEnded(button)),
  },
  monthEndButton: { ...monthEndEntry, badges: ['MONTHEND'], dayKey: 'MONTH_END_GIFT' },
  seaRewardButton: { ...activityEntries.btnSeaReward, color: TINTS.blue, badges: ['SEAREWARD'] },
  rebateRankButton: {
    ...activityEntries.btnSeaRebate,
    color: TINTS.teal,
    badges: ['REBATE_RANK'],
    dayKey: 'REBATE_RANK',
  },
} satisfies Record<string, MenuEntry>;

const hotActivityEntry: MenuEntry = {
  icon: 'icon-activity',
  caption: '热门活动',
  color: TINTS.pink,
  switch: 'activity',
  // A function, so that the activities are read when the badges are needed and not when the module
  // loads. A missing list gives no badges.
  badges: () => (gx.account.initConfig.activity ?? []).map(({ activityId }) => activityBadge(activityId)),
  tap: () => gx.PopupManager.showActivityPop(),
};

/**
 * `btnSign` is copied with its own `waits`, which leaves the shared entry in `freeEntries`
 * unchanged.
 */
const foldEntries = {
  btnPiggyBank: freeEntries.btnPiggyBank,
  btnShare: {
    icon: 'icon-gift',
    caption: '分享',
    tap: () => Popup('GameSharePop').show(),
  },
  btnSign: { ...freeEntries.btnSign, waits: false },
  btnMasterShare: freeEntries.btnMasterShare,
} satisfies Record<string, MenuEntry>;

/** Updates the super fund's badge, and counts down the time in which a first fund can be bought. */
export class SuperFundBtnCtrl extends Component {
  /**
   * Runs again for each new set of data, so it must also undo the earlier state: once
   * `userFundInfo` is there, the label is hidden and a running countdown stops.
   */
  init(info: SuperFundInfo) {
    const countdown = this.node.find('countDownLabel', Countdown)!;
    const endTime = info.userFundInfo ? undefined : info.buyEndTime;
    countdown.node.active = endTime !== undefined;
    // At the deadline the whole button is destroyed, not just the label. Later replies must
    // therefore check that the button still exists.
    if (endTime) countdown.countTo(endTime, () => this.node.destroy());
    else countdown.stop();
    notifyBadge('fund', hasFundAward(info));
  }
}

/** The right menu's entries as one strip. No screen of the game opens it. */
export class DownView extends Component {
  menuList!: MenuFold;
  fishRank!: FishRankList;
  superFundBtn!: MenuButton;
  hotActivityButton!: MenuButton;
  /**
   * Starts empty, so the popup gets an object even before a reply has come.
   */
  private fundData: SuperFundInfo = {};

  /**
   * Belongs to the instance because its callbacks need this strip's data and methods.
   */
  readonly fundEntry: MenuEntry = {
    icon: 'lobby-fund',
    caption: '超级基金',
    color: TINTS.green,
    waits: true,
    badges: ['fund'],
    start: () => this.fetchFund(),
    // The popup can outlive the strip, so the repeated fetch is wrapped to run only while the
    // strip is valid.
    tap: () =>
      Popup('SuperFundPop').show(
        (pop) => pop.init(this.fundData, (info: SuperFundInfo) => this.showFund(info)),
        this.whileValid(() => this.fetchFund()),
      ),
  };

  get limitActivityCnt() {
    // The keys of `limitedEntries` serve as node names here. A button that is missing or inactive
    // does not count.
    return Object.keys(limitedEntries).filter((name) => this.node.find(name)?.active).length;
  }

  override start() {
    const { menuList } = this;
    // Only a click that leaves the fold open is recorded, not one that closes it.
    this.listen(
      menuList.clickBtn!.node,
      CLICK,
      () => menuList.isOpenStatus && newBuryingPoint('A_VELQUIN0114000858'),
    );
    this.listen(this.node, CHILDREN_CHANGE, () => this.updateIcon());
    // The listener hears only later changes, so the present state needs this first call.
    this.updateIcon();
  }

  /** Both folds close whenever the owner closes its panels. */
  initTarget(owner: Node) {
    this.listen(owner, CLOSE_PANEL, () => this.menuList.hideChildrenPanel());
    this.fishRank.initTarget(owner);
  }

  updateIcon() {
    // With none or one limited activity visible the button shows; with two or more it hides.
    this.hotActivityButton.show(this.limitActivityCnt < MAX_LIMITED);
  }

  private fetchFund() {
    // A reply without data becomes an empty object, so `showFund` can read its fields.
    keepRequesting(this, Linker('GetSuperFundInfo'), (info = {}) => this.showFund(info));
  }

  private showFund(info: SuperFundInfo) {
    const { superFundBtn } = this;
    // The countdown may have destroyed the button before a reply or the popup's callback arrives.
    if (!superFundBtn.isValid) return;
    superFundBtn.show(isSuperFundOffered(info));
    this.fundData = info;
    superFundBtn.node.getComponent(SuperFundBtnCtrl)!.init(info);
  }
}

/**
 * `showFund` relies on the controller attached to `superFundBtn`, and the controller on the child
 * named `countDownLabel`. Both are looked up without a fallback, so they must stay together under
 * these names.
 */
export default screen(DownView, (strip, part) => (
  <Layout height={BUTTON_SIZE} gapX={12} grows>
    <Fold
      ref={part.menuList}
      look={{ icon: 'redPacket', caption: '福利', color: TINTS.green }}
      entries={foldEntries}
    />
    <EntryButton
      name="superFundBtn"
      ref={part.superFundBtn}
      entry={strip.fundEntry}
      also={having(SuperFundBtnCtrl)}
    >
      <Countdown name="countDownLabel" size={18} y={-12} />
    </EntryButton>
    {buttonsOf(limitedEntries)}
    <EntryButton name="hotActivityButton" ref={part.hotActivityButton} entry={hotActivityEntry} />
    <RankFold ref={part.fishRank} />
  </Layout>
));
