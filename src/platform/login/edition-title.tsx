import { gx } from '#framework';
import { colors, Logo, Sparkles, TurningRays } from '#ui';

/** Whether the login scene has the layout that edition 10001 uses in the Meizu store. */
export function isMeizuLayout() {
  const { ChannelManager: channel } = gx;
  return Boolean(channel.isShenLanLieChangVersion() && channel.channelName?.includes('meizu'));
}

/** The edition's logo with its animation. It needs the device record. */
export const EditionTitle = () =>
  isMeizuLayout() ? (
    <node name="animSLLCQMeizu">
      <TurningRays size={760} seconds={40} color={colors.gold} opacity={110} />
      <Logo scale={0.9} />
      <Sparkles width={640} height={240} count={8} />
    </node>
  ) : (
    <Logo name="animNormal" />
  );
