import type { ServerAddresses } from '../global.ts';

interface Place {
  server: keyof ServerAddresses;
  path: string;
}

function under<const Paths extends Record<string, string>>(
  server: Place['server'],
  root: string,
  paths: Paths,
): { [Key in keyof Paths]: Place } {
  const places = Object.entries(paths).map(([key, path]) => [key, { server, path: root + path }]);
  return Object.fromEntries(places);
}

/** All HTTP endpoints, by key. A path that ends in "=" or "/" needs a value appended; other keys may take one too. */
export const GameUrls = {
  ...under('gameUrl', '/app/fish/api/', {
    GetWebSocketUrl: 'config/query',
    GetInitConfig: 'config/initConfig_v3',
    GetRoomConfig: 'config/roomInfo',
    CannonAutoConfig: 'config/userAutoUpLimit',
    GetFishConfig: 'config/fish',
    GetStaticTask: 'config/taskConfig',
    GetThreeDaySignConfig: 'config/threeDaySignConfig',
    GetHuaFeiMsg: 'config/huaFeiMsg',
    GetStoneConfig: 'config/stoneFlowActivityConfig',
    GetSeaGodCoin: 'config/twoDayStayGiftConfig',
    FightRoomMessage: 'config/matchBubbleMsg',
    GetAbyssWebSocketUrl: 'config/queryAbyss',
    GetUserConfig: 'config/initUserConfigV2',
    GetBaseConfig: 'config/initBaseConfig',
    GetPropConfig: 'config/initPropConfig',
    GetTaskConfig: 'config/initTaskConfig',

    GetUserStatus: 'get/status',
    GetUserStatusNew: 'get/status_v2',
    HttpHeartBeat: 'get/heartBeat',
    UserPreference: 'get/saveData',
    HotUpdate: 'get/hotUpdateAddress',
    HotUpdateNew: 'get/hotUpdateAddressV2',
    EnableAutoFire: 'get/autoFire',
    GetIndentifyingCode: 'get/identifyingCode',
    GetRankList: 'get/rank',
    GetUserSign: 'get/sign',
    EditUserSign: 'get/editSign',
    GetBombList: 'get/warheadRank',
    GetReceiveSeaGodAward: 'get/receiveTwoDayStayGift',
    UseSkinCannon: 'get/useSkinCannon',
    GetNewerMultiData: 'get/rechargeTurntable',

    GetPropsList: 'prop/lists',
    GetSendVipProp: 'prop/use',
    UpdateUserProp: 'prop/convert',

    CannonUpgradeConfig: 'battery/config',
    CannonUpgradeLevel: 'battery/deblocking',
    CannonUpgradePearlLevel: 'battery/deblocking?roomId=7',
    CannonSkinConfig: 'battery/cannonConfig',
    CannonDeblocking50: 'battery/deblockingFifty',
    GetBatteryList: 'battery/cannonConfig',
    PearlCannonConfig: 'battery/bmhyConfig',
    CannonGrowUp: 'battery/configV2',

    GetHorseLampMsg: 'board-messages/queryMessage',
    SendHorseLamp: 'board-messages/new',
    GetNewYearHorseRaceLamp: 'board-messages/queryWordMessage',
    GetGuaGuaKaHorseUrl: 'board-messages/queryScratchMessage',
    PirateHorseLamp: 'board-messages/queryPirateLotteryMessage',
    GetRichManHorseLampMsg: 'board-messages/queryRichGameMessage',
    WarheadHorseRace: 'board-messages/queryWarheadStormMessage',

    HitGuideFish: 'luckyDraw/beginnerKill',
    GetFreeDrawLists: 'luckyDraw/lists',
    GetDrawCondition: 'luckyDraw/condition',
    GetDrawReward: 'luckyDraw/reward',

    GetEmail: 'mail/query',
    GetIgnoreMail: 'mail/ignore',
    GetAttachment: 'mail/attachment',
    SetMailReaded: 'mail/read',
    GetUnReadTypes: 'mail/unReadTypes',
    GetEmailList: 'mail/list',
    GetOneKeyAward: 'mail/batchRead',
    GetOneKeyDelete: 'mail/delete',
    SendEmail: 'mail/send',

    GetTaskLog: 'task/getUserTask',
    GetNewbieTask: 'task/getCurNewUserTask',
    GetTaskAward: 'task/convertTaskAward',
    GetSproNewTask: 'task/getNewUserRedEnvelopeTask',
    GetSproRedEnvelopes: 'task/convertNewUserRedEnvelopeAwardTask',
    DrawNewUserRedTicket: 'task/convertNewUserRedTickterAward',

    GetSelectRoomConfig: 'aren/query',

    GetBountyExchangeConfig: 'bounty/exchangeconfig',
    DrawBountyExchange: 'bounty/exchange',
    GetBountyInfo: 'bounty/bountyInfo',
    DrawBountyAward: 'bounty/drawBountyAward',

    GetVipConfig: 'vip/configV2',
    GetReceiveVipDailyAward: 'vip/dailyAward',
    GetReceiveVipUpgradeAward: 'vip/upgradeAward',
    GetVipDrawConfig: 'vip/drawConfig',
    GetVipDraw: 'vip/draw',

    GetPiggyBank: 'moneyBox/info',
    GetPiggyBankMoney: 'moneyBox/draw',
    GetMoneyLimit: 'moneyBox/config',

    GetSailPackage: 'gift/beginnerAward',
    GetTomorrowGift: 'gift/continuousLoginShow',
    GetTomorrowDraw: 'gift/continuousLoginAward',

    CanReliveCoins: 'revivingFund/canRevive',
    GetReliveCoins: 'revivingFund/revive',

    GetCrystalList: 'exchange/outExchangeInfo',
    GetCrystalOut: 'exchange/outCrystal',
    GetCrystalInfo: 'exchange/crystalInfo',
    GetCrystalConfig: 'exchange/exchangeInfo',
    GetCrystalHandbook: 'exchange/illustrated',
    GetCrystalExchange: 'exchange/crystal',

    GetSignInInfo: 'sign/infoV2',
    GetDaySignAward: 'sign/signInV2',
    GetTotalSignAward: 'sign/drawAccumulatedV2',
    MendSign: 'sign/mendSign?mendSignDay=',
    GetSignInInfoBtt: 'sign/info_btt',
    GetDaySignAwardBtt: 'sign/signIn_btt',
    GetTotalSignAwardBtt: 'sign/drawAccumulated_btt',
    GetCodeList: 'sign/award_btt',
    GetThreeDaysGift: 'sign/threeDaySign',

    GetSwitchState: 'function_switch/find',

    GetResortList: 'miniGames/list',

    GetSendWarhead: 'bullet/give',
    WarheadGiveLog: 'bullet/giveLog',
    WarheadReceiveLog: 'bullet/reciveLog',

    GetPokerExchangeConfig: 'fish_poker/pokerConvertConfig',
    GetPokerRankList: 'fish_poker/pokerPointsRank',
    GetPokerUserInfo: 'fish_poker/getUserPoker',
    GetExchangePoker: 'fish_poker/userPokerConvert',
    GetTodayRankList: 'fish_poker/pokerPointsRankToday',
    GetYesterdayRankList: 'fish_poker/pokerPointsRankYesterday',

    GetLuckyScoreRankList: 'rank/luckyScoreRank',
    GetCrystalRank: 'rank/crystalRank',
    GetBoxLuckRank: 'rank/luckyStoneIntegralRank',
    GetFishRankTabList: 'rank/rankActivityList',
    GetFishRankDetail: 'rank/rankDetail',
    GetNewYearRank: 'rank/wordTagRank',
    GetPirateRank: 'rank/seaGemRank',
    GetRichManRank: 'rank/richScoreRank',

    GetArenaRoomInfo: 'match/config/list',
    GetArenaBeforeRank: 'match/beforeRank',
    GetArenaRank: 'match/rank',
    GetArenaSingUp: 'match/signUp',

    GetActivityList: 'activity/listNewV2',
    GetActivityInfo: 'activity/info',
    GetActivityMillionLotteryDraw: 'activity/convertMillionYuanAward',
    GetActivityRefreshPool: 'activity/findMillionYuanAwardPool',
    GetActivityMillionRfeshRank: 'activity/millionYuanAwardActivityRank',
    GetActivitySign: 'activity/signIn',
    GetActivityReward: 'activity/drawSignActivity',
    GetNewYearInfo: 'activity/info',
    GetGuaGuaKaUrl: 'activity/info',
    DrawRichFreeCoin: 'activity/drawRichAward',

    GetLotteryDraw: 'lottery/draw',
    GetActivityOncePayLotteryDraw: 'lottery/rechagrLottery/draw',
    GetPayTurntableList: 'lottery/chargeLotteryList',
    GetPayTurntableUserInfo: 'lottery/userLotteryInfo',
    GetPayTurntableDraw: 'lottery/drawChargeLottery',

    GetTreasureBox: 'flow_activity/getStoneTreasureBox',
    GetStoneVoucherInfo: 'flow_activity/getUserStoneVoucherInfo',

    GetBoxTodayRank: 'user_integral/stoneIntegralRankToday',
    GetBoxYesterdayRank: 'user_integral/stoneIntegralRankYesterday',

    GetStonePoolNumber: 'enterRoom/initEnterRoomInfo',

    GetNewWordConfig: 'wordTag/tagInfo',
    GetRedPacketNumber: 'wordTag/cash',
    GetRedPacketMoney: 'wordTag/draw',

    GetGameShareInvite: 'invite/share',
    GetGameSharecheck: 'invite/check',
    GetGameShareinviteAward: 'invite/inviteAward',
    GetGameShareinviteFriend: 'invite/friend',
    GameShareidentifyingCode: 'invite/identifyingCode',

    GetRedPacketInfo: 'redpacket/check',
    SnatchRedPacket: 'redpacket/snatch',
    GetRedPacketCash: 'redpacket/cash',
    GetRedPacketRecord: 'redpacket/record',
    DrawCashRedPacket: 'redpacket/drawCash',
    GetRedPacketConfig: 'redpacket/info',

    GetGameRecruitConfig: 'apprentice_and_master/config',
    GetGameRecruitInfo: 'apprentice_and_master/userApprenticeInfo',
    GetGameRecruitDetail: 'apprentice_and_master/apprenticeDetail',
    GetGameRecruitCashRecord: 'apprentice_and_master/record',
    GetGameRecruitDrawCash: 'apprentice_and_master/drawCash',
    GetGameRecruitInviteAward: 'apprentice_and_master/inviteAward',
    GetGameRecruitIdentifyCode: 'apprentice_and_master/identifyingCode',

    GetPirateConfigInfo: 'pirate/pirateInfo',
    GetPirateBoxInfo: 'pirate/pirateLotteryInfo',
    DrawPirateBox: 'pirate/pirateLottery',

    WXShareUrl: 'miniProgram/share',
    WXDailyGift: 'miniProgram/query',
    WXDailyGiftGet: 'miniProgram/dailyAward',
    bdDownloadAwardInfo: 'miniProgram/drawInfo',
    bdDownloadAwardResult: 'miniProgram/downloadAward',

    NorthSeaWinningListGet: 'evilturtle/awardsLog',

    GetSuperFundInfo: 'fund/info',
    DrawSuperFundAward: 'fund/draw',

    GetAbyssHistoryInfo: 'abyss/history',
    GetDuelSelfFigthHistory: 'abyss/userHistory',
    GetDuelSelfFigthDetail: 'abyss/userHistoryDetail',

    GetGuaGuaKaReciveUrl: 'scratch/free_get',
    GetGuaGuaKaEndingUrl: 'scratch/user_scratch_info?scratchType=',
    GetGuaGuaKaAwardUrl: 'scratch/user_scratch?scratchNum=',
    ExchangeGuaGuaKaUrl: 'scratch/coin_convert',
    GetGuaGuaKaHistoryUrl: 'scratch/scratchHistory',
    GetGuaGuaKaMyHistoryUrl: 'scratch/userScratchInfo',

    GetTreasureInfoUrl: 'treasure/info',
    GetTreasureRecord: 'treasure/record',
    GetTreasureAwardHistory: 'treasure/queryUserAwardHistory',
    GetTreasureLuckyCode: 'treasure/checkLuckyCode',
    GetTreasureLuckyAward: 'treasure/draw',
    GetTreasureWinnerUrl: 'treasure/queryHistory',
    GetTreasureBetUrl: 'treasure/bet',
    GetTreasureQueryInfoUrl: 'treasure/queryInfo',

    GetSeagodRankawardUrl: 'seagod/seagod_rankaward',
    GetSeacraftDailyRank: 'seagod/day_rank',
    GetSeacraftTotalRank: 'seagod/sum_rank',
    GetSeacraftMyRecord: 'seagod/history_sum_rank',
    GetSeacraftRecordDetail: 'seagod/history_day_rank',
    DrawSeacraftTitleAward: 'seagod/collection_title_award',

    GetRichGameInfo: 'richGame/gameInfo',
    PlayRichGameOnce: 'richGame/play',
    PlayRichGameAll: 'richGame/playAll',

    GetMonthEndGiftInfo: 'feedback/info',
    GetMonthEndAwardList: 'feedback/rank',
    DrawMonthEndVipAward: 'feedback/award',

    GetSeaRewardInfo: 'seagodoffers/info',
    RefreshSeaRewardPool: 'seagodoffers/pool',

    GetAccountPrivilegesConfig: 'accountprivileges/config',
    GetAccountPrivilegesInfo: 'accountprivileges/info',
    GetAccountPrivilegesAward: 'accountprivileges/award',

    GetPoolInfo: 'pool/info',
    GetPoolAward: 'pool/award',
    GetPoolRank: 'pool/rank',
    GetRoomPotRecord: 'pool/record',

    WarheadStormBoomBox: 'storm/bombBox',
    WarheadStormForge: 'storm/forge',

    GetExchangeInfo: 'shop/exchangeInfo',

    GetDailyChargeStatus: 'dailyrecharge/status',
    GetDailyChargeAward: 'dailyrecharge/award',
  }),
  ...under('platformUrl', '/member/api/', {
    SdkAccessToken: 'login/accessToken',
    GetLoginCheck: 'login/check',
    GetWXAccessToken: 'login/accessToken',
    bdGetAccessToken: 'login/accessToken',
    jdGetAccessToken: 'login/accessToken',
    WebPhoneLogin: 'login/requestToken',

    SdkRegister: 'register/verify',
    SendRegisterSMS: 'register/sendCode',

    SdkConfirmNewPwd: 'password/newConfirmNewPwd',
    SdkConfirmNewSupPwd: 'password/confirmNewSupPwd',
    SendPasswordSMS: 'password/sendCode',

    SdkUserQQVerify: 'user/receiver/updateQQ',
    SdkUpateUserInfo: 'user/receiver/update',
    GetWeChatBindStatus: 'user/info/userBindStatus',
    QueryByToken: 'user/info/queryByToken',

    SdkGetLoginSMS: 'smsLogin/send',
    SdkSMSLogin: 'smsLogin/requestToken',

    GetAccountIsBindPhone: 'upgrade/isBind',
    SendUpgradeSMS: 'upgrade/sendCode',
    BindAccountPhone: 'upgrade/bindPhone',
    BindPhone: 'upgrade/bindPhoneTask',

    GetWXLoginToken: 'applet/appletLogin',
    WXLogin: 'applet/login',

    bdGetRequestToken: 'bd/applet/login',
    bdGetSessionKey: 'bd/applet/appletLogin',
    bdLoginAuth: 'bd/applet/loginAuth',
    bdSwanidAuth: 'bd/applet/swanidAuth',

    jdGetRequestToken: 'jd/applet/login',
  }),
  ...under('platformUrl', '/platform/api/', {
    GetUserRechargeAmount: 'trans/rechargeAmount',
    ShopCodeChange: 'trans/order/redeem/create',
    CreateOrder: 'trans/order/create',
    CheckOrderState: 'trans/order/info',
    CheckOrderStateNew: 'trans/order/queryOrder',
    RechargeAmount: 'trans/rechargeAmount',
    GetPhChargeProgress: 'trans/fragment/hf/progress',
    GetExchange: 'trans/order/free/create',
    GetMineBagList: 'trans/fragment/bagMe',
    GetSynthesisList: 'trans/fragment/new2ConvertAllList',
    GetSynthesis: 'trans/fragment/newCombineAwards',
    GetNewSynthesis: 'trans/fragment/combineAndDrawAwards',
    UserGuidePiece: 'trans/fragment/newUserGuid',
    WXCreateOrder: 'trans/order/create',
    WXCheckOrder: 'trans/order/info/',
    bdCheckOrder: 'trans/order/info/',
    bdGetBrand: 'trans/pay/brand',
    bdCreateOrder: 'trans/order/new/create',
    jdGetBrand: 'trans/pay/brand',
    jdCreateOrder: 'trans/order/new/create',
    joinCreateOrder: 'trans/order/new/create',
    WebGetPayBrand: 'trans/pay/brand',
    WebCreateOrder: 'trans/order/new/create',
    WebcheckOrder: 'trans/order/info/',

    GetShopConfigList: 'mall/list',
    InversionGift: 'mall/inversionGift',
    GetFirstCharge: 'mall/firstRecharge',
    GetVipAward: 'mall/vip',
    GetExchangeList: 'mall/goldTrans',
    GetRoomMail: 'mall/room',
    GetNewRoomMail: 'mall/newRoom',
    GetCalabash: 'mall/calabash',
    GetUpToThreeHundred: 'mall/upgrade',
    GetOncePayDrawGift: 'mall/drawGift',
    GetDailyGift: 'mall/new/dailyGift',
    GetBatteryGift: 'mall/batteryGift/4',
    GetAfterFristRecharge: 'mall/afterFirstRecharge',
    GetVipGift: 'mall/vipPersonalGift',
    GetTreasure: 'mall/getTreasure',
    GetSuperFundPayInfo: 'mall/fundGift',
    GetNewFirstCharge: 'mall/newFirstRecharge',
    GetMonthCardAward: 'mall/vip',
    GetWeekCardAward: 'mall/weekCard',
    GetGiftInfoByType: 'mall/byType',

    GetSynthesisRecord: 'welfareBag/awardsFragmentList',
    GetExchangeRecord: 'welfareBag/awardsTranceList',
    GetRecordAward: 'welfareBag/awardsListByAppNew',
    GetReceiveAward: 'welfareBag/drawAwardsByApp',

    GetAuditInit: 'audit/init',
  }),
  ...under('platformUrl', '/trading/api/', {
    WXCreateTradOrder: 'order/init',
    joinPay: 'order/huiju/pay',

    WXTradType: 'paytype/init',
    bdInitPayType: 'paytype/init',
    jdInitPayType: 'paytype/init',
    WebGetPayType: 'paytype/init',
  }),
  ...under('dataUrl', '/data/api/', { BuryingPoint: 'burying/point' }),
};

