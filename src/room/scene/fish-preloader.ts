import { Component } from '#engine';
import { gx, Transfer } from '#framework';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import { FishLayer } from '../fish/layer.ts';

/** The special fish of each room, by its id. Rooms that aren't here have none. */
const specials: Readonly<Record<number, readonly FishKind[]>> = {
  1: ['fish_huafeiyu', 'fish_jiguangyu', 'fish_xiabing'],
  2: [
    'fish_bomb',
    'fish_shaiziyu',
    'fish_jiguangyu',
    'fish_jinli',
    'fish_diamonds',
    'fish_clubs',
    'fish_hearts',
    'fish_spades',
    'fish_king',
  ],
  3: [
    'fish_bomb',
    'fish_randcrystal',
    'fish_shaiziyu',
    'fish_jinli',
    'fish_zimojing',
    'fish_hongmojing',
    'fish_lanmojing',
    'fish_lvmojing',
    'fish_yuangujulong',
    'fish_qilinjushou',
  ],
  4: ['fish_jinli'],
  5: ['fish_bomb', 'fish_meirenyu', 'fish_shaiziyu', 'fish_jinli', 'fish_qilinjushou', 'fish_yuangujulong'],
  6: ['fish_bomb', 'fish_haidao1', 'fish_haidao2', 'fish_haidao3', 'fish_qilinjushou', 'fish_yuangujulong'],
  7: ['fish_shaiziyu', 'fish_jiguangyu', 'fish_guichengxiang'],
};

/** The fish that appear in every room. Their pictures load in the background. */
const everywhere = (Object.keys(fishKinds) as FishKind[]).filter((kind) => fishKinds[kind].type === 'NORMAL');

/** Preloads the room's valuable fish behind the transition screen, so that none appears late. */
export class FishPreloader extends Component {
  fishesQueue: FishKind[] = [];

  override onLoad() {
    const { enterRoomId = 0 } = gx.AccountManager?.roomConfig ?? {};
    this.fishesQueue = [...FishLayer.AwardFishes, ...(specials[enterRoomId] ?? [])];
  }

  /** Loads one kind after the other and fills the rest of the progress bar. */
  loadFishes(done: () => void) {
    const { fishesQueue } = this;
    for (const kind of everywhere) gx.FishManager?.loadFishAnim(kind, () => {});
    const step = (1 - Transfer.progress) / fishesQueue.length;
    const load = (index: number) => {
      const kind = fishesQueue[index];
      if (!kind) {
        Transfer.progress = 1;
        done();
        return;
      }
      Transfer.progress += step;
      this.loadOneFish(kind, () => load(index + 1));
    };
    load(0);
  }

  /** Creates one pooled fish of a kind. A kind whose picture is missing is skipped. */
  loadOneFish(kind: FishKind, next: () => void) {
    gx.FishManager?.loadFishAnim(
      kind,
      this.whileValid((isLoaded) => {
        const layer = gx.FishManager?.fishLayer;
        if (isLoaded && layer) layer.reclaim(layer.produce(kind), kind);
        next();
      }),
    );
  }
}
