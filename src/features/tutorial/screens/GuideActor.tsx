/*
 * A step adds this screen and calls one of the three show methods, which picks the side, writes
 * the words and slides the captain and the bubble in from opposite edges, while the shadow fades
 * in behind them. The welcome and locate steps go on when a touch on the shadow ends. The cannon
 * step doesn't listen for that, so its text comes without the prompt. The side must be set before
 * the slide starts, because a slide ends at the place where it finds its node.
 */
import {
  Component,
  easings,
  fadeTo,
  having,
  jumpBy,
  Label,
  moveTo,
  type Node,
  RichText,
  Sprite,
  screen,
  stage,
} from '#engine';
import { colors, Panel, Sparkles, Sway, TurningRays, text } from '#ui';
import { Captain } from './captain.tsx';

const LEFT = -1;
const RIGHT = 1;
type Side = typeof LEFT | typeof RIGHT;

const SLIDE_SECONDS = 0.3;
const BUBBLE_WIDTH = 580;

const stressed = (words: string) => `<color=#e8520e>${words}</>`;

/** The captain with a speech bubble, in front of a shadow that takes all touches. */
export class GuideActor extends Component {
  shadow!: Node;
  guideActor!: Node;
  bubble!: Node;
  tail!: Node;
  labelTips!: RichText;
  skipText!: Node;
  rays!: Node;

  override onLoad() {
    this.shadow.run(fadeTo(SLIDE_SECONDS, 140));
  }

  /** Puts the captain on one side, turned to the bubble on the other. */
  setActorSide(side: Side) {
    // LEFT gives x = -250 and scale 1, RIGHT gives x = 310 and scale -1. The mirroring turns the
    // waving wing towards the bubble on either side.
    this.guideActor.x = 280 * side + 30;
    this.guideActor.scaleX = this.tail.scaleX = -side;
    // The tail's center lies 15 beyond the bubble's edge, at 305 on the captain's side.
    this.tail.x = side * (BUBBLE_WIDTH / 2 + 15);
    // On the right, the captain leaves the upper left to the unlock panel.
    this.bubble.setPosition(side === LEFT ? { x: 270, y: 10 } : { x: -200, y: -160 });
    return this;
  }

  showWelcomeGuide() {
    this.speak(LEFT, `欢迎来到${stressed('海底世界')}~\n快来和我一起体验全新的捕鱼吧！`);
  }

  showCannonGuide() {
    this.skipText.destroy();
    this.labelTips.node.setPosition(-20, 0);
    this.speak(RIGHT, `${stressed('钻石')}可以升级炮台威力\n炮台等级越高，${stressed('威力越强')}哦~`);
  }

  showLocateFinish() {
    this.rays.active = true;
    this.speak(LEFT, `恭喜您完成引导并晋升为${stressed('船长')}\n继续游戏领取${stressed('船长大礼')}吧！`);
    // The jumps wait until the slide is over, because both actions move the same node.
    this.after(SLIDE_SECONDS + 0.1, () => this.guideActor.run(jumpBy(1.2, 0, 0, 46, 3)));
  }

  private speak(side: Side, words: string) {
    this.setActorSide(side).labelTips.string = words;
    this.playShowAnim(this.guideActor, side);
    this.playShowAnim(this.bubble, -side);
  }

  /** Slides a node in from one screen width away. */
  playShowAnim(node: Node, direction: number) {
    // The target must be read before the node is moved out. On a screen 1280 wide, the captain at
    // -250 with direction -1 starts from -1530.
    const { x, y } = node;
    node.x += direction * stage.screenBoundingBox.width;
    node.run(moveTo(SLIDE_SECONDS, x, y, easings.back.out));
  }
}

export default screen(GuideActor, (_, part) => (
  <node fill>
    <Sprite
      name="shadow"
      nodeRef={part.shadow}
      picture="guide-shade"
      fill="bleed"
      opacity={0}
      swallowsTouches
    />
    <node ref={part.guideActor} y={-230}>
      <Sprite picture="halo" width={760} height={760} y={210} color={0x8fe4ff} opacity={190} />
      <node ref={part.rays} y={220} active={false}>
        <TurningRays size={820} seconds={14} color={0xffe27a} />
        <Sparkles width={520} height={480} count={12} />
      </node>
      <Captain />
    </node>
    <node ref={part.bubble}>
      <Panel picture="guide-speech" width={BUBBLE_WIDTH} height={200} />
      <Sprite nodeRef={part.tail} picture="guide-speech-tail" width={48} height={52} y={10} />
      <RichText {...text.paper} ref={part.labelTips} size={32} lineHeight={48} y={20} />
      <Label
        {...text.paper}
        name="skipText"
        nodeRef={part.skipText}
        string="点击下一步>>"
        color={colors.brown}
        x={176}
        y={-58}
        also={having(Sway, { x: 6, seconds: 1 })}
      />
    </node>
  </node>
));
