import { Component, Digits, Label, type Node, type ProgressBar, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { EVENT_REFRESH_ACCOUNT, type VipRow } from '#platform';
import { Meter, Panel, text } from '#ui';

/** VIP experience and its thresholds are counted in tenths of a yuan. */
const EXP_PER_YUAN = 10;

/** How many more yuan the player must pay to reach a level. */
export const yuanUntil = ({ recharge }: VipRow) => (recharge - gx.account.vipExp) / EXP_PER_YUAN;

/** How much more the player must pay for the next VIP level. A time-limited level doesn't count. */
export class VipProgress extends Component {
  hint!: Label;
  nextLevel!: Label;
  /** The two level badges and the bar's text. */
  details!: Node;
  fromBadge!: Label;
  toBadge!: Label;
  bar!: ProgressBar;
  barText!: Digits;

  override onLoad() {
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.draw());
    this.draw();
  }

  private draw() {
    const { _vipLevel: level = 0, vipExp, vipConfig } = gx.account;
    const levels = vipConfig.data ?? [];
    const next = levels[level];
    this.details.active = next !== undefined;
    if (!next) {
      this.hint.string = '您已达到最高VIP等级';
      this.nextLevel.string = `VIP${levels.length}`;
      this.bar.progress = 1;
      return;
    }
    this.hint.string = `再充值${yuanUntil(next)}元，即可升级到`;
    this.nextLevel.string = `VIP${level + 1}`;
    this.fromBadge.string = `V${level}`;
    this.toBadge.string = `V${level + 1}`;
    this.bar.progress = vipExp / next.recharge;
    this.barText.string = `${vipExp}:${next.recharge}`;
  }
}

export default screen(VipProgress, (_, part) => (
  <Panel picture="well" width={230} height={200}>
    <Label {...text.body} ref={part.hint} size={19} y={70} fit={212} />
    <Sprite picture="halo" width={220} height={110} y={16} color={0xffc93a} opacity={130} />
    <Sprite picture="icon-vip" width={62} height={62} x={-56} y={22} />
    <Label {...text.gold} ref={part.nextLevel} size={44} x={32} y={16} fit={110} />
    <Meter ref={part.bar} look="gold" width={206} y={-66} />
    <node ref={part.details} y={-66}>
      <Label {...text.count} ref={part.fromBadge} size={20} anchorX={0} x={-100} y={32} />
      <Label {...text.count} ref={part.toBadge} size={20} anchorX={1} x={100} y={32} />
      <Digits ref={part.barText} font="white-ratio" size={20} fit={180} />
    </node>
  </Panel>
));
