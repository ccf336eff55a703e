import {
  type Action,
  Component,
  call,
  delay,
  easings,
  fadeIn,
  fadeOut,
  fadeTo,
  forever,
  type Motion,
  moveTo,
  type Node,
  type Point,
  repeat,
  rotateBy,
  rotateTo,
  Sprite,
  scaleTo,
  screen,
  sequence,
  tintTo,
  together,
} from '#engine';
import { colors, LivingPicture } from '#ui';
import type { Side } from '../constants.ts';
import { Light, LOOKS, pictureOfBet, playEffect } from '../looks.tsx';

const WIDTH = 196;
const HEIGHT = 330;
/** Where each fighter's fist is in their picture. */
const FISTS: Record<Side, Point> = { red: { x: 86, y: 62 }, blue: { x: 88, y: 26 } };
/** The weapon's angle at rest, drawn back, and at the end of a blow. */
const GUARD = -28;
const RAISED = -115;
const SWUNG = 62;

/** Seconds from the start of an attack until its shot leaves, and until it lands. */
export const WIND_UP = 0.5;
export const FLIGHT = 0.2;

const { back, quad, sine } = easings;

/** The tail waves, while the head and the arms stay where they are. */
const treading: Motion = {
  columns: 1,
  rows: 10,
  move(point, time) {
    const down = Math.max(0, 0.05 - point.y);
    point.x += 0.2 * down * Math.sin(2 * Math.PI * (time - down * 1.2));
  },
};

const pose = (seconds: number, x: number, y: number, lean: number, easing = sine.inOut) =>
  together(moveTo(seconds, x, y, easing), rotateTo(seconds, lean, easing));

/** One of the two champions. They are drawn facing right; the blue one's node is mirrored. */
export class Fighter extends Component {
  side: Side = 'red';
  /** `body` plays the attacks and its child `figure` the reactions to blows, so that both can run at once. */
  body!: Node;
  figure!: Node;
  picture!: LivingPicture;
  weapon!: Sprite;
  aura!: Node;

  override onLoad() {
    this.picture.picture = LOOKS[this.side].picture;
    this.aura.color = LOOKS[this.side].light;
    this.weapon.node.setPosition(FISTS[this.side]);
    this.node.run(
      forever(
        moveTo(1.1, this.node.x, this.node.y + 12, sine.inOut),
        moveTo(1.1, this.node.x, this.node.y, sine.inOut),
      ),
    );
  }

  /** Flies the weapon from its button into the fighter's fist. */
  arm(betId: number, button: Node) {
    const { node } = this.weapon;
    const { x, y } = FISTS[this.side];
    this.weapon.picture = pictureOfBet(betId);
    node.setPosition(this.figure.pointFrom(button));
    node.active = true;
    node.rotation = GUARD - 720;
    perform(
      node,
      delay(0.5),
      together(pose(0.7, x, y, GUARD, quad.inOut)),
      call(() => this.flare(x, y + 40, 320)),
    );
    node.opacity = 0;
    node.run(sequence(delay(0.4), fadeIn(0.1)));
    perform(this.aura, fadeTo(1, 200));
  }

  /** Draws back, then dashes at the crown and strikes as the shot lands. */
  attack() {
    const strike = call(() => this.slash(1));
    perform(
      this.body,
      pose(WIND_UP, -45, 10, -12),
      pose(FLIGHT, 95, -20, 16, quad.in),
      strike,
      delay(0.12),
      pose(0.45, 0, 0, 0),
    );
    this.swing(0.12);
  }

  /** Leaps up, and bears down on the crown for as long as the last hit takes. */
  finish(seconds: number) {
    const tremble = repeat(
      Math.round(seconds / 0.2),
      call(() => this.slash(1.5)),
      pose(0.1, 100, 20, 24),
      pose(0.1, 84, 30, 18),
    );
    perform(
      this.body,
      pose(WIND_UP, -30, 110, -22, quad.out),
      pose(FLIGHT / 2, 90, 25, 20, quad.in),
      tremble,
    );
    this.body.run(scaleTo(WIND_UP, 1.2));
    this.swing(seconds);
    this.flare(0, 0, 760);
  }

