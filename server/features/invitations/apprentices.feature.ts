/*
 * Pays a master a share of what bound apprentices achieve. Payments and cannon unlocks arrive as
 * events and go through `payMaster`, which adds to the master's item and to the sum in the bond.
 * That sum and the binding time decide whether a bond still earns. Requests show these bonds and
 * create new ones for new players.
 */
import { FEN_PER_YUAN } from '#src/ui/items.ts';
import type { GameServer } from '../../game-server.ts';
import { plainText } from '../../kit/banner.ts';
import { daysLater } from '../../kit/days.ts';
import type { Feature } from '../../kit/feature.ts';
import { pageOf } from '../../kit/leaderboard.ts';
import { sendMail } from '../../kit/mail.ts';
import type { Player } from '../../kit/player.ts';
import { Refusal } from '../../kit/refusal.ts';
import { ruleUrlOf } from '../../kit/rule-picture.ts';
import { apprenticeship } from '../../tables/invitations.ts';
import { type Bond, Bonds, inviteCodeOf } from './invite-codes.ts';

const { award, newcomerDays, earningDays, maxFen, paymentPercent, cannonFen } = apprenticeship;

/** What the apprentice has earned the master so far. */
interface Earnings {
  fen: number;
}

/**
 * The figures come from the same table as the calculations, so the text follows any change to
 * them.
 */
const rules = [
  `注册${newcomerDays}天内的新玩家在“绑定师父”中输入您的邀请码，即成为您的徒弟，并通过邮箱获得拜师礼。`,
  ...Object.entries(cannonFen).map(
    ([level, fen]) => `徒弟解锁${level}倍炮，师父获得${fen / FEN_PER_YUAN}元红包。`,
  ),
  `徒弟每次充值，师父获得充值金额${paymentPercent}%的红包。`,
  `徒弟在拜师后${earningDays}天内有效，每位徒弟最多贡献${maxFen / FEN_PER_YUAN}元。`,
  '每个账号和每个手机号只能绑定一位师父。',
];

/** Apprentices earn their master money, which is kept as the item `masterRedPacket`, in fen. */
export default function apprentices(server: GameServer): Feature {
  const { events, players, world } = server;
  const bonds = new Bonds<Earnings>(server, 'apprenticeship');

  // Both limits are exclusive: a bond stops earning once the sum reaches the cap or the period is
  // over.
  const isEarning = ({ boundAt, fen }: Bond & Earnings) =>
    fen < maxFen && world.now() < daysLater(boundAt, earningDays);

  function payMaster(apprentice: Player, wanted: number) {
    const bond = bonds.of(apprentice);
    // Zero covers cannon levels without an award and shares that round to nothing.
    if (!bond || !wanted || !isEarning(bond)) return;
    // Pays only what is left below the cap. If the cap were 1000 fen and 950 were earned, a wanted
    // 80 would pay 50, and the bond would then stop earning.
    const fen = Math.min(wanted, maxFen - bond.fen);
    const master = players.byId(bond.owner)!;
    server.rooms.report(master, master.change({ masterRedPacket: fen }));
    bond.fen += fen;
  }
  // The price is in yuan and the result in whole fen: at 5 percent, a price of 6 gives 6 × 100 × 5
  // / 100 = 30.
  events.on('payment', ({ player, price }) =>
    payMaster(player, Math.round((price * FEN_PER_YUAN * paymentPercent) / 100)),
  );
  events.on('cannonUnlocked', ({ player, level }) => payMaster(player, cannonFen[level] ?? 0));

  // Called both for the SMS code and for the binding, since the period may run out between the
  // two.
  function checkNewcomer({ createTime }: Player) {
    if (world.now() >= daysLater(createTime, newcomerDays))
      throw new Refusal(`注册${newcomerDays}天内的新玩家才能拜师`);
  }

  return {
    rules: { apprentices: rules },
    forPlayers: {
      GetGameRecruitConfig: () => ({ rulesImg: ruleUrlOf('apprentices') }),

      GetGameRecruitInfo: (player) => ({
        ...inviteCodeOf(player),
        // The balance grows while the master does nothing, so the client's count of the item is updated here.
        ...player.change({ masterRedPacket: 0 }),
        hasGetMoney: player.count('masterRedPacket'),
        apprenticeNum: bonds.to(player).length,
        goodApprenticeNum: bonds.to(player).filter(isEarning).length,
      }),

      GetGameRecruitDetail: (player, { page, count }) => ({
        details: pageOf(bonds.to(player), page, count).map((bond) => {
          // The lookup relies on `Bonds` having dropped the bonds of unknown players when it was
          // created.
          const { name, vipLevel } = players.byId(bond.player)!;
          return {
            nikeName: name,
            vipLevel,
            redpacket: bond.fen / FEN_PER_YUAN,
            masterCanHasRedPacket: isEarning(bond),
          };
        }),
      }),

      GetGameRecruitIdentifyCode(player, { phone }) {
        checkNewcomer(player);
        return bonds.sendCode(player, phone);
      },

      GetGameRecruitInviteAward(player, body) {
        checkNewcomer(player);
        // Throws if the binding is refused, so neither mail goes out without a bond. Only the
        // apprentice's mail carries an award.
        const { owner } = bonds.bind(player, body, () => ({ fen: 0 }));
        sendMail(server, player, {
          title: '拜师礼',
          content: `您已拜${plainText(owner.name)}为师。`,
          attachment: award,
        });
        sendMail(server, owner, { title: '收徒成功', content: `${plainText(player.name)}成为了您的徒弟。` });
      },
    },
  };
}
