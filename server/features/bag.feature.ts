/*
 * Lets players use VIP experience cards and give items to each other. Both handlers turn the
 * client's prop id into an item name and throw a Refusal for bad input before they change
 * anything. They then deduct through player.change and return its result. A gift reaches the
 * receiver as a mail attachment, while the giver gets a mail without one, and both sides are
 * logged.
 */
import { propNames } from '#src/ui/items.ts';
import type { GameServer } from '../game-server.ts';
import { plainText } from '../kit/banner.ts';
import type { Feature } from '../kit/feature.ts';
import { MailType, sendMail } from '../kit/mail.ts';
import { Refusal } from '../kit/refusal.ts';
import { giftableItems, MIN_VIP_TO_GIVE, VIP_CARD_EXPERIENCE } from '../tables/bag.ts';
import { items } from '../tables/items.ts';
import { logGift } from './gift-log.feature.ts';

/**
 * An id that matches no item gives undefined, which both handlers refuse.
 */
const nameOf = (propId: unknown) => propNames[Number(propId)];

/** Parses a positive integer, given as a number or as a string. */
function readPositive(value: unknown, refusal: string): number {
  // The type check keeps out arrays such as [5], which would turn into the string "5". The pattern
  // rejects signs, decimals and exponents, and its limit of ten digits keeps the number exact.
  const isDigits =
    (typeof value === 'string' || typeof value === 'number') && /^\d{1,10}$/.test(String(value));
  // The pattern lets "0" and "000" through, so zero is refused here.
  if (!isDigits || Number(value) < 1) throw new Refusal(refusal);
  return Number(value);
}

/** Using VIP experience cards, and giving items to other players. */
export default function bag(server: GameServer): Feature {
  return {
    forPlayers: {
      GetSendVipProp(player, { propId, propNum }) {
        if (nameOf(propId) !== 'vipExperience') throw new Refusal('该道具不能在背包中使用');
        const count = readPositive(propNum, '请设置需要使用的数量!');
        const changes = player.change({ vipExperience: -count });
        // Comes after the deduction, so that no experience is granted if change throws.
        player.bonusVipExp += count * VIP_CARD_EXPERIENCE;
        // The level and experience are read after the bonus is added, so the reply includes these
        // cards.
        return { ...changes, vipLevel: player.vipLevel, recharge: player.vipExp };
      },

      GetSendWarhead(player, { propId, propNum, targetUserId }) {
        const item = nameOf(propId);
        if (!item || !giftableItems.includes(item)) throw new Refusal('该道具不能赠送');
        if (player.vipLevel < MIN_VIP_TO_GIVE)
          throw new Refusal(`VIP${MIN_VIP_TO_GIVE}以上用户才能赠送好友哦！`);
        const count = readPositive(propNum, '赠送数量有误');
        // A malformed id and an unknown one get the same refusal text.
        const receiver = server.players.byId(readPositive(targetUserId, '没有找到这位玩家'));
        if (!receiver) throw new Refusal('没有找到这位玩家');
        if (receiver === player) throw new Refusal('不能赠送给自己哦！');

        // Deducted before the logs and mails, so if this throws, nothing is recorded or sent.
        const changes = player.change({ [item]: -count });
        logGift(player, 'given', item, count, server.world.now());
        logGift(receiver, 'received', item, count, server.world.now());
        const gift = `${items[item].name}x${count}`;
        // Gift mails can't be opened, so their titles say everything.
        sendMail(server, receiver, {
          type: MailType.gift,
          title: `${player.name}赠送给您：${gift}`,
          content: `${plainText(player.name)}（ID:${player.id}）赠送给您${gift}。`,
          attachment: { [item]: count },
          sender: player.id,
        });
        // This mail has no attachment: it is the giver's record of the gift.
        sendMail(server, player, {
          type: MailType.gift,
          title: `您赠送给${receiver.name}：${gift}`,
          content: `您赠送给${plainText(receiver.name)}（ID:${receiver.id}）${gift}。`,
          sender: player.id,
        });
        return changes;
      },
    },
  };
}
