/*
 * Shows how many tickets the player holds, with one way to win more by fishing and one to exchange
 * for them. The count is read from the player's props and passed back to the lottery that opened
 * this popup, so both show the same number.
 */
import { Component, Label, type NodeProps, Sprite, screen } from '#engine';
import { closePopup, gx, Popup } from '#framework';
import { FeatureFrame, FrameWell, PushButton, propById, text } from '#ui';
import { TICKET } from './issue.ts';
import type { TicketHolder } from './treasure-detail.tsx';

/** The player's tickets, and the ways to get more. */
export class SeizeTreasureMyTicketPop extends Component {
  count!: Label;
  private lottery?: TicketHolder;

  override onLoad() {
    this.showCount();
  }

  init(lottery: TicketHolder) {
    this.lottery = lottery;
  }

  /**
   * Runs on load and again after an exchange. `lottery` may not be set yet if this runs before
   * `init`; then only the label changes.
   */
  private showCount() {
    const { propNum } = propById(TICKET);
    this.count.string = `我的夺宝券数量:${propNum}`;
    this.lottery?.setTicketNum(propNum);
  }

  onFish() {
    gx.SceneManager.enterGameRoom(gx.account.roomConfig.defaultRoomId);
  }

  /**
   * The recount is wrapped in `whileValid`, because this popup may be gone when the shop calls
   * back.
   */
  onExchange() {
    Popup('ExchangeShopPop')
      .outsideClose(true)
      .show(
        (shop) => shop.setFirstSate(),
        this.whileValid(() => this.showCount()),
      );
  }
}

type WayProps = NodeProps & { picture: string; words: string; action: string; go: () => void };

/**
 * One row: picture, words and a button. `rest` comes last on the frame, so a caller can place it
 * or override its size.
 */
const Way = ({ picture, words, action, go, ...rest }: WayProps) => (
  <FrameWell width={660} height={104} {...rest}>
    <Sprite picture={picture} width={76} height={76} x={-270} />
    <Label {...text.heading} string={words} anchorX={0} x={-216} />
    <PushButton text={action} look="green" width={180} height={70} x={224} click={go} />
  </FrameWell>
);

export default screen(SeizeTreasureMyTicketPop, (pop, part) => (
  <FeatureFrame look="night" title="我的夺宝券" width={760} height={540}>
    <Label {...text.gold} ref={part.count} size={30} y={164} fit={600} />
    <Way picture="icon-fish" words="捕鱼有机会获取夺宝券" action="前往打鱼" go={() => pop.onFish()} y={66} />
    <Way
      picture="icon-exchange"
      words="话费券兑换夺宝券"
      action="前往兑换"
      go={() => pop.onExchange()}
      y={-52}
    />
    <PushButton text="前往夺宝 >>" width={280} y={-176} click={() => closePopup(pop)} />
  </FeatureFrame>
));
