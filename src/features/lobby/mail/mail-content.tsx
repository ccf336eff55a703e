/*
 * Builds the three mail tabs from one base class and one page layout. A tab names its folder,
 * draws a row for a mail and decides what the second button does; the mailbox holds the mails and
 * carries out the requests. Data flows one way: actions go to the mailbox, its update event makes
 * the list reload, and the list reads the folder's mails anew through `mails`.
 */
import {
  Component,
  type ComponentClass,
  type Element,
  Label,
  Layout,
  type Node,
  type NodeProps,
  Sprite,
  screen,
} from '#engine';
import { newBuryingPoint, Popup, Toast } from '#framework';
import {
  Avatar,
  AwardRow,
  BadgeDot,
  ClaimView,
  ItemCell,
  PagedList,
  type PagedListView,
  Panel,
  PushButton,
  parseAwards,
  TabBar,
} from '#ui';
import type { MailRecord } from './endpoints.ts';
import { letterText } from './letter.tsx';
import { GiftFolder, MailType } from './mail-rules.ts';
import {
  dayOfMail,
  EVENT_MAIL_UPDATEUI,
  type Folder,
  isClaimable,
  isRead,
  type UserMailConfig,
} from './user-mail-config.ts';

const WIDTH = 750;
/**
 * Also the row height that the paged list is given, so the drawn rows and their spacing agree.
 */
const ROW = { width: WIDTH - 20, height: 96 };
const ROW_BUTTON = { width: 136, height: 66, x: 280 };
const HEIGHT = 530;
const BUTTONS_HEIGHT = 84;
const HEADER_HEIGHT = 70;

/**
 * Returns a callback that shows the toast later, ready to be passed as `done` or `failed`.
 */
const toast = (text: string) => () => Toast(text).show();

interface MailRowProps extends NodeProps {
  mail: MailRecord;
  icon: Element;
}

const MailRow = ({ mail, icon, children, ...rest }: MailRowProps) => (
  <node name="row" {...ROW} {...rest}>
    <Panel picture="mail-paper" {...ROW} color={isRead(mail) ? 0xc9d3e0 : 0xffffff} />
    <node x={-305}>{icon}</node>
    {!isRead(mail) && <BadgeDot x={-270} y={30} scale={0.8} />}
    <Label {...letterText.title} string={mail.title} size={26} anchorX={0} x={-245} y={16} fit={440} />
    <Label {...letterText.date} string={dayOfMail(mail)} anchorX={0} x={-245} y={-20} />
    {children}
  </node>
);

/** What the three mail tabs share: a list that follows the mailbox, and "delete all read". */
export abstract class MailContent extends Component {
  /**
   * Comes in as a prop from the popup, which gives the same mailbox to all three tabs.
   */
  mailbox!: UserMailConfig;
  list!: PagedListView<MailRecord>;
  claimAllButton!: Node;
  abstract folder: Folder;

  abstract row(mail: MailRecord): Element;
  abstract onClaimAll(): void;

  override onLoad() {
    this.listen(this.mailbox, EVENT_MAIL_UPDATEUI, () => this.list.reload());
  }

  /**
   * Looks the folder up at each read, so changing `folder` is enough to change what the next load
   * of the list returns.
   */
  get mails() {
    return this.mailbox.mailsIn(this.folder);
  }

  /**
   * Ignored while a deletion is running. The check for an empty folder counts unread mails too, so
   * a folder with nothing but unread ones still leads to the question.
   */
  onDeleteAll() {
    if (this.mailbox.isDeleting) return;
    if (!this.mails.length) return Toast('暂无邮件可删除哦！').show();
    this.confirm('确认删除所有已读邮件？', () => this.mailbox.deleteRead(this.folder));
  }

  /**
   * Used by the gift rows and by the opened mail. onDeleted runs before the toast, so the popup is
   * already closing when the success is announced.
   */
  delete(mail: MailRecord, onDeleted?: () => void) {
    this.mailbox.delete(this.folder, mail, {
      done: () => {
        onDeleted?.();
        Toast('删除成功!').show();
      },
      failed: toast('删除失败!'),
    });
  }

  /**
   * Cancelling gives no result, so onYes runs for a confirmed answer alone.
   */
  protected confirm(question: string, onYes: () => void) {
    Popup('MailDeleteConfirmPop').show(
      (pop) => pop.init(question),
      (isConfirmed) => isConfirmed && onYes(),
    );
  }

  /**
   * The tab passes itself along, because the opened mail claims and deletes through the tab's
   * mailbox and folder.
   */
  protected openDetail(mail: MailRecord, onClose?: () => void) {
    Popup('MailRewardPop').show((pop) => pop.init(mail, this), onClose);
  }
}

/** Mails from the game, most of them with an attachment. */
export class MailContentSystem extends MailContent {
  folder = { type: MailType.system };

  row(mail: MailRecord) {
    // Being read outweighs the attachment, so the gift icon marks unread mails with something
    // attached.
    const picture = isRead(mail) ? 'mail-read' : mail.attachment ? 'icon-gift' : 'mail-unread';
    // The mail is checked when its popup closes, not when it opens, which leaves the player time
    // to claim first.
    const open = () => this.openDetail(mail, () => this.mailbox.checkMail(mail));
    return (
      <MailRow mail={mail} icon={<Sprite picture={picture} width={68} height={68} />} click={open}>
        {isClaimable(mail) && (
          <AwardRow awards={mail.attachment} max={3} size={64} gap={6} width={204} align="right" x={246} />
        )}
        {/* The cells would take the tap for their descriptions. */}
        <node width={220} height={ROW.height} x={246} click={open} />
      </MailRow>
    );
  }

