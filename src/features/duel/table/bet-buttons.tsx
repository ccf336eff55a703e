/*
 * Draws the bet buttons and plays a weapon's part in the fight. A button gets its name and odds
 * from setBetData, shows the totals passed to it, and sends a click on to the player's seat.
 * During a fight a chosen weapon is woken by onBattelBegin and then fired by shot, which after the
 * wind-up sends either a bullet or the final beam. Both report to the button layer, and the end of
 * the beam emits CROWN_BROKEN. Weapon shots are drawn in the parent's space, so the buttons must
 * be direct children of the node that has the crown at its origin.
 */
import {
  Component,
  call,
  delay,
  easings,
  fadeIn,
  fadeOut,
  Label,
  moveTo,
  type Node,
  type NodeProps,
  type Parts,
  radiansToDegrees,
  repeat,
  type Size,
  Sprite,
  scaleTo,
  screen,
  sequence,
  tintTo,
  together,
} from '#engine';
import { gx, Sound } from '#framework';
import type { DuelPlayConfig } from '#platform';
import { colors, formatAmount, Panel, text } from '#ui';
import { DuelConstant, type Side, type WinnerType, winnerTypeOf } from '../constants.ts';
import { captionText, Light, LOOKS, NIGHT, pictureOfBet, playEffect, shimmer } from '../looks.tsx';
import { DuelCannonControl } from '../seats/batteries.ts';
import { CROWN_BROKEN } from './events.ts';
import { type Fighter, FighterView, FLIGHT, WIND_UP } from './fighter.tsx';

const OWN_BET_COLOR = 0xe4bc06;
const BEAM_LENGTH = 300;
export const BEAM_SECONDS = 1;

/** Something to bet on, with its odds, the player's total and the world's total. */
export class BaseButton extends Component {
  betData: DuelPlayConfig | undefined;
  /** The player's total on this bet. */
  userBet = 0;
  plate!: Node;
  nameLabel!: Label;
  oddsLabel!: Label;
  userBetLabel!: Label;
  totalBetLabel!: Label;
  winNode!: Node;

  get betId() {
    return this.betData?.id;
  }

  setBetData(entry: DuelPlayConfig) {
    this.betData = entry;
    this.nameLabel.string = entry.playName;
    this.oddsLabel.string = `X${entry.playScore}`;
  }

  /**
   * Sets the total without the bounce, for totals that are restored in bulk.
   */
  setUserBetValue(coins: number) {
    this.userBet = coins;
    this.userBetLabel.string = formatAmount(coins, 'wanAlways');
    this.userBetLabel.color = coins ? OWN_BET_COLOR : colors.white;
  }

  setUserBet(coins: number) {
    const { node } = this.userBetLabel;
    this.setUserBetValue(coins);
    // The bounce is skipped while one is running, so quick bets in a row don't pile up scale
    // actions on the label.
    if (!node.actionCount) node.run(sequence(scaleTo(0.1, 1.2), scaleTo(0.1, 1)));
  }

  setWorldBet(coins: number) {
    this.totalBetLabel.string = formatAmount(coins, 'wanAlways');
  }

  /**
   * Only passes the bet to the seat. The totals here change when the setters are called, not on
   * the click.
   */
  onButtonClick() {
    const seat = gx.ControlManager?.battery;
    if (seat instanceof DuelCannonControl && this.betData) seat.bet(this.betData.id);
  }

  /** A bet's shot has arrived. */
  onItemSelected() {
    const { width, height } = this.plate;
    playEffect(
      this.plate,
      <Glow width={width} height={height} />,
      together(scaleTo(0.35, 1.1, easings.quad.out), fadeOut(0.35)),
    );
  }

  /**
   * The shimmer goes on until clear stops it and hides the frame.
   */
  onItemWin() {
    this.winNode.active = true;
    this.winNode.run(shimmer);
  }

  clear() {
    this.setUserBet(0);
    this.setWorldBet(0);
    this.winNode.stopActions();
    this.winNode.active = false;
  }
}

/** A bet on the outcome. Those of the two sides hold their fighter. */
export class WinnerButton extends BaseButton {
  fighter?: Fighter;
  speakNode?: Node;
  spealLabel?: Label;

  /**
   * Undefined before the config has been set and for bets that aren't on the outcome. The layer
   * plans such a fight as a draw and poses no fighter.
   */
  getWinnerType() {
    const { betData } = this;
    return betData?.playType === DuelConstant.PLAY_TYPE.WINNER ? winnerTypeOf(betData.playResult) : undefined;
  }

  override onItemSelected() {
    super.onItemSelected();
    Sound.playSound('sDuelWinnerBet');
  }

  speak(words: string, seconds: number) {
    const { speakNode, spealLabel } = this;
    // The draw button has no speech bubble, so there is nothing to show.
    if (!speakNode || !spealLabel) return;
    spealLabel.string = words;
    speakNode.active = true;
    speakNode.scale = 0;
    speakNode.run(scaleTo(0.25, 1, easings.back.out));
    // Drops the timer of earlier words. Otherwise words shown for 3 seconds would, after 2 of
    // them, leave only 1 second to the words that replace them.
    this.cancelTimers();
    this.after(seconds, () => this.hideSpeak());
  }

