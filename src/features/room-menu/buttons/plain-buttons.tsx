/** The menu's buttons that only open something. */

import { build, delay, forever, moveTo, type Node, scaleTo, stage, together } from '#engine';
import { gx, newBuryingPoint, Popup } from '#framework';
import { openExchangeShop } from '#src/room/menus/helpers.ts';
import { MenuButton } from '#src/room/menus/menu-button.tsx';

/**
 * Used for both closing actions and for the duration given along with them, so that these stay
 * equal.
 */
const SHRINK_SECONDS = 0.2;

export function getCoinsButton(): Node {
  const click = () => gx.PopupManager.showAllPackage();
  return build(
    <MenuButton name="GetCoinsButton" icon="coins-2" caption="获取金币" tone="red" click={click} />,
  );
}

export function gameShopButton(): Node {
  const click = () => {
    // Recorded only in award rooms; the shop opens the same way in the others.
    if (gx.SceneManager.roomData.type === 'award') newBuryingPoint('A_VELQUIN0116001011');
    Popup('ShopPop').show();
  };
  return build(<MenuButton name="GameShopButton" icon="icon-shop" caption="商城" click={click} />);
}

export function exchangeButton(): Node {
  return build(
    <MenuButton
      name="ExchangeButton"
      icon="icon-exchange"
      caption="兑换"
      tone="green"
      click={openExchangeShop}
    />,
  );
}

/**
 * The node's name differs from the function's, so a lookup by name has to use `HappyFromSky`.
 */
export function northSeaButton(): Node {
  const click = () => Popup('NorthSeaActivityPop').show((pop) => pop.initUI());
  return build(<MenuButton name="HappyFromSky" icon="menu-north-sea" caption="喜从天降" click={click} />);
}

export function seacraftButton(): Node {
  const click = () => {
    newBuryingPoint('A_VELQUIN0115000125');
    // Taken at the click, not when the button is built, so the popup shrinks to where the button
    // is by then. `node` is declared further down, which works because the handler runs only after
    // the build has returned.
    const { x, y } = stage.root.pointFrom(node);
    Popup('SeacraftPop')
      .closingAction(together(scaleTo(SHRINK_SECONDS, 0), moveTo(SHRINK_SECONDS, x, y)), SHRINK_SECONDS)
      .show(undefined, (result) => hideIfAsked(node, result));
  };
  const node = build(
    <MenuButton
      name="SeacraftButtonGame"
      icon="menu-seacraft"
      caption="航海争霸"
      badges={['SEACRAFT', 'SEACRAFT_AWARD']}
      click={click}
    />,
  );
  return node;
}

export function richManButton(): Node {
  const click = () => {
    newBuryingPoint('A_VELQUIN0115000164');
    Popup('RichManPop').show(undefined, (result) => hideIfAsked(node, result));
  };
  const node = build(
    <MenuButton
      name="RichManButton"
      icon="menu-rich-man"
      caption="大富翁"
      tone="purple"
      badges={['RICHMAN']}
      click={click}
    />,
  );
  // Rests for 3 seconds, then swells to 1.2 and back in 0.7, so a cycle takes 3.7 seconds.
  node.find('icon')?.run(forever(delay(3), scaleTo(0.35, 1.2), scaleTo(0.35, 1)));
  return node;
}

/** An event's popup closes with "hide" when the event is over. */
function hideIfAsked(button: Node, result: unknown) {
  // The popup can close after the button has been destroyed, hence the check. The button is only
  // deactivated, not removed, so it can be shown again; other results leave it as it is.
  if (result === 'hide' && button.isValid) button.active = false;
}
