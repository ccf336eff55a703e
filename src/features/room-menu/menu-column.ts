import { Layout, type Node, Widget } from '#engine';
import type { ScreenName, ScriptOf } from '#framework';
import { loadOnto } from '#src/room/menus/helpers.ts';
import { BOTTOM_MARGIN } from '#src/room/menus/places.ts';

/** Keeps buttons of equal order in the sequence in which they were requested, whichever loads first. */
const TIE_STEP = 0.001;

/** A column of buttons, by rising order value. It shrinks when it would reach its bottom margin. */
export class MenuColumn extends Layout {
  override type = 'column' as const;
  override grows = true;
  bottomMargin = BOTTOM_MARGIN.right;
  private count = 0;

  add(node: Node, order = 0) {
    return this.node.addChild(node, this.zOrderOf(order));
  }

  /** Adds another feature's button by name. */
  load<Name extends ScreenName>(name: Name, onLoaded?: (script: ScriptOf<Name>) => void, order = 0) {
    loadOnto(name, this.node, onLoaded, this.zOrderOf(order));
  }

  private zOrderOf(order: number) {
    return order + ++this.count * TIE_STEP;
  }

  override update() {
    const { node } = this;
    const widget = node.getComponent(Widget);
    const room = (node.parent?.height ?? 0) - (widget?.top ?? 0) - this.bottomMargin;
    const scale = room > 0 && node.height > room ? room / node.height : 1;
    if (scale === node.scale) return;
    node.scale = scale;
    widget?.updateAlignment();
  }
}
