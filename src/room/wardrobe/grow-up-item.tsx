/*
 * Draws one row of the growth path: a cannon level with its picture, a note if it is unlocked, and
 * its rewards. `GrowUpRowView` builds the parts and `init` fills them from the row's data. Since
 * `init` also clears the old rewards first, an item can be filled again.
 */
import { build, Component, Digits, Label, Layout, type Node, Sprite, screen } from '#engine';
import { gx } from '#framework';
import { COIN } from '#platform';
import type { Described } from '#src/ui/popups/DesViewPop.tsx';
import { CannonSkinsAssets, colors, ItemCell, ListRow, text } from '#ui';
import type { GrowUpRow } from '../endpoints.ts';

/** One cannon level on the growth path, with its reward. */
export class GrowUpItem extends Component {
  ground!: Node;
  icon!: Sprite;
  level!: Digits;
  lockState!: Node;
  rewards!: Node;

  init(row: GrowUpRow) {
    const { grade, lock, coin, boxAward, awardIcon = '', awardRule = '', awardDesc } = row;
    // At the top level there is no next config, so the comparison is with undefined and no row is
    // marked.
    const isNext = grade === gx.account.cannonConfig.getNextLockConfig()?.grade;
    this.ground.find('ground', Sprite)!.picture = isNext ? 'row-marked' : 'row';
    this.icon.loadPropImage(CannonSkinsAssets.getCannonSkin(0, grade), 76, 76);
    this.level.string = grade;
    // A truthy `lock` stands for an unlocked level: this node is the note that says so.
    this.lockState.active = Boolean(lock);
    // Moves the line with the level up to make room for the note below it; without the note it
    // sits nearer the middle.
    this.level.node.parent!.y = lock ? 14 : 2;
    this.rewards.destroyChildren();
    this.addReward('coin', coin, { propId: COIN });
    // The box counts as one reward, whatever it holds; its rule and description travel in
    // `boxData`.
    if (boxAward)
      this.addReward(awardIcon, 1, { type: 'cannon', boxData: { awardIcon, awardRule, awardDesc } });
  }

  private addReward(picture: string, count: number, described: Described) {
    // Only the box reward has `boxData`, so the presence of that key picks the quality.
    const quality = 'boxData' in described ? 'legend' : 'rare';
    this.rewards.addChild(
      build(
        <ItemCell
          size={88}
          quality={quality}
          picture={picture}
          count={`X${count}`}
          ref={(cell) => cell.setAwardData(described)}
        />,
      ),
    );
  }
}

export const GrowUpRowView = screen(GrowUpItem, (_, part) => (
  <node width={560} height={108}>
    <ListRow nodeRef={part.ground} width={560} height={108} />
    <Sprite ref={part.icon} x={-222} />
    <Layout type="row" alignX="left" width={240} height={44} gapX={6} x={-50} y={14}>
      <Digits ref={part.level} font="gold" size={36} />
      <Label {...text.count} string="倍炮" />
    </Layout>
    <Label
      {...text.hint}
      nodeRef={part.lockState}
      string="(已解锁)"
      color={colors.good}
      anchorX={0}
      x={-170}
      y={-24}
    />
    <Layout
      nodeRef={part.rewards}
      type="row"
      alignX="right"
      width={190}
      height={88}
      gapX={10}
      x={168}
      y={2}
    />
  </node>
));
