/*
 * Holds ten alternative views in one popup frame, of which `init` activates the one for the given
 * mode. The room view takes its text from the current room or arena match, while the `init...`
 * methods with a caption or amount fill their view's label without showing it. Button clicks go to
 * the handlers, which close the popup, open a shop, call the host or change rooms. Leaving a room
 * is reported to the opener as the result `true`; giving up runs the callback that was passed to
 * `init`.
 */
import { type Children, Component, Label, Layout, type Node, Sprite, screen } from '#engine';
import { callHost, closePopup, gx, isHostType, newBuryingPoint, Popup, ROOM } from '#framework';
import { PushButton, type PushButtonProps } from '../kit/buttons.tsx';
import { PopupFrame } from '../kit/frame.tsx';
import { colors, text } from '../theme.ts';

/**
 * The first line goes to the top label and the second, if there is one, to the bottom label.
 * Further lines would not be shown.
 */
type Farewell = [picture: string, ...lines: string[]];

/**
 * Shared by the two dragon ball rooms.
 */
const DRAGON_BALL: Farewell = [
  'dragonBall',
  '击杀哪吒千倍奖励，共享奖池积满即开，',
  '火力排行巨额话费，常回来看看！',
];

/** Each room's prizes, and its text in the exit dialog. */
const FAREWELLS: Record<number, Farewell> = {
  [ROOM.first]: ['coins-3', '赚金任务完成了吗？', '大量话费，钻石，金币可以助你称霸渔场！'],
  [ROOM.poker]: ['pokerKing', '集花色赢大奖，每天送出超多话费！', '不再留下看看吗？'],
  [ROOM.crystal]: ['magicCrystal', '魔晶可以兑换弹头和大量金币，', '还有巨额排行奖励！真的不要么？'],
  [ROOM.dragonBall]: DRAGON_BALL,
  [ROOM.stone]: ['redStone', '800万独享奖池即将开启，', '说不定下一个中奖的就是你！'],
  [ROOM.pirate]: ['pirateStone', '宝石可以用来获得大量金币弹头，', '不要忘记哟！'],
  [ROOM.pearl]: ['pearl', '弹头珍珠可以互换！加倍快乐！', '赢取稀有道具的机会就在眼前！'],
  [ROOM.vipDragonBall]: DRAGON_BALL,
};

/** The view for each mode. */
const VIEWS = {
  exitRoom: 'exitRoom',
  exitGame: 'exitGame',
  exitGuide: 'exitGuideTips',
  exitChangeRoom: 'changeRoom',
  fristChargeReward: 'fristChargeReward',
  receiveHFTips: 'receiveHFTips',
  fishRankPopTips: 'fishRankPopTips',
  needJewels: 'needJewels',
  noMoneyTips: 'noMoneyTips',
} as const;

/**
 * Asks for confirmation before the player leaves, or explains why something is unavailable. `init` selects the view.
 */
export class GameExitPop extends Component {
  readonly outsideClose = false;
  /** Whether the player leaves. */
  declare closeResult: boolean;
  /**
   * The values of `VIEWS` are the names of these node fields, so a new view needs a field, an
   * entry there and a `View` in the layout. `exitHFRoom` has no mode, which is why
   * `enableViewShow` handles it separately.
   */
  exitRoom!: Node;
  exitHFRoom!: Node;
  exitGame!: Node;
  exitGuideTips!: Node;
  changeRoom!: Node;
  fristChargeReward!: Node;
  receiveHFTips!: Node;
  fishRankPopTips!: Node;
  needJewels!: Node;
  jewelsNum!: Label;
  noMoneyTips!: Node;
  tipsLabel!: Label;
  private mode?: keyof typeof VIEWS;
  private giveUp?: () => void;

  /** Shows one view. `giveUp` runs when the player confirms giving up. */
  init(mode: keyof typeof VIEWS, giveUp?: () => void) {
    // Both are kept for the buttons, which are pressed later: `onClosePop` reads the mode and
    // `onGiveUp` the callback. Calling `init` without a callback clears an earlier one.
    this.mode = mode;
    this.giveUp = giveUp;
    this.enableViewShow(false);
    // On hosts that sell nothing, the missing amount is not shown.
    const isOutOfReach = mode === 'needJewels' && isHostType('WEIXIN_IOS');
    this[isOutOfReach ? 'noMoneyTips' : VIEWS[mode]].active = true;
    if (mode === 'exitRoom') this.sayFarewell();
  }

  /** Shows or hides all views. A caller with its own text hides them all, then shows the one it has filled. */
  enableViewShow(shows: boolean) {
    // Covers the views that have a mode. Hiding them before one is activated keeps two views from
    // overlapping in the same frame.
    for (const view of Object.values(VIEWS)) this[view].active = shows;
    this.exitHFRoom.active = shows;
  }

