import { Prefaber } from '#framework';
import { Fish } from '#src/room/fish/fish.ts';
import type { JinLiCoinBoom } from './JinLiCoinBoom.tsx';

/** Sheds coins when it is hit. Its prize comes in a message of its own. */
export class Koi extends Fish {
  private coinBoom?: JinLiCoinBoom;

  override onLoad() {
    super.onLoad();
    Prefaber('JinLiCoinBoom')
      .attachTo(this.node, { x: 24, y: 70 })
      .load((boom) => {
        boom.node.scaleX = -1.4;
        this.coinBoom = boom;
      });
  }

  override showHit() {
    super.showHit();
    this.coinBoom?.play();
  }
}
