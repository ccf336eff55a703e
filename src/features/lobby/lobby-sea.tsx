/*
 * Draws the lobby's sea from back to front: a picture lit by a shader, far shoals, four fish and
 * bubbles. A fish's signed speed does two jobs: it drives the drift, and its sign becomes scaleX,
 * so -24 moves left and mirrors the picture while 18 leaves it as drawn. A speed of 0 would also
 * give a scaleX of 0 and hide the fish.
 */
import { having, type NodeProps, ShaderEffect, Sprite } from '#engine';
import { FarShoals } from '#src/room/art/far-shoals.ts';
import { seaLight } from '#src/room/art/sea-light.ts';
import { FittedFish } from '#src/room/art/sea-window.tsx';
import type { FishKind } from '#src/room/fish/kinds.ts';
import { BACKDROP_WIDTH, Bubbles, Drift, Sway, WidgetFix } from '#ui';

interface LobbyFishProps extends NodeProps {
  kind: FishKind;
  size: number;
  /** In units per second; negative to swim left. */
  speed: number;
}

/** A fish that swims across the lobby and wraps around. */
const LobbyFish = ({ kind, size, speed, ...rest }: LobbyFishProps) => (
  <node
    {...rest}
    scaleX={Math.sign(speed)}
    also={[having(Drift, { speed }), having(Sway, { y: 16, turn: 3, seconds: 8 })]}
  >
    <FittedFish kind={kind} width={size} height={size} />
  </node>
);

/**
 * Shared by the picture, the shoals and the bubbles, so that all three cover the same area.
 */
const HEIGHT = 960;

/** The lobby's animated sea background. */
export const LobbySea = () => (
  <Sprite
    picture="floor-8"
    width={BACKDROP_WIDTH}
    height={HEIGHT}
    also={[having(WidgetFix), having(ShaderEffect, { program: seaLight })]}
  >
    <FarShoals width={BACKDROP_WIDTH} height={HEIGHT} />
    <LobbyFish kind="fish_moguiyu" size={230} speed={-24} x={500} y={190} />
    <LobbyFish kind="fish_haigui" size={170} speed={18} x={-560} y={-60} />
    <LobbyFish kind="fish_hudieyu" size={90} speed={-34} x={560} y={-120} />
    <LobbyFish kind="fish_xiaochouyu" size={80} speed={40} x={-620} y={-190} />
    <Bubbles width={BACKDROP_WIDTH} height={HEIGHT} />
  </Sprite>
);
