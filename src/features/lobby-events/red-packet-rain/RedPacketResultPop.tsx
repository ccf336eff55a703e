/*
 * Shows the winnings of a rain, or a consoling text if there are none, and closes after a few
 * seconds. The caller passes the list to `init`, which starts the closing timer, switches between
 * the two views and builds a packet picture for each win shown.
 */
import { build, Component, Label, Layout, type Node, Sprite, screen } from '#engine';
import { closePopup, Sound } from '#framework';
import { FeatureFrame, Glory, type ItemCount, Sparkles, text } from '#ui';
import { amountText, showIcon } from './winnings.ts';

const SHOWN_SECONDS = 5;
/**
 * Four pictures of 150 with three gaps of 22 take 666 of the layout's 700; a fifth would need 838.
 */
const MOST_ROWS = 4;

/** What the player has won in a rain. It closes by itself. */
export class RedPacketResultPop extends Component {
  readonly outsideClose = false;
  content!: Node;
  rows!: Node;
  empty!: Node;

  init(winnings: ItemCount[]) {
    this.after(SHOWN_SECONDS, () => closePopup(this));
    this.content.active = winnings.length > 0;
    this.empty.active = !winnings.length;
    if (winnings.length) Sound.playSound('sAcceptAward');
    // Further wins are left out of the picture row without a notice. The order of the list decides
    // which ones appear.
    for (const won of winnings.slice(0, MOST_ROWS)) {
      this.rows.addChild(
        build(
          <Sprite picture="rain-packet-open" width={150} height={225}>
            <Sprite ref={(icon) => showIcon(icon, won, 62)} y={42} />
            <Label
              {...text.paper}
              string={`X${amountText(won)}`}
              color={0xd3122e}
              size={28}
              y={-10}
              fit={110}
            />
          </Sprite>,
        ),
      );
    }
  }
}

/**
 * The empty view starts hidden, and `init` sets both views to match the list.
 */
export default screen(RedPacketResultPop, (_, part) => (
  <FeatureFrame look="ember" title="红包雨" width={780} height={460}>
    <node nodeRef={part.content}>
      <Glory size={400} y={-20} opacity={140} />
      <Label {...text.gold} string="恭喜您抢到" size={34} y={126} />
      <Layout nodeRef={part.rows} width={700} height={225} gapX={22} alignX="center" y={-44} />
      <Sparkles width={640} height={260} y={-30} />
    </node>
    <node nodeRef={part.empty} active={false}>
      <Sprite picture="rain-packet-open" width={140} height={210} y={30} rotation={-8} />
      <Label {...text.heading} string="很遗憾，您没有抢到奖品，下次努力哦！" size={30} y={-130} />
    </node>
  </FeatureFrame>
));
