import { gx } from '#framework';
import { FishManager } from '../../room/fish/fish-manager.ts';
import { FishLayer } from '../../room/fish/layer.ts';

/** Lets the room's own fish swim a draft. No room clock runs here, so a fish sets off a second after its birth. */
export class EditFishLayer extends FishManager {
  override init() {
    gx.FishManager = this;
    this.fishLayer = this.node.addComponent(FishLayer);
    // Drafts have no value from the server.
    this.fishLayer.isFishValid = () => true;
  }

  override onDestroy() {
    if (gx.FishManager === this) delete gx.FishManager;
  }

  /** Replaces what swims with an entry of the room's tables, or with nothing. */
  onPathChange(spawn?: { name: string; path: number }) {
    this.fishLayer.clearFishes();
    if (spawn) this.fishLayer.bornFish({ ...spawn, id: 0, type: 0, time: 0, dead: [] });
  }

  override onFishBegin() {}

  override update(seconds: number) {
    for (const fish of [...this.fishLayer.fishes]) fish.updates(seconds);
  }
}
