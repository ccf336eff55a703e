/*
 * Shows four numbered cards in a row that lead from finding the public account in WeChat to
 * collecting the red packet in the game. Cards, numbers and arrows all come from STEPS, and the
 * last card is the gold one.
 */
import { Component, Digits, Label, Sprite, screen } from '#engine';
import { colors, Panel, PopupFrame, text } from '#ui';

const STEPS = [
  { picture: 'cash-search', words: '打开微信\n搜索公众号' },
  { picture: 'icon-bell', words: '关注\n《珊瑚奇航》' },
  { picture: 'cash-link', words: '点击\n红包兑换绑定' },
  { picture: 'redPacket', words: '回到游戏\n领取红包' },
];
/**
 * Distance between card centres. It puts the cards at x = -375, -125, 125 and 375, and leaves 46
 * between them for the arrow. The offset of 1.5 in the tree centres exactly four cards, so another
 * step needs another offset.
 */
const PITCH = 250;

/** Explains how to bind the account to WeChat, which pays the cash prizes. */
export class CashOutGuidePop extends Component {
  readonly outsideClose = false;
}

export default screen(CashOutGuidePop, () => (
  <PopupFrame title="红包领取指引" width={1080} height={520}>
    {STEPS.map(({ picture, words }, index) => (
      <Panel
        picture={index === STEPS.length - 1 ? 'card-gold' : 'card'}
        width={204}
        height={290}
        x={(index - 1.5) * PITCH}
        y={36}
      >
        <Digits font="gold" size={44} string={String(index + 1)} y={104} />
        <Sprite picture={picture} width={110} height={110} y={18} />
        <Label {...text.count} string={words} size={24} lineHeight={32} y={-84} />
        {index > 0 && <Sprite picture="arrow" width={32} height={38} x={-PITCH / 2} />}
      </Panel>
    ))}
    <Label
      {...text.body}
      string="注：红包需要通过微信发放，关注《珊瑚奇航》公众号，点击红包兑换绑定进行红包领取！"
      color={colors.gold}
      size={22}
      y={-168}
      fit={960}
    />
  </PopupFrame>
));
