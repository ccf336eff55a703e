import { Component, forever, having, rotateBy, Sprite } from '#engine';
import { gx } from '#framework';
import { colors, Logo, Sparkles } from '#ui';

/** Whether the login scene has the layout that edition 10001 uses in the Meizu store. */
export function isMeizuLayout() {
  const { ChannelManager: channel } = gx;
  return Boolean(channel?.isShenLanLieChangVersion() && channel.channelName?.includes('meizu'));
}

class Turning extends Component {
  override onLoad() {
    this.node.run(forever(rotateBy(40, 360)));
  }
}

/** The edition's logo with its animation. It needs the device record. */
export const EditionTitle = () =>
  isMeizuLayout() ? (
    <node name="animSLLCQMeizu">
      <Sprite
        picture="rays"
        width={760}
        height={760}
        color={colors.gold}
        opacity={110}
        also={having(Turning)}
      />
      <Logo scale={0.9} />
      <Sparkles width={640} height={240} count={8} />
    </node>
  ) : (
    <Logo name="animNormal" />
  );
