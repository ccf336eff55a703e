/*
 * Shows four fold-out menus, one per direction, beside a group of three popup tabs. Each menu
 * opens by itself one frame after its ref runs, so that its panel can be seen without a tap. A
 * single mail badge, switched on first, gives the marks something to show.
 */
import { Layout, Toggle, ToggleGroup } from '#engine';
import PopupTab from '#src/ui/menus/PopupTab.tsx';
import { FoldOut, IconButton, notifyBadge, SeaBackdrop } from '#ui';

/**
 * Three icons of 80 take 240, which fits both the row of 290 and the column of 250.
 */
const ICONS = ['icon-mail', 'icon-shop', 'icon-gift'];

/** Menus that fold out in each direction, and the tabs of a popup whose pages come from the server. */
export function menus() {
  notifyBadge('mail', true);
  return (
    <node fill>
      <SeaBackdrop />
      {(['left', 'right', 'up', 'down'] as const).map((direction, index) => {
        // Left and right come first in the array, so reordering the directions would swap the
        // panels' shapes.
        const isRow = index < 2;
        return (
          <FoldOut
            icon="icon-activity"
            caption="活动"
            direction={direction}
            delayTime={index === 1 ? 3 : 0}
            width={isRow ? 300 : 100}
            height={isRow ? 100 : 260}
            x={[-60, 40, 300, 560][index]}
            y={[200, 200, -200, 240][index]}
            ref={(it) => it.nextFrame(() => it.showPanel())}
          >
            <Layout type={isRow ? 'row' : 'column'} width={isRow ? 290 : 100} height={isRow ? 100 : 250}>
              {ICONS.map((icon) => (
                <IconButton icon={icon} width={80} height={80} />
              ))}
            </Layout>
          </FoldOut>
        );
      })}
      <ToggleGroup x={-480} y={-60}>
        {['系统公告', '活动公告', '健康声明'].map((title, index) => (
          <PopupTab
            y={-index * 74}
            ref={(tab) => {
              tab.node.getComponent(Toggle)!.isChecked = index === 0;
              // Just the second tab follows the mail badge that is switched on above.
              tab.initTabView(title).bindNotifyByType(index === 1 ? ['mail'] : []);
            }}
          />
        ))}
      </ToggleGroup>
    </node>
  );
}
