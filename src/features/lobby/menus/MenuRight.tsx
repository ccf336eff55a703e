/*
 * Lays out the right-hand column of the lobby and feeds its sign-in buttons from the server. On
 * start it forwards the settings fold's openings and closings to the parent node, where the top
 * menu listens, then requests the sign-in info if either calendar is offered. The reply picks one
 * of the two calendars and sets their shared badge. A new day repeats the request without the
 * loading sign.
 */
import { Component, Layout, screen } from '#engine';
import { gx, Linker } from '#framework';
import { EVENT_NEW_DAY } from '#platform';
import type { SignInInfo } from '#src/platform/popups/endpoints.ts';
import { BUTTON_SIZE, keepRequesting, notifyBadge } from '#ui';
import { SETTINGS_TOGGLE } from '../events.ts';
import { activityEntries, freeEntries, monthEndEntry, settingsEntries, TINTS } from './entries.ts';
import { EntryButton, findButton, isOffered, makeWayForHost } from './menu-button.tsx';
import { Fold, type MenuFold } from './menu-fold.tsx';
import { RankFold } from './rank-fold.tsx';

/** The sign types whose awards are claimed by hand, after a total of days. */
const TOTAL_SIGN_TYPES = ['2', '5'];

/**
 * A total of 7 with signTime 7 and drawStatus "3,5" is unclaimed. The split compares whole
 * numbers, so a claimed "15" doesn't pass for 5. Without fishAccumulatedInfo signTime is 0, and no
 * positive total is reached.
 */
function hasUnclaimedTotal({ signConfigs, fishAccumulatedInfo }: SignInInfo) {
  const { signTime = 0, drawStatus = '' } = fishAccumulatedInfo ?? {};
  const claimed = drawStatus.split(',');
  return signConfigs.some(
    ({ signType, signCondition }) =>
      TOTAL_SIGN_TYPES.includes(String(signType)) &&
      signTime >= Number(signCondition) &&
      !claimed.includes(String(signCondition)),
  );
}

/** The column of folds: settings, free gifts, rankings and limited activities. */
export class MenuRight extends Component {
  settings!: MenuFold;
  free!: MenuFold;

  override start() {
    this.settings.onToggle = (isOpen) => this.node.parent?.emits(SETTINGS_TOGGLE, isOpen);
    makeWayForHost(this.node);
    // Covers the new-day listener too, so no request is made while both calendars are switched
    // off.
    if (!isOffered(freeEntries.btnSign) && !isOffered(freeEntries.btnNewStar)) return;
    this.loadSignIn(true);
    this.listen(gx.account, EVENT_NEW_DAY, () => this.loadSignIn(false));
  }

  private loadSignIn(showsLoading: boolean) {
    keepRequesting(this, Linker('GetSignInInfo').showLoading(showsLoading), (info) => this.showSignIn(info));
  }

  private showSignIn(info: SignInInfo) {
    const isNewStar = String(info.isNewSevenSign) === '1';
    // Both buttons wait hidden for this reply. show() checks the switch again, so the chosen one
    // stays hidden if its gate has closed.
    findButton(this.free.menuPanel, 'btnNewStar').show(isNewStar);
    findButton(this.free.menuPanel, 'btnSign').show(!isNewStar);
    notifyBadge('signin', !gx.account.isTodaySigned || hasUnclaimedTotal(info));
  }
}

export default screen(MenuRight, (_, part) => (
  <Layout
    type="column"
    alignY="top"
    right={16}
    top={12}
    width={BUTTON_SIZE}
    height={470}
    gapY={12}
    zOrder={1}
  >
    <Fold
      name="menu"
      ref={part.settings}
      look={{ icon: 'lobby-more', caption: '菜单', color: TINTS.blue }}
      entries={settingsEntries}
    />
    <Fold
      name="free"
      ref={part.free}
      look={{ icon: 'redPacket', caption: '福利', color: TINTS.green }}
      entries={freeEntries}
    />
    <RankFold />
    <Fold
      name="activity"
      look={{ icon: 'lobby-limited', caption: '限时活动', color: TINTS.teal }}
      entries={activityEntries}
    />
    <EntryButton name="btnMonthEnd" entry={monthEndEntry} />
  </Layout>
));
