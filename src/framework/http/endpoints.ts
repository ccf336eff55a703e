/*
 * Maps endpoint keys to a server and a path, and ties each key to the types of its request body
 * and reply. `under` builds the tables, the granting endpoints are kept in one of their own, and
 * `GameUrls` merges that with the rest. The key types are derived from these tables, while
 * `BodyOf` and `ReplyOf` look a key up in `Endpoints`, which features extend by declaration
 * merging. So a new endpoint needs a row in a table, and an entry in `Endpoints` as soon as it has
 * a body or its reply is read by field.
 */
import type { ServerAddresses } from '../global.ts';

/**
 * Where an endpoint is found. It names the server by its key and holds no finished URL, because
 * the tables are built when the module loads, while `CCGlobal.HTTPURL` starts with empty addresses
 * and can be replaced later. Combining the two any earlier than at the request would fix the empty
 * address.
 */
interface Place {
  /**
   * Being a key of `ServerAddresses`, a misspelt server does not compile. Two of those addresses
   * are optional, and `BuryingPoint` uses one of them, `dataUrl`, so looking up a place's server
   * can give `undefined`.
   */
  server: keyof ServerAddresses;
  /**
   * Starts with a slash, since each root passed to `under` does. It may already hold a query, as
   * in "battery/deblocking?roomId=7", so code that adds parameters can't assume that "?" is still
   * to come. It does not identify an endpoint either: `GetActivityInfo`, `GetNewYearInfo` and
   * `GetGuaGuaKaUrl` share "activity/info", so compare keys, not paths.
   */
  path: string;
}

/**
 * Turns a table of short paths into places on one server below one root. The mapped return type
 * keeps the literal keys, and `EndpointKey` and `GrantKey` depend on that: with a plain
 * `Record<string, Place>` they would widen to `string`, and a misspelt key would compile. The
 * results are spread into larger objects, where a later table silently wins if a key occurs twice.
 * A grant's key repeated further down in `GameUrls` would thus get the later place, while
 * `isGrant` would still answer true.
 */
function under<const Paths extends Record<string, string>>(
  server: Place['server'],
  root: string,
  paths: Paths,
): { [Key in keyof Paths]: Place } {
  // Root and path are joined as they stand, so the root must end with a slash and the path must
  // not start with one. For example, "/app/fish/api/" and "mail/send" give the key `SendEmail` the
  // place { server: "gameUrl", path: "/app/fish/api/mail/send" }. Nothing is encoded or
  // normalized, so an ending such as "?scratchNum=" survives, ready for the value that the caller
  // appends.
  const places = Object.entries(paths).map(([key, path]) => [key, { server, path: root + path }]);
  // The pairs are inferred as arrays and not as tuples, so `Object.fromEntries` returns `any`
  // here. The compiler therefore does not compare the objects built above with `Place`; whoever
  // changes their shape must keep the two in step by hand.
  return Object.fromEntries(places);
}

/**
 * The endpoints that grant or spend something. Their responses must always reach the account and the player, so `HttpLink`
 * treats them differently.
 */
