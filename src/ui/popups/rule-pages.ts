/**
 * Keeps the built-in rule texts as plain data, apart from the popup that shows them. Each string
 * in `points` becomes one paragraph, numbered by its position, so the texts carry no numbers and
 * their order matters. `satisfies` checks every page's shape but keeps the exact keys, from which
 * `RulePop` derives the page names it accepts.
 */
export interface RulePage {
  title: string;
  points: string[];
}

const RULES = '规则说明';

/**
 * `least` is put directly before the first sentence, so it must be a complete sentence with its
 * full stop, or empty if there is no minimum. "余额满1元即可提现。" thus gives a first point that states
 * the minimum and then the binding of the account.
 */
const toWithdraw = (least: string) => [
  `${least}提现前，请先将游戏账号绑定微信。`,
  '提现时，请填写收款人的姓名和手机号。',
  '提现成功后，红包会发送到您的微信，请留意微信消息。',
];

/** Rule texts that don't depend on an event. They describe what the game does: keep them in step with the code. */
export const rulePages = {
  RecordAwardRule: {
    title: '领奖规则',
    points: [
      '奖励记录最多保留15天，请及时领取。',
      '领取话费和购物卡时，请填写手机号；领取实物奖品时，还需要填写姓名和收货地址。',
      '提交之后，请等待审核。发放后可以点击“查询”，查看卡号或物流信息。',
      '1元话费发放成功后不会发送短信，同一个手机号只能领取一次。',
    ],
  },
  PayTurntableRule: {
    title: '转盘规则',
    points: [
      '充值后可以获得几天的转盘资格，剩余天数显示在转盘的按钮上。',
      '在此期间，每天可以抽奖一次。当天没有抽奖的，次数不会累积。',
      '转盘停下时指向的奖品，会直接放入您的账号。',
    ],
  },
  RedPacketRule: { title: RULES, points: toWithdraw('') },
  RedPacketRuleNewYear: { title: RULES, points: toWithdraw('余额满1元即可提现。') },
  ReceiveMasterRule: {
    title: RULES,
    points: ['邀请好友成为您的徒弟，他们捕鱼时会为您带来奖励。', ...toWithdraw('奖励满50元即可提现。')],
  },
  collectWordRedBagRule: {
    title: RULES,
    points: [
      '活动期间收集文字，每集齐一套，就可以分得一份现金奖池。',
      '奖池由全部玩家集齐的套数平分，活动结束前金额会随之变化。',
      ...toWithdraw('金额满1元即可提现。'),
    ],
  },
  sproutNewTaskRule: {
    title: RULES,
    points: [
      '新人任务期间，完成任务可以获得道具和红包券。',
      '红包券达到要求的数量后，可以兑换话费或购物卡。',
      '任务期结束后，尚未完成的任务不再发放奖励。',
    ],
  },
} satisfies Record<string, RulePage>;

/** The two halves of the poker room's rules. */
export const pokerRules = {
  exchange: {
    title: RULES,
    points: [
      '在扑克海域捕鱼，可以收集黑桃、红桃、梅花、方块和王牌。',
      '集齐一行所列的花色后，可以兑换该行的奖励。标明数量范围的奖励，数量随机。',
      '部分兑换会触发“花色牌桌”或“女王赠礼”玩法，奖励以玩法的结果为准。',
      '兑换时可能获得积分和幸运积分，它们决定您当天的排名。',
    ],
  },
  rank: {
    title: RULES,
    points: [
      '积分总榜按当天获得的积分排名，幸运积分榜按当天的幸运积分排名。',
      '两个排行榜每天重新开始，前一天的排名可以在“昨日”中查看。',
      '各名次的奖励，以榜上显示的为准。',
    ],
  },
} satisfies Record<string, RulePage>;
