import { Component, type Node, Sprite } from '#engine';
import { gx } from '#framework';
import { WidgetFix } from '#ui';

/** The sea floor under the fish. */
export class FloorLayer extends Component {
  /** The room's background pictures. Only the first is shown. */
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

  /** Called when a shoal arrives. Floors that change with it override this. */
  changing() {}
}
