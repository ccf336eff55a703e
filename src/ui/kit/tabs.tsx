import { Button, build, Component, Label, Sprite } from '#engine';
import { NotifyBadge } from '../badges.ts';
import { colors, spacing, TOUCH_SIZE, text } from '../theme.ts';
import { BadgeDot } from './notes.tsx';
import { Panel } from './panel.tsx';

const PITCH = TOUCH_SIZE + spacing.small;

/** A tab's background and the style of its title. */
type TabLook = { picture: string } & Partial<Pick<Label, 'color' | 'shadow'>>;

/**
 * A row or column of tabs, one of which is selected. They share the node's width. Which tabs to use:
 * - `TabbedPages` where each tab has its own page. It is the usual choice.
 * - `TabBar` (also the `tabs` of `PopupFrame`) where all tabs fill the same view, as a list's filter does.
 * - `PopupTab`s in a `ToggleGroup` where tabs scroll or are added one by one.
 * - `TabView` for ready-made pages that must stay alive while hidden, behind buttons of any look.
 * - `RadioButton` for a choice among buttons that switches no page, such as a stake.
 */
export class TabBar extends Component {
  tabs: string[] = [];
  /** For each tab, the badge types that light its red dot. */
  badges: (string[] | undefined)[] = [];
  vertical = false;
  /** Runs when another tab is selected, by the player or by code. */
  change?: (index: number) => void;
  /** Called when the player taps another tab. Return false to keep the current one. */
  mayChange?: () => boolean;
  looks: { plain: TabLook; chosen: TabLook } = {
    plain: { picture: 'tab', color: colors.hint },
    chosen: { picture: 'tab-on', color: colors.white },
  };
  private chosen = 0;

  get selected() {
    return this.chosen;
  }

  set selected(index: number) {
    if (index === this.chosen) return;
    this.chosen = index;
    if (!this.loaded) return;
    this.show();
    this.change?.(index);
  }

  /** Replaces the tabs, e.g. with ones from a server. `change` does not run. */
  setTabs(tabs: string[], selected = 0) {
    this.tabs = tabs;
    this.chosen = selected;
    if (this.loaded) this.buildTabs();
  }

  override onLoad() {
    this.buildTabs();
  }

  private buildTabs() {
    const { node, tabs, vertical } = this;
    const width = (node.width || 640) / (vertical ? 1 : tabs.length);
    node.destroyChildren();
    for (const [index, name] of tabs.entries()) {
      const badges = this.badges[index];
      // A column with an explicit height is filled from the top.
      const first = vertical && node.height ? (node.height - TOUCH_SIZE) / 2 / PITCH : (tabs.length - 1) / 2;
      const place = index - first;
      node.addChild(
        build(
          <Button
            name={name}
            shrinks={false}
            width={width}
            height={TOUCH_SIZE}
            x={vertical ? 0 : place * width}
            y={vertical ? -place * PITCH : 0}
            click={() => {
              if (index !== this.chosen && this.mayChange?.() !== false) this.selected = index;
            }}
          >
            <Panel name="face" picture="tab" width={width - spacing.small} height={TOUCH_SIZE} />
            <Label name="text" {...text.heading} string={name} y={1} fit={width - 30} />
            {badges && (
              <NotifyBadge notifyTypes={badges} x={width / 2 - 16} y={TOUCH_SIZE / 2 - 8}>
                <BadgeDot />
              </NotifyBadge>
            )}
          </Button>,
        ),
      );
    }
    this.show();
  }

  private show() {
    for (const [index, tab] of this.node.children.entries()) {
      const { picture, ...style } = this.looks[index === this.chosen ? 'chosen' : 'plain'];
      const face = tab.find('face', Sprite);
      const label = tab.find('text', Label);
      if (face) face.picture = picture;
      if (label) Object.assign(label, style);
    }
  }
}
