import type { Node, Point } from '#engine';
import { gx, Prefaber, Sound } from '#framework';
import { FISH_BEGIN } from '#src/room/fish/events.ts';
import type { Fish } from '#src/room/fish/fish.ts';
import type { Totals } from '#src/room/seats/battery.ts';
import type { HitResult } from '#src/room/seats/hit-result.ts';
import { flyGainCoinsTortoise, onBulletHitFishTortoise } from '../big-prize.ts';
import { showLater } from '../fish/special-fish.ts';
import { StationaryBoss } from '../fish/stationary-boss.ts';

const MUSIC = 'fish_guichengxiang';
/** Seconds from the turtle's spawn to its appearance, while the horn's banner plays. */
const START_DELAY = 5;
const OTHERS_SCALE = 0.2;
const MOST_FLYING_ITEMS = 10;
/** Seconds from the result until the items fly, their count shows, and the shadow is removed. */
const TIMES = { items: 2, itemCount: 3.5, shadow: 4.5 };

const isPearlRoom = () => gx.account.roomConfig.isPearl();

/** The boss that the coral horn summons. In the pearl room it drives the award fish away and ends in a ball game. */
export class Turtle extends StationaryBoss {
  readonly INTERVAL = 60;

  override onReady() {
    super.onReady();
    this.timestamp -= START_DELAY;
  }

  override moving(point: Point) {
    super.moving(point);
    gx.EffectManager?.playBossTimer(this.secondsLeft);
  }

  override onBegin(ahead: Point) {
    super.onBegin(ahead);
    Sound.playMusicStress(MUSIC);
    const grow = this.prepareArrival();
    grow();
    if (!isPearlRoom()) return;
    const { fishLayer, node } = gx.scene.FishManager;
    for (const fish of fishLayer.fishes.filter(isAwardFish)) fish.fadeout();
    this.listen(node, FISH_BEGIN, ({ detail }) => this.fadeoutAwardFish(detail));
  }

  fadeoutAwardFish(fish: Fish) {
    if (isAwardFish(fish)) fish.onFinish();
  }

  override onFinish() {
    super.onFinish();
    Sound.stopMusicStress(MUSIC);
    gx.EffectManager?.playBossTimer(0);
    gx.scene.FishManager.node.offOwner(this);
  }

  override onDestroy() {
    Sound.stopMusicStress(MUSIC);
  }

  /** Plays no death sound, because the sound named after this kind is its background music. */
  override showDie(hit?: HitResult) {
    this.playDeath();
    gx.scene.FishManager.playShake(true);
    // A weapon's catch has no score, and is paid like any other.
    if (hit?.tortoiseScore !== undefined && isPearlRoom()) showTortoisePop(hit, hit.tortoiseScore);
  }
}

const isAwardFish = (fish: Fish) => fish.info.type === 'AWARD';

/** Opens the ball game a second after the catch, and pays at its end. The turtle is back in its pool by then. */
function showTortoisePop(hit: HitResult, score: number) {
  const { battery } = hit;
  const { data: winner, isOwn } = battery;
  const totalsNow = battery.purse.deferTotals(hit);
  const { x, y } = battery.getAwardAnimPosition();
  const position = isOwn ? { x: 0, y: 0 } : { x, y: y + (battery.rotation ? -50 : 50) };
  const pay = (shadow?: Node) => {
    gx.scene.AwardManager.after(TIMES.shadow, () => shadow?.destroy());
    if (battery.isValid && battery.data === winner) payPrize({ ...hit, position }, totalsNow());
  };
  showLater(battery, 1, () =>
    Prefaber('AwardTortoisePop')
      .attachTo(gx.scene.AwardManager.node, position, isOwn ? 3 : 0)
      .load((pop) => {
        if (!isOwn) {
          pop.node.scale = OTHERS_SCALE;
          battery.awardAnim = pop.node;
        }
        pop.init(score, isOwn, pay);
      }, pay),
  );
}

function payPrize(hit: HitResult, totals: Totals) {
  const awards = gx.scene.AwardManager;
  const { battery, props } = hit;
  onBulletHitFishTortoise(battery, { ...hit, ...totals });
  awards.coinsLayer.onGainCoinsTortoise(hit);
  awards.propsLayer.onDropPropsTortoise({ ...hit, props: props.slice(0, MOST_FLYING_ITEMS) }, TIMES.items);
  if (props.length) flyGainCoinsTortoise(battery, props.length, TIMES.itemCount);
  if (battery.isOwn) gx.scene.CannonManager.own!.fakeShooting = false;
}
