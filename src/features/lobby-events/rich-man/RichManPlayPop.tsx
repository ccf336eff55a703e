/*
 * Plays one level of the rich-man event on its board. The board is laid out from the level's
 * prizes and a path from the server. A single game is settled by one reply: the first throw
 * follows by itself, each further one waits for a tap on the die, and each prize flies into the
 * list until the path ends. Then the prizes are shown and the path from the reply lays out the
 * next board. Playing all games skips the walk. `game` is set while a walk is under way, and keeps
 * new games and purse reloads out.
 */
import {
  build,
  Component,
  call,
  delay,
  easings,
  jumpTo,
  Label,
  moveBy,
  type Node,
  removeSelf,
  Sprite,
  scaleTo,
  screen,
  sequence,
  world,
} from '#engine';
import {
  ActivityLinker,
  closePopup,
  gx,
  Linker,
  newBuryingPoint,
  RequestLock,
  Sound,
  Toast,
} from '#framework';
import { ACTIVITY, EVENT_REFRESH_ACCOUNT } from '#platform';
import {
  countText,
  FeatureFrame,
  FrameWell,
  type ItemCount,
  ItemIcon,
  loadContent,
  Panel,
  PushButton,
  parseAwards,
  text,
} from '#ui';
import AllGameTip from './AllGameTip.tsx';
import { type Board, layOutBoard, squareAfter } from './board.ts';
import { type BoardView, Island, type SquareContent } from './board-view.tsx';
import { lookOf, Purse } from './looks.tsx';
import OnceGameTip from './OnceGameTip.tsx';

/**
 * The keys under which the player's choice to skip a tip is stored.
 */
const HIDE_ONCE_TIP = 'HIDE_RICH_ONCE_TIP';
const HIDE_ALL_TIP = 'HIDE_RICH_ALL_TIP';
const ROW_HEIGHT = 56;
/** Units per second of a prize that flies to the list. */
const FLIGHT_SPEED = 1500;

/** A game under way. Its prizes have been granted already. */
interface Game {
  board: Board<SquareContent>;
  /**
   * How many throws have been made; also the index of the next landing.
   */
  throws: number;
  /**
   * Also stays true after the last throw, so that the die can't be thrown again while the prizes
   * show.
   */
  isMoving: boolean;
  /** Shows the prizes, and then the next board. */
  end: () => void;
}

/**
 * Storage holds text, so a tip shows until exactly 'true' has been written.
 */
const isHidden = (tip: string) => gx.GameManager.getLocalStorage(tip) === 'true';

/** One level's board. The walk is only an animation: closing the popup in the middle of a game shows its prizes at once. */
export class RichManPlayPop extends Component {
  readonly outsideClose = false;
  title!: Label;
  view!: BoardView;
  coinsLabel!: Label;
  scoreLabel!: Label;
  costLabel!: Label;
  playButtons!: Node;
  gameTip!: Node;
  awardList!: Node;
  private richGameId = 0;
  private level = 1;
  private cost = 1;
  private coins = 0;
  /**
   * Kept between games, since the reply to a game brings a new path but no new prizes.
   */
  private awards: SquareContent[] = [];
  /**
   * Absent until the first load is done, and again after a lost reply; no game starts without it.
   */
  private board?: Board<SquareContent>;
  private game?: Game;
  private readonly playLock = new RequestLock();
  private readonly boardLock = new RequestLock();

  override onLoad() {
    newBuryingPoint('A_VELQUIN0114000151');
    // During a game the purse already shows the balance from the game's reply, so a refresh is
    // ignored.
    this.listen(gx.account, EVENT_REFRESH_ACCOUNT, () => this.game || this.reloadPurse());
  }

  private reloadPurse() {
    const activityId = gx.account.richManActivityId;
    ActivityLinker(ACTIVITY.richMan, { activityId, activityType: ACTIVITY.richMan })
      .for(this)
      .showMessage(false)
      .request(({ userCoin, selfScore }) => this.setUserInfo(userCoin, selfScore), 'ignore');
  }

  /**
   * Clears the view before the request, so no squares of another board show while this one loads.
   */
  init(richGameId: number, level: number, cost: number) {
    this.richGameId = richGameId;
    this.level = level;
    this.cost = cost;
    this.title.string = lookOf(level).title;
    this.costLabel.string = `消耗      ${cost}个`;
    this.view.setLevel(level);
    this.view.reset();
    this.loadBoard();
  }

  /**
   * `coins` is more than a label's text: `onPlayAll` works out the number of games from it.
   */
  setUserInfo(coins: number, score: number) {
    this.coins = coins;
    this.coinsLabel.string = coins;
    this.scoreLabel.string = score;
  }

