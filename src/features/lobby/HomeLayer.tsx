import { Component, type Node, screen, TOUCH_END, TOUCH_START } from '#engine';
import { gx, Popup, Prefaber } from '#framework';
import { EVENT_NEW_DAY, isOn } from '#platform';
import type { HorseRaceLamp } from './banner/HorseRaceLamp.tsx';
import { CLOSE_PANEL, SHOW_LOGIN_POP } from './events.ts';
import { FoldShade } from './menus/fold-shade.tsx';
import { MenuButton } from './menus/menu-button.tsx';
import ModeCards, { type ModelSelect } from './modes/ModelSelect.tsx';
import QuickStart from './modes/PlayButton.tsx';

/** The longest time to wait for the greeting popups, in seconds. */
const GREETING_LIMIT = 3;

/** The preference key for showing the announcement banner. */
const BANNER_KEY = 'isHorseLamp';

/** The lobby's main layer: the modes and the quick start, and around them the menus. */
export class HomeLayer extends Component {
  modelSelect!: ModelSelect;
  touchmask!: Node;
  /** The announcements, where the server has any. */
  horseRaceLamp?: Node;
  isShowHorseLamp = gx.GameManager.getItem(BANNER_KEY) !== 'false';
  menuBottom?: Node;
  /** Added once the request for the activity list has ended. */
  menuRight?: Node;

  override onLoad() {
    const { node, touchmask } = this;
    this.listen(node, TOUCH_END, ({ target }) => target === node && this.homeLayerClick());
    touchmask.on(TOUCH_START, (touch) => touch.stop());
    this.after(GREETING_LIMIT, () => this.onShowLoginPop());
  }

  override start() {
    const { node } = this;
    const account = gx.account;
    if (isOn('horseRaceLamp')) {
      Prefaber('HorseRaceLamp')
        .attachTo(node)
        .load((banner: Component) => {
          this.horseRaceLamp = banner.node;
        });
    }
    Prefaber('MenuLeft').attachTo(node).load();
    Prefaber('MenuBottom')
      .attachTo(node)
      .load((menu: Component) => {
        this.menuBottom = menu.node;
        this.listen(menu.node, SHOW_LOGIN_POP, () => this.onShowLoginPop());
      });
    // If the request fails, the menus use the previous list.
    account.refreshActivityList(
      false,
      undefined,
      this.whileValid(() => this.addActivityMenus()),
    );
    this.listen(account, EVENT_NEW_DAY, () => this.updateButtons());
  }

  /** Activities begin and end at midnight. */
  private updateButtons() {
    for (const button of this.node.getComponentsBelow(MenuButton)) if (!button.entry.waits) button.show();
  }

  private addActivityMenus() {
    const { node } = this;
    Prefaber('MenuTop').attachTo(node).load();
    Prefaber('MenuRight')
      .attachTo(node)
      .load((menu: Component) => {
        this.menuRight = menu.node;
      });
  }

  /** Removes the mask that blocks touches. */
  onShowLoginPop() {
    this.touchmask.destroy();
  }

  /** Closes the open fold-out menus. */
  homeLayerClick() {
    this.node.emits(CLOSE_PANEL);
  }

  setHorseLamp(on: boolean) {
    if (on === this.isShowHorseLamp) return;
    this.isShowHorseLamp = on;
    gx.GameManager.setItem(BANNER_KEY, on);
    this.horseRaceLamp?.getScript<HorseRaceLamp>()?.setHorseLamp(on);
  }

  onGameBack() {
    Popup('HomeSettingPop').show();
  }
}

const OVER_MENUS = 1000;

export default screen(HomeLayer, (_, part) => (
  <node fill>
    <ModeCards ref={part.modelSelect} zOrder={-1} />
    <FoldShade zOrder={-1} />
    <QuickStart active={isOn('playNowButton')} scale={0.82} right={56} bottom={14} zOrder={1} />
    <node ref={part.touchmask} fill zOrder={OVER_MENUS} />
  </node>
));
