/*
 * Shows one scratch card at a time and takes it from covered to awarded. `init` picks the look and
 * calls `nextCard`, which covers the card and asks for its grade. Touches then drive `state`
 * through `enter`, which also sets the buttons. The first touch sends the request that spends the
 * card, and the scratching goes on without waiting for it. Whichever ends last, the look at the
 * open card or the request, leads to `showAward`, which shows the awards or, after a failure,
 * starts again with `nextCard`.
 */
import {
  type Button,
  build,
  Component,
  easings,
  fadeOut,
  forever,
  Label,
  moveBy,
  type Node,
  removeSelf,
  ScratchMask,
  Sprite,
  scaleTo,
  screen,
  sequence,
  TOUCH_CANCEL,
  TOUCH_END,
  TOUCH_MOVE,
  TOUCH_START,
  type Touch,
  together,
  world,
} from '#engine';
import { closePopup, gx, Linker, RequestLock, rand, Sound } from '#framework';
import { CloseButton, FeatureFrame, Panel, PushButton, Sparkles, text } from '#ui';
import { CARD_NAMES, type CardKind, GRADES, TypeMap } from './card-types.ts';
import { CARD_LOOKS, magicText } from './looks.ts';
import { type CardCounts, useCardsRequest } from './use-cards.ts';

const GUIDE_KEY = 'IS_GUAKA_GUID';
/**
 * Cover, mask and sparkles share this size so that they line up; the rim around them adds 36 to
 * both sides.
 */
const AREA = { width: 620, height: 220 };
/** The strokes must span more than this share of the area's width, and of its height. */
const REVEAL_SHARE = 1 / 3;
/** Seconds between the reveal and the awards. */
const LOOK_SECONDS = 1;
/** Milliseconds between two scratching sounds. */
const SOUND_GAP = 130;

/** The first picture is the winning symbol: the best grade shows it three times, the last grade never. */
const SYMBOLS = ['scratch-crown', 'scratch-orb', 'scratch-potion'];

/** "revealed" shows the whole card; "waiting" follows until the response has arrived and its awards have closed. */
type State = 'ready' | 'begin' | 'revealed' | 'waiting' | 'finish';

/** Scratches one card after the other with the finger. The first touch spends the card. */
export class ScrapingCardPlayerPop extends Component {
  readonly outsideClose = false;
  superGround!: Node;
  plainGround!: Node;
  cardName!: Label;
  emblem!: Sprite;
  area!: Node;
  mask!: ScratchMask;
  slots!: Node;
  hand!: Node;
  hint!: Node;
  next!: Node;
  close!: Button;
  private kind: CardKind = 'normal';
  private counts?: CardCounts;
  private state: State = 'ready';
  /**
   * Held by the spending request, so that the end of the look can tell whether the response is
   * still due.
   */
  private readonly lock = new RequestLock();
  /** Shows the card's awards, which the player has already been granted. */
  private present?: () => void;
  private soundAt = 0;

  /**
   * `nextCard` comes last because its request is made for `this.kind`.
   */
  init(kind: CardKind, counts: CardCounts) {
    this.kind = kind;
    this.counts = counts;
    this.superGround.active = kind === 'super';
    this.plainGround.active = kind !== 'super';
    this.cardName.string = CARD_NAMES[kind];
    this.emblem.picture = CARD_LOOKS[kind].picture;
    this.nextCard();
  }

  override start() {
    // The pointing finger shows until a card has been touched once; that touch stores the key.
    this.hand.active = !gx.GameManager.getLocalStorage(GUIDE_KEY);
    this.listen(this.area, TOUCH_START, ({ detail }) => this.onTouchStart(detail));
    this.listen(this.area, TOUCH_MOVE, ({ detail }) => this.rub(detail));
    this.listen(this.area, TOUCH_END, () => this.onTouchEnd());
    this.listen(this.area, TOUCH_CANCEL, () => this.onTouchEnd());
  }

  nextCard() {
    this.enter('ready');
    // If the next grade doesn't arrive, the card must not show the last one's.
    for (const slot of this.slots.children) slot.getComponent(Sprite)!.picture = '';
    // A failure is ignored and leaves the slots empty, yet the card can still be scratched. A late
    // grade still fills the slots, as `showGrade` doesn't look at the state.
    Linker('GetGuaGuaKaEndingUrl')
      .append(TypeMap[this.kind])
      .for(this)
      .request(({ awardGrade }) => this.showGrade(awardGrade), 'ignore');
  }

  onGameBack() {
    if (!this.close.disabled) closePopup(this);
  }

  private showGrade(grade: number) {
    // The grade's place in the list is the number of slots without a crown. The second grade has
    // index 1, so slots 0 and 1 get the crown and slot 2 gets one of the other pictures. An
    // unknown grade leaves all slots empty.
    const misses = GRADES.indexOf(grade);
    if (misses < 0) return;
    for (const [index, slot] of this.slots.children.entries()) {
      slot.getComponent(Sprite)!.picture = SYMBOLS[index < SYMBOLS.length - misses ? 0 : rand(1, 2)]!;
    }
  }

  /**
   * Sets the state together with what follows from it. Closing is barred in "begin", "revealed"
   * and "waiting", as a card is being spent or its awards are still to be shown. The hint and the
   * button for the next card share one place, so one hides the other.
   */
  private enter(state: State) {
    this.state = state;
    this.close.disabled = state !== 'ready' && state !== 'finish';
    this.close.node.opacity = this.close.disabled ? 110 : 255;
    this.next.active = state === 'finish';
    this.hint.active = !this.next.active;
    if (state !== 'ready') return;
    // A `present` left from the last card would show old awards again if the next request failed.
    this.mask.cover();
    this.present = undefined;
  }

