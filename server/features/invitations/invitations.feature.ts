/*
 * Rewards both sides when a player enters a friend's invite code. `isRewarded` is settled once, at
 * the binding, and stored in the bond. It then decides the inviter's mail, the award shown in the
 * friend list and the later milestone mail.
 */
import type { GameServer } from '../../game-server.ts';
import { plainText } from '../../kit/banner.ts';
import { dayOf, timeText } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { sendMail } from '../../kit/mail.ts';
import { itemsText } from '../../kit/player.ts';
import { invitation } from '../../tables/invitations.ts';
import { Bonds, drawInviteCode, inviteCodeOf } from './invite-codes.ts';

const { award, dailyLimit, milestone } = invitation;

/** A friend enters a player's invite code, and both get an award by mail. */
export default function invitations(server: GameServer): Feature {
  const { events, players, world } = server;
  const bonds = new Bonds<{ isRewarded: boolean }>(server, 'invitation');

  events.on('cannonUnlocked', ({ player, level }) => {
    const bond = level === milestone.cannonLevel ? bonds.of(player) : undefined;
    // Friends beyond the daily limit bring the inviter no milestone award either.
    if (!bond?.isRewarded) return;
    sendMail(server, players.byId(bond.owner)!, {
      title: '好友成长奖励',
      content: `您邀请的好友${plainText(player.name)}解锁了${level}倍炮！`,
      attachment: milestone.award,
    });
  });

  return {
    drawPicture: drawInviteCode,
    forPlayers: {
      GetGameSharecheck: (player) => ({
        ...inviteCodeOf(player),
        count: bonds.to(player).length,
        shareCount: dailyLimit,
        award: itemsText(award),
      }),

      GetGameShareinviteFriend: (player) => ({
        friend: bonds.to(player).map((bond) => ({
          createTime: timeText(bond.boundAt),
          invitationUserId: bond.player,
          award: bond.isRewarded ? itemsText(award) : '',
        })),
      }),

      GameShareidentifyingCode: (player, { phone }) => bonds.sendCode(player, phone),

      GetGameShareinviteAward(player, body) {
        // Compares calendar days, so the count starts again with a new day and not after 24 hours.
        const isToday = ({ boundAt }: { boundAt: number }) => dayOf(boundAt) === dayOf(world.now());
        // Runs before the new bond is stored, so it counts only earlier ones. With a limit of 5,
        // the fifth friend of a day finds 4 and is rewarded, while the sixth finds 5 and is not.
        const { bond, owner } = bonds.bind(player, body, (inviter) => ({
          isRewarded: bonds.to(inviter).filter(isToday).length < dailyLimit,
        }));
        const mail = { title: '邀请奖励', attachment: award };
        // The new friend gets the award even when the inviter is over the limit.
        sendMail(server, player, { ...mail, content: `您接受了${plainText(owner.name)}的邀请。` });
        if (bond.isRewarded)
          sendMail(server, owner, { ...mail, content: `${plainText(player.name)}接受了您的邀请。` });
      },
    },
  };
}
