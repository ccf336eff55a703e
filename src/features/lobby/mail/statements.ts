/*
 * Builds both statements anew on each call, with the game's title filled in. Each is an array of
 * paragraphs joined by line breaks into one `content` string.
 */
import { knownEditionTitle } from '#platform';

/**
 * The colour tags become part of the text, so it has to be shown by something that interprets
 * them.
 */
const highlight = (phrase: string) => `<color=#ff5400>${phrase}</color>`;

/** The operator's two fixed statements, which are listed before the server's notices. */
export function statements() {
  // Without a known title the sentences say 本游戏 instead, so they read on without empty title
  // marks.
  const title = knownEditionTitle();
  const game = title ? `《${title}》` : '本游戏';
  const antiGambling = [
    '亲爱的玩家：',
    `为响应有关部门净化网络环境、保护玩家权益的号召，${game}声明如下：`,
    `1. ${game}禁止在游戏内外传播赌博信息，禁止任何形式的赌博。`,
    `2. ${game}的工作人员不会索要您的账号或密码，也不会私下以现金、实物回购金币、钻石和道具。话费、红包和实物奖品只通过游戏内的兑换和提现发放。`,
    '3. 利用游戏赌博，或有私下买卖游戏币、发布违法信息、租售账号等违规行为的，将被封停账号。',
    '4. 禁止利用游戏非法牟利，禁止发表违反游戏规则或法律法规的言论。',
    `${game}坚持公平、健康的运营原则，并保留依法追究违规者责任的权利。`,
    `感谢您对${game}的支持。请合理安排时间，适度游戏。`,
  ];
  const health = [
    '亲爱的玩家：',
    `为维护公平的游戏环境，保护玩家及其账号的安全，${game}提醒您：`,
    `1. 游戏中的货币、道具和材料${highlight('均为虚拟物品')}，仅限在游戏内使用。除按游戏内的规则兑换奖品或提现红包外，${highlight('不能兑现，不具有现金价值')}。`,
    `2. ${highlight('请只通过官方渠道充值')}。禁止发布虚假信息或广告，违者将受到处罚。`,
    `3. ${game}在各渠道的规则相同。${highlight('在同一设备上大量注册账号属于违规，将受到处罚')}。`,
    '感谢各位玩家的理解与支持！',
    `${game}运营团队`,
    '2018年12月1日',
  ];
  return [
    { title: '反赌博声明', content: antiGambling.join('\n') },
    { title: '健康声明', content: health.join('\n') },
  ];
}
