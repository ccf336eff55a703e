/*
 * Runs one round of a card draw. The level's prizes are dealt face up; the draw button or a
 * countdown starts the shuffle, and then a tap or a second countdown picks a card. The pick asks
 * the server for the award, which is put on the chosen card whatever was dealt there, while the
 * other cards share the remaining prizes. The chosen card finally flies to the cannon and the
 * popup closes. Replies may arrive after the screen is gone, so the account and the menu panel are
 * updated before any check that it is still valid.
 */
import {
  Button,
  Clips,
  Component,
  call,
  easings,
  having,
  jumpTo,
  Label,
  type Node,
  rotateBy,
  Sprite,
  scaleTo,
  screen,
  sequence,
  together,
} from '#engine';
import { closePopup, gx, Linker, rand, Sound, shuffle } from '#framework';
import { PHONE_CREDIT } from '#platform';
import { Countdown, colors, Panel, PushButton, Sway, TurningRays, text } from '#ui';
import { deal, SLOT_NAMES, shuffleCards, slotPosition } from './card-clips.ts';
import type { DrawLevel, DrawPrize } from './endpoints.ts';
import { CARD, FreeDrawItem, PrizeCard } from './free-draw-item.tsx';
import { hintOnce } from './levels.ts';

/** Seconds after which the game shuffles, and then picks, for the player. */
const AUTO_PLAY_SECONDS = 15;
/**
 * Half a flip: a card takes 0.4 seconds in all. Counted from the reply, the chosen card turns
 * until 0.4, the others from 0.6 to 1.0, and the flight lasts from 1.5 to 2.3.
 */
const FLIP_SECONDS = 0.2;
const OTHERS_FLIP_AT = 0.6;
const FLIGHT = { at: 1.5, seconds: 0.8, height: 400, degrees: 450 };

const cardOf = (slot: Node) => slot.find('card', FreeDrawItem)!;

/** Deals a level's six prizes, shuffles them, and lets the player pick one. The server decides what it is. */
export class DrawAnimation extends Component {
  readonly outsideClose = false;
  countDown!: Node;
  countDownNumber!: Countdown;
  drawButton!: Node;
  drawFinishAnim!: Node;
  drawChooseAnim!: Node;

  private level: DrawLevel = { type: 0, kill: 0, score: 0, props: [] };
  private canPick = false;
  private tapHand?: Node;

  private get slots() {
    return SLOT_NAMES.map((name) => this.node.find(name)!);
  }

  override onLoad() {
    this.tapHand = hintOnce(2, this.drawButton);
  }

  /**
   * Also the way back after a failed draw, so it sets all faces again from the level instead of
   * relying on what the cards last showed.
   */
  initAnim(level: DrawLevel) {
    this.level = level;
    for (const [index, slot] of this.slots.entries()) showPrize(slot, level.props[index]);
    this.play(deal.name, () => {
      this.drawButton.active = true;
      this.startCountdown(() => this.onShuffleClick());
    });
  }

  /**
   * Reached by the button or by the countdown. Stopping the one and hiding the other keeps the
   * shuffle from starting twice.
   */
  onShuffleClick() {
    this.tapHand?.destroy();
    this.tapHand = undefined;
    this.stopCountdown();
    this.drawButton.active = false;
    this.play(shuffleCards.name, () =>
      this.after(0.1, () => {
        // Picking opens only here, after the shuffle has ended; the card buttons themselves can be
        // clicked from the start.
        this.canPick = this.drawFinishAnim.active = true;
        this.startCountdown(() => this.pick(rand(0, SLOT_NAMES.length - 1)));
      }),
    );
  }

  /** Called by the shuffle clip while the cards stand on edge. */
  hideFaces() {
    for (const slot of this.slots) cardOf(slot).node.active = false;
  }

  private play(clip: string, done: () => void) {
    Sound.playSound('sDrawShuffle');
    // An interrupted clip doesn't call `done`, so the round advances only from a clip that played
    // to its end.
    this.node.getComponent(Clips)!.play(clip, { onEnd: (completed) => completed && done() });
  }

  private startCountdown(onZero: () => void) {
    this.countDown.active = true;
    this.countDownNumber.countDown(AUTO_PLAY_SECONDS, onZero);
  }

  private stopCountdown() {
    this.countDownNumber.stop();
    this.countDown.active = false;
  }

  pick(index: number) {
    if (!this.canPick) return;
    // Cleared before the request goes out, so a second tap can't send another one.
    this.canPick = this.drawFinishAnim.active = false;
    this.stopCountdown();
    Linker('GetDrawReward', { type: this.level.type })
      .finally((end) => {
        // A success is handled by the reply callback below. Of the other ends, two offer a retry
        // and the rest close the popup.
        if (!this.isValid || end === 'success') return;
        // A lost draw can be repeated safely: each one needs new catches. One that was granted is over.
        if (end === 'failure' || end === 'lost') this.offerRetry();
        else closePopup(this);
      })
      .request((reply) => {
        const panel = gx.ControlManager?.menuLayer?.freeDrawPanel;
        panel?.onDrawn();
        if (this.level.type === 0) panel?.initFirstData();
        this.onPrize(index, reply.award);
      });
  }

