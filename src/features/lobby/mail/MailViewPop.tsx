/*
 * Loads the mailbox once and shares it among three mail tabs and the notices. After loading,
 * showMail sets the badges, builds the pages and calls showSide, which shows either the mail side
 * or the notices, as the upper tab bar says. Badges are addressed by name, so the code that raises
 * one needs no link to the tab that displays it.
 */
import { Component, easings, forever, moveBy, type Node, Sprite, screen } from '#engine';
import { loadThrough, notifyBadge, PopupFrame, TabBar, TabbedPages } from '#ui';
import { Gifts, LeftMessages, SystemMails } from './mail-content.tsx';
import { MailType } from './mail-rules.ts';
import Notices, { isNoticeUnread, type NoticeContent } from './NoticeContent.tsx';
import { UserMailConfig } from './user-mail-config.ts';

/**
 * The order matters: the pages are built from this list, and onLeftTabClick finds a tab's badge by
 * the same index.
 */
const TABS = [
  { title: '系统邮件', type: MailType.system, badge: 'Email_System', Page: SystemMails },
  { title: '收赠消息', type: MailType.gift, badge: 'Email_Gift', Page: Gifts },
  { title: '玩家留言', type: MailType.message, badge: 'Email_LeaveMsg', Page: LeftMessages },
];
/** A tab's badge stays for a moment after the tab has been chosen, so that the player notices it. */
const BADGE_SECONDS = 1;

/** The mailbox with its three tabs, and the notices. */
export class MailViewPop extends Component {
  readonly outsideClose = false;
  sides!: TabBar;
  mailSide!: Node;
  hero!: Node;
  tabs!: TabbedPages;
  notices!: NoticeContent;
  private readonly mailbox = new UserMailConfig();

  override onLoad() {
    loadThrough(
      this,
      (done, failed) => this.mailbox.load(done, failed),
      () => this.showMail(),
    );
    // The two moves cancel out, +10 and then -10, so the picture bobs without drifting away.
    this.hero.run(forever(moveBy(1.4, 0, 10, easings.sine.inOut), moveBy(1.4, 0, -10, easings.sine.inOut)));
  }

  private showMail() {
    const { mailbox } = this;
    for (const { type, badge } of TABS) notifyBadge(badge, mailbox.hasUnread({ type }));
    // Without a list of notices the badge is switched off.
    notifyBadge('Email_Notice', mailbox.notices?.some(isNoticeUnread) ?? false);
    this.tabs.setPages(
      TABS.map(({ title, type, badge, Page }) => ({
        title,
        badges: type === MailType.gift ? [badge, 'Email_receiveMail'] : [badge],
        page: () => <Page mailbox={mailbox} />,
      })),
    );
    // The player may have turned to the notices while the mail was loading. That earlier call had
    // no list to give, so the side is shown again now that there is one.
    this.showSide();
  }

  onLeftTabClick(index: number) {
    this.after(BADGE_SECONDS, () => notifyBadge(TABS[index]!.badge, false));
  }

  /**
   * Index 1 is the notices. Turning back and forth is harmless, because initData ignores calls
   * once its list is showing.
   */
  showSide() {
    const showsNotices = this.sides.selected === 1;
    this.mailSide.active = !showsNotices;
    this.notices.node.active = showsNotices;
    if (showsNotices) this.notices.initData(this.mailbox.notices);
  }
}

export default screen(MailViewPop, (pop, part) => (
  <PopupFrame width={1050} height={650}>
    <TabBar
      ref={part.sides}
      tabs={['邮 箱', '公 告']}
      badges={[undefined, ['Email_Notice']]}
      width={400}
      y={304}
      scale={1.15}
      change={() => pop.showSide()}
    />
    <node nodeRef={part.mailSide} y={-16}>
      <Sprite picture="halo" width={280} height={280} x={-380} y={-140} color={0xffd76a} opacity={150} />
      <Sprite nodeRef={part.hero} picture="mail-box" width={180} height={180} x={-380} y={-140} />
      <TabbedPages
        ref={part.tabs}
        width={960}
        height={530}
        vertical
        change={(index) => pop.onLeftTabClick(index)}
      />
    </node>
    <Notices ref={part.notices} y={-16} active={false} />
  </PopupFrame>
));
