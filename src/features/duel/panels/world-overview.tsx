import {
  Component,
  Digits,
  delay,
  easings,
  fadeOut,
  fadeTo,
  jumpTo,
  Label,
  type Point,
  Sprite,
  scaleTo,
  screen,
  stage,
  together,
} from '#engine';
import { gx, Popup } from '#framework';
import { formatAmount, Panel, YI } from '#ui';
import { captionText, playEffect } from '../looks.tsx';

const COINS_PER_BUTTON = 5;

/** The total of all bets in the world. It opens the list of the players. */
export class WorldOverview extends Component {
  valueLabel!: Digits;

  /** From 亿 up the total is rounded to two decimals, which `formatAmount` never does. */
  setTotalValue(coins: number) {
    this.valueLabel.string = coins >= YI ? `${(coins / YI).toFixed(2)}亿` : formatAmount(coins, 'wanAlways');
  }

  /** Shows the world's bets as coins that jump to every button. */
  flyCoins() {
    for (const button of gx.DuelManager?.buttonsLayer.buttons ?? []) {
      const { x, y } = this.node.pointFrom(button.node);
      for (let k = 0; k < COINS_PER_BUTTON; k++) this.flyCoin({ x, y: y + 50 }, k);
    }
  }

  /** Later coins of a group are slower, smaller and fainter, which makes a trail. */
  private flyCoin({ x, y }: Point, k: number) {
    const isFar = x < 60 - stage.screenBoundingBox.width / 2;
    const seconds = Math.hypot(x, y) / (isFar ? 1000 : 700);
    const height = y * seconds * 0.5;
    const jump = jumpTo(seconds, x, y, height, 1, easings.power(1 + 0.2 * k).in);
    const coin = <Sprite picture="coin" width={96} height={96} scale={0} opacity={0} />;
    playEffect(
      this.node,
      coin,
      together(jump, scaleTo(0.2, 0.4 - 0.02 * k), fadeTo(0.1, 255 - 25 * k)),
      fadeOut(0.5),
    );
  }

  onWorldClick() {
    Popup('AbyssPlayersPop')
      .openingAction(delay(0))
      .closingAction(delay(0))
      .show((pop) => pop.init());
  }
}

export const WorldOverviewView = screen(WorldOverview, (overview, part) => (
  <node width={236} height={84} click={() => overview.onWorldClick()}>
    <Panel picture="duel-plate-dark" width={236} height={84} />
    <Sprite picture="coins-3" width={70} height={70} x={-74} y={2} />
    <Label {...captionText} size={18} string="世界资助" x={34} y={20} />
    <Digits ref={part.valueLabel} font="gold-money" size={32} string="0万" x={34} y={-12} fit={136} />
  </node>
));
