import { Component, easings, Label, type NodeProps, repeat, Sprite, scaleTo } from '#engine';
import { Glory, text } from '#ui';

const DIMMED = 0x8a7a80;

/** One of the red packs that can be drawn. */
export class RedPackItem extends Component {
  /** A pack that isn't lit during a draw is dimmed. */
  setHighLight(isLit: boolean) {
    this.node.find('light')!.active = isLit;
    this.node.find('pack')!.color = isLit ? 0xffffff : DIMMED;
  }

  playSelectAnim() {
    this.node.bringTo(1);
    this.node.run(repeat(2, scaleTo(0.12, 1.3, easings.sine.out), scaleTo(0.13, 1.1)));
  }
}

export const RedPack = ({ yuan, ...rest }: NodeProps & { yuan: number }) => (
  <RedPackItem {...rest}>
    <node name="light" active={false}>
      <Sprite picture="halo" width={280} height={320} color={0xfff3a8} />
      <Glory size={300} />
    </node>
    <Sprite name="pack" picture="red-pack" width={128} height={176}>
      <Label {...text.gold} string={`${yuan}元`} size={38} y={-40} fit={108} />
    </Sprite>
  </RedPackItem>
);
