import { Component } from '#engine';
import { gx, Transfer } from '#framework';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import { FishLayer } from '../fish/layer.ts';

const kinds = Object.keys(fishKinds) as FishKind[];

/** The fish that appear in every room. Their pictures load in the background. */
const everywhere = kinds.filter((kind) => fishKinds[kind].type === 'NORMAL');

const isSpecialIn = (roomId: number) => (kind: FishKind) => {
  const { type, spawner, rooms, preloadIn = rooms } = fishKinds[kind];
  if (type === 'NORMAL' || type === 'AWARD') return false;
  return preloadIn ? preloadIn.includes(roomId) : spawner !== undefined;
};

/** Preloads the room's valuable fish behind the transition screen, so that none appears late. */
export class FishPreloader extends Component {
  fishesQueue: FishKind[] = [];

  override onLoad() {
    const { enterRoomId = 0 } = gx.AccountManager?.roomConfig ?? {};
    this.fishesQueue = [...FishLayer.AwardFishes, ...kinds.filter(isSpecialIn(enterRoomId))];
  }

  /** Loads one kind after the other and fills the rest of the progress bar. */
  loadFishes(done: () => void) {
    const { fishesQueue } = this;
    // All are requested at once, so that several pictures that never arrive cost the time of one.
    for (const kind of [...fishesQueue, ...everywhere]) gx.FishManager?.loadFishAnim(kind, () => {});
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
