/*
 * Shows the rules of the pirate treasure as fixed text, one plate for each entry of `SECTIONS`.
 */
import { Component, Label, Sprite, screen } from '#engine';
import { text } from '#ui';
import { onWood, PirateFrame, Plate } from '../looks.tsx';

/**
 * Each entry holds a picture, a title and a rule, in the order in which the tree unpacks them.
 */
const SECTIONS = [
  ['pirateScore', '海盗核心', '召唤中级或高级海盗船可获得海盗核心。海盗核心每日0:00清零，请及时使用。'],
  ['chest-gold-open', '开启宝藏', '每次抽奖消耗海盗核心，并随机得到一个宝藏号码，按号码所在的区间发放奖励。'],
  ['icon-gift', '礼包加成', '购买海盗礼包后，当天抽到的宝藏号码按比例提升，更容易赢得大奖。'],
];

/** The rules of the pirate treasure. */
export class PirateBoxRulePop extends Component {
  readonly outsideClose = false;
}

export default screen(PirateBoxRulePop, () => (
  <PirateFrame title="规则说明" width={860} height={560}>
    {SECTIONS.map(([picture, title, rule], index) => (
      <Plate width={780} height={142} y={144 - index * 152}>
        <Sprite picture={picture} width={100} height={100} x={-315} />
        <Label {...text.gold} string={title} anchorX={0} x={-240} y={40} />
        <Label {...onWood} string={rule} size={22} wrap={600} align="left" lineHeight={32} x={60} y={-18} />
      </Plate>
    ))}
  </PirateFrame>
));
