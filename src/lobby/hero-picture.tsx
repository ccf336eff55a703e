/*
 * Shows a picture that bobs in front of turning rays. `Hero` looks the picture up by node name, so
 * the sprite must keep the name "picture".
 */
import { Component, easings, forever, moveBy, type NodeProps, Sprite, sequence } from '#engine';
import { Sparkles, TurningRays } from '#ui';

class Hero extends Component {
  override onLoad() {
    const bob = (height: number) => moveBy(1.4, 0, height, easings.sine.inOut);
    // Up 8 and down 8 take 2.8 seconds and cancel out, so the picture doesn't drift.
    this.node.find('picture')!.run(forever(sequence(bob(8), bob(-8))));
  }
}

/** A popup's main picture, floating in front of turning rays. */
export const HeroPicture = ({ picture, size, ...rest }: NodeProps & { picture: string; size: number }) => (
  <Hero {...rest}>
    <TurningRays size={size * 1.7} seconds={24} opacity={150} />
    <Sprite name="picture" picture={picture} width={size} height={size} />
    <Sparkles count={3} width={size} height={size} />
  </Hero>
);
