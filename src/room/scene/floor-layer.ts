import { Component, type Node, Sprite } from '#engine';
import { gx } from '#framework';
import { WidgetFix } from '#ui';

/** The ground under the fish. */
export class FloorLayer extends Component {
  /** What the room names for it. Only the first of two is shown. */
  indexs: string[] = [];

  override onLoad() {
    const { background = '' } = gx.AccountManager?.roomConfig.getEnterRoomConfig()?.extra ?? {};
    const [first = '', second = first] = String(background).split(',');
    this.indexs = [first, second];
  }

  /** Shows the room's background. Calls back once, whether or not the picture loads. */
  loadBackground(done?: () => void) {
    this.setBackground(this.node, this.indexs[0] ?? '', done);
  }

  setBackground(node: Node, name: string | number, done?: () => void) {
    node.getComponent(Sprite)?.setPicture(`floor-${name}`, () => {
      node.getComponent(WidgetFix)?.applyBackgroundFill();
      done?.();
    });
  }

  releaseSpriteFrame(node: Node) {
    const sprite = node.getComponent(Sprite);
    if (sprite) sprite.picture = '';
  }

  /** A shoal has come. Grounds that change with it replace this. */
  changing() {}
}
