import { Component, Sprite, screen } from '#engine';
import { Showcase } from '#src/room/awards/shows/showcase.tsx';

/** Celebrates the warhead from the first exchange of gold. It takes no touches. */
export class GetSliverWarheadTips extends Component {
  showFor(seconds: number) {
    this.after(seconds, () => this.node.destroy());
  }
}

export default screen(GetSliverWarheadTips, () => (
  <node scale={0.7}>
    <Showcase title="弹头兑换成功" glow={0x2f7fe0} y={-80}>
      <Sprite picture="warhead1" width={220} height={220} />
    </Showcase>
  </node>
));