const grants = {
  ...under('gameUrl', '/app/fish/api/', {
    GetReceiveSeaGodAward: 'get/receiveTwoDayStayGift',
    UseSkinCannon: 'get/useSkinCannon',
    GetSendVipProp: 'prop/use',
    UpdateUserProp: 'prop/convert',
    CannonUpgradeLevel: 'battery/deblocking',
    CannonUpgradePearlLevel: 'battery/deblocking?roomId=7',
    CannonDeblocking50: 'battery/deblockingFifty',
    GetDrawReward: 'luckyDraw/reward',
    GetAttachment: 'mail/attachment',
    GetOneKeyAward: 'mail/batchRead',
    SendEmail: 'mail/send',
    GetTaskAward: 'task/convertTaskAward',
    GetSproRedEnvelopes: 'task/convertNewUserRedEnvelopeAwardTask',
    DrawNewUserRedTicket: 'task/convertNewUserRedTickterAward',
    DrawBountyExchange: 'bounty/exchange',
    DrawBountyAward: 'bounty/drawBountyAward',
    GetReceiveVipDailyAward: 'vip/dailyAward',
    GetReceiveVipUpgradeAward: 'vip/upgradeAward',
    GetVipDraw: 'vip/draw',
    GetPiggyBankMoney: 'moneyBox/draw',
    GetSailPackage: 'gift/beginnerAward',
    GetTomorrowDraw: 'gift/continuousLoginAward',
    GetReliveCoins: 'revivingFund/revive',
    GetCrystalOut: 'exchange/outCrystal',
    GetCrystalExchange: 'exchange/crystal',
    GetDaySignAward: 'sign/signInV2',
    GetTotalSignAward: 'sign/drawAccumulatedV2',
    MendSign: 'sign/mendSign?mendSignDay=',
    GetDaySignAwardBtt: 'sign/signIn_btt',
    GetTotalSignAwardBtt: 'sign/drawAccumulated_btt',
    GetThreeDaysGift: 'sign/threeDaySign',
    GetSendWarhead: 'bullet/give',
    GetExchangePoker: 'fish_poker/userPokerConvert',
    GetArenaSingUp: 'match/signUp',
    GetActivityMillionLotteryDraw: 'activity/convertMillionYuanAward',
    GetActivitySign: 'activity/signIn',
    GetActivityReward: 'activity/drawSignActivity',
    DrawRichFreeCoin: 'activity/drawRichAward',
    GetLotteryDraw: 'lottery/draw',
    GetActivityOncePayLotteryDraw: 'lottery/rechagrLottery/draw',
    GetPayTurntableDraw: 'lottery/drawChargeLottery',
    GetRedPacketMoney: 'wordTag/draw',
    GetGameShareinviteAward: 'invite/inviteAward',
    SnatchRedPacket: 'redpacket/snatch',
    DrawCashRedPacket: 'redpacket/drawCash',
    GetGameRecruitDrawCash: 'apprentice_and_master/drawCash',
    GetGameRecruitInviteAward: 'apprentice_and_master/inviteAward',
    DrawPirateBox: 'pirate/pirateLottery',
    WXDailyGiftGet: 'miniProgram/dailyAward',
    bdDownloadAwardResult: 'miniProgram/downloadAward',
    DrawSuperFundAward: 'fund/draw',
    GetGuaGuaKaReciveUrl: 'scratch/free_get',
    GetGuaGuaKaAwardUrl: 'scratch/user_scratch?scratchNum=',
    ExchangeGuaGuaKaUrl: 'scratch/coin_convert',
    GetTreasureLuckyAward: 'treasure/draw',
    GetTreasureBetUrl: 'treasure/bet',
    GetSeagodRankawardUrl: 'seagod/seagod_rankaward',
    DrawSeacraftTitleAward: 'seagod/collection_title_award',
    PlayRichGameOnce: 'richGame/play',
    PlayRichGameAll: 'richGame/playAll',
    DrawMonthEndVipAward: 'feedback/award',
    GetAccountPrivilegesAward: 'accountprivileges/award',
    WarheadStormBoomBox: 'storm/bombBox',
    WarheadStormForge: 'storm/forge',
    GetDailyChargeAward: 'dailyrecharge/award',
  }),
  ...under('platformUrl', '/member/api/', {
    SdkRegister: 'register/verify',
    BindAccountPhone: 'upgrade/bindPhone',
    BindPhone: 'upgrade/bindPhoneTask',
  }),
  ...under('platformUrl', '/platform/api/', {
    ShopCodeChange: 'trans/order/redeem/create',
    GetExchange: 'trans/order/free/create',
    GetSynthesis: 'trans/fragment/newCombineAwards',
    GetNewSynthesis: 'trans/fragment/combineAndDrawAwards',
    UserGuidePiece: 'trans/fragment/newUserGuid',
    GetReceiveAward: 'welfareBag/drawAwardsByApp',
  }),
  ...under('platformUrl', '/trading/api/', { joinPay: 'order/huiju/pay' }),
};

