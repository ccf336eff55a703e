/*
 * Lays out the controls that stay on screen around the table and opens a popup for each button.
 * The info panel and the world overview are created here as refs, and other duel code drives them,
 * such as `DuelManager`, which reaches the panel through `menuLayer`.
 */
import { Component, screen } from '#engine';
import { Popup } from '#framework';
import { HelpButton, IconButton } from '#ui';
import { type DuelInfoPanel, InfoPanelView } from './info-panel.tsx';
import { type WorldOverview, WorldOverviewView } from './world-overview.tsx';

/**
 * Both are optional on the shared menu type, so readers must allow for their absence with `?.`.
 */
declare module '#src/room/scene/control-manager.ts' {
  interface RoomMenu {
    infoPanel?: DuelInfoPanel;
    worldOverview?: WorldOverview;
  }
}

/** The fixed panels and buttons around the duel's table. */
export class DuelMenuLayer extends Component {
  infoPanel!: DuelInfoPanel;
  worldOverview!: WorldOverview;

  /** Only coins are of use here, so the tabs of diamonds and VIP goods are hidden. */
  onGetMoneyBtnClick() {
    Popup('ShopPop').show((shop) => {
      // `slice(1, 3)` takes the toggles at indexes 1 and 2, so this depends on the shop's tab
      // order.
      for (const { node } of shop.toggles.slice(1, 3)) node.active = false;
    });
  }

  onRuleClick() {
    Popup('BaccaratIntroducePop').show();
  }

  onHistoryClick() {
    Popup('DuelSelfHistoryRecordPop').show();
  }
}

export default screen(DuelMenuLayer, (menu, part) => (
  <node fill>
    <InfoPanelView ref={part.infoPanel} top={2} />
    <IconButton
      icon="coins-2"
      caption="获取金币"
      left={22}
      top={96}
      click={() => menu.onGetMoneyBtnClick()}
    />
    <HelpButton caption="规则" size={72} x={-168} bottom={18} click={() => menu.onRuleClick()} />
    <IconButton
      round
      icon="icon-tasks"
      caption="记录"
      width={72}
      height={72}
      x={168}
      bottom={18}
      click={() => menu.onHistoryClick()}
    />
    <WorldOverviewView ref={part.worldOverview} bottom={8} />
  </node>
));
