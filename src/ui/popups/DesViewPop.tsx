import { Component, clamp, Label, type Node, ScrollView, screen } from '#engine';
import { closePopup } from '#framework';
import { BOX_KINDS, propById } from '../amounts.ts';
import { PropItem } from '../cells/prop-item.tsx';
import { propIds } from '../items.ts';
import { ItemCell } from '../kit/cells.tsx';
import { Panel } from '../kit/panel.tsx';
import { colors, text } from '../theme.ts';

/** What the bubble can describe: an item, a product's reward, a chest for a cannon level, or a game mode. */
export type Described =
  | { propId: number }
  | GoodsAward
  | { type: 'cannon'; boxData: { awardRule: string; awardDesc?: string; awardIcon: string } }
  | { type: '玩法'; name: string; desc: string; spriteFrame: string };

declare module '#src/engine/node.ts' {
  interface Node {
    /** The description bubble's data, for a node that is not an item cell. */
    awardData?: Described;
  }
}

interface GoodsAward {
  /** Absent or negative if it is not an item; the other fields then describe it. */
  propId?: number;
  awardsName: string;
  remark: string;
  awardsImage: string;
}

interface Description {
  picture: string;
  name: string;
  kind: string;
  words: string;
}

const ITEM = '道具';
/** Items whose description differs from the server's. */
const OWN_WORDS: Record<number, Pick<Description, 'name' | 'words'>> = {
  [propIds.cardHF]: { name: '话费', words: '兑换财源滚滚均有概率获得， 每日限额1000元，送完即止' },
  [propIds.pokerScore]: { name: '积分', words: '积分可参与积分总榜和幸运积分榜' },
};

const WIDTH = 400;
const HEIGHT = 236;
/** The gap between the bubble and its anchor, and between the bubble and the screen's edge. */
const GAP = 10;

/** A description bubble beside an item. */
export class DesViewPop extends Component {
  descIcon!: PropItem;
  descName!: Label;
  descType!: Label;
  descLabel!: Label;

  /** Describes `data`, which defaults to the `awardData` of the anchor node or its item cell. */
  init(anchor?: Node, data = anchor?.awardData ?? anchor?.getComponent(PropItem)?.awardData) {
    if (anchor && data) this.show(anchor, describe(data));
    else closePopup(this);
  }

  /** Describes a prize whose remark has the form "kind#description". */
  initSDK(anchor: Node, { awardsName: name, remark, awardsImage: picture }: GoodsAward) {
    const [kind = '', words = ''] = remark.split('#');
    this.show(anchor, { picture, name, kind, words });
  }

  private show(anchor: Node, { picture, name, kind, words }: Description) {
    this.descIcon.showPicture(picture);
    this.descName.string = name;
    this.descType.string = kind;
    this.descLabel.string = words;

    const { node } = this;
    const screen = node.parent!;
    const { x, y, width } = anchor.worldBox;
    const right = x + width + GAP;
    const isRoomRight = right + WIDTH <= screen.width / 2;
    const highest = (screen.height - HEIGHT) / 2 - GAP;
    node.setPosition(
      isRoomRight ? right + WIDTH / 2 : x - GAP - WIDTH / 2,
      clamp(y + anchor.worldBox.height / 2, -highest, highest),
    );
  }
}

function describe(data: Described): Description {
  if ('boxData' in data) {
    const { awardRule, awardDesc = '', awardIcon } = data.boxData;
    const [, name = '', kind = ''] = awardRule.split(',');
    return { picture: awardIcon, name, kind: BOX_KINDS[kind] ?? '', words: awardDesc };
  }
  if ('spriteFrame' in data) {
    return { picture: data.spriteFrame, name: data.name, kind: data.type, words: data.desc };
  }
  const { propId = -1 } = data;
  if ('awardsName' in data && propId < 0) {
    return { picture: data.awardsImage, name: data.awardsName, kind: ITEM, words: data.remark };
  }
  const { icon, name, desc = '' } = propById(propId);
  return { picture: icon, kind: ITEM, name, words: desc, ...OWN_WORDS[propId] };
}

const Row = ({ caption, y, ref }: { caption: string; y: number; ref: (it: Label) => void }) => (
  <node x={-66} y={y}>
    <Label {...text.hint} string={caption} anchorX={0} size={22} />
    <Label {...text.body} ref={ref} anchorX={0} x={64} fit={170} />
  </node>
);

export default screen(DesViewPop, (_, part) => (
  <node width={WIDTH} height={HEIGHT}>
    <Panel picture="bubble" width={WIDTH} height={HEIGHT} />
    <ItemCell ref={part.descIcon} size={92} x={-132} y={54} />
    <Row caption="名称:" y={76} ref={part.descName} />
    <Row caption="类型:" y={36} ref={part.descType} />
    <Panel picture="well" width={WIDTH - 28} height={92} y={-54} />
    <ScrollView width={WIDTH - 60} height={76} y={-54}>
      <Label {...text.hint} ref={part.descLabel} color={colors.text} wrap={WIDTH - 60} align="left" />
    </ScrollView>
  </node>
));
