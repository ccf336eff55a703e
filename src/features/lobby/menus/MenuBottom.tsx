import { BLEED, bus, Component, Layout, type Node, Sprite, screen } from '#engine';
import { gx, ON_BEAT_HTTP_RECEIVED } from '#framework';
import {
  type AccountManager,
  type ActivityEntry,
  activityBadge,
  FRESH_ACTIVITY_RED,
  isFirstTime,
} from '#platform';
import { BUTTON_SIZE, NotifyBadge, notifyBadge } from '#ui';
import { SHOW_LOGIN_POP } from '../events.ts';
import { bottomEntries } from './entries.ts';
import { EntryButton } from './menu-button.tsx';
import { TipBubble } from './tip-bubble.tsx';

/** Seconds until the tip first shows, for which it stays, and between two showings. */
const TIP = { first: 6, stays: 5, every: 50 };
const BADGES_DELAY = 0.5;

/** The logins whose activity badges have been computed. An activity can count as new only the first time. */
const counted = new WeakSet<AccountManager>();

/** The lobby's bottom menu. It also computes the activities' badges, and then starts the greeting popups. */
export class MenuBottom extends Component {
  buttons!: Node;
  tips!: Node;

  override onLoad() {
    this.listen(bus, FRESH_ACTIVITY_RED, () => this.refreshActivityBadges());
    this.listen(bus, ON_BEAT_HTTP_RECEIVED, ({ detail }) => {
      if (detail.newTask === 1) notifyBadge('totalTask', true);
    });
    this.after(BADGES_DELAY, () => this.refreshActivityBadges());
    this.every(TIP.every, () => this.showTip(), undefined, TIP.first);
  }

  private showTip() {
    this.tips.active = true;
    this.after(TIP.stays, () => {
      this.tips.active = false;
    });
  }

  private refreshActivityBadges() {
    const account = gx.AccountManager;
    if (!account) return;
    const take = this.whileValid((list: ActivityEntry[]) => {
      this.showActivityBadges(list, !counted.has(account));
      counted.add(account);
      gx.PopupManager.initLoginPopups();
      this.nextFrame(() => this.node.emits(SHOW_LOGIN_POP));
    });
    if (account.initConfig.activity) take(account.initConfig.activity);
    else account.refreshActivityList(false, take);
  }

  private showActivityBadges(list: ActivityEntry[], marksNew: boolean) {
    for (const { activityId, canDrawAble = false } of list) {
      const isNew = marksNew && isFirstTime(`Activity_${activityId}123`, 'true');
      notifyBadge(activityBadge(activityId), canDrawAble || isNew);
    }
    this.buttons
      .find('ActivityButton/RedPoint', NotifyBadge)!
      .bindNotifyTypes(list.map(({ activityId }) => activityBadge(activityId)));
  }
}

/** The row leaves the left corner to the chat button and the right one to the quick start. */
export default screen(MenuBottom, (_, part) => (
  <node left={0} right={0} bottom={0} height={104}>
    <Sprite picture="lobby-shelf" left={BLEED.left} right={BLEED.right} bottom={-1} height={66} />
    {/* Behind a phone's home bar */}
    <Sprite
      picture="white"
      color={0x04183f}
      opacity={245}
      left={BLEED.left}
      right={BLEED.right}
      top={105}
      bottom={BLEED.bottom}
    />
    <Layout nodeRef={part.buttons} left={112} right={400} bottom={14} height={BUTTON_SIZE} gapX={12}>
      {Object.entries(bottomEntries).map(([name, entry]) => (
        <EntryButton name={name} entry={entry}>
          {name === 'ExchangeButton' && (
            <TipBubble nodeRef={part.tips} tip="话费京东卡，都在我这里！" points="down" y={38} />
          )}
        </EntryButton>
      ))}
    </Layout>
  </node>
));