  private onTouchStart(touch: Touch) {
    // Later strokes on the same card stop here, so lifting the finger too early doesn't spend a
    // second card.
    if (this.state !== 'ready') return;
    gx.GameManager.setLocalStorage(GUIDE_KEY, true);
    this.hand.active = false;
    this.enter('begin');
    useCardsRequest(this.kind, 1)
      .holding(this.lock)
      .finally(() => {
        // In an earlier state the card is still being scratched or looked at; the timer in
        // `onTouchEnd` then calls `showAward`. This relies on the reply having set `present`
        // before.
        if (this.isValid && this.state === 'waiting') this.showAward();
      })
      .request((reply) => {
        const left = reply.userCommonScratchNum;
        // Runs once the awards are closed: with cards left the button for the next one appears,
        // with none the popup closes.
        const showNext = this.whileValid(() => (left > 0 ? this.enter('finish') : closePopup(this)));
        this.present = this.inAnyCase(() => gx.PopupManager.showScraptCardAward(reply, showNext));
        this.counts?.setCount(this.kind, left);
      });
    // Must follow `enter('begin')`, since `rub` ignores touches in other states.
    this.rub(touch);
  }

  private rub(touch: Touch) {
    if (this.state !== 'begin') return;
    this.mask.rub(touch);
    const flake = build(
      <Sprite picture="sparkle" width={30} height={30} {...this.area.fromWorld(touch.point)} />,
    );
    const fall = moveBy(0.5, rand(-40, 40), -rand(40, 90), easings.sine.in);
    // The flake falls and fades within the same half second, then removes itself, so that long
    // scratching doesn't pile up nodes.
    this.area.addChild(flake).run(sequence(together(fall, fadeOut(0.5)), removeSelf()));
    if (world.uptime() < this.soundAt) return;
    // After a sound at 1000 ms, moves before 1130 ms stay silent.
    this.soundAt = world.uptime() + SOUND_GAP;
    Sound.playSound('sScratch');
  }

  private onTouchEnd() {
    const { x, y } = this.mask.rubbed;
    // Strokes add up: one across and a later one downwards open the card together. With a 620 by
    // 220 area they must span more than about 207 and 73. Otherwise the state stays "begin" and
    // the next stroke continues.
    if (this.state !== 'begin' || x <= REVEAL_SHARE || y <= REVEAL_SHARE) return;
    this.enter('revealed');
    this.mask.reveal();
    Sound.playSound('sScratchReveal');
    for (const slot of this.slots.children) {
      slot.run(sequence(scaleTo(0.15, 1.25), scaleTo(0.35, 1, easings.back.out)));
    }
    // The state changes before the lock is checked: a request still running then finds "waiting"
    // when it ends and shows the awards itself.
    this.after(LOOK_SECONDS, () => {
      this.enter('waiting');
      if (!this.lock.isHeld) this.showAward();
    });
  }

  private showAward() {
    // After a failure the server may still have spent the card, so the grade is requested again.
    if (this.present) this.present();
    else this.nextCard();
  }
}

const CARD = { width: 780, height: 540 };
/**
 * Both moves cancel out, so the finger returns to its start every 1.6 seconds and doesn't drift.
 */
const sweep = forever(moveBy(0.8, 320, 70, easings.sine.inOut), moveBy(0.8, -320, -70, easings.sine.inOut));

/**
 * The prize picture lies above the cover inside the mask, which lets it through where the finger
 * has rubbed; the cover itself stays whole.
 */
export default screen(ScrapingCardPlayerPop, (pop, part) => (
  <node {...CARD}>
    <FeatureFrame nodeRef={part.superGround} look="ember" {...CARD} closable={false} active={false} />
    <FeatureFrame nodeRef={part.plainGround} look="night" {...CARD} closable={false} />
    <Sprite ref={part.emblem} width={110} height={110} x={-190} y={180} />
    <Label {...text.gold} ref={part.cardName} size={46} x={30} y={180} />
    <Panel picture="frame-rim" width={AREA.width + 36} height={AREA.height + 36} y={-10} zOrder={1} />
    <node name="area" nodeRef={part.area} {...AREA} y={-10}>
      <Sprite picture="scratch-cover" {...AREA} />
      <Label string="刮 奖 区" size={64} bold color={0x7c83a8} />
      <ScratchMask ref={part.mask} {...AREA}>
        <Sprite picture="white" {...AREA} color={0xffeab8} />
        {[-200, 0, 200].map((x) => (
          <Sprite picture="rays" width={200} height={200} x={x} color={0xffb43c} />
        ))}
        <node name="slots" nodeRef={part.slots}>
          {[-200, 0, 200].map((x) => (
            <Sprite width={140} height={140} x={x} />
          ))}
        </node>
        <Sparkles {...AREA} />
      </ScratchMask>
    </node>
    <Sprite
      nodeRef={part.hand}
      picture="finger"
      width={100}
      height={100}
      x={-150}
      y={-80}
      zOrder={2}
      ref={(it) => it.node.run(sweep)}
    />
    <Label {...magicText} nodeRef={part.hint} string="刮开涂层，皇冠越多，奖励越高" size={26} y={-190} />
    <PushButton
      nodeRef={part.next}
      text="下一张卷轴"
      width={260}
      y={-192}
      active={false}
      click={() => pop.nextCard()}
    />
    <CloseButton ref={part.close} x={CARD.width / 2 - 16} y={CARD.height / 2 - 16} />
  </node>
));
