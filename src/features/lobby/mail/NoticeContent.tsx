/*
 * Builds a tab for each statement and notice and shows the text of the one that is checked.
 * initData fills the tabs once; after that the toggle events drive show, which also remembers on
 * this device that a notice was read. The empty note stays in view until a list arrives.
 */
import {
  Component,
  having,
  Label,
  Layout,
  type Node,
  ScrollView,
  Sprite,
  screen,
  TOGGLE,
  Toggle,
  ToggleGroup,
} from '#engine';
import { gx } from '#framework';
import Tab from '#src/ui/menus/PopupTab.tsx';
import { EmptyNotice, notifyBadge } from '#ui';
import type { MailRecord } from './endpoints.ts';
import { Letter, LetterBody, letterText } from './letter.tsx';
import { statements } from './statements.ts';
import { isRead, newestFirst } from './user-mail-config.ts';

type Notice = Pick<MailRecord, 'title' | 'content' | 'readStatus'> & { id?: number };

/** Names a notice's badge and its read mark on this device. The statements have no id, and so share one. */
const keyOf = ({ id }: Notice) => `Email_notice_${id ?? 'statement'}`;

/**
 * Either sign is enough: the read status from the server or the mark on this device. The mark is
 * written as true but compared as the text 'true'.
 */
export const isNoticeUnread = (notice: Notice) =>
  !isRead(notice) && gx.GameManager.getLocalStorage(keyOf(notice)) !== 'true';

/** The notice side of the mailbox: a tab for each notice, and the chosen one's text. */
export class NoticeContent extends Component {
  tabs!: Node;
  letter!: Node;
  emptyNotice!: Node;
  title!: Label;
  body!: LetterBody;

  /** Shows the notices. Once a list is showing, further calls are ignored. */
  initData(notices?: MailRecord[]) {
    if (!notices || this.letter.active) return;
    this.letter.active = true;
    this.emptyNotice.active = false;
    // Statements come first. The notices are copied before sorting, as sort works in place and the
    // array belongs to the mailbox.
    for (const notice of [...statements(), ...[...notices].sort(newestFirst)]) {
      notifyBadge(keyOf(notice), isNoticeUnread(notice));
      const { node } = this.tabs
        .addChildByClone(Tab)
        .initTabView(notice.title)
        .bindNotifyByType([keyOf(notice)]);
      // A toggle also reports being unchecked, which must not show its notice.
      this.listen(node, TOGGLE, ({ detail }) => detail.isChecked && this.show(notice));
    }
    // Checking the first tab is what shows the first text, so it has to come after the listeners
    // are attached. It needs at least one statement or notice.
    this.tabs.children[0]!.getComponent(Toggle)!.isChecked = true;
    // The badge for the whole side goes out once the list is seen, while unread notices keep their
    // own badges.
    notifyBadge('Email_Notice', false);
  }

  private show(notice: Notice) {
    this.title.string = notice.title;
    this.body.show(notice.content);
    // Choosing a notice again needs no second write.
    if (!isNoticeUnread(notice)) return;
    gx.GameManager.setLocalStorage(keyOf(notice), true);
    notifyBadge(keyOf(notice), false);
  }
}

export default screen(NoticeContent, (_, part) => (
  <node>
    <EmptyNotice nodeRef={part.emptyNotice} notice="暂时没有公告哦~" />
    <ScrollView width={220} height={540} x={-380}>
      <Layout
        nodeRef={part.tabs}
        type="column"
        gapY={8}
        padding={{ top: 5 }}
        width={220}
        grows
        also={having(ToggleGroup, {})}
      />
    </ScrollView>
    <Letter nodeRef={part.letter} width={750} height={530} x={104} active={false}>
      <Sprite picture="mail-notice" width={64} height={64} x={-310} y={204} />
      <Label {...letterText.title} ref={part.title} size={32} y={204} fit={540} />
      <LetterBody ref={part.body} width={680} height={396} y={-36} />
    </Letter>
  </node>
));
