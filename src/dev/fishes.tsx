import { having, Label, Layout, ScrollView, ShaderEffect, Sprite } from '#engine';
import { FishPicture } from '#src/room/art/fish-picture.ts';
import { seaLight } from '#src/room/art/sea-light.ts';
import { type FishKind, fishKinds } from '#src/room/fish/kinds.ts';

const CELL = { width: 206, height: 170 };

/** A fish at its natural size, scaled down if it doesn't fit its cell. */
const fish = (kind: FishKind) => {
  const { width, height, shadowless } = fishKinds[kind];
  const scale = Math.min(1, (CELL.width - 10) / width, (CELL.height - 40) / height);
  return (
    <node {...CELL}>
      <FishPicture
        kind={kind}
        scale={scale}
        shadow={shadowless ? undefined : 24}
        y={10}
        ref={(it) => it.play()}
      />
      <Label string={kind.slice('fish_'.length)} size={16} y={-CELL.height / 2 + 14} />
    </node>
  );
};

/** Every kind of fish by name, swimming on the spot. */
export const fishes = () => (
  <node fill>
    <Sprite picture="floor-1" width={1600} height={960} also={having(ShaderEffect, { program: seaLight })} />
    <ScrollView fill>
      <Layout type="grid" grows gapX={4} width={1270}>
        {(Object.keys(fishKinds) as FishKind[]).filter((kind) => kind !== 'fish_shoal').map(fish)}
      </Layout>
    </ScrollView>
  </node>
);
