/*
 * Shows a box with a swaying dolphin, a line or two of advice and a small picture. The caller
 * picks an entry of a fixed table, or names a picture to show without text, and `init` fills the
 * box, places it and lets it spring up to full size. The root fills its parent, so only the inner
 * box is moved and scaled.
 */
import { Component, easings, having, type Node, RichText, Sprite, scaleTo, screen } from '#engine';
import { Panel, Sway, text as styles } from '#ui';

export const GUIDE_TYPE = {
  FIRE: 0,
  FIRE_TASK_START: 1,
  FIRE_TASK_COMPLETE: 2,
  FIRE_TASK_DRAW: 3,
  FIRE_TASK_CONTINUE: 4,
  GOLD_EXCHANGE: 5,
  HUAFEI_EXCHANGE: 6,
} as const;

type GuideType = (typeof GUIDE_TYPE)[keyof typeof GUIDE_TYPE];

/**
 * The result is markup, so it only works in text that ends up in a `RichText`.
 */
const gold = (text: string) => `<color=#ffe04a>${text}</color>`;

/**
 * The record type demands an entry for every guide type, so a new type does not compile until it
 * has its advice here.
 */
const TIPS: Record<GuideType, { picture: string; text: string }> = {
  [GUIDE_TYPE.FIRE]: { picture: 'finger', text: `${gold('点击屏幕')}发射炮弹\n捕到鱼就能赢金币！` },
  [GUIDE_TYPE.FIRE_TASK_START]: {
    picture: 'redPacket',
    text: `开炮就能积攒进度\n攒满即可${gold('抽红包')}！`,
  },
  [GUIDE_TYPE.FIRE_TASK_COMPLETE]: {
    picture: 'redPacket',
    text: `进度攒满啦！\n快来${gold('领取红包')}吧！`,
  },
  [GUIDE_TYPE.FIRE_TASK_DRAW]: { picture: 'icon-gift', text: `点击${gold('抽奖')}\n看看你的手气！` },
  [GUIDE_TYPE.FIRE_TASK_CONTINUE]: {
    picture: 'redPacket',
    text: `继续开炮\n还有${gold('更多红包')}等你拿！`,
  },
  [GUIDE_TYPE.GOLD_EXCHANGE]: { picture: 'coins-2', text: `点击${gold('兑换')}\n把收获换成奖励吧！` },
  [GUIDE_TYPE.HUAFEI_EXCHANGE]: { picture: 'cardHF', text: `已集满${gold('30元话费')}\n快来兑换吧！` },
};

/** The dolphin's advice at a step of a guide. It covers its parent but takes no touches. */
export class GuideBox extends Component {
  static readonly GUIDE_TYPE = GUIDE_TYPE;

  box!: Node;
  tipSprite!: Sprite;
  tipText!: RichText;

  /** Shows a step's advice, or any picture by name, at a point. */
  init(kind: GuideType | string, x: number, y: number) {
    const { box, tipSprite, tipText } = this;
    // The type of `kind` tells the two uses apart: a number is looked up in the table, a string is
    // itself the picture's name and leaves the text empty.
    const { picture, text } = typeof kind === 'string' ? { picture: kind, text: '' } : TIPS[kind];
    tipSprite.picture = picture;
    // Beside advice the picture stands at the right end of the tray; alone it moves in towards the
    // middle.
    tipSprite.node.x = text ? 200 : 40;
    tipText.string = text;
    box.setPosition(x, y);
    box.scale = 0.6;
    box.run(scaleTo(0.3, 1, easings.back.out));
    return this;
  }
}

export default screen(GuideBox, (_, part) => (
  <node fill>
    <node name="box" ref={part.box} width={520} height={150}>
      <Panel picture="menu-tray" width={460} height={122} x={30} />
      <Sprite picture="halo" width={200} height={200} x={-190} y={6} color={0x9fe8ff} opacity={170} />
      <Sprite
        picture="dolphin"
        width={140}
        height={140}
        x={-190}
        y={10}
        scaleX={-1}
        also={having(Sway, { y: 6, turn: 4, seconds: 2 })}
      />
      <RichText {...styles.body} ref={part.tipText} size={27} x={18} />
      <Sprite ref={part.tipSprite} width={80} height={80} />
    </node>
  </node>
));
