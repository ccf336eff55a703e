import { build, type Element, Label, type Node, Sprite } from '#engine';
import { catalogue, ListRow, Panel, PopupFrame, PushButton, text } from '#ui';

/** Everything in a grid that fills the design's space from the top left. */
function grid(cells: Element[], columns: number, rowHeight: number) {
  const width = 1280 / columns;
  return cells.map((cell, index) => (
    <node
      x={((index % columns) + 0.5) * width - 640}
      y={360 - (Math.floor(index / columns) + 0.5) * rowHeight}
    >
      {cell}
    </node>
  ));
}

const CELL = 84;

const picture = (name: string) => (
  <node>
    <Sprite picture={name} also={[]} ref={(it) => it.setPicture(name, () => fit(it))} />
    <Label string={name} size={11} y={-CELL / 2 - 4} fit={96} />
  </node>
);

/** Shrinks a large picture into its cell. */
function fit({ node }: Sprite) {
  node.scale = Math.min(1, (CELL - 14) / node.height, 96 / node.width);
}

const allPictures = () =>
  build(
    <node name="pictures" width={1280} height={720}>
      {grid(Object.keys(catalogue).sort().map(picture), 13, CELL + 16)}
    </node>,
  );

/** The kit's pieces side by side. */
const kit = () =>
  build(
    <node name="kit" width={1280} height={720}>
      <PopupFrame title="支付提示" width={620} height={400} x={-300} y={120}>
        <Panel picture="well" width={540} height={180} y={40} />
        <ListRow width={510} y={85} />
        <ListRow width={510} marked y={-5} />
        <Label {...text.body} string="您已取消支付 ￥6.80，VIP6 可得 x1280 金币" y={40} />
        <PushButton text="重新支付" y={-110} x={120} />
        <PushButton text="取消" look="plain" y={-110} x={-120} />
      </PopupFrame>
      <PushButton text="领取" x={120} y={250} />
      <PushButton text="取消" look="plain" x={120} y={160} />
      <PushButton text="￥6.00" look="gold" x={120} y={70} />
      <PushButton text="确定" look={'green' as never} x={340} y={250} />
      <PushButton text="删除" look="danger" x={340} y={160} />
    </node>,
  );

/** What the development page can show beside the screens. */
export const sheets: Record<string, () => Node> = { kit, pictures: allPictures };
