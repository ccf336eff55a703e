/*
 * The plate with the advice is visible at once, while the throbbing ring stays hidden until
 * pointOut places it. The ring doesn't follow the fish afterwards, so the step stops the shark
 * before it calls pointOut.
 */
import { Component, Label, Layout, type Node, type Point, playing, Sprite, screen } from '#engine';
import { throb } from '#src/room/props/looks.tsx';
import { colors, Sparkles, text } from '#ui';
import { TipPlate } from './tips.tsx';

/** Points out the golden shark, and names the prop that catches it. */
export class GuideLocateTips extends Component {
  ring!: Node;

  /**
   * The point is taken as the ring's position in this screen's own coordinates, without
   * conversion.
   */
  pointOut(fish: Point) {
    this.ring.setPosition(fish).active = true;
  }
}

export default screen(GuideLocateTips, (_, part) => (
  <node>
    <node ref={part.ring} active={false} also={playing(throb(1, 1.08))}>
      <Sprite picture="ring" width={320} height={320} color={colors.gold} opacity={210} />
      <Sparkles width={300} height={220} />
    </node>
    <TipPlate width={740} y={-110}>
      <Layout type="row" width={700} height={70} gapX={8}>
        <Label {...text.gold} size={28} string="出现1条金鲨鱼被挡住了,使用" />
        <Sprite picture="locate" width={60} height={60} />
        <Label {...text.gold} size={28} string="可以快速捕获哦~" />
      </Layout>
    </TipPlate>
  </node>
));