/** All HTTP endpoints, by key. A path that ends in "=" or "/" needs a value appended; other keys may take one too. */
export const GameUrls = {
  ...grants,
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
    GetNewerMultiData: 'get/rechargeTurntable',

    GetPropsList: 'prop/lists',

    CannonUpgradeConfig: 'battery/config',
    CannonSkinConfig: 'battery/cannonConfig',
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

    GetEmail: 'mail/query',
    GetIgnoreMail: 'mail/ignore',
    SetMailReaded: 'mail/read',
    GetUnReadTypes: 'mail/unReadTypes',
    GetEmailList: 'mail/list',
    GetOneKeyDelete: 'mail/delete',

    GetTaskLog: 'task/getUserTask',
    GetNewbieTask: 'task/getCurNewUserTask',
    GetSproNewTask: 'task/getNewUserRedEnvelopeTask',

    GetSelectRoomConfig: 'aren/query',

    GetBountyExchangeConfig: 'bounty/exchangeconfig',
    GetBountyInfo: 'bounty/bountyInfo',

    GetVipConfig: 'vip/configV2',
    GetVipDrawConfig: 'vip/drawConfig',

    GetPiggyBank: 'moneyBox/info',
    GetMoneyLimit: 'moneyBox/config',

    GetTomorrowGift: 'gift/continuousLoginShow',

    CanReliveCoins: 'revivingFund/canRevive',

    GetCrystalList: 'exchange/outExchangeInfo',
    GetCrystalInfo: 'exchange/crystalInfo',
    GetCrystalConfig: 'exchange/exchangeInfo',
    GetCrystalHandbook: 'exchange/illustrated',

    GetSignInInfo: 'sign/infoV2',
    GetSignInInfoBtt: 'sign/info_btt',
    GetCodeList: 'sign/award_btt',

    GetSwitchState: 'function_switch/find',

    GetResortList: 'miniGames/list',

    WarheadGiveLog: 'bullet/giveLog',
    WarheadReceiveLog: 'bullet/reciveLog',

    GetPokerExchangeConfig: 'fish_poker/pokerConvertConfig',
    GetPokerRankList: 'fish_poker/pokerPointsRank',
    GetPokerUserInfo: 'fish_poker/getUserPoker',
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

    GetActivityList: 'activity/listNewV2',
    GetActivityInfo: 'activity/info',
    GetActivityRefreshPool: 'activity/findMillionYuanAwardPool',
    GetActivityMillionRfeshRank: 'activity/millionYuanAwardActivityRank',
    GetNewYearInfo: 'activity/info',
    GetGuaGuaKaUrl: 'activity/info',

    GetPayTurntableList: 'lottery/chargeLotteryList',
    GetPayTurntableUserInfo: 'lottery/userLotteryInfo',

    GetTreasureBox: 'flow_activity/getStoneTreasureBox',
    GetStoneVoucherInfo: 'flow_activity/getUserStoneVoucherInfo',

    GetBoxTodayRank: 'user_integral/stoneIntegralRankToday',
    GetBoxYesterdayRank: 'user_integral/stoneIntegralRankYesterday',

    GetStonePoolNumber: 'enterRoom/initEnterRoomInfo',

    GetNewWordConfig: 'wordTag/tagInfo',
    GetRedPacketNumber: 'wordTag/cash',

    GetGameShareInvite: 'invite/share',
    GetGameSharecheck: 'invite/check',
    GetGameShareinviteFriend: 'invite/friend',
    GameShareidentifyingCode: 'invite/identifyingCode',

    GetRedPacketInfo: 'redpacket/check',
    GetRedPacketCash: 'redpacket/cash',
    GetRedPacketRecord: 'redpacket/record',
    GetRedPacketConfig: 'redpacket/info',

    GetGameRecruitConfig: 'apprentice_and_master/config',
    GetGameRecruitInfo: 'apprentice_and_master/userApprenticeInfo',
    GetGameRecruitDetail: 'apprentice_and_master/apprenticeDetail',
    GetGameRecruitCashRecord: 'apprentice_and_master/record',
    GetGameRecruitIdentifyCode: 'apprentice_and_master/identifyingCode',

    GetPirateConfigInfo: 'pirate/pirateInfo',
    GetPirateBoxInfo: 'pirate/pirateLotteryInfo',

    WXShareUrl: 'miniProgram/share',
    WXDailyGift: 'miniProgram/query',
    bdDownloadAwardInfo: 'miniProgram/drawInfo',

    NorthSeaWinningListGet: 'evilturtle/awardsLog',

    GetSuperFundInfo: 'fund/info',

    GetAbyssHistoryInfo: 'abyss/history',
    GetDuelSelfFigthHistory: 'abyss/userHistory',
    GetDuelSelfFigthDetail: 'abyss/userHistoryDetail',

    GetGuaGuaKaEndingUrl: 'scratch/user_scratch_info?scratchType=',
    GetGuaGuaKaHistoryUrl: 'scratch/scratchHistory',
    GetGuaGuaKaMyHistoryUrl: 'scratch/userScratchInfo',

    GetTreasureInfoUrl: 'treasure/info',
    GetTreasureRecord: 'treasure/record',
    GetTreasureAwardHistory: 'treasure/queryUserAwardHistory',
    GetTreasureLuckyCode: 'treasure/checkLuckyCode',
    GetTreasureWinnerUrl: 'treasure/queryHistory',
    GetTreasureQueryInfoUrl: 'treasure/queryInfo',

    GetSeacraftDailyRank: 'seagod/day_rank',
    GetSeacraftTotalRank: 'seagod/sum_rank',
    GetSeacraftMyRecord: 'seagod/history_sum_rank',
    GetSeacraftRecordDetail: 'seagod/history_day_rank',

    GetRichGameInfo: 'richGame/gameInfo',

    GetMonthEndGiftInfo: 'feedback/info',
    GetMonthEndAwardList: 'feedback/rank',

    GetSeaRewardInfo: 'seagodoffers/info',
    RefreshSeaRewardPool: 'seagodoffers/pool',

    GetAccountPrivilegesConfig: 'accountprivileges/config',
    GetAccountPrivilegesInfo: 'accountprivileges/info',

    GetPoolInfo: 'pool/info',
    GetPoolAward: 'pool/award',
    GetPoolRank: 'pool/rank',
    GetRoomPotRecord: 'pool/record',

    GetExchangeInfo: 'shop/exchangeInfo',

    GetDailyChargeStatus: 'dailyrecharge/status',
  }),
  ...under('platformUrl', '/member/api/', {
    SdkAccessToken: 'login/accessToken',
    GetLoginCheck: 'login/check',
    GetWXAccessToken: 'login/accessToken',
    bdGetAccessToken: 'login/accessToken',
    jdGetAccessToken: 'login/accessToken',
    WebPhoneLogin: 'login/requestToken',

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
    CreateOrder: 'trans/order/create',
    CheckOrderState: 'trans/order/info',
    CheckOrderStateNew: 'trans/order/queryOrder',
    RechargeAmount: 'trans/rechargeAmount',
    GetPhChargeProgress: 'trans/fragment/hf/progress',
    GetMineBagList: 'trans/fragment/bagMe',
    GetSynthesisList: 'trans/fragment/new2ConvertAllList',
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

    GetAuditInit: 'audit/init',
  }),
  ...under('platformUrl', '/trading/api/', {
    WXCreateTradOrder: 'order/init',
    WXTradType: 'paytype/init',
    bdInitPayType: 'paytype/init',
    jdInitPayType: 'paytype/init',
    WebGetPayType: 'paytype/init',
  }),
  ...under('dataUrl', '/data/api/', { BuryingPoint: 'burying/point' }),
};