  hideSpeak() {
    if (this.speakNode) this.speakNode.active = false;
  }

  override clear() {
    super.clear();
    this.hideSpeak();
    this.fighter?.reset();
  }
}

/** A bet on one side's weapon. The weapon that is chosen fires at the crown during the fight. */
export class WeaponButton extends BaseButton {
  icon!: Sprite;
  lightAnimNode!: Node;

  /**
   * Anything but a red weapon bet counts as blue, also a button whose config isn't set yet.
   */
  private get side(): Side {
    return this.betData?.playType === DuelConstant.PLAY_TYPE.WEAPON_RED ? 'red' : 'blue';
  }

  override setBetData(entry: DuelPlayConfig) {
    // Has to come first: `side`, which picks the light's color below, reads the stored entry.
    super.setBetData(entry);
    this.icon.picture = pictureOfBet(entry.id);
    this.lightAnimNode.color = LOOKS[this.side].light;
  }

  override onItemSelected() {
    super.onItemSelected();
    this.flash(0.35);
    Sound.playSound('sDuelWeaponBet');
  }

  onBattelBegin() {
    this.lightAnimNode.active = true;
    this.lightAnimNode.run(shimmer);
    this.flash(0.9);
    Sound.playSound('sDuelWeaponWakeup');
  }

  /** Darkens the button while another weapon fights. */
  dim() {
    this.node.run(tintTo(0.3, 0x70708c));
  }

  shot(isLastHit: boolean) {
    this.flash(WIND_UP);
    // The icon swells during the wind-up and snaps back just as the shot leaves.
    this.icon.node.run(sequence(scaleTo(WIND_UP, 1.35), scaleTo(0.1, 1)));
    // Cancelled by clear, so a round that is reset during the wind-up sends no shot.
    this.after(WIND_UP, () => (isLastHit ? this.shotLastHit() : this.shotBullet()));
  }

  private shotBullet() {
    const { x, y, rotation } = this.aimFrom(80);
    const easing = easings.power(3).out;
    // Stretches the bullet to three times its length in the first half of the flight and back in
    // the second.
    const stretch = sequence(scaleTo(FLIGHT / 2, 1, 3, easing), scaleTo(FLIGHT / 2, 1, 1, easing));
    // Runs when the bullet arrives, so the explosion and the enemy's flinch coincide with the
    // impact.
    const hit = call(() => {
      gx.DuelManager?.effectLayer.playBaoDian(this.side);
      gx.DuelManager?.buttonsLayer.onHit(this.side);
    });
    Sound.playSound('sDuelWeaponHit');
    const bullet = <Sprite picture={`duel-bullet-${this.side}`} x={x} y={y} rotation={rotation} />;
    playEffect(this.node.parent!, bullet, together(moveTo(FLIGHT, 0, 0), stretch), hit);
  }

  private shotLastHit() {
    const { x, y, rotation } = this.aimFrom(55);
    // The beam's picture hangs down from its anchor at the top, hence the half turn towards the
    // crown. It is scaled to the distance: from a button at (-522, 106) it starts at (-522, 161),
    // about 546 from the crown, so scaleY is 546 / 300, about 1.82.
    const beam = (
      <node x={x} y={y} rotation={rotation + 180} scaleY={Math.hypot(x, y) / BEAM_LENGTH} opacity={0}>
        <Sprite
          picture="duel-beam"
          width={240}
          height={BEAM_LENGTH}
          anchorY={1}
          color={LOOKS[this.side].light}
        />
        <Light picture="duel-beam" width={110} height={BEAM_LENGTH} anchorY={1} />
      </node>
    );
    // Mirrors the beam and changes its width every 0.05 seconds. The 20 rounds add up to
    // BEAM_SECONDS, which sets how long the beam is seen.
    const flicker = repeat(
      BEAM_SECONDS / 0.05,
      delay(0.05),
      call((node) => (node.scaleX = node.scaleX > 0 ? -1.2 : 0.9)),
    );
    playEffect(this.node.parent!, beam, together(fadeIn(0.08), flicker));
    Sound.playSound('sDuelWeaponLastHit');
    // A beam has no flight time, so it hits at once, unlike the bullet.
    gx.DuelManager?.buttonsLayer.onHit(this.side);
    gx.DuelManager?.effectLayer.showScreenSplit();
    // The crown breaks when the beam ends. As a timer of this button it is dropped by clear, so a
    // cancelled fight doesn't break the crown of the next round.
    this.after(BEAM_SECONDS, () => gx.DuelManager?.node.emits(CROWN_BROKEN));
  }

  /** A point above the button's middle, in the table's space, with the direction to the crown. */
  private aimFrom(height: number) {
    // The angle is measured clockwise from straight up, towards the origin where the crown stands.
    // A button at (-522, -26) with height 80 gives the point (-522, 54) and about 96 degrees: to
    // the right and slightly down.
    const { x } = this.node;
    const y = this.node.y + height;
    return { x, y, rotation: radiansToDegrees(Math.atan2(-x, -y)) };
  }

