import {
  Component,
  call,
  Digits,
  delay,
  easings,
  fadeIn,
  fadeOut,
  forever,
  type Label,
  type Node,
  type Point,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { gx, Sound } from '#framework';
import { PoolLayer, TitleRibbon, TurningRays } from '#ui';
import { type FishKind, fishKinds } from '../fish/kinds.ts';
import type { CannonBattery } from '../seats/battery.ts';
import CannonDiceCoin from '../seats/CannonDiceCoin.tsx';
import { CannonControl } from '../seats/control.ts';
import type { HitResult } from '../seats/hit-result.ts';

const COINS = 8;
const COIN_SIZE = 42;
/** The radius of the golden rim's centre line. */
const RADIUS = 129;
/** How far above a lower seat's award position its wheel stands. The player's own leaves room for the open menu. */
const RISE = { own: 110, others: 50 };

/** A ring of coins around an amount, with the name of the fish or weapon that won it. */
export class AwardWheel extends Component {
  coinsLabel!: Digits;
  nameLabel!: Label;
  ribbon!: Node;
  wheel!: Node;

  override onLoad() {
    this.wheel.run(forever(rotateBy(2.4, -360)));
  }

  show(amount: number, name: string, done: () => void) {
    const { node, wheel } = this;
    this.coinsLabel.string = amount;
    this.nameLabel.string = name;
    this.ribbon.active = name !== '';
    node.stopActions();
    node.opacity = 0;
    node.scale = 0.5;
    wheel.scale = 0.4;
    wheel.run(scaleTo(0.5, 1, easings.back.out));
    node.run(
      sequence(
        together(fadeIn(0.1), scaleTo(0.3, 1, easings.back.out)),
        delay(1.7),
        together(fadeOut(0.25), scaleTo(0.25, 0.6, easings.quad.in)),
        call(done),
      ),
    );
  }
}

/** The ring consists of the room's currency, unless another picture is named. */
const wheel = (light: number, { picture, dims = false }: { picture?: string; dims?: boolean } = {}) =>
  screen(AwardWheel, (_, part) => (
    <node>
      {dims && <Sprite picture="white" width={4000} height={4000} color={0} opacity={140} />}
      <Sprite picture="halo" width={420} height={420} color={light} opacity={200} />
      <TurningRays size={400} seconds={8} color={light} />
      <Sprite nodeRef={part.wheel} picture="award-wheel" width={290} height={290}>
        {Array.from({ length: COINS }, (_, index) => {
          const angle = (index / COINS) * Math.PI * 2;
          return (
            <Sprite
              picture={picture ?? gx.account.roomConfig.currency}
              width={COIN_SIZE}
              height={COIN_SIZE}
              x={Math.cos(angle) * RADIUS}
              y={Math.sin(angle) * RADIUS}
            />
          );
        })}
      </Sprite>
      <TitleRibbon nodeRef={part.ribbon} width={260} y={58} titleRef={part.nameLabel} />
      <Digits ref={part.coinsLabel} font="gold-gain" size={64} y={-8} fit={dims ? 300 : 170} />
    </node>
  ));

/** The wheels by what they are for: precious fish, the drill, and the points of a match. */
const kinds = {
  AwardWheel: wheel(0xffd84a),
  AwardWheelJinLi: wheel(0xff8a5a),
  AwardWheelJiGuang: wheel(0x7fe0ff, { dims: true }),
  AwardWheelFight: wheel(0x9fd0ff, { picture: 'stoneScore' }),
};

type WheelKind = keyof typeof kinds;

/** The wheels at the seats. */
export class WheelsLayer extends PoolLayer<AwardWheel> {
  override onLoad() {
    // Preloads the wheel's pictures.
    kinds.AwardWheel.create().destroy();
  }

  override createObject(kind: WheelKind) {
    return this.node.addChildByClone(kinds[kind]);
  }

  override resetObject({ node }: AwardWheel) {
    node.active = false;
  }

  private play(kind: WheelKind, { x, y }: Point, amount: number, name = '', done?: () => void) {
    const wheel = this.produce(kind)!;
    Sound.playSound('sAwardWheel');
    wheel.node.active = true;
    wheel.node.setPosition(x, y);
    // The upper seats' wheels would cover those of the lower seats.
    wheel.node.zOrder = y > 0 ? -1 : 0;
    wheel.show(amount, name, () => {
      this.reclaim(wheel, kind);
      done?.();
    });
  }

  playAwardWheel(hit: HitResult) {
    this.playNamed('AwardWheel', hit);
  }

  playAwardJinLiWheel(hit: HitResult) {
    this.playNamed('AwardWheelJinLi', hit);
  }

  /** In a match only points are celebrated. */
  private playNamed(kind: WheelKind, { battery, fish, gainCoins, propId }: HitResult) {
    if (gx.SceneManager.roomData.isFightRoom) return;
    const { x, y } = battery.getAwardAnimPosition();
    const warhead = propId ? gx.account.propsConfig.getPropDescById(propId) : undefined;
    const rise = y > 0 ? 0 : battery.isOwn ? RISE.own : RISE.others;
    this.play(kind, { x, y: y + rise }, gainCoins, warhead ?? fishKinds[fish.info.name as FishKind].name);
  }

  playAwardWheelFight({ battery, scoreAdd }: { battery: CannonBattery; scoreAdd: number }) {
    this.play('AwardWheelFight', battery.getAwardAnimPosition(), scoreAdd);
  }

  /** A drill's total win: in the middle of the screen for the local player, at the seat for others. */
  playAwardJiGuangWheel({ battery, gainCoins }: Pick<HitResult, 'battery' | 'gainCoins'>) {
    if (!(battery instanceof CannonControl)) {
      const { x, y } = battery.getAwardAnimPosition();
      const panel = gx.scene.AwardManager.node.addChildByClone(CannonDiceCoin);
      panel.node.setPosition(x, y > 0 ? y + 80 : y - 70);
      panel.show(gainCoins);
      return;
    }
    const middle = { x: 0, y: 0 };
    Sound.playSound('sLightning');
    this.play('AwardWheelJiGuang', middle, gainCoins, '', () => {
      gx.scene.AwardManager.coinsLayer.onGainCoins({
        battery,
        gainCoins,
        level: battery.level,
        position: middle,
      });
      battery.flyGainCoins(gainCoins, 1.5);
    });
  }
}
