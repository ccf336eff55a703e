import { Component, Node, stage } from '#engine';
import { gx, RequestLock, Waiting } from '#framework';

/** The names of the flags that keep a second request, payment, draw or animation from starting. */
const BUSY_FLAG =
  /^scraping$|^is(Asking|Busy|Claiming|Clicked|Drawing|Equipping|Entering|Exchange|Exchanging|Loading|Logining|OpenPayCalled|Paying|Pending|Picking|Registering|Requesting|Sending|ShowShop|Spinning|Unlocking)$/;
const GETTERS = ['isSpinning', 'isOpenPayCalled'];
/** How far below a component or a registry member locks are looked for: component, list, entry, lock. */
const DEPTH = 3;

/**
 * The locks that are closed now, in the living components, the registry and the objects that these own: held
 * `RequestLock`s, busy flags, spinning wheels and the busy indicator. Each is named by its path, as "ShopPop.lock".
 */
export const closedLocks = () => [
  ...(Waiting.getScript().loadCount ? ['the busy indicator'] : []),
  ...closedLocksIn(stage.root),
  ...locksOf(Object.values(gx).filter(isOwnedObject)),
];

/** The closed locks of the components below a node. */
export const closedLocksIn = (node: Node) => locksOf(node.getComponentsBelow(Component));

function locksOf(owners: object[]) {
  const locks: string[] = [];
  const seen = new Set<object>();

  function search(owner: object, path: string, depth: number) {
    if (seen.has(owner)) return;
    seen.add(owner);
    // `Object.entries` leaves out getters.
    const flags = GETTERS.map((name) => [name, name in owner && Reflect.get(owner, name)]);
    const fields = { ...owner, ...Object.fromEntries(flags) };
    for (const [name, value] of Object.entries<unknown>(fields)) {
      const isClosed = value instanceof RequestLock ? value.isHeld : value === true && BUSY_FLAG.test(name);
      if (isClosed) locks.push(`${path}.${name}`);
      else if (depth < DEPTH && isOwnedObject(value)) search(value, `${path}.${name}`, depth + 1);
    }
  }

  for (const owner of owners) search(owner, owner.constructor.name, 0);
  return locks;
}

/** Nodes and components are reached through the tree, so that destroyed ones don't count. */
const isOwnedObject = (value: unknown): value is object =>
  typeof value === 'object' &&
  value !== null &&
  !(value instanceof Node || value instanceof Component || ArrayBuffer.isView(value));
