import { Component, Label, type PropsOf, Sprite } from '#engine';
import { text } from '#ui';

/** A title that the server may replace with a picture of its own. */
export class TitlePicture extends Component {
  show(picture?: string) {
    if (!picture) return;
    this.node.find('words')!.active = false;
    this.node.find('picture', Sprite)!.loadPropImage(picture, this.node.width, this.node.height);
  }
}

export const Title = ({ words, size, ...rest }: PropsOf<TitlePicture> & { words: string; size: number }) => (
  <TitlePicture height={size * 1.4} {...rest}>
    <Label {...text.gold} name="words" string={words} size={size} fit={rest.width} />
    <Sprite name="picture" />
  </TitlePicture>
);
