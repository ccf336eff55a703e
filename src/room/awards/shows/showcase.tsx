import {
  type Children,
  type Element,
  easings,
  forever,
  moveBy,
  type Node,
  type NodeProps,
  Sprite,
  scaleTo,
} from '#engine';
import { Sparkles, TitleRibbon, TurningRays } from '#ui';

function present(prize: Node) {
  prize.scale = 0;
  prize.run(scaleTo(0.5, 1, easings.back.out));
  prize.run(forever(moveBy(1, 0, 12, easings.sine.inOut), moveBy(1, 0, -12, easings.sine.inOut)));
}

interface ShowcaseProps extends NodeProps {
  title: string;
  /** The colour of the light behind everything. */
  glow: number;
  /** Replaces the default rays. */
  lights?: Element;
  /** The prize, about 250 across. */
  children?: Children;
}

/**
 * One prize that floats in front of rotating rays, under a ribbon. It reaches from 90 below its origin to 330 above.
 */
export const Showcase = ({ title, glow, lights, children, ...rest }: ShowcaseProps) => (
  <node {...rest}>
    <Sprite picture="halo" width={1100} height={760} y={80} color={glow} opacity={200} />
    <node y={80}>{lights ?? <TurningRays size={720} seconds={14} color={0xffe27a} />}</node>
    <Sprite picture="blast-wave" width={380} height={90} y={-40} color={0xffe27a} />
    <node y={76} ref={present}>
      {children}
    </node>
    <Sparkles width={520} height={300} y={80} count={8} />
    <TitleRibbon width={480} y={268} title={title} />
  </node>
);
