import { Component, type Node } from '#engine';
import type { GuideLayer } from './guide-layer.ts';

/**
 * A guide, or one step of it. It is attached to the menu's root node; the nodes passed to `bindView` are removed with
 * it.
 */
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
