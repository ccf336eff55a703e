/*
 * Serves the players' mailboxes: listing, claiming, marking as read, deleting and leaving a
 * message for another player. The handlers share the mail objects held by `mailboxOf`: they set
 * flags on them in place, and deleting replaces the `mails` array. Both claiming endpoints select
 * mails with `isClaimable` and then go through `claim`, which pays out and stamps them. The checks
 * in each handler throw a `Refusal` before anything has been changed.
 */
import type { MailRecord } from '#src/features/lobby/mail/endpoints.ts';
import { GiftFolder, leaveMessage } from '#src/features/lobby/mail/mail-rules.ts';
import type { GameServer } from '../game-server.ts';
import { timeText } from '../kit/days.ts';
import type { Feature } from '../kit/feature.ts';
import { type Mail, MailType, mailboxOf, sendMail } from '../kit/mail.ts';
import { itemsText, type Player, playerState, sumItems } from '../kit/player.ts';
import { Refusal } from '../kit/refusal.ts';
import { seededPlayerById } from '../kit/seeded-players.ts';
import { notices, welcomeMail } from '../tables/mail.ts';

/** The welcome mail is delivered when the mailbox is first opened. */
const welcomeOf = playerState('welcomeMail', () => ({ isDelivered: false }));

/**
 * A claimed mail may keep its attachment for display, so `claimedAt` is what stops a second
 * payout.
 */
const isClaimable = (mail: Mail) => mail.attachment !== undefined && mail.claimedAt === undefined;
const isGiftRecord = (mail: Mail) => mail.type === MailType.gift && !mail.attachment;
/** The sender's record of a gift counts as read, since it can't be opened. */
const isRead = (mail: Mail) => mail.isRead || isGiftRecord(mail);

/**
 * Two endpoints pass `type` straight from the request, hence the check against the known values.
 * The result is a new array of the mailbox's own objects: setting a flag on one changes the
 * mailbox, but taking one out needs `remove`.
 */
function mailsOf(player: Player, type: unknown) {
  if (!Object.values<unknown>(MailType).includes(type)) throw new Refusal('没有这类邮件');
  return mailboxOf(player).mails.filter((mail) => mail.type === type);
}

/**
 * Compares by identity, so `mails` must hold objects taken from this mailbox and not copies of
 * them.
 */
function remove(player: Player, mails: Mail[]) {
  const mailbox = mailboxOf(player);
  mailbox.mails = mailbox.mails.filter((mail) => !mails.includes(mail));
}

const totalOf = (mails: Mail[]) => sumItems(mails.map(({ attachment = {} }) => attachment));

/** The mailbox's endpoints. Other features fill it with `sendMail`. */
export default function mailbox(server: GameServer): Feature {
  const { world, players } = server;

  // `readStatus` becomes 1 or 0. A mail without a sender looks up id 0, and `head` stays undefined
  // if no player is found.
  const recordOf = (mail: Mail): MailRecord => ({
    id: mail.id,
    title: mail.title,
    content: mail.content,
    createTime: timeText(mail.sentAt),
    readStatus: Number(isRead(mail)),
    attachment: mail.attachment && itemsText(mail.attachment),
    attachmentReceivingTime: mail.claimedAt,
    sender: mail.sender,
    sendRoleHeadImg: players.byId(mail.sender ?? 0)?.head,
  });

  /** Claimed system mails are deleted at once, as the client does in its list. */
  function claim(player: Player, mails: Mail[]) {
    // The attachments are summed and paid as one change, so the caller has a single result to
    // return. Nothing here checks whether the mails are claimable; callers must filter them first.
    const changes = player.change(totalOf(mails));
    // Gift mails stay in the mailbox after the payout, so without this stamp they could be claimed
    // again.
    for (const mail of mails) Object.assign(mail, { claimedAt: world.now(), isRead: true });
    remove(
      player,
      mails.filter(({ type }) => type === MailType.system),
    );
    return changes;
  }

  return {
    heartbeat(player) {
      const types = mailboxOf(player)
        .mails.filter((mail) => !isRead(mail))
        .map(({ type }) => type);
      // Until the first `GetEmailList` the welcome mail isn't in the mailbox, so it is announced
      // here as an unread system mail. The set below then drops repeated types: two unread
      // messages and a pending welcome give two entries.
      if (!welcomeOf(player).isDelivered) types.push(MailType.system);
      return { newMailTypes: [...new Set(types)] };
    },

    forPlayers: {
      GetEmailList(player) {
        const welcome = welcomeOf(player);
        // Delivery comes before the lists are built, so the welcome mail is already part of this
        // response.
        if (!welcome.isDelivered) sendMail(server, player, welcomeMail);
        welcome.isDelivered = true;
        // Newest first, since the client can't order the mails of one second.
        const list = (type: MailType) => mailsOf(player, type).map(recordOf).reverse();
        return {
          system: notices,
          award: list(MailType.system),
          give: list(MailType.gift),
          message: list(MailType.message),
        };
      },

      GetAttachment(player, { mailId }) {
        const mail = mailboxOf(player).mails.find(({ id }) => id === mailId);
        if (!mail || !isClaimable(mail)) throw new Refusal('这封邮件没有可领取的附件');
        return claim(player, [mail]);
      },

      GetOneKeyAward(player, { type }) {
        const mails = mailsOf(player, type);
        // `mails` was collected before `claim` removes the system mails, and the loop below marks
        // those without an attachment as read too. With nothing to claim, the response is
        // undefined but the mails still become read.
        const claimable = mails.filter(isClaimable);
        const changes = claimable.length ? claim(player, claimable) : undefined;
        for (const mail of mails) mail.isRead = true;
        return changes;
      },

      SetMailReaded(player, { idList }) {
        if (!Array.isArray(idList)) throw new Refusal('请求格式有误');
        for (const mail of mailboxOf(player).mails) if (idList.includes(mail.id)) mail.isRead = true;
      },

      GetOneKeyDelete(player, { type, mailId, deleteGiveMailType }) {
        // A given `mailId` matches that mail whether it is read or not. Without one, read mails of
        // the type match, and `deleteGiveMailType` chooses between the records of sent gifts and
        // the other mails.
        const matches = (mail: Mail) =>
          mailId === undefined
            ? isRead(mail) && isGiftRecord(mail) === (deleteGiveMailType === GiftFolder.sent)
            : mail.id === mailId;
        // A mail whose attachment is still unclaimed is kept, even when it is named by its id.
        const mails = mailsOf(player, type).filter((mail) => matches(mail) && !isClaimable(mail));
        remove(player, mails);
        return mails.length || undefined;
      },

      SendEmail(player, { content, target }) {
        const receiver = typeof target === 'number' ? players.byId(target) : undefined;
        if (!receiver && !seededPlayerById(target)) throw new Refusal('该玩家不存在');
        if (receiver === player) throw new Refusal('自己无法给自己留言哦');
        if (player.vipLevel < leaveMessage.vipLevel) throw new Refusal('VIP等级不足，无法留言');
        // Spreading the string counts code points, so an emoji that has a `length` of 2 can count
        // as one character.
        if (typeof content !== 'string' || !content.trim() || [...content].length > leaveMessage.maxLength) {
          throw new Refusal(`留言须为1至${leaveMessage.maxLength}个字`);
        }
        const changes = player.change({ jewel: -leaveMessage.price });
        // A seeded player has no mailbox.
        if (receiver) {
          sendMail(server, receiver, {
            type: MailType.message,
            title: `${player.name}给您的留言`,
            content,
            sender: player.id,
          });
        }
        return changes;
      },
    },
  };
}
