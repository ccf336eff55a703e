import { build, ScrollView, Sprite } from '#engine';
import { EmptyNotice } from '../kit/notes.tsx';

/** Rules that the servers keep as one long picture. It is as wide as the view, and can be scrolled. */
export class RulePicture extends ScrollView {
  private readonly picture = build(<Sprite />);

  override onAttach() {
    this.content = this.picture;
  }

  /** Takes the picture's address, or its name on the file server. Calls back when it shows. */
  show(address: string, done?: () => void) {
    const { picture, node } = this;
    picture.getComponent(Sprite)!.loadImage(
      address,
      undefined,
      undefined,
      ({ width, height }) => {
        picture.setSize(node.width, (node.width * height) / width);
        done?.();
      },
      () => node.addChild(build(<EmptyNotice notice="规则暂时无法显示，请稍后再试" />)),
    );
  }
}
