import { Component, Label, Sprite, screen } from '#engine';
import { Panel, text as styles } from '#ui';

/** The tips that are known by name, each with a picture. */
const NAMED_TIPS: Partial<Record<string, { picture: string; text: string }>> = {
  txtJewelToUnlock: { picture: 'jewel', text: '使用钻石解锁更高炮倍' },
  txtTapToGet: { picture: 'icon-gift', text: '点击领取奖励' },
  txtTapToHit: { picture: 'locate', text: '点击屏幕发射炮弹' },
};

const PICTURE_SIZE = 44;
const MARGIN = 28;
const HEIGHT = 64;

/** A line of advice on a plate. */
export class GuideTextTips extends Component {
  txtLabel!: Label;
  txtImage!: Sprite;

  /** Takes a text, or the name of a known tip. */
  showTips(text: string, x: number, y: number) {
    const { node, txtLabel, txtImage } = this;
    const named = NAMED_TIPS[text];
    const indent = named ? PICTURE_SIZE : 0;
    txtLabel.string = named?.text ?? text;
    txtLabel.node.x = indent / 2;
    node.setSize(txtLabel.node.width + indent + MARGIN * 2, Math.max(HEIGHT, txtLabel.node.height + MARGIN));
    txtImage.picture = named?.picture ?? '';
    txtImage.node.x = (PICTURE_SIZE - node.width + MARGIN) / 2;
    node.setPosition(x, y);
  }
}

export default screen(GuideTextTips, (_, part) => (
  <Panel picture="menu-tray" width={200} height={HEIGHT}>
    <Sprite ref={part.txtImage} width={PICTURE_SIZE} height={PICTURE_SIZE} />
    <Label {...styles.body} ref={part.txtLabel} />
  </Panel>
));
