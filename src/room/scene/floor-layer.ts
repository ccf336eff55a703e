import { Component, type Node, pictures, Sprite } from '#engine';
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

  /** Shows the room's background. Calls back once, also if the picture comes later. */
  loadBackground(done?: () => void) {
    this.setBackground(this.node, this.indexs[0] ?? '', done);
  }

  setBackground(node: Node, name: string | number, done?: () => void) {
    const picture = `floor-${name}`;
    node.getComponent(Sprite)?.setPicture(picture, () => {
      node.getComponent(WidgetFix)?.applyBackgroundFill();
    });
    if (done) pictures.load(picture, () => done());
  }

  releaseSpriteFrame(node: Node) {
    const sprite = node.getComponent(Sprite);
    if (sprite) sprite.picture = '';
  }

  /** Called when a shoal arrives. Floors that change with it override this. */
  changing() {}
}