  onPlayOnce() {
    this.onPress('A_VELQUIN0114000152');
    const play = () => this.playOnce();
    if (isHidden(HIDE_ONCE_TIP)) return play();
    this.node.addChildByClone(OnceGameTip).init(this.level, this.cost, confirmed(HIDE_ONCE_TIP, play));
  }

  onPlayAll() {
    this.onPress('A_VELQUIN0114000153');
    const play = () => this.playAll();
    if (isHidden(HIDE_ALL_TIP)) return play();
    // Only whole games count: 47 coins at 10 each give 4 games, and the tip names a cost of 40.
    const games = Math.floor(this.coins / this.cost);
    this.node
      .addChildByClone(AllGameTip)
      .init(this.level, games * this.cost, games, confirmed(HIDE_ALL_TIP, play));
  }

  onDiceClick() {
    this.onPress('A_VELQUIN0114000154');
    this.throwDie();
  }

  onBack() {
    newBuryingPoint('A_VELQUIN0114000155', { classify: this.level });
    closePopup(this);
  }

  /** Playing here counts as activity in the room behind the popup. */
  private onPress(event: string) {
    if (gx.ControlManager) gx.ControlManager.sendPeriod = 0;
    newBuryingPoint(event, { classify: this.level });
  }

  private loadBoard() {
    // `playOnce` asks for a board each time it finds none, so impatient presses must not pile up
    // requests.
    if (this.boardLock.isHeld) return;
    // The prizes are sorted by `seq`, since their order decides how they are laid on the squares.
    // The copy leaves the reply as it came.
    loadContent(
      this,
      Linker('GetRichGameInfo', { richGameId: this.richGameId }).holding(this.boardLock),
      ({ awardConfigs, path }) => {
        // A bomb's negative id doesn't parse as an item.
        this.awards = [...awardConfigs]
          .sort((a, b) => a.seq - b.seq)
          .map(({ bountyTaskAward }) => parseAwards(bountyTaskAward)[0] ?? 'bomb');
        this.showBoard(path);
      },
    );
  }

  /**
   * Serves the first board as well as the one after each game. The list is emptied and `game`
   * cleared here, which brings the play buttons back.
   */
  private showBoard(path: string) {
    this.board = layOutBoard(this.awards, path, () => world.random());
    this.view.reset(this.board?.squares);
    this.awardList.destroyChildren();
    this.setGame(undefined);
  }

  private setGame(game: Game | undefined) {
    this.game = game;
    this.playButtons.active = !game;
    this.gameTip.active = Boolean(game);
  }

  private playOnce() {
    const { board, richGameId } = this;
    if (this.game) return;
    if (!board) {
      Toast('棋盘加载中，请稍后再试').show();
      this.loadBoard();
      return;
    }
    // The lock covers the time until the reply, when `game` isn't set yet; afterwards `game`
    // itself blocks another start.
    Linker('PlayRichGameOnce', { richGameId })
      .holding(this.playLock)
      .finally((end) => {
        if (end !== 'lost') return;
        // If the game was played, the next one has another board.
        this.board = undefined;
        if (this.isValid) this.loadBoard();
      })
      .request((reply) => {
        // The prizes show even if the popup has been closed, but the next board is laid out only
        // while it is open.
        const showNext = this.whileValid(() => this.showBoard(reply.nextPath));
        const end = this.inAnyCase(() => gx.PopupManager.showAwardTipsByData(reply).finally(showNext));
        // Stands after `end` has been made, because a popup that closed before the reply still
        // owes the player a view of the prizes.
        if (!this.isValid) return;
        // Has to come before `throwDie`, which does nothing without a game.
        this.setGame({ board, throws: 0, isMoving: false, end });
        this.setUserInfo(reply.coin, reply.selfScore);
        this.throwDie();
      });
  }

  /**
   * No path is walked, so the current board stays as it is and the prizes show straight away.
   */
  private playAll() {
    if (this.game) return;
    Linker('PlayRichGameAll', { richGameId: this.richGameId })
      .holding(this.playLock)
      .request((reply) => {
        gx.PopupManager.showAwardTipsByData(reply);
        this.setUserInfo(reply.coin, reply.selfScore);
      });
  }

