import type { Node, Point, Screen } from '#engine';
import { packages } from './packages.ts';
import { whenPicturesLoaded } from './picture-loading.ts';
import { type ScreenName, type ScriptOf, screens } from './screens.ts';
import { trycatch } from './trycatch.ts';

/** A request to load a screen that is not a popup. `Result` is what the callback receives. */
class PrefabRequest<Script, Result> {
  private parent?: Node;
  private position?: Point;
  private zOrder?: number;
  private onDeclined?: () => void;
  private triesOnce = false;

  constructor(private readonly name: ScreenName) {}

  /**
   * Adds an instance to a parent. Without this, the callback receives the `Screen` itself, to create instances from.
   */
  attachTo(parent: Node, zOrder?: number): PrefabRequest<Script, Script>;
  attachTo(parent: Node, position: Point, zOrder?: number): PrefabRequest<Script, Script>;
  attachTo(parent: Node, place?: Point | number, zOrder?: number): PrefabRequest<Script, Script> {
    this.parent = parent;
    this.position = typeof place === 'object' ? place : undefined;
    this.zOrder = typeof place === 'number' ? place : zOrder;
    return this as unknown as PrefabRequest<Script, Script>;
  }

  /** Runs instead of the failure callback when the player declines to download the screen's package. */
  whenDeclined(callback: () => void): this {
    this.onDeclined = callback;
    return this;
  }

  /** Gives up at the first lost request, because the player can do nothing meanwhile. */
  withoutRetry(): this {
    this.triesOnce = true;
    return this;
  }

  /**
   * Calls one of the two callbacks. Both are dropped if the parent has been destroyed meanwhile. If `onLoaded` throws,
   * `onFailed` runs too, so that whoever waits for the instance's end goes on, and the instance is removed.
   *
   * After a lost connection, the screen comes as soon as it can. With `onFailed`, it fails if that takes too long.
   */
  load(onLoaded?: (result: Result) => void, onFailed?: () => void) {
    const { parent } = this;
    const isWanted = () => parent?.isValid !== false;
    const succeed = (result: unknown, onError?: () => void) =>
      trycatch(() => onLoaded?.(result as Result), onError);
    const fail = () => {
      if (onFailed && isWanted()) trycatch(onFailed);
    };
    const take = (screen: Screen | undefined) => {
      if (!screen) {
        fail();
        return;
      }
      if (!parent) {
        succeed(screen);
        return;
      }
      const node = isWanted() && trycatch(() => screen.create(), fail);
      if (!node) return;
      whenPicturesLoaded(node, () => {
        if (!isWanted()) {
          node.destroy();
          return;
        }
        const script = trycatch(() => this.attach(node, parent), fail);
        const giveUp = () => {
          node.destroy();
          fail();
        };
        if (script) succeed(script, onFailed && giveUp);
      });
    };
    const lackPackage = (isDeclined?: boolean) => {
      if (!isDeclined || !this.onDeclined) fail();
      else if (isWanted()) trycatch(this.onDeclined);
    };
    const isRequested = this.triesOnce ? () => false : onFailed ? undefined : isWanted;
    const loadScreen = () => screens.load(this.name, take, isRequested);
    packages.checkRemotePackage(`prefabs/${this.name}`, loadScreen, lackPackage);
  }

  private attach(node: Node, parent: Node) {
    if (this.position) node.setPosition(this.position);
    parent.addChild(node, this.zOrder || node.zOrder);
    return node.getScript() ?? node;
  }
}

/**
 * Loads a screen by name and passes its script to the callback.
 *
 * ```ts
 * Prefaber('BoatAnimation').attachTo(this.node, 10).load((boat) => boat.sail());
 * ```
 */
export const Prefaber = <Name extends ScreenName>(name: Name) =>
  new PrefabRequest<ScriptOf<Name>, Screen>(name);
