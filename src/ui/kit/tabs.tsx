import { Button, build, Component, Label, Sprite } from '#engine';
import { colors, spacing, TOUCH_SIZE, text } from '../theme.ts';
import { Panel } from './panel.tsx';

/** Names of pages of which one is chosen, side by side or one above the other. They share the node's width. */
export class TabBar extends Component {
  tabs: string[] = [];
  vertical = false;
  /** Runs when another one has been chosen, by the player or by the code. */
  change?: (index: number) => void;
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

  override onLoad() {
    const { node, tabs, vertical } = this;
    const width = (node.width || 640) / (vertical ? 1 : tabs.length);
    for (const [index, name] of tabs.entries()) {
      const place = index - (tabs.length - 1) / 2;
      node.addChild(
        build(
          <Button
            name={name}
            shrinks={false}
            width={width}
            height={TOUCH_SIZE}
            x={vertical ? 0 : place * width}
            y={vertical ? -place * (TOUCH_SIZE + spacing.small) : 0}
            click={() => {
              this.selected = index;
            }}
          >
            <Panel name="face" picture="tab" width={width - spacing.small} height={TOUCH_SIZE} />
            <Label name="text" {...text.heading} string={name} y={1} fit={width - 30} />
          </Button>,
        ),
      );
    }
    this.show();
  }

  private show() {
    for (const [index, tab] of this.node.children.entries()) {
      const isChosen = index === this.chosen;
      const face = tab.find('face', Sprite);
      const label = tab.find('text', Label);
      if (face) face.picture = isChosen ? 'tab-on' : 'tab';
      if (label) label.color = isChosen ? colors.white : colors.hint;
    }
  }
}
