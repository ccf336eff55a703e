/*
 * Draws the arena's three cards and keeps the button of each in step with the clock. `initView`
 * fills in the fixed texts, then `updatebtnState` runs at once and again on each tick, turning the
 * match and the player's cannon level into a state. The subclasses store that state, and
 * `onBtnClick` acts on it: it enters the room, opens a popup or shows a toast. The `Card` template
 * supplies the common nodes through refs, and each exported screen adds its own texts, pictures
 * and decorations.
 */
import {
  type Children,
  type Clip,
  Clips,
  Component,
  easings,
  Label,
  type Node,
  type Parts,
  Sprite,
  screen,
} from '#engine';
import { gx, newBuryingPoint, Popup, Toast } from '#framework';
import { FittedFish, SeaWindow, type WindowLook } from '#src/room/art/sea-window.tsx';
import { colors, Panel, PushButton, Sparkles, type TextButton, TIME_TICK, type TimeTick, text } from '#ui';
import {
  CARD_STATE,
  type CardState,
  cardStateOf,
  requiredLevel,
  STATE_TEXTS,
  type StormState,
  stormStateOf,
} from './card-states.ts';
import type { MatchEntry } from './endpoints.ts';

/** What the arena's cards share: their hours, and a button or a lock that follows the clock. */
abstract class ArenaCard extends Component {
  /**
   * `Card` fills these four fields through its refs. `initView` writes to them straight away, so a
   * card's template must provide them all.
   */
  timeLabel!: Label;
  playBtn!: TextButton;
  btnUnlockPao!: Node;
  btnUnlockPaoNum!: Label;

  initView(match: MatchEntry, ticker: TimeTick) {
    this.timeLabel.string = `每日${match.matchStartTime}-${match.matchEndTime}`;
    this.btnUnlockPaoNum.string = `${requiredLevel(match)}倍炮解锁`;
    // The handler keeps hold of this `match`, so later ticks judge the same entry that was passed
    // in here.
    this.listen(ticker.node, TIME_TICK, () => this.updatebtnState(match, ticker));
    // Sets the button at once; otherwise it would keep the template's look until the first tick.
    this.updatebtnState(match, ticker);
  }

  /**
   * Runs once from `initView` and then on each tick, so it must bear being repeated. It also has
   * to store the state that `onBtnClick` will read.
   */
  abstract updatebtnState(match: MatchEntry, ticker: TimeTick): void;
  abstract onBtnClick(): void;

  /** Without a caption, the lock shows in place of the button. A grey button answers taps like the rest of the card. */
  protected showButton(caption: string | undefined, isOpen: boolean) {
    // Exactly one of the lock and the button is active. The template places them at almost the
    // same spot (y -188 and -190), so both at once would overlap.
    this.btnUnlockPao.active = !caption;
    this.playBtn.node.active = Boolean(caption);
    this.playBtn.text = caption ?? '';
    this.playBtn.setLook(isOpen ? 'main' : 'off');
  }
}

const showLock = (match: MatchEntry) => Toast(`解锁${requiredLevel(match)}倍炮后方可参与`).show();

/**
 * Indexed by `dataType`: the first set belongs to the daily match, the second to the grand match.
 */
const EVENTS = [
  {
    shown: 'A_VELQUIN0116000988',
    click: 'A_VELQUIN0114000929',
    resume: 'A_VELQUIN0116000993',
    rank: 'A_VELQUIN0116000996',
  },
  {
    shown: 'A_VELQUIN0116000999',
    click: 'A_VELQUIN0114000930',
    resume: 'A_VELQUIN0116001004',
    rank: 'A_VELQUIN0116001007',
  },
] as const;

/** The card of the daily or the grand match. */
export class ArSignUpPrefeb extends ArenaCard {
  private match?: MatchEntry;
  private state?: CardState;

  private get dataType() {
    // Match type 1 gives 0 and everything else gives 1, including a match that isn't set yet. The
    // same number picks the event set and is handed to the ranking popup.
    return this.match?.matchType === 1 ? 0 : 1;
  }

