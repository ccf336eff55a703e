import { Component, type Node } from '#engine';
import type { GuideLayer } from './guide-layer.ts';

/** A guide, or one step of it. It sits on the menu's root node, and the nodes that it has bound go when it does. */
export class GuideEvent extends Component {
  guide!: GuideLayer;
  private readonly views: Node[] = [];

  protected get menu() {
    return this.guide.menu;
  }

  bindView(view: Node) {
    this.views.push(view);
    return view;
  }

  cleanView() {
    for (const view of this.views.splice(0)) view.destroy();
  }

  override onDestroy() {
    this.cleanView();
  }
}