  private offerRetry() {
    gx.PopupManager.showDialogPop(
      '当前网络环境不佳，是否重新抽奖',
      this.whileValid(() => this.initAnim(this.level)),
      this.whileValid(() => closePopup(this)),
    );
  }

  private onPrize(index: number, award: DrawPrize) {
    const { props } = this.level;
    if (Number(award.id) === PHONE_CREDIT) gx.account.phoneConfig.refreshData();
    const row = { propId: Number(award.id), propNumAdd: award.count };
    // The tip is for a player who has closed the screen; otherwise the cards show the award. It
    // must be set up before the return below, which a closed screen doesn't get past.
    const onRevealed = this.inAnyCase(() => this.isValid || gx.PopupManager.showAwardTips([row]));
    if (!this.isValid) return;
    const chosen = this.slots[index]!;
    // Ids and counts are compared as numbers, since either side may hold them as strings.
    const won = props.findIndex(
      ({ id, count }) => Number(id) === Number(award.id) && Number(count) === Number(award.count),
    );
    // Removes one entry only, so a second prize of the same kind still turns up on another card.
    // With six prizes and `won` at 2, five are left for five cards. Without a match `won` is -1,
    // nothing is removed and one prize stays unshown.
    const rest = shuffle(props.filter((_, index) => index !== won));
    this.flip(chosen, award, true);
    this.after(OTHERS_FLIP_AT, () => {
      onRevealed();
      for (const slot of this.slots) if (slot !== chosen) this.flip(slot, rest.shift(), false);
    });
    this.after(FLIGHT.at, () => this.flyToCannon(chosen));
  }

  /**
   * The face is swapped when the card has shrunk to zero width, 0.2 seconds in, so the change
   * can't be seen.
   */
  private flip(slot: Node, prize: DrawPrize | undefined, isChosen: boolean) {
    const card = cardOf(slot);
    card.mask.active = !isChosen;
    const turn = sequence(
      scaleTo(FLIP_SECONDS, 0, 1),
      call(() => showPrize(slot, prize)),
      scaleTo(FLIP_SECONDS, 1, 1),
    );
    slot.run(turn, (finished) => {
      if (!finished || !isChosen) return;
      Sound.playSound('sAcceptAward');
      card.glow.active = this.drawChooseAnim.active = true;
      this.drawChooseAnim.setPosition(slot.position);
    });
  }

  private flyToCannon(slot: Node) {
    const cannon = gx.ControlManager?.battery?.getCannonPosition();
    if (!cannon) {
      closePopup(this);
      return;
    }
    const { seconds, height, degrees } = FLIGHT;
    this.drawChooseAnim.active = false;
    slot.bringTo(1);
    // The quintic easing holds back the shrinking: halfway through the flight the card still has
    // about 97% of its size.
    const flight = together(
      rotateBy(seconds, degrees),
      jumpTo(seconds, cannon.x, cannon.y, height),
      scaleTo(seconds, 0, easings.quint.in),
    );
    slot.run(flight, (finished) => finished && closePopup(this));
  }
}

/**
 * Without a prize the face is hidden and the slot's card back shows.
 */
function showPrize(slot: Node, prize?: DrawPrize) {
  const card = cardOf(slot);
  card.node.active = prize !== undefined;
  if (prize) card.initView(prize);
}

/**
 * The slot names and the name `card` are what the lookups in the class search for, and both clips
 * must be listed here to be played by name.
 */
export default screen(DrawAnimation, (it, part) => (
  <node width={760} height={640} also={having(Clips, { clips: [deal, shuffleCards] })}>
    <Panel picture="draw-table" width={720} height={540} y={30} />
    <Sprite picture="halo" width={760} height={560} y={30} color={0xff7ae0} opacity={130} />
    <Label
      {...text.title}
      string="幸运翻牌"
      size={46}
      color={colors.gold}
      outline={{ color: 0x3a0a70, width: 10 }}
      y={302}
    />
    <node ref={part.drawChooseAnim} active={false}>
      <TurningRays size={480} seconds={8} color={0xffe04a} />
    </node>
    {SLOT_NAMES.map((name, index) => (
      <Button name={name} {...CARD} {...slotPosition(index)} shrinks={false} click={() => it.pick(index)}>
        <Sprite picture="draw-card-back" width={146} height={194} />
        <PrizeCard name="card" active={false} />
      </Button>
    ))}
    <Sprite
      nodeRef={part.countDown}
      picture="menu-round-red"
      width={88}
      height={92}
      x={340}
      y={280}
      active={false}
    >
      <Countdown ref={part.countDownNumber} write={String} font="white" size={38} y={2} />
    </Sprite>
    <PushButton
      nodeRef={part.drawButton}
      text="开始抽奖"
      width={260}
      height={88}
      y={-290}
      active={false}
      click={() => it.onShuffleClick()}
    />
    <node ref={part.drawFinishAnim} active={false} also={having(Sway, { y: 8, seconds: 1 })}>
      <Label {...text.gold} string="请选择一张牌" size={40} y={-290} />
    </node>
  </node>
));
