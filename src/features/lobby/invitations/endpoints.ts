export interface InviteCode {
  code: string;
  /** The address of its QR picture. */
  qrCode: string;
}

export interface InvitedFriend {
  /** Such as "2025-03-08 12:00:00". */
  createTime: string;
  invitationUserId: number;
  /** Such as "2:5000,11:3". */
  award?: string;
}

export interface Apprentice {
  nikeName: string;
  /** The master's earnings from this apprentice, in yuan. */
  redpacket: number;
  /** Whether the master can still earn from this apprentice. */
  masterCanHasRedPacket: boolean;
  vipLevel: number;
}

/** `mark` is 1 if the code was sent. */
type SendCode = { body: { phone: string }; reply: { mark?: number } };
type Bind = { body: { indentifyCode: string; inviteCode: string; phone: string } };

declare module '#src/framework/http/endpoints.ts' {
  interface Endpoints {
    /** `shareCount` is the daily limit of rewarded invitations. */
    GetGameSharecheck: { reply: InviteCode & { count: number; shareCount: number; award?: string } };
    GetGameShareinviteFriend: { reply: { friend?: InvitedFriend[] } };
    GameShareidentifyingCode: SendCode;
    GetGameShareinviteAward: Bind;

    GetGameRecruitConfig: { reply: { rulesImg?: string } };
    /** `hasGetMoney` is the master's balance in fen. */
    GetGameRecruitInfo: {
      reply: InviteCode & { hasGetMoney: number; goodApprenticeNum: number; apprenticeNum: number };
    };
    GetGameRecruitDetail: { body: { count: number; page: number }; reply: { details?: Apprentice[] } };
    GetGameRecruitIdentifyCode: SendCode;
    GetGameRecruitInviteAward: Bind;
  }
}