export type EndpointKey = keyof typeof GameUrls;

/**
 * The body and reply of each endpoint. A feature adds its own in the `endpoints.ts` of its folder; the client and the local
 * server are both checked against them.
 *
 * ```ts
 * declare module '#src/framework/http/endpoints.ts' {
 *   interface Endpoints {
 *     GetEmailList: { body: { type: number }; reply: Mail[] };
 *   }
 * }
 * ```
 */
export interface Endpoints {
  HttpHeartBeat: { reply: HeartBeatReply };
  /** The room server's URL. */
  GetWebSocketUrl: { body: { gameType?: number }; reply: { ws?: string } };
  GetAbyssWebSocketUrl: { body: { gameType?: number }; reply: { ws?: string } };
  GetArenaSingUp: { body: { matchId: number }; reply: { ws?: string } };
  GetFishConfig: { reply: { fish: FishValue[] } };
  /** The reply depends on the activity's type: see `ActivityReplies`. */
  GetActivityInfo: { body: ActivityQuery };
}

/** An endpoint without a declared body takes none. */
export type BodyOf<Key> = Key extends keyof Endpoints
  ? Endpoints[Key] extends { body: infer Body }
    ? Body
    : undefined
  : undefined;

/** A reply without a declared type is `unknown`. */
export type ReplyOf<Key> = Key extends keyof Endpoints
  ? Endpoints[Key] extends { reply: infer Reply }
    ? Reply
    : unknown
  : unknown;

/** The server's time and notifications. Features add their own fields in their `endpoints.ts`. */
export interface HeartBeatReply {
  /** Seconds since 1970. */
  timestamp?: number;
  /** Scrolling notices. */
  boardMessages?: { lastBoardMessageId?: number };
  /** The mail types that have unread messages. */
  newMailTypes?: unknown[];
  /** 1 when new tasks are waiting. */
  newTask?: number;
  /** The progress of the hundred-mission task. */
  bounty?: unknown;
  /** The stone room's prize pool. */
  stoneAwardsPoolNum?: number;
}

/** A fish's payout as a multiple of the cannon level, and an optional text shown in place of the number. */
export interface FishValue {
  name: string;
  score: number;
  remark?: string;
}

export interface ActivityQuery {
  activityId: number;
  activityType?: number;
  /** The page size and page number, for activities with a ranking. */
  pageCount?: number;
  pageNum?: number;
}

/**
 * The reply of `GetActivityInfo` by activity type, as `ActivityLinker` gives it. Each activity adds its own in its
 * `endpoints.ts`: `interface ActivityReplies { 14: RichManInfo }`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the activities declare its members.
export interface ActivityReplies {}
