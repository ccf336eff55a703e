import {
  Component,
  type ComponentClass,
  call,
  Digits,
  delay,
  easings,
  Label,
  moveTo,
  type Node,
  type Point,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { gx, rand, Sound } from '#framework';
import { Panel, PoolLayer, type PropName, propById, text } from '#ui';
import type { CannonBattery } from '../seats/battery.ts';
import type { HitResult } from '../seats/hit-result.ts';
import { distance, SECONDS_PER_UNIT } from './coins.ts';

const ICON = 84;
/** The longest flight to a seat, in seconds. */
const LONGEST_FLIGHT = 1;

/** Something that a fish has dropped, on its way to a seat. */
export class AwardPropItem extends Component {
  propBg!: Sprite;
  propIcon!: Sprite;
  propCount!: Digits;
  /** A note on what it does, for items where that isn't obvious. */
  note!: Label;
  /** The player's bonus. */
  scoreAdd!: Node;
  /** Its scale in flight, and the seconds for which it rests before that. */
  protected size = 1;
  protected rest = 0.8;

  init(propId: number): this {
    this.setIcon(propById(propId).icon);
    return this.setCount(0).setPropBg('normal');
  }

  setIcon(picture: string): this {
    this.propIcon.loadPropImage(picture, ICON, ICON);
    return this;
  }

  setCount(count: number): this {
    this.propCount.string = count ? String(count) : '';
    return this;
  }

  setPropBg(kind: 'normal' | 'light' | 'none'): this {
    this.propBg.node.active = kind !== 'none';
    this.propBg.picture = kind === 'light' ? 'rays' : 'halo';
    return this;
  }

  flyToBattery(seat: CannonBattery, from: Point, done: () => void) {
    this.animateFly(from, seat.getCannonPosition(), done);
  }

  /** Pops up, rests for a moment, and flies to its target. */
  animateFly(from: Point, to: Point, done: () => void) {
    const { node } = this;
    const flight = Math.min(distance(from, to) * SECONDS_PER_UNIT, LONGEST_FLIGHT);
    Sound.playSound('sGetJewel');
    node.stopActions();
    node.setPosition(from);
    node.scale = 0.4;
    node.run(
      together(
        scaleTo(0.2, this.size, easings.back.out),
        sequence(
          moveTo(0.15, from.x, from.y + 40, easings.sine.out),
          moveTo(0.15, from.x, from.y, easings.sine.in),
          delay(this.rest),
          moveTo(flight, to.x, to.y, easings.sine.in),
          call(done),
        ),
      ),
    );
  }
}

/** An item with a note that it is free to use. */
class AwardPropFreeUse extends AwardPropItem {
  override init(propId: number) {
    this.note.string = gx.account.propsConfig.getPropDescById(propId);
    return super.init(propId);
  }
}

/** Where a seat's collectibles fly to. The local player has a panel for them. */
export const collectionOf = (seat: CannonBattery): Point =>
  (seat.isOwn && gx.ControlManager?.menuLayer?.operationManager?.getOperationPosition()) ||
  seat.getCannonPosition();

class AwardPropPoker extends AwardPropItem {
  override flyToBattery(seat: CannonBattery, from: Point, done: () => void) {
    this.animateFly(from, collectionOf(seat), done);
  }
}

/** Points, or items that count for a ranking. */
class AwardPropStone extends AwardPropItem {
  override setCount(count: number, bonus = 0) {
    this.propCount.string = `:${count}`;
    this.scoreAdd.active = bonus !== 0;
    // The bonus is in tenths of a percent.
    this.scoreAdd.find('text', Digits)!.string = `+${bonus / 10}%`;
    return this;
  }
}

class AwardScore extends AwardPropStone {
  protected override size = 0.75;
  protected override rest = 1.6;
}

const prefab = <Item extends AwardPropItem>(type: ComponentClass<Item>) =>
  screen<AwardPropItem>(type, (_, part) => (
    <node>
      <Sprite ref={part.propBg} width={150} height={150} color={0xffe27a} />
      <Sprite ref={part.propIcon} width={ICON} height={ICON} />
      <Digits ref={part.propCount} font="gold-gain" size={34} y={-46} />
      <Label {...text.count} ref={part.note} y={-50} />
      <Panel nodeRef={part.scoreAdd} picture="flag" width={92} height={34} x={66} y={34} active={false}>
        <Digits name="text" font="white-gain" size={22} />
      </Panel>
    </node>
  ));

const kinds = {
  AwardPropItem: prefab(AwardPropItem),
  AwardPropFreeUse: prefab(AwardPropFreeUse),
  AwardPropPoker: prefab(AwardPropPoker),
  AwardPropStone: prefab(AwardPropStone),
  AwardScore: prefab(AwardScore),
};

type PropKind = keyof typeof kinds;

/** Dropped props with a special appearance. All others are plain. */
const PROP_ID_MAP: Readonly<Record<number, PropKind>> = {
  23: 'AwardPropFreeUse',
  26: 'AwardPropFreeUse',
  34: 'AwardPropPoker',
  35: 'AwardPropPoker',
  36: 'AwardPropPoker',
  37: 'AwardPropPoker',
  38: 'AwardPropPoker',
  39: 'AwardPropPoker',
};

/** The props that fly to the seats. */
export class PropsLayer extends PoolLayer<AwardPropItem> {
  override produce(kind: PropKind) {
    const item = super.produce(kind)!;
    item.node.active = true;
    return item;
  }

  override createObject(kind: PropKind) {
    return this.node.addChildByClone<AwardPropItem>(kinds[kind]);
  }

  override resetObject({ node }: AwardPropItem) {
    node.stopActions();
    this.node.addChild(node, 0);
    node.active = false;
  }

  /** Flies a hit's drops to the seat, one after the other. */
  onDropProps(hit: HitResult, delay = 0) {
    this.dropProps(hit, delay, this.node, 0);
  }

  /** Like `onDropProps`, but drawn above everything else. */
  onDropPropsTortoise(hit: HitResult, delay = 0) {
    this.dropProps(hit, delay, gx.scene.AwardManager.node, 3);
  }

  private dropProps({ battery, position, props }: HitResult, delay: number, layer: Node, zOrder: number) {
    const ids = props.splice(0);
    const place = { x: position!.x, y: position!.y + 60 };
    if (ids.length === 1) {
      place.x += rand(-30, 30);
      place.y += rand(-30, 30);
    } else {
      place.x -= ((ids.length - 1) / 2) * 120;
    }
    const drop = () => {
      const id = ids.shift()!;
      const kind = PROP_ID_MAP[id] ?? 'AwardPropItem';
      const item = this.produce(kind).init(id);
      if (layer !== this.node) layer.addChild(item.node, zOrder);
      item.flyToBattery(battery, { ...place }, () => this.reclaim(item, kind));
      place.x += 120;
    };
    if (ids.length) this.every(0.02, drop, ids.length, delay);
  }

  /** Flies a prop from one point to another. Returns it, so that the caller can reparent it. */
  flyPropItem(propId: number, count: number, from: Point, to: Point, done?: () => void) {
    const item = this.produce('AwardPropItem').init(propId).setCount(count);
    return this.fly(item, 'AwardPropItem', from, to, done);
  }

  /** Like `flyPropItem`, for a room's collectibles. */
  flyCollectPropItem(
    prop: number | PropName,
    count: number,
    bonus: number | undefined,
    from: Point,
    to: Point,
    done?: () => void,
  ) {
    const item = this.produce('AwardPropStone') as AwardPropStone;
    const { propsConfig } = gx.account;
    const id = typeof prop === 'number' ? prop : propsConfig.getPropByName(prop).propId;
    item.init(id).setCount(count, bonus);
    return this.fly(item, 'AwardPropStone', from, to, done);
  }

  flyScoreItem(score: number, bonus: number | undefined, from: Point, to: Point, done?: () => void) {
    const item = (this.produce('AwardScore') as AwardScore).setPropBg('none').setCount(score, bonus);
    return this.fly(item, 'AwardScore', from, to, done);
  }

  private fly(item: AwardPropItem, kind: PropKind, from: Point, to: Point, done?: () => void) {
    item.animateFly(from, to, () => {
      this.reclaim(item, kind);
      done?.();
    });
    return item;
  }
}