  /** Is pushed back by the enemy's blow. */
  flinch() {
    perform(
      this.figure,
      together(pose(0.08, -38, 6, -13), tintTo(0.08, 0xff7060)),
      together(pose(0.45, 0, 0, 0, back.out), tintTo(0.45, colors.white)),
    );
  }

  celebrate() {
    perform(
      this.body,
      together(pose(0.4, 0, 20, 0), scaleTo(0.4, 1.15)),
      forever(pose(0.3, 0, 50, -5, quad.out), pose(0.3, 0, 20, 0, quad.in)),
    );
    perform(this.weapon.node, rotateBy(0.5, 360), rotateTo(0, GUARD), rotateTo(0.2, -45));
    perform(this.aura, together(fadeIn(0.2), tintTo(0.2, colors.gold)));
  }

  collapse() {
    perform(this.body, pose(0.3, -60, 50, -35, quad.out), pose(0.6, -10, -85, -72, easings.bounce.out));
    perform(this.figure, together(pose(0.2, 0, 0, 0), tintTo(0.6, 0x6c6c90)));
    perform(this.weapon.node, together(moveTo(0.7, 260, 160, quad.out), rotateBy(0.7, -600), fadeOut(0.7)));
    perform(this.aura, fadeOut(0.3));
  }

  /** Gets ready for the next round. */
  reset() {
    for (const node of [this.body, this.figure]) {
      perform(node, together(pose(0.4, 0, 0, 0), scaleTo(0.4, 1), tintTo(0.4, colors.white)));
    }
    this.weapon.node.active = false;
    perform(this.aura, together(fadeTo(0.4, 70), tintTo(0.4, LOOKS[this.side].light)));
  }

  private swing(hold: number) {
    const { node } = this.weapon;
    node.setPosition(FISTS[this.side]);
    perform(
      node,
      rotateTo(WIND_UP, RAISED, quad.out),
      rotateTo(FLIGHT, SWUNG, quad.in),
      delay(hold),
      rotateTo(0.4, GUARD),
    );
  }

  private slash(scale: number) {
    const arc = (
      <Light
        picture="duel-slash"
        x={190}
        y={20}
        scale={scale * 0.8}
        rotation={-30}
        color={LOOKS[this.side].light}
      />
    );
    playEffect(
      this.node,
      arc,
      together(rotateBy(0.3, 60, quad.out), scaleTo(0.3, scale * 1.2), fadeOut(0.3, quad.in)),
    );
  }

  private flare(x: number, y: number, size: number) {
    const light = (
      <Light
        picture="rays"
        x={x}
        y={y}
        width={size}
        height={size}
        scale={0.2}
        color={LOOKS[this.side].light}
      />
    );
    playEffect(
      this.figure,
      light,
      together(scaleTo(0.7, 1, quad.out), rotateBy(0.7, 70), fadeOut(0.7, quad.in)),
    );
  }
}

/** Replaces whatever the node is doing. */
function perform(node: Node, ...actions: Action[]) {
  node.stopActions();
  node.run(sequence(...actions));
}

export const FighterView = screen(Fighter, (_, part) => (
  <node>
    <node ref={part.body}>
      <Light nodeRef={part.aura} width={440} height={520} opacity={70} />
      <node ref={part.figure}>
        <Sprite ref={part.weapon} width={170} height={170} anchorX={0.2} anchorY={0.2} active={false} />
        <LivingPicture
          ref={part.picture}
          motion={treading}
          beat={1.8}
          gleam={0.4}
          width={WIDTH}
          height={HEIGHT}
        />
      </node>
    </node>
  </node>
));