  private throwDie() {
    const { game, view } = this;
    if (!game || game.isMoving) return;
    game.isMoving = true;
    const { landings, squares } = game.board;
    // After the increment `throws` is the number of this throw, counted from 1, and names its row
    // in the list.
    const hops = landings[game.throws++]!;
    // `hops` counts from the start of the walk and not from the last square, so it gives the
    // square by itself.
    const index = squareAfter(hops);
    const content = squares[index]!;
    view.throwTo(hops, () => {
      if (content === 'bomb') return view.explode(index, game.end);
      // The end is passed on as a callback, so neither the next throw nor the summary can overtake
      // the flying prize.
      this.collect(content, view.square(index), game.throws, () => {
        // A path should end on a bomb; one that doesn't ends with its last prize.
        if (game.throws === landings.length) return game.end();
        game.isMoving = false;
        view.dieTip.active = true;
      });
    });
  }

  /** Flies a prize from its square to the list, where it becomes the row of this throw. */
  private collect(prize: ItemCount, square: Node, number: number, done: () => void) {
    const { node, awardList } = this;
    // The middle of the row: -28 for the first throw, -84 for the second, then 56 lower each time.
    const y = (0.5 - number) * ROW_HEIGHT;
    // The icon becomes a child of the popup, so both ends of its flight are converted to the
    // popup's coordinates.
    const from = node.pointFrom(square);
    const to = node.pointFrom(awardList, { x: 0, y });
    const arrive = () => {
      const row = awardList.addChild(build(<AwardLine number={number} prize={prize} y={y} />));
      row.run(scaleTo(0.2, 1, easings.back.out));
      done();
    };
    Sound.playSound('sRichPrize');
    // The time follows the distance: 600 units take 0.4 seconds. The target is absolute, so the
    // short lift before the flight doesn't shift it.
    const flight = jumpTo(Math.hypot(to.x - from.x, to.y - from.y) / FLIGHT_SPEED, to.x, to.y, 80);
    node
      .addChild(build(<ItemIcon propId={prize.propId} size={60} {...from} />))
      .run(sequence(moveBy(0.15, 0, 40), delay(0.15), flight, call(arrive), removeSelf()));
  }
}

/** The callback for a tip's "确定": calls `play`, and turns the tip off for good if its box was ticked. */
const confirmed = (tip: string, play: () => void) => (hides: boolean) => {
  if (hides) gx.GameManager.setLocalStorage(tip, 'true');
  play();
};

/**
 * Built at a scale of 0.6, from which `collect` lets it grow to full size. It is 8 units lower
 * than its row, which leaves a gap to the next.
 */
const AwardLine = ({ number, prize, y }: { number: number; prize: ItemCount; y: number }) => (
  <Panel picture="purse" width={184} height={ROW_HEIGHT - 8} y={y} scale={0.6}>
    <Label {...text.count} string={String(number)} x={-68} />
    <ItemIcon propId={prize.propId} size={30} x={-32} />
    <Label {...text.gold} string={countText(prize, 'wWhole')} size={24} anchorX={0} x={-10} fit={90} />
  </Panel>
);

/**
 * The play buttons and the text about a running game share the bottom of the frame; `setGame`
 * shows one or the other.
 */
export default screen(RichManPlayPop, (pop, part) => (
  <FeatureFrame
    look="night"
    titleRef={part.title}
    width={1180}
    height={664}
    y={-14}
    onClose={() => pop.onBack()}
  >
    <Island ref={part.view} onDie={() => pop.onDiceClick()} x={-184} y={42} />
    <Purse picture="rich_man_coin" caption="活动币" ref={part.coinsLabel} x={450} y={236} />
    <Purse picture="star" caption="积分" ref={part.scoreLabel} x={450} y={176} />
    <FrameWell width={212} height={330} x={448} y={-28}>
      <Label {...text.gold} string="本局奖励" y={134} />
      <node name="awardList" nodeRef={part.awardList} y={106} />
    </FrameWell>
    <Sprite picture="rich-bomb" width={44} height={44} x={-522} y={-248} />
    <Label {...text.body} string="走到炸弹处结束本局大富翁之旅" size={21} anchorX={0} x={-494} y={-250} />
    <node nodeRef={part.playButtons} y={-250}>
      <Label {...text.body} ref={part.costLabel} size={30} anchorX={0} x={-160} />
      <Sprite picture="rich_man_coin" width={30} height={30} x={-83} />
      <PushButton text="玩一局" click={() => pop.onPlayOnce()} width={220} height={88} x={110} />
      <PushButton
        look="green"
        text="一键领取"
        click={() => pop.onPlayAll()}
        width={240}
        height={72}
        x={400}
        y={12}
      />
      <Label {...text.count} string="消耗所有 直接获得奖励" size={18} x={400} y={-36} />
    </node>
    <Label
      {...text.gold}
      nodeRef={part.gameTip}
      string="大富翁之旅进行中…"
      size={32}
      x={160}
      y={-250}
      active={false}
    />
  </FeatureFrame>
));
