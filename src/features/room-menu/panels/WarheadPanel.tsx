import { build, Component, Label, Sprite, screen, stage } from '#engine';
import { gx, newBuryingPoint, Toast } from '#framework';
import { EVENT_PROPS_CHANGE, EVENT_REFRESH_ACCOUNT } from '#platform';
import { MenuButton } from '#src/room/menus/menu-button.tsx';
import { CannonWarhead } from '#src/room/weapons/warhead/cannon-warhead.ts';
import { FoldRow, type FoldRowPanel } from '#src/ui/menus/fold-row.tsx';
import { Panel, type PropName, text } from '#ui';
import { warheadKinds } from './warhead-kinds.ts';

const ICON_SIZE = 70;
/** How far below the row's middle its toasts show. */
const TOAST_DROP = 92;
/** The opacity of a kind that the player has none of. */
const MISSING = 120;

const propOf = (name: PropName) => gx.account.propsConfig.getPropByName(name);

/** A fold-out row of the player's warheads. Choosing one arms it on their seat. */
export class WarheadPanel extends Component {
  foldPanel!: FoldRowPanel;
  propButtons: { propName: PropName; icon: Sprite; count: Label }[] = [];
  /** How many warheads the player had when the panel loaded. */
  allCount = 0;
  /** Whether a warhead was armed here. Opening the row again disarms it. */
  isUsedButton = false;

  override onLoad() {
    const account = gx.account;
    const kinds = warheadKinds(account.roomConfig.isPearl());
    this.foldPanel.onMenuButtonClick = () => this.onFoldButtonClick();
    this.foldPanel.menuPanel.needsPause = true;
    this.propButtons = kinds.map((name) => this.addButton(name));
    this.allCount = kinds.reduce((sum, name) => sum + propOf(name).propNum, 0);
    this.listen(account, EVENT_PROPS_CHANGE, () => this.onPropsChange());
    this.listen(account, EVENT_REFRESH_ACCOUNT, () => this.onPropsChange());
    this.onPropsChange();
    if (this.allCount) this.nextFrame(() => this.foldPanel.showPanel());
  }

  private addButton(propName: PropName) {
    const node = build(
      <node name={propName} width={74} height={84} click={() => this.onWarheadClick(propName)}>
        <Panel picture="well" width={74} height={78} />
        <Sprite name="icon" y={3} />
        <Label {...text.count} name="count" anchorX={1} x={34} y={-26} fit={66} />
      </node>,
    );
    this.foldPanel.menuPanel.addChild(node);
    return { propName, icon: node.find('icon', Sprite)!, count: node.find('count', Label)! };
  }

  private onPropsChange() {
    for (const { propName, icon, count } of this.propButtons) {
      const prop = propOf(propName);
      count.string = String(prop.propNum);
      icon.node.opacity = prop.propNum ? 255 : MISSING;
      if (!icon.picture) icon.loadPropImage(prop.icon, ICON_SIZE, ICON_SIZE);
    }
  }

  private onFoldButtonClick() {
    const { foldPanel } = this;
    if (foldPanel.isOpenStatus) {
      foldPanel.hidePanel();
      return;
    }
    foldPanel.showPanel();
    newBuryingPoint('A_VELQUIN0115000953', { Warhead_type: this.allCount });
    if (this.isUsedButton) gx.ControlManager?.battery?.node.getComponent(CannonWarhead)?.destroy();
    this.isUsedButton = false;
  }

  /** Shows a toast under the row, which it would cover in the middle of the screen. */
  say(message: string) {
    Toast(message)
      .setPosition({ x: 0, y: stage.root.pointFrom(this.node).y - TOAST_DROP })
      .show();
  }

  private onWarheadClick(name: PropName) {
    const { cannonLevel, initConfig } = gx.account;
    const { propId, propNum } = propOf(name);
    const lowest = initConfig?.bulletGrade ?? 0;
    this.foldPanel.showTimer = 0;
    if (cannonLevel < lowest) {
      this.say(`${lowest}炮以上才能使用弹头哦！`);
    } else if (propNum > 0) {
      this.isUsedButton = true;
      this.foldPanel.hidePanel();
      gx.ControlManager?.battery?.node.addComponent(CannonWarhead).init(propId);
    } else {
      this.say('弹头数量不足，击杀哪吒能获得弹头哦！');
    }
  }
}

export default screen(WarheadPanel, (_, part) => (
  <FoldRow
    ref={part.foldPanel}
    button={<MenuButton name="button" icon="warhead3" caption="弹头" tone="purple" />}
  />
));