  /**
   * Fills the room view. An arena match takes precedence over the room's own farewell, and a room
   * without a farewell gets a general picture and question. Room 5, for example, shows its two
   * lines about the prize pool, while room 9 shows the single line "确定要退出房间吗？".
   */
  private sayFarewell() {
    const farewell = FAREWELLS[gx.AccountManager?.roomConfig.enterRoomId ?? 0];
    const [picture, top, bottom] = gx.SceneManager.roomData.isFightRoom
      ? ['icon-arena', isMatchOver() ? '是否确认退出？' : '比赛尚未结束，是否确认退出？']
      : (farewell ?? ['fish_haigui', '确定要退出房间吗？']);
    showPicture(this.exitRoom.find('picture', Sprite)!, picture!);
    this.exitRoom.find('label_layout/labelTop', Label)!.string = top!;
    const second = this.exitRoom.find('label_layout/labelBottom', Label)!;
    second.string = bottom ?? '';
    // Set in both directions, so a one-line text hides the bottom label and a later two-line text
    // brings it back.
    second.node.active = bottom !== undefined;
  }

  /**
   * Anything but "diamond", including no kind at all, means coins. This fills the view but does
   * not show it; until it is called, the layout's diamond text and picture stand.
   */
  initNoMoneyTips(kind?: string) {
    const isDiamond = kind === 'diamond';
    this.tipsLabel.string = `${isDiamond ? '钻石' : '金币'}不足，小主继续努力哦！`;
    showPicture(this.noMoneyTips.find('picture', Sprite)!, isDiamond ? 'jewels-2' : 'coins-2');
  }

  /**
   * Replaces the plain "钻石不足" of the `needJewels` view. Where `init` chose `noMoneyTips` instead,
   * the label filled here stays hidden.
   */
  initJewelsNum(missing: number) {
    this.jewelsNum.string = `只剩 ${missing} 钻石就可解锁升级哦~`;
  }

  /**
   * The layout gives this label no text, so the `fishRankPopTips` view needs this call as well as
   * `init`. The name becomes the start of the sentence.
   */
  initFishRankTips(name: string) {
    this.fishRankPopTips.find('label_layout/label', Label)!.string = `${name}暂未开启，下次再来哦！`;
  }

  /**
   * Notifies the chat, if there is one, and hands `true` to the opener. It does not change rooms
   * itself.
   */
  onExitRoom() {
    newBuryingPoint('A_VELQUIN0115000974');
    if (gx.AccountManager?.roomConfig.kind === ROOM.first) newBuryingPoint('A_VELQUIN0114000820');
    gx.GameChatRoom?.onUserLogout();
    closePopup(this, true);
  }

  onExitGame() {
    newBuryingPoint('A_VELQUIN0113000809');
    // The host is called one frame later, after this handler has asked for the popup to be closed.
    this.nextFrame(() => callHost('exit'));
    // A browser page can't close itself.
    closePopup(this);
  }

  onCancelExitGame() {
    newBuryingPoint('A_VELQUIN0113000810');
    closePopup(this);
  }

  /**
   * The plain way out, shared by the frame's close button, "继续游戏" and "知道了". It passes no result,
   * so the opener can tell it from a confirmed exit. In the `exitGame` mode it reports one more
   * point; that view's cancel button has its own handler and point.
   */
  onClosePop() {
    if (this.mode === 'exitGame') newBuryingPoint('A_VELQUIN0113000811');
    newBuryingPoint('A_VELQUIN0115000975');
    closePopup(this);
  }

  /**
   * Closes this popup through `onClosePop`, with the same reporting, before asking for the shop's
   * diamond page.
   */
  onOpenShopPop() {
    this.onClosePop();
    gx.PopupManager.showShopPop('diamond');
  }

  /**
   * Leads to the account's default room. Without an account it only closes the popup.
   */
  onGoToReceive() {
    closePopup(this);
    const { AccountManager: account } = gx;
    if (account) gx.SceneManager.enterGameRoom(account.roomConfig.defaultRoomId);
  }

  seeAward() {
    Popup('ExchangeShopPop')
      .outsideClose(true)
      .show((shop) => shop.setFirstSate());
    closePopup(this);
  }

  ongotoSeee() {
    gx.SceneManager.enterGameRoom(ROOM.poker);
  }

  OnthinkAgain() {
    closePopup(this);
  }

  /**
   * Serves both the guide and the first-charge view. The callback is optional and runs before the
   * popup closes; `OnthinkAgain` closes it without running the callback.
   */
  onGiveUp() {
    this.giveUp?.();
    closePopup(this);
  }
}

/** Whether the result of the arena's match is known. */
const isMatchOver = () => gx.ControlManager?.menuLayer?.fightMenu?.isFightFinish;

