import { build, type NodeProps, RichText, ScrollView, SIZE_CHANGE, type Size, Sprite } from '#engine';
import { Panel } from '#ui';

/** Texts on the letters' cream paper. */
export const letterText = {
  title: { size: 28, bold: true, color: 0x6b3410 },
  body: { size: 24, lineHeight: 36, bold: true, color: 0x5a4632 },
  date: { size: 20, bold: true, color: 0xa07e52 },
};

/** A sheet of air mail paper. */
export const Letter = ({ children, ...rest }: NodeProps & Size) => (
  <node {...rest}>
    <Panel picture="mail-paper" width={rest.width} height={rest.height} />
    {[1, -1].map((side) => (
      <Sprite
        picture="mail-stripes"
        type="tiled"
        width={rest.width - 36}
        height={10}
        y={side * (rest.height / 2 - 17)}
      />
    ))}
    {children}
  </node>
);

/** A letter's rich text, which scrolls when it is long. */
export class LetterBody extends ScrollView {
  /** Shows a text from its beginning. */
  show(markup: string) {
    this.content.destroyChildren();
    const { width } = this.node;
    const body = build(
      <RichText {...letterText.body} string={markup} wrap={width} align="left" anchorY={1} />,
    );
    this.content.addChild(body);
    const resize = () => this.content.setSize(width, body.height);
    // Pictures in the text arrive later and change its height.
    this.listen(body, SIZE_CHANGE, resize);
    resize();
    this.stop();
    this.scrollToTop();
  }
}