  private flash(seconds: number) {
    const { x, y } = this.icon.node;
    const star = (
      <Light
        picture="blast-star"
        x={x}
        y={y}
        width={220}
        height={220}
        scale={0.3}
        color={LOOKS[this.side].light}
      />
    );
    playEffect(
      this.plate,
      star,
      together(scaleTo(seconds, 1, easings.quad.out), fadeOut(seconds, easings.quad.in)),
    );
  }

  override clear() {
    super.clear();
    // Timers and actions are stopped before the color is restored; a dimming still under way would
    // darken the button again.
    this.cancelTimers();
    this.node.stopActions();
    this.node.color = colors.white;
    this.lightAnimNode.stopActions();
    this.lightAnimNode.active = false;
  }
}

/** A light around a plate of this size. */
const Glow = ({ width, height, ...rest }: NodeProps & Size & { color?: number }) => (
  <Light {...rest} type="sliced" picture="duel-glow" width={width + 40} height={height + 40} />
);

interface PlateProps extends Omit<NodeProps, keyof Size>, Size {
  part: Parts<BaseButton>;
  type: WinnerType;
}

/** A button's background, with the two totals along its lower edge. */
function Plate({ part, type, children, ...rest }: PlateProps) {
  const { width, height } = rest;
  const total = (caption: string, x: number, ref: (it: Label) => void) => (
    <node x={x} y={24 - height / 2}>
      <Label {...text.hint} size={16} color={0xd8c8ff} string={caption} anchorX={0} />
      <Label
        {...text.body}
        ref={ref}
        size={20}
        color={colors.white}
        string="0万"
        anchorX={0}
        x={20}
        fit={width / 2 - 36}
      />
    </node>
  );
  return (
    <Panel {...rest} nodeRef={part.plate} picture={`duel-plate-${type}`}>
      <Sprite
        picture="white"
        color={NIGHT}
        opacity={150}
        width={width - 16}
        height={28}
        y={24 - height / 2}
      />
      {children}
      {total('我', 14 - width / 2, part.userBetLabel)}
      {total('总', -2, part.totalBetLabel)}
      <Panel
        nodeRef={part.winNode}
        picture="duel-glow"
        width={width + 40}
        height={height + 40}
        color={colors.gold}
        active={false}
      />
    </Panel>
  );
}

/**
 * Fixes one size for the three outcomes, with the name on the left and the odds on the right.
 */
const OutcomePlate = (props: Omit<PlateProps, keyof Size>) => (
  <Plate {...props} width={236} height={96}>
    <Label {...captionText} ref={props.part.nameLabel} size={32} x={-40} y={15} fit={120} />
    <Label {...text.gold} ref={props.part.oddsLabel} size={38} x={66} y={15} fit={80} />
  </Plate>
);

export const DrawButton = screen(WinnerButton, (_, part) => (
  <node width={236} height={96}>
    <OutcomePlate part={part} type="even" />
  </node>
));

/** The fighter and the plate below them are one button. */
export function sideButton(side: Side) {
  // Turns the layout around for blue. The bubbles reach towards the table's middle: with the
  // buttons at x -270 and 270 they are centred at -13 and 13, so their different heights keep them
  // from covering each other.
  const facing = side === 'red' ? 1 : -1;
  // The node spans the fighter and the plate, so a touch on either finds this button. The plate's
  // y equals that of the draw button in the layer, which puts the three outcomes in one row.
  return screen(WinnerButton, (_, part) => (
    <node width={250} height={430}>
      <FighterView ref={part.fighter} side={side} scaleX={facing} x={-6 * facing} y={40} />
      <OutcomePlate part={part} type={side} y={-167} />
      <Panel
        nodeRef={part.speakNode}
        picture="guide-speech"
        width={364}
        height={84}
        x={facing * 257}
        y={side === 'red' ? 150 : 62}
        active={false}
      >
        <Sprite picture="guide-speech-tail" width={32} height={35} x={facing * -190} y={4} scaleX={facing} />
        <Label {...text.paper} ref={part.spealLabel} size={20} wrap={326} lineHeight={27} y={3} />
      </Panel>
    </node>
  ));
}

export function weaponButton(side: Side) {
  const size = { width: 204, height: 116 };
  // Node and plate share one size, so the area that reacts to touches is the visible plate.
  return screen(WeaponButton, (_, part) => (
    <node {...size}>
      <Plate {...size} part={part} type={side}>
        <Glow {...size} nodeRef={part.lightAnimNode} active={false} />
        <Light width={130} height={110} x={-52} y={20} opacity={110} />
        <Sprite ref={part.icon} width={84} height={84} x={-52} y={22} />
        <Label {...captionText} ref={part.nameLabel} x={42} y={33} fit={96} />
        <Label {...text.gold} ref={part.oddsLabel} size={32} x={42} y={1} fit={90} />
      </Plate>
    </node>
  ));
}
