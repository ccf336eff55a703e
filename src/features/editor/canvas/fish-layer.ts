import { gx } from '#framework';
import { FishManager } from '#src/room/fish/fish-manager.ts';
import { FishLayer } from '#src/room/fish/layer.ts';

/**
 * Previews a draft path with the game's own fish. No room clock runs here, so a fish starts a second after it spawns.
 */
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

  /** Removes all fish, and spawns the given entry of the room's tables, if any. */
  onPathChange(spawn?: { name: string; path: number }) {
    this.fishLayer.clearFishes();
    if (spawn) this.fishLayer.bornFish({ ...spawn, id: 0, type: 0, time: 0, dead: [] });
  }

  override onFishBegin() {}

  override update(seconds: number) {
    for (const fish of [...this.fishLayer.fishes]) fish.updates(seconds);
  }
}
