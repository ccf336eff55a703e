/*
 * Turns an award text into a scrolling grid of tiles. The screen below binds its empty layout node
 * to `part.grid`, and `init` then appends one tile per parsed award to that node.
 */
import { build, Component, Label, Layout, type Node, ScrollView, Sprite, screen } from '#engine';
import { FeatureFrame, FrameWell, ItemIcon, parseAwards, propById, text } from '#ui';

/** Some of what the boards give, without amounts. */
export class RichManPreviewPop extends Component {
  readonly outsideClose = false;
  grid!: Node;

  /**
   * Tiles are appended without clearing the grid, so call this once per popup. Just the ids are
   * read: "29:1,28:1" gives a tile for 29 and one for 28.
   */
  init(preview: string | undefined) {
    for (const { propId } of parseAwards(preview)) {
      this.grid.addChild(
        build(
          <node width={120} height={134}>
            <Sprite picture="item-epic" width={92} height={92} y={16} />
            <ItemIcon propId={propId} size={56} y={18} />
            <Label {...text.body} string={propById(propId).name} size={20} y={-48} fit={116} />
          </node>,
        ),
      );
    }
  }
}

export default screen(RichManPreviewPop, (_, part) => (
  <FeatureFrame look="royal" title="奖励预览" width={760} height={490}>
    <FrameWell width={680} height={330} y={10} />
    <ScrollView width={640} height={300} y={10}>
      <Layout nodeRef={part.grid} type="grid" width={640} gapX={10} gapY={14} padding={{ top: 8 }} grows />
    </ScrollView>
    <Label {...text.hint} string="( 只展示部分奖励 )" y={-186} />
  </FeatureFrame>
));