  onClaimAll() {
    // Reports the outcome as 1 or 0. A failed request counts as 0, just like having nothing to
    // claim.
    const record = (isClaimed: boolean) =>
      newBuryingPoint('A_VELQUIN0114000850', { Receive_state: Number(isClaimed) });
    const done = (isClaimed: boolean) => {
      Toast(isClaimed ? '奖励领取成功！' : '暂无奖励可领取哦！').show();
      record(isClaimed);
    };
    // An empty folder sends no request and takes the same path as a reply that had nothing to
    // claim.
    if (this.mails.length) this.mailbox.claimAll(this.folder, { done, failed: () => record(false) });
    else done(false);
  }
}

/** Gifts from other players, and the records of the player's own. */
export class MailContentGift extends MailContent {
  /**
   * Typed as Folder because showFolder replaces it with the other kind of gifts.
   */
  folder: Folder = { type: MailType.gift, gifts: GiftFolder.received };

  showFolder(gifts: GiftFolder) {
    // The folder must change before the list restarts, since the restart loads from it. Sent gifts
    // have nothing to collect, so the claim button is hidden for them.
    this.folder = { type: MailType.gift, gifts };
    this.claimAllButton.active = gifts === GiftFolder.received;
    this.list.restart();
  }

  row(mail: MailRecord) {
    // Only the first award is drawn. A mail without one shows the sender's picture instead.
    const [item] = parseAwards(mail.attachment);
    const claim = () => this.mailbox.claim(this.folder, mail, { failed: toast('领取失败') });
    // Asks first here; the delete button of an opened mail calls delete without a question.
    const remove = () => this.confirm('确认删除该邮件？', () => this.delete(mail));
    return (
      <MailRow
        mail={mail}
        icon={item ? <ItemCell item={item} size={80} /> : <Avatar head={mail.sendRoleHeadImg} size={76} />}
      >
        {isClaimable(mail) ? (
          <ClaimView {...ROW_BUTTON} state="ready" lock={this.mailbox.claiming} onClaim={claim} />
        ) : (
          <PushButton {...ROW_BUTTON} text="删除" look="danger" click={remove} />
        )}
      </MailRow>
    );
  }

  onClaimAll() {
    this.mailbox.claimAll(this.folder, {
      done: (isClaimed) => Toast(isClaimed ? '一键领取成功！' : '暂无奖励领取哦！').show(),
      failed: toast('领取失败，请稍后重试！'),
    });
  }
}

/** Messages that other players have left. */
export class MailContentLeaveMsg extends MailContent {
  folder = { type: MailType.message };

  row(mail: MailRecord) {
    const click = () => {
      // Unlike a system mail, a message has nothing to claim and is checked as soon as it is
      // opened.
      this.mailbox.checkMail(mail);
      this.openDetail(mail);
    };
    return (
      <MailRow mail={mail} icon={<Avatar head={mail.sendRoleHeadImg} size={76} />}>
        <PushButton {...ROW_BUTTON} text="查看" look="plain" click={click} />
      </MailRow>
    );
  }

  onClaimAll() {
    if (!this.mails.length) return Toast('暂时没有邮件哦！').show();
    // Messages share the request that claims and reads a whole type, so here its effect is to mark
    // them all as read.
    this.mailbox.claimAll(this.folder, { done: toast('全部标记已读成功！') });
  }
}

/** The page of a mail tab: its list over its two buttons, and a header above if it has one. */
function mailPage<View extends MailContent>(
  Content: ComponentClass<View>,
  claimAllText: string,
  header?: (view: View) => Element,
) {
  const top = header ? HEADER_HEIGHT : 0;
  // The well fills what the buttons below and the header above leave free. Without a header it is
  // 446 high at y 42, reaching from -181 to 265; with one it is 376 high at y 7 and ends at 195.
  const well = { width: WIDTH, height: HEIGHT - BUTTONS_HEIGHT - top, y: (BUTTONS_HEIGHT - top) / 2 };
  // The screen is typed for the base class, and the cast for the header holds because Content
  // creates a View.
  return screen<MailContent>(Content, (view, part) => (
    <node>
      {header?.(view as View)}
      <Panel picture="well" {...well} />
      <PagedList
        ref={part.list}
        {...well}
        height={well.height - 12}
        rowHeight={ROW.height}
        gap={6}
        empty="暂时没有邮件哦~"
        load={() => view.mails}
        row={(mail) => view.row(mail)}
      />
      <Layout gapX={40} width={WIDTH} y={36 - HEIGHT / 2}>
        <PushButton text="一键删除" look="plain" width={220} height={72} click={() => view.onDeleteAll()} />
        <PushButton
          nodeRef={part.claimAllButton}
          text={claimAllText}
          width={220}
          height={72}
          click={() => view.onClaimAll()}
        />
      </Layout>
    </node>
  ));
}

export const SystemMails = mailPage(MailContentSystem, '快速领取');
export const LeftMessages = mailPage(MailContentLeaveMsg, '全部已读');
/**
 * The header's first tab, index 0, is the received gifts, which matches the folder that the page
 * starts with.
 */
export const Gifts = mailPage(MailContentGift, '快速领取', (view) => (
  <TabBar
    tabs={['收到礼物', '赠送记录']}
    badges={[['Email_receiveMail']]}
    width={400}
    y={HEIGHT / 2 - 32}
    change={(index) => view.showFolder(index ? GiftFolder.sent : GiftFolder.received)}
  />
));
