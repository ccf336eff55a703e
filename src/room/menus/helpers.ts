import { Button, CLICK, type Node } from '#engine';
import { Popup, Prefaber, type ScreenName, type ScriptOf } from '#framework';

/** Loads another feature's screen onto a node. */
export function loadOnto<Name extends ScreenName>(
  name: Name,
  parent: Node,
  onLoaded?: (script: ScriptOf<Name>) => void,
  zOrder?: number,
) {
  Prefaber(name).attachTo(parent, zOrder).load(onLoaded);
}

/** Adds a click handler to another feature's node, beside any of its own. */
export function onClick(node: Node, handler: () => void) {
  if (!node.getComponent(Button)) node.addComponent(Button);
  node.on(CLICK, handler);
}

/** Opens the exchange shop at its first tab. */
export function openExchangeShop() {
  Popup('ExchangeShopPop').show((pop) => pop.setFirstSate(0));
}
