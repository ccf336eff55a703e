import { build, ScrollView, Sprite } from '#engine';
import { EmptyNotice } from '../kit/notes.tsx';

/** A scrollable view of one tall rules picture from the server, scaled to the view's width. */
export class RulePicture extends ScrollView {
  private readonly picture = build(<Sprite />);

  override onAttach() {
    this.content = this.picture;
  }

  /** Shows a picture by URL or by its name on the file server. Calls back once it is shown. */
  show(address?: string, done?: () => void) {
    const { picture, node } = this;
    const fail = () => node.addChild(build(<EmptyNotice notice="规则暂时无法显示，请稍后再试" />));
    if (!address) {
      fail();
      return;
    }
    picture.getComponent(Sprite)!.loadImage(
      address,
      undefined,
      undefined,
      ({ width, height }) => {
        picture.setSize(node.width, (node.width * height) / width);
        done?.();
      },
      fail,
    );
  }
}
