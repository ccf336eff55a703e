/*
 * Asks whether to open one ticket or all of them and closes with the choice as its result. It
 * sends no request itself; the page that showed it starts the draw.
 */
import { Component, Label, screen } from '#engine';
import { closePopup } from '#framework';
import { PopupFrame, PushButton, text } from '#ui';
import { Hero, Icon } from '../activity-page.tsx';

/** Lets a player with many tickets open one or all of them. */
export class TenThousandLotteryPop extends Component {
  readonly outsideClose = false;
  /**
   * Only a type: `declare` creates no field at run time. The page compares the result with
   * 'openOneLottery' and takes any other non-empty string to mean all tickets, so renaming that
   * value here means renaming it there too.
   */
  declare closeResult: 'openOneLottery' | 'openAllLottery';

  onOpenOneLottery() {
    closePopup(this, 'openOneLottery');
  }

  onOpenAllLottery() {
    closePopup(this, 'openAllLottery');
  }
}

export default screen(TenThousandLotteryPop, (pop) => (
  <PopupFrame title="开启奖券" width={660} height={470}>
    <Hero size={190} y={92}>
      <Icon picture="activity-ticket" size={120} x={-36} rotation={-20} />
      <Icon picture="activity-ticket" size={120} x={36} rotation={14} />
    </Hero>
    <Label {...text.body} string="您有大量奖卷,可以一次性全部开启!" size={28} y={-16} />
    <PushButton
      text="开启一张"
      look="plain"
      click={() => pop.onOpenOneLottery()}
      width={230}
      x={-140}
      y={-104}
    />
    <Label {...text.hint} string="(消耗 1 奖券)" x={-140} y={-162} />
    <PushButton text="全部开启" click={() => pop.onOpenAllLottery()} width={230} x={140} y={-104} />
    <Label {...text.hint} string="(消耗全部奖券)" x={140} y={-162} />
  </PopupFrame>
));
