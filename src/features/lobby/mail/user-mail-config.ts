import { defineEvent, Emitter } from '#engine';
import { dateOf, gx, Linker, RequestLock } from '#framework';
import { notifyBadge } from '#ui';
import type { MailRecord } from './endpoints.ts';
import { GiftFolder, MailType } from './mail-rules.ts';

/** Sent by a `UserMailConfig` when its lists have changed. */
export const EVENT_MAIL_UPDATEUI = defineEvent('EVENT_MAIL_UPDATEUI');

export const isRead = (mail: Pick<MailRecord, 'readStatus'>) => mail.readStatus === 1;
export const isClaimable = (mail: MailRecord) => Boolean(mail.attachment) && !mail.attachmentReceivingTime;
export const dayOfMail = ({ createTime }: MailRecord) => createTime.split(' ')[0]!;
export const newestFirst = (a: MailRecord, b: MailRecord) =>
  dateOf(b.createTime).getTime() - dateOf(a.createTime).getTime();

/** One list that the player sees. */
export interface Folder {
  type: MailType;
  gifts?: GiftFolder;
}

/** A request's callbacks. `done` receives whether the server had anything to claim or delete. */
interface Outcome {
  done?(didSomething: boolean): void;
  failed?(): void;
}

/**
 * The player's mail. It sends the requests and edits its lists as the server does, so they need no second fetch. One
 * claim, one delete and one read request run at a time. A claim shows its awards even if the mailbox has been closed.
 */
export class UserMailConfig extends Emitter {
  /** Absent until the lists have arrived. */
  notices?: MailRecord[];
  private lists: Record<MailType, MailRecord[]> = { 1: [], 3: [], 4: [] };
  readonly claiming = new RequestLock();
  private readonly deleting = new RequestLock();
  private readonly reading = new RequestLock();

  load(onLoaded: () => void, onFailure: () => void) {
    Linker('GetEmailList')
      .showLoading(true)
      .finally((end) => end !== 'success' && onFailure())
      .request(({ system = [], award = [], give = [], message = [] } = {}) => {
        this.notices = system;
        this.lists = { [MailType.system]: award, [MailType.message]: message, [MailType.gift]: give };
        this.changed();
        onLoaded();
      }, 'ignore');
  }

  /** Unread mails come first, and the newest first among the unread and among the read ones. */
  mailsIn({ type, gifts }: Folder) {
    return this.lists[type]
      .filter(({ attachment }) => !gifts || Boolean(attachment) === (gifts === GiftFolder.received))
      .sort((a, b) => Number(isRead(a)) - Number(isRead(b)) || newestFirst(a, b));
  }

  hasUnread(folder: Folder) {
    return !this.mailsIn(folder).every(isRead);
  }

  get isDeleting() {
    return this.deleting.isHeld;
  }

  /** Marks a mail read. */
  checkMail(mail: MailRecord) {
    if (isRead(mail)) return;
    Linker('SetMailReaded', { idList: [mail.id] })
      .holding(this.reading)
      .request(() => {
        mail.readStatus = 1;
        this.changed();
      }, 'ignore');
  }

  claim({ type }: Folder, mail: MailRecord, { done, failed }: Outcome) {
    Linker('GetAttachment', { mailId: mail.id })
      .holding(this.claiming)
      .request((reply) => {
        gx.PopupManager.showAwardTipsByData(reply);
        this.markClaimed(type, [mail]);
        done?.(true);
      }, failed ?? 'ignore');
  }

  /** Claims every attachment of a type, and marks its mails read. */
  claimAll({ type }: Folder, { done, failed }: Outcome) {
    Linker('GetOneKeyAward', { type })
      .holding(this.claiming)
      .request((reply) => {
        gx.PopupManager.showAwardTipsByData(reply);
        if (reply || type !== MailType.gift) for (const mail of this.lists[type]) mail.readStatus = 1;
        this.markClaimed(type, reply ? this.lists[type].filter(isClaimable) : []);
        done?.(Boolean(reply));
      }, failed ?? 'ignore');
  }

  delete(folder: Folder, mail: MailRecord, outcome: Outcome) {
    this.requestDelete(folder, mail.id, () => [mail], outcome);
  }

  /** Deletes the read mails that have nothing left to claim, or all records of sent gifts. */
  deleteRead(folder: Folder) {
    const isFinished = (mail: MailRecord) => !isClaimable(mail) && (isRead(mail) || Boolean(folder.gifts));
    this.requestDelete(folder, undefined, () => this.mailsIn(folder).filter(isFinished), {});
  }

  private requestDelete(
    { type, gifts }: Folder,
    mailId: number | undefined,
    deleted: () => MailRecord[],
    { done, failed }: Outcome,
  ) {
    Linker('GetOneKeyDelete', { type, mailId, deleteGiveMailType: gifts })
      .holding(this.deleting)
      .request(() => {
        this.remove(type, deleted());
        done?.(true);
      }, failed ?? 'ignore');
  }

  /** A claimed system mail leaves its list; the others stay until they are deleted. */
  private markClaimed(type: MailType, mails: MailRecord[]) {
    for (const mail of mails) Object.assign(mail, { attachmentReceivingTime: 1, readStatus: 1 });
    this.remove(type, type === MailType.system ? mails : []);
  }

  private remove(type: MailType, mails: MailRecord[]) {
    this.lists[type] = this.lists[type].filter((mail) => !mails.includes(mail));
    this.changed();
  }

  private changed() {
    notifyBadge('Email_receiveMail', this.hasUnread({ type: MailType.gift, gifts: GiftFolder.received }));
    this.emits(EVENT_MAIL_UPDATEUI);
  }
}
