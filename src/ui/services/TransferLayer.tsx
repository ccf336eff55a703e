/*
 * A full-size layer that hides a scene change behind a backdrop, an animation, status texts and a
 * loading bar. `setTips` picks the texts and `setAnim` the animation; `show` then resets the bar
 * and loads the animation, so it has to come after both. `setProgress` moves the bar and chooses
 * the status text from the progress. `hide` fades the layer out and removes its node.
 */
import {
  Component,
  fadeOut,
  Label,
  type Node,
  removeSelf,
  Sprite,
  screen,
  sequence,
  TOUCH_START,
  world,
} from '#engine';
import { isHostType, Prefaber, rand, type ScreenName, type TransferScreen } from '#framework';
import { SeaBackdrop } from '../kit/backdrops.tsx';
import { Logo } from '../kit/logo.tsx';
import { colors, text } from '../theme.ts';
import { type LoadingBar, LoadingBarView } from './loading-bar.tsx';

const TIPS = [
  '收集足够话费，可以到兑换商城兑换话费大奖哦！',
  '击杀【哪吒】可以获得海量弹头，一夜暴富不是梦！',
  '800万独享奖池开奖啦？去【人鱼宝藏】看看是不是你',
  '更多精彩活动尽在活动专区，话费、弹头、金币来玩就送！',
  '使用弹头参与《弹头风暴》获得丰厚奖励',
  '为了您的账号安全，请及时绑定手机！还有奖励可以拿！',
  '共享奖池积满即开，一定别忘了领取哦',
];

/** For each kind of transition: the status texts in order, and whether a tip is shown below them. */
const KINDS: Record<string, { steps: string[]; hasTip: boolean }> = {
  prepare: { steps: ['正在搭建炮台', '正在装备子弹', '正在瞄准目标', '准备……'], hasTip: true },
  boating: {
    steps: ['正在测量风速', '正在查看航海地图', '正在定位目的地', '掌舵，起航！一路顺风……'],
    hasTip: false,
  },
  welcome: {
    steps: ['欢迎来到潮汐宝湾', '打鱼有概率掉话费', '金币可兑换话费和京东卡', '准备就绪，开始游戏吧'],
    hasTip: false,
  },
  default: { steps: [], hasTip: true },
};

/** Shown during the slow first start inside WeChat. */
const FIRST_START = ['首次加载时间较长，进入游戏有话费奖励哦...'];
/**
 * Any stored value under this key marks the first start as done; `setTips` stores the transition's
 * kind there.
 */
const FIRST_START_KEY = 'WEIXIN_TYPE';

/** Covers the game while a scene changes. */
export class TransferLayer extends Component implements TransferScreen {
  loadingBar!: LoadingBar;
  loadingText!: Label;
  loadingText2!: Label;
  wechatTips!: Node;
  /** Where the animation plays. */
  stage!: Node;
  private steps: string[] = [];
  private isFirstStart = false;
  private animation?: ScreenName;

  override onLoad() {
    this.node.on(TOUCH_START, (touch) => touch.stop());
  }

  get progress() {
    return this.loadingBar.progress;
  }

  setTips(kind: string) {
    // The first start replaces the texts of whatever kind was asked for, and shows the gift
    // picture. The flag makes later `setAnim` calls do nothing, so `setTips` has to be called
    // before `setAnim`.
    if (isHostType('WEIXIN') && !world.storage.getItem(FIRST_START_KEY)) {
      world.storage.setItem(FIRST_START_KEY, kind);
      this.isFirstStart = true;
      this.steps = FIRST_START;
      this.wechatTips.active = true;
      return;
    }
    // An unknown kind gets neither steps nor a tip. It does not fall back to the `default` entry,
    // which does show a tip.
    const { steps, hasTip } = KINDS[kind] ?? { steps: [], hasTip: false };
    this.steps = steps;
    this.loadingText2.string = hasTip ? (TIPS[rand(0, TIPS.length - 1)] as string) : '';
  }

  setAnim(name: ScreenName) {
    if (!this.isFirstStart) this.animation = name;
  }

  show() {
    this.loadingBar.progress = 0;
    // The bar stays hidden until the first `setProgress`, so a change that reports no progress
    // shows no bar.
    this.loadingBar.node.active = false;
    this.setText('');
    if (this.animation) Prefaber(this.animation).attachTo(this.stage).load();
  }

  setText(line: string) {
    this.loadingText.string = line;
  }

  setProgress(progress: number) {
    this.loadingBar.node.active = true;
    this.loadingBar.progress = progress;
    const { steps } = this;
    // Spreads the steps evenly over the progress. With four steps, 0.6 gives index 2, the third
    // text; 1 would give index 4 and is held at 3. With no steps the index is -1, which finds
    // nothing, so the current text stays.
    const step = steps[Math.min(Math.floor(progress * steps.length), steps.length - 1)];
    if (step) this.setText(step);
  }

  /** Fades out. It stops blocking touches immediately, since the player can already see the scene. */
  hide() {
    this.node.off(TOUCH_START);
    this.node.run(sequence(fadeOut(0.25), removeSelf()));
  }
}

export default screen(TransferLayer, (_, part) => (
  <node fill>
    <SeaBackdrop />
    <node ref={part.stage} />
    <Logo scale={0.86} y={150} />
    <LoadingBarView ref={part.loadingBar} bottom={142} />
    <Label {...text.heading} ref={part.loadingText} bottom={94} />
    <Label {...text.body} ref={part.loadingText2} bottom={36} outline={{ color: colors.deep, width: 4 }} />
    <Sprite nodeRef={part.wechatTips} picture="icon-gift" width={96} height={96} y={-60} active={false} />
  </node>
));