  override initView(match: MatchEntry, ticker: TimeTick) {
    // Must come before `dataType` is read on the next line; without a match, a daily card would
    // report the grand match's event.
    this.match = match;
    newBuryingPoint(EVENTS[this.dataType].shown);
    super.initView(match, ticker);
  }

  updatebtnState(match: MatchEntry, ticker: TimeTick) {
    // The cannon level is read anew on each tick, so a player who reaches the required level sees
    // the lock go at the next one.
    const state = cardStateOf(match, ticker, gx.account.ownCannonLevel);
    // Leaves the button alone while nothing has changed. The first call gets past this, since
    // `state` starts undefined and even `SIGN_OPEN` (0) differs from that.
    if (state === this.state) return;
    this.state = state;
    // `LEVEL_LOCKED` has no entry in `STATE_TEXTS`; the undefined caption is what makes
    // `showButton` bring up the lock.
    const caption = state === CARD_STATE.LEVEL_LOCKED ? undefined : STATE_TEXTS[state];
    // The button is lit only where a tap can lead into a play. `SIGN_STOPPED` and `NO_MATCH` keep
    // their caption on a grey button.
    this.showButton(caption, state === CARD_STATE.SIGN_OPEN || state === CARD_STATE.SIGNED);
  }

  onBtnClick() {
    // The tap acts on the state worked out at the last tick, which is the one the player sees, and
    // doesn't compute it again.
    const { match, state, dataType } = this;
    if (!match) return;
    const events = EVENTS[dataType];
    newBuryingPoint(events.click, { start_type: state });
    if (state === CARD_STATE.SIGNED) {
      gx.SceneManager.enterFightRoom(match.matchType, match);
      newBuryingPoint(events.resume);
    } else if (state === CARD_STATE.LEVEL_LOCKED) {
      showLock(match);
    } else {
      // Reached when sign-up is open or stopped and when no match is running. The ranking opens in
      // each case, and the popup receives the state to tell them apart.
      newBuryingPoint(events.rank);
      Popup('ArenaRankPop').show((pop) => pop.init(dataType, match, state));
    }
  }
}

const TIP_SECONDS = 5;
/**
 * The undefined text for `STORM_LOCKED` makes `showButton` put the lock in place of the button.
 */
const STORM_TEXTS = { STORM_OPEN: '立即参与', STORM_CLOSED: '暂未开放', STORM_LOCKED: undefined };

export class WarheadStormPrefab extends ArenaCard {
  tipNode!: Node;
  private match?: MatchEntry;
  private state?: StormState;

  override initView(match: MatchEntry, ticker: TimeTick) {
    this.match = match;
    super.initView(match, ticker);
    // Hides the speech bubble for good; nothing here turns it on again while the card lives.
    this.after(TIP_SECONDS, () => {
      this.tipNode.active = false;
    });
  }

  updatebtnState(match: MatchEntry, ticker: TimeTick) {
    // Unlike the sign-up card, this one sets the button again on each tick, even when the state is
    // the same.
    this.state = stormStateOf(match, ticker, gx.account.ownCannonLevel);
    this.showButton(STORM_TEXTS[this.state], this.state === 'STORM_OPEN');
  }

  onBtnClick() {
    if (!this.match) return;
    if (this.state === 'STORM_LOCKED') {
      showLock(this.match);
    } else if (this.state === 'STORM_CLOSED') {
      Toast('不在开放时间内').show();
    } else {
      Popup('WarheadStormPop').show((pop) => pop.init());
      newBuryingPoint('A_VELQUIN0116000201');
    }
  }
}

/**
 * The track names address the sprites called "rays" and "hero" inside `Card`, so renaming one
 * there means changing it here too. The hero rises 14 by second 2 and is back at 0 by second 4, so
 * its loop has no jump.
 */
const hover = (name: string): Clip => ({
  name,
  times: Number.POSITIVE_INFINITY,
  tracks: {
    'rays/rotation': [
      [0, 0],
      [4, 30],
    ],
    'hero/y': [
      [0, 0],
      [2, 14, easings.sine.inOut],
      [4, 0, easings.sine.inOut],
    ],
  },
});

