/*
 * Dims the screen and celebrates a new level. `show` starts the clip, the burst and the timed
 * removal together, then schedules `fly` for each award. The flying items are borrowed from the
 * pool of the awards' props layer, so their flights have to end before the popup removes itself.
 * Without a seat for the player, the popup still plays but nothing flies.
 */
import {
  type Clip,
  Clips,
  Component,
  Digits,
  delay,
  easings,
  fadeOut,
  Label,
  type Node,
  removeSelf,
  Sprite,
  screen,
  sequence,
} from '#engine';
import { gx, Sound } from '#framework';
import { type ItemCount, itemAmount, Sparkles, TitleRibbon, text } from '#ui';
import { Burst, type BurstLook } from '../burst.ts';

/**
 * Outlasts the award flights: an item takes 0.15 + 0.15 + 0.8 seconds to pop up and rest, and at
 * most 1 to fly, so 2.1 in all. A much shorter time would remove items together with the popup
 * before they are back in their pool.
 */
const SHOWN_SECONDS = 2.5;
const AWARD_GAP = 160;

const stars: BurstLook = { pictures: ['star', 'sparkle'], count: 22, size: 54, reach: 520, light: 0x9fe6ff };

/** The shield slams down, its wings unfold, and the level springs out of it. */
const rise: Clip = {
  name: 'rise',
  tracks: {
    'shield/scale': [
      [0, 3],
      [0.22, 0.92, easings.quad.in],
      [0.4, 1, easings.back.out],
    ],
    'shield/opacity': [
      [0, 0],
      [0.15, 255],
    ],
    'shield/level/scale': [
      [0.35, 0],
      [0.65, 1, easings.back.out],
    ],
    'wings/scaleX': [
      [0.22, 0],
      [0.6, 1, easings.back.out],
    ],
    'ribbon/scaleX': [
      [0.3, 0],
      [0.6, 1, easings.back.out],
    ],
    'rays/scale': [
      [0.2, 0],
      [0.6, 1, easings.cubic.out],
    ],
    'rays/rotation': [
      [0, 0],
      [3, 90],
    ],
  },
};

/** Celebrates the player's new level, and flies its awards to their seat. */
export class AccountUpgradePop extends Component {
  awardAnim!: Clips;
  burst!: Burst;
  userLevel!: Digits;
  awardContent!: Node;

  /** A level that comes with a cannon upgrade has no awards. */
  show(awards: readonly ItemCount[] = []) {
    Sound.playSound('sUpgrade');
    // The items fly in this node's coordinates to the seat's position, without conversion, so an
    // offset here would shift where they land.
    this.node.setPosition(0, 0);
    this.userLevel.string = gx.account.playerLevel;
    this.awardContent.active = awards.length > 0;
    this.awardAnim.play();
    // The moment at which the clip's shield hits its smallest scale, 0.92.
    this.after(0.22, () => this.burst.play({ x: 0, y: 110 }));
    this.node.run(sequence(delay(SHOWN_SECONDS), fadeOut(0.3), removeSelf()));
    const { x, y } = this.awardContent;
    for (const [index, award] of awards.entries()) {
      // Centres the row on the award heading: three awards start at -160, 0 and 160 from its x, a
      // single one at 0.
      const from = { x: x + (index - (awards.length - 1) / 2) * AWARD_GAP, y: y - 7 };
      this.after(0.01 * (index + 1), () => this.fly(award, from));
    }
  }

  private fly(award: ItemCount, from: { x: number; y: number }) {
    const seat = gx.ControlManager?.battery;
    if (!seat) return;
    const to = seat.getCannonPosition();
    const item = gx.AwardManager?.propsLayer.flyPropItem(award.propId, itemAmount(award), from, to);
    // The flight has already been started here; the move under the popup draws the item over the
    // dark backdrop. A reused item gets its normal halo back from `init`.
    if (item) this.node.addChild(item.setPropBg('light').node);
  }
}

export default screen(AccountUpgradePop, (_, part) => (
  <node>
    <Sprite picture="white" width={4000} height={4000} color={0} opacity={140} />
    <Burst ref={part.burst} look={stars} />
    <Clips ref={part.awardAnim} clips={[rise]} y={120}>
      <Sprite picture="halo" width={1000} height={700} color={0x2a9aff} />
      <Sprite name="rays" picture="rays" width={820} height={820} color={0xffe27a} />
      <node name="wings" y={30}>
        <Sprite picture="level-wing" width={260} height={200} x={-196} />
        <Sprite picture="level-wing" width={260} height={200} x={196} scaleX={-1} />
      </node>
      <Sprite name="shield" picture="level-shield" width={240} height={280}>
        <Label {...text.title} size={34} string="Lv." y={66} />
        <Digits name="level" ref={part.userLevel} font="gold" size={116} fit={160} y={-8} />
      </Sprite>
      <TitleRibbon width={480} y={-146} title="恭喜升级" />
      <Sparkles width={700} height={340} count={8} />
    </Clips>
    <node ref={part.awardContent} y={-180}>
      <Sprite picture="halo" width={1000} height={320} color={0x2a9aff} opacity={170} />
      <Label {...text.gold} string="升级奖励" y={76} />
    </node>
  </node>
));
