/*
 * Fills two pages of illustrated texts from the config at once, so that the tab bar then only has
 * to switch which of the two layers is active. The pictures are fixed here and meet their texts by
 * position, which makes the order of both lists matter.
 */
import { build, Component, Label, type Node, Sprite, screen } from '#engine';
import { FittedPicture, TabBar } from '#ui';
import type { PirateConfig } from '../endpoints.ts';
import { onWood, PirateFrame, Plate, WOODEN_TABS } from '../looks.tsx';

const FISH = ['fish_haidao1', 'fish_haidao2', 'fish_haidao3'];
const EVENTS = ['pirate-helm', 'fish_baoxiang'];
const PAGE_HEIGHT = 420;

/** The handbook of the pirates, and of the events that a boat may bring. */
export class PirateDetailPop extends Component {
  fishLayer!: Node;
  eventLayer!: Node;

  initLayer({ fishIllustratedConfigs = [], corsair_event_1, corsair_event_2 }: PirateConfig) {
    // The spread copies the list because sort works in place and the config belongs to the caller.
    // The ascending ids have to follow the order of FISH, or a text lands beside another picture.
    const fish = [...fishIllustratedConfigs].sort((a, b) => a.fishConfigId - b.fishConfigId);
    fill(
      this.fishLayer,
      FISH,
      fish.map(({ description }) => description),
    );
    fill(this.eventLayer, EVENTS, [corsair_event_1, corsair_event_2]);
  }

  onToggleClick(index: number) {
    this.fishLayer.active = index === 0;
    this.eventLayer.active = index === 1;
  }
}

/** Adds a cell for each picture that has a text. */
function fill(layer: Node, pictures: string[], texts: (string | undefined)[]) {
  // Three pictures give a pitch of 140 and cells at y 140, 0 and -140; two give 210 and cells at
  // 105 and -105.
  const pitch = PAGE_HEIGHT / pictures.length;
  for (const [index, picture] of pictures.entries()) {
    // Positions come from the index, so a missing text leaves a gap and the later cells stay put.
    if (!texts[index]) continue;
    const cell = (
      <Plate width={780} height={pitch - 10} y={(PAGE_HEIGHT - pitch) / 2 - index * pitch}>
        <Sprite picture="halo" width={220} height={pitch} x={-285} color={0xffb020} opacity={130} />
        <FittedPicture picture={picture} size={pitch * 0.8} x={-285} />
        <Label {...onWood} name="info" string={texts[index]} wrap={530} align="left" lineHeight={36} x={95} />
      </Plate>
    );
    layer.addChild(build(cell));
  }
}

export default screen(PirateDetailPop, (pop, part) => (
  <PirateFrame title="海盗图鉴" width={860} height={580}>
    <TabBar
      tabs={['鱼种图鉴', '神秘事件']}
      looks={WOODEN_TABS}
      width={460}
      y={208}
      change={(index) => pop.onToggleClick(index)}
    />
    <node ref={part.fishLayer} y={-42} />
    <node ref={part.eventLayer} y={-42} active={false} />
  </PirateFrame>
));
