import { Button, build, Component, Label } from '#engine';
import { colors, text } from '../theme.ts';
import { Panel } from './panel.tsx';

/** A row of names of which one is chosen. It shares its width among them. */
export class TabBar extends Component {
  tabs: string[] = [];
  /** Runs when a player or the code has chosen another one. */
  change?: (index: number) => void;
  private chosen = 0;

  get selected() {
    return this.chosen;
  }

  /** Choosing the one that is chosen already changes nothing. */
  set selected(index: number) {
    if (index === this.chosen) return;
    this.chosen = index;
    if (!this.node.children.length) return;
    this.show();
    this.change?.(index);
  }

  override onFilled() {
    const width = (this.node.width || 640) / this.tabs.length;
    this.node.setSize(width * this.tabs.length, 64);
    for (const [index, name] of this.tabs.entries()) {
      this.node.addChild(
        build(
          <Button
            name={name}
            shrinks={false}
            width={width}
            height={64}
            x={(index - (this.tabs.length - 1) / 2) * width}
            click={() => {
              this.selected = index;
            }}
          >
            <Panel name="face" width={width - 6} height={60} />
            <Label name="text" {...text.heading} string={name} y={2} fit={width - 30} />
          </Button>,
        ),
      );
    }
    this.show();
  }

  private show() {
    for (const [index, tab] of this.node.children.entries()) {
      const isChosen = index === this.chosen;
      (tab.find('face')?.components[0] as { picture?: string }).picture = isChosen ? 'tab-on' : 'tab';
      (tab.find('text', Label) as Label).color = isChosen ? colors.white : colors.hint;
    }
  }
}
