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

  /** Loads the pictures at the same time, so that several that never arrive cost the time of one. */
  loadFishes(done: () => void) {
    const missing = new Set(this.fishesQueue);
    const step = (1 - Transfer.progress) / missing.size;
    for (const kind of missing) {
      this.loadOneFish(kind, () => {
        missing.delete(kind);
        Transfer.progress = missing.size ? Transfer.progress + step : 1;
        if (!missing.size) done();
      });
    }
    for (const kind of everywhere) gx.FishManager?.loadFishAnim(kind, () => {});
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