/** Fits a picture of any aspect ratio into the box above the text. */
const showPicture = (sprite: Sprite, picture: string) => sprite.loadPropImage(picture, 150, 120);

interface ViewProps {
  ref: (it: Node) => void;
  picture: string;
  /** Its lines of text. */
  lines: Children;
  /** Its buttons. */
  children: Children;
}

/**
 * Starts hidden, so nothing shows until `init` or a caller activates a view. The names "picture"
 * and "label_layout" are part of the paths that the methods above use to find the sprite and the
 * labels; renaming them here breaks those lookups.
 */
const View = ({ ref, picture, lines, children }: ViewProps) => (
  <node ref={ref} active={false}>
    <Sprite name="picture" ref={(it) => showPicture(it, picture)} y={112} />
    <Layout name="label_layout" type="column" width={600} height={120} gapY={4} y={-14}>
      {lines}
    </Layout>
    {children}
  </node>
);

/**
 * A line whose text is set later needs a `name` or a `ref`, depending on how its method reaches
 * it; a fixed line needs only its `string`.
 */
const Line = ({ name, string, ref }: { name?: string; string?: string; ref?: (it: Label) => void }) => (
  <Label {...text.body} name={name} string={string} ref={ref} size={28} wrap={600} lineHeight={38} />
);

const Hint = ({ string }: { string: string }) => <Label {...text.hint} string={string} size={22} />;

/**
 * The props come last, so a button can override the shared width and height position. A pair at x
 * -135 and 135 is 270 apart, which leaves a gap of 40 between buttons 230 wide.
 */
const Answer = (props: PushButtonProps) => <PushButton width={230} y={-146} {...props} />;

export default screen(GameExitPop, (pop, part) => (
  <PopupFrame title="温馨提示" width={740} height={480} onClose={() => pop.onClosePop()}>
    <View
      ref={part.exitRoom}
      picture="fish_haigui"
      lines={[
        <Line name="labelTop" />,
        <Label {...text.body} name="labelBottom" color={colors.gold} fit={600} />,
      ]}
    >
      <Answer text="残忍离开" look="plain" x={-135} click={() => pop.onExitRoom()} />
      <Answer text="继续游戏" x={135} click={() => pop.onClosePop()} />
    </View>
    <View ref={part.exitHFRoom} picture="cardHF" lines={<Line string="话费碎片不足，是否前往获取？" />}>
      <Answer text="前往获取" click={() => pop.onGoToReceive()} />
    </View>
    <View
      ref={part.exitGame}
      picture="cardHF"
      lines={[
        <Line string="游戏内还有话费大奖等着你" />,
        <Line string="确认要退出吗？" />,
        <Hint string="（明日登录还有更多惊喜哦）" />,
      ]}
    >
      <Answer text="确定" look="plain" x={-135} click={() => pop.onExitGame()} />
      <Answer text="取消" x={135} click={() => pop.onCancelExitGame()} />
    </View>
    <View
      ref={part.exitGuideTips}
      picture="fish_hudieyu"
      lines={<Line string="退出当前房间新手引导无法继续哦，是否退出并跳过新手引导？" />}
    >
      <Answer text="跳过引导" look="plain" x={-135} click={() => pop.onGiveUp()} />
      <Answer name="cancelBtn" text="继续引导" x={135} click={() => pop.OnthinkAgain()} />
    </View>
    <View
      ref={part.fristChargeReward}
      picture="chest-gold"
      lines={<Line string="一生只有一次机会，您确定要放弃吗？" />}
    >
      <Answer text="放弃" look="plain" x={-135} click={() => pop.onGiveUp()} />
      <Answer text="再想想" x={135} click={() => pop.OnthinkAgain()} />
    </View>
    <View ref={part.changeRoom} picture="queenCard" lines={<Line string="女王赠礼有大量话费,快去看看吧！" />}>
      <Answer text="去看看" click={() => pop.ongotoSeee()} />
    </View>
    <View ref={part.receiveHFTips} picture="cardHF" lines={<Line string="话费碎片可以兑换话费" />}>
      <Answer text="查看奖品" click={() => pop.seeAward()} />
    </View>
    <View ref={part.fishRankPopTips} picture="icon-rank" lines={<Line name="label" />}>
      <Answer text="知道了" click={() => pop.onClosePop()} />
    </View>
    <View ref={part.needJewels} picture="jewels-2" lines={<Line ref={part.jewelsNum} string="钻石不足" />}>
      <Answer text="去商城" click={() => pop.onOpenShopPop()} />
    </View>
    <View
      ref={part.noMoneyTips}
      picture="jewels-2"
      lines={<Line ref={part.tipsLabel} string="钻石不足，小主继续努力哦！" />}
    >
      <Answer text="知道了" click={() => pop.onClosePop()} />
    </View>
  </PopupFrame>
));
