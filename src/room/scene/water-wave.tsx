import { Component, having, Sprite } from '#engine';
import { gx } from '#framework';
import { ShaderHelper } from '#src/ui/effects/index.ts';

/** Shows its children only in quality mode: they cover the whole screen, which is costly on slow devices. */
class QualityOnly extends Component {
  override update() {
    const isOn = gx.FishManager?.fishLayer.isQualityMode ?? false;
    for (const child of this.node.children) child.active = isOn;
  }
}

/** The ripples of the water's surface, over the fish. */
export const WaterWave = () => (
  <QualityOnly fill>
    <Sprite
      name="waterwave"
      picture="waterwave"
      fill="bleed"
      also={having(ShaderHelper, { effect: 'WaveSlow' })}
    />
  </QualityOnly>
);