/**
 * The union of the literal keys in the tables, grants included because they are spread into
 * `GameUrls`. Adding a row extends it without further work. `Endpoints` is not checked against it:
 * an entry there under a misspelt key compiles, and the real endpoint then still counts as having
 * no body and an `unknown` reply.
 */
export type EndpointKey = keyof typeof GameUrls;
/**
 * A subset of `EndpointKey`. Both this type and `isGrant` are derived from `grants`, so moving a
 * row into or out of that table changes the compile-time and the runtime answer together, and
 * there is no second list to maintain.
 */
export type GrantKey = keyof typeof grants;

/**
 * Goes by the key alone: `GetDrawReward` is a grant and `GetFreeDrawLists` is not, although both
 * paths lie below "luckyDraw/". `Object.hasOwn` ignores inherited names, so "toString" gives false
 * where the `in` operator would give true. Any string is accepted, and an unknown key is simply no
 * grant. The result is a plain boolean and does not narrow the key to `GrantKey`.
 */
export const isGrant = (key: string) => Object.hasOwn(grants, key);

/**
 * The body and reply of each endpoint. A feature adds its own in the `endpoints.ts` of its folder; the client and the local
 * server are both checked against them.
 *
 * ```ts
 * declare module '#src/framework/http/endpoints.ts' {
 *   interface Endpoints {
 *     GetRoomPotRecord: { body: { roomId: number }; reply: { record?: PotOpening[] } };
 *   }
 * }
 * ```
 */
export interface Endpoints {
  /**
   * Without a `body` here, `BodyOf` gives `undefined`, and passing even an empty object does not
   * compile. `BeatHttpLink` requests this when its scene starts and then every five seconds. It
   * also copes with an empty reply, which the declared type does not mention.
   */
  HttpHeartBeat: { reply: HeartBeatReply };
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

/**
 * The body of `GetActivityInfo`. That endpoint serves activities whose replies differ, so its own
 * reply stays `unknown`. `ActivityLinker` takes the activity type as a separate first argument and
 * finds the reply's type by it: with -1 declared as { prize: number }, the callback receives
 * exactly that.
 */
export interface ActivityQuery {
  /**
   * The one required field. It does not affect the reply's type, which hangs on the activity type.
   */
  activityId: number;
  /**
   * Setting this does not type the reply: `ReplyOf` looks only at the endpoint's key, so a plain
   * `Linker` call still gives `unknown`.
   */
  activityType?: number;
  /** The page size and page number, for activities with a ranking. */
  pageCount?: number;
  /**
   * Optional independently of `pageCount`, so the compiler accepts either one without the other.
   */
  pageNum?: number;
}

/**
 * The reply of `GetActivityInfo` by activity type, as `ActivityLinker` gives it. Each activity adds its own in its
 * `endpoints.ts`: `interface ActivityReplies { 14: RichManInfo }`.
 */
// biome-ignore lint/suspicious/noEmptyInterface: the activities declare its members.
export interface ActivityReplies {}
