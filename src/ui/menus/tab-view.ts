import { Button, CLICK, Component, type Node } from '#engine';

/** Shows one of several pages. Each has a tab, in the same order. */
export class TabView extends Component {
  /** The parent of the tab buttons. */
  nodeTab!: Node;
  /** The parent of the pages. */
  nodeContent!: Node;
  private chosen = 0;

  override start() {
    this.bind();
  }

  AddTabAndContent(tab: Button, content: Node) {
    this.nodeTab.addChild(tab.node);
    this.nodeContent.addChild(content);
    if (this.started) this.bind();
  }

  private bind() {
    const tabs = this.nodeTab.children.flatMap((tab) => tab.getComponent(Button) ?? []);
    if (tabs.length !== this.nodeContent.children.length) {
      console.error('tab count must equal content count.');
      return;
    }
    for (const [index, tab] of tabs.entries()) {
      tab.node.offOwner(this);
      this.listen(tab.node, CLICK, () => this.show(tabs, index));
    }
    this.show(tabs, this.chosen);
  }

  private show(tabs: Button[], chosen: number) {
    this.chosen = chosen;
    for (const [index, tab] of tabs.entries()) {
      tab.disabled = index === chosen;
      this.nodeContent.children[index]!.active = index === chosen;
    }
  }
}