/**
 * What differs between the cards. `clip` only names the hover animation, whose movement is the
 * same for each card, while `children` are drawn above the title and below the slogan.
 */
interface CardProps {
  card: ArenaCard;
  part: Parts<ArenaCard>;
  title: string;
  slogan: string;
  ground: string;
  look: WindowLook;
  clip: string;
  hero: string;
  children?: Children;
}

/**
 * The window and the button both call `onBtnClick`, so a tap works anywhere on the card, also
 * while the lock has replaced the button. The lock starts inactive until `showButton` decides.
 */
const Card = ({ card, part, title, slogan, ground, look, clip, hero, children }: CardProps) => (
  <SeaWindow width={340} height={490} ground={ground} look={look} click={() => card.onBtnClick()}>
    <Clips clips={[hover(clip)]} playsOnLoad y={40}>
      <Sprite name="rays" picture="rays" width={330} height={330} color={0xfff0a0} opacity={190} />
      <Sprite name="hero" picture={hero} width={190} height={190} />
    </Clips>
    <Sparkles width={280} height={240} y={40} />
    <Sprite picture="arena-band" width={320} height={72} y={188} />
    <Label
      {...text.title}
      string={title}
      size={46}
      color={colors.gold}
      outline={{ color: 0x4e0a1c, width: 9 }}
      y={190}
    />
    {children}
    <Label {...text.count} string={slogan} size={24} y={-88} />
    <Panel picture="purse" width={250} height={38} y={-128}>
      <Label {...text.body} ref={part.timeLabel} size={21} fit={226} />
    </Panel>
    <PushButton ref={part.playBtn} width={250} height={76} y={-190} click={() => card.onBtnClick()} />
    <Panel nodeRef={part.btnUnlockPao} picture="toast" width={270} height={70} y={-188} active={false}>
      <Sprite picture="icon-lock" width={44} height={44} x={-96} />
      <Label {...text.gold} ref={part.btnUnlockPaoNum} x={20} fit={180} />
    </Panel>
  </SeaWindow>
);

export const DailyCard = screen(ArSignUpPrefeb, (card, part) => (
  <Card
    card={card}
    part={part}
    title="话费赛"
    slogan="免费开炮 赢取话费"
    ground="floor-201"
    look="window"
    clip="richangsai"
    hero="cardHF"
  >
    <FittedFish kind="fish_hudieyu" width={100} height={90} x={-100} y={-24} />
  </Card>
));

/**
 * Has the same component as `DailyCard` and differs only in looks. Whether it behaves as daily or
 * grand depends on the `matchType` given to `initView`, so screen and match must be paired
 * correctly by the caller.
 */
export const GrandCard = screen(ArSignUpPrefeb, (card, part) => (
  <Card
    card={card}
    part={part}
    title="大奖赛"
    slogan="高手对决 争夺弹头"
    ground="floor-202"
    look="window-gold"
    clip="dajiangsai"
    hero="icon-rank"
  >
    <Sprite picture="coins-3" width={110} height={96} x={-92} y={-22} />
    <Sprite picture="warhead3" width={96} height={96} x={96} y={-18} />
  </Card>
));

/**
 * The only card with a `tipNode`, which `WarheadStormPrefab` needs for its timer.
 */
export const StormCard = screen(WarheadStormPrefab, (card, part) => (
  <Card
    card={card}
    part={part}
    title="弹头风暴"
    slogan="风暴来袭 赢取弹头"
    ground="floor-3"
    look="window-epic"
    clip="storm"
    hero="arena-storm"
  >
    <Sprite picture="warhead2" width={90} height={90} x={-96} y={-14} />
    <Sprite picture="warhead4" width={90} height={90} x={96} y={10} />
    <Panel nodeRef={part.tipNode} picture="bubble" width={220} height={50} y={120}>
      <Label {...text.gold} size={22} string="海量弹头等你拿！" />
    </Panel>
  </Card>
));
