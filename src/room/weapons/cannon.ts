import {
  type Clip,
  Clips,
  Component,
  call,
  degreesToRadians,
  easings,
  Node,
  type Point,
  radiansToDegrees,
  Sprite,
  scaleTo,
  sequence,
} from '#engine';
import type { CannonBattery } from '../seats/battery.ts';
import type { Bullet } from './bullet.ts';
import { festiveSkins } from './festive-skins.ts';
import { findSkin, prepareSkin, type Skin, showWhole } from './skins.ts';

/** Seconds between the shots of a seat. */
export const BULLET_SHOT_DELAY = 0.2;

/** How far ahead of the cannon's pivot a bullet begins. */
const MUZZLE = 90;
/** The offset of a barrel's centre above its pivot, as a fraction of its height. */
const ART_HEIGHT = 0.3;

/** The offset of the flash's centre ahead of the barrel. */
const FLASH_AHEAD = 16;

/** The barrel recoils at once and returns slowly, with a muzzle flash. */
const shot: Clip = {
  name: 'shot',
  tracks: {
    'barrel/y': [
      [0, 0],
      [0.03, -16],
      [0.18, 0, easings.back.out],
    ],
    'barrel/scaleX': [
      [0, 1],
      [0.03, 1.08],
      [0.16, 1],
    ],
    'flash/scale': [
      [0, 0.5],
      [0.05, 1.1, easings.quad.out],
      [0.12, 0.7],
    ],
    'flash/opacity': [
      [0, 255],
      [0.05, 255],
      [0.12, 0],
    ],
  },
};

/** The barrel of a seat: it aims, fires through the seat's state, and wears the seat's skin. */
export class Cannon extends Component {
  battery!: CannonBattery;
  /** Degrees clockwise; 0 points up the screen. */
  rotation = 0;
  /** Plays the firing animation. */
  fireAnim!: Clips;
  /** The skin layers: that of its level, the one that the player has equipped, and that of a running prop or weapon. */
  skinBase!: Skin;
  skinWear: Partial<Skin> | undefined;
  propSkin: Partial<Skin> | undefined;
  private skin!: Skin;
  /** Its shadow cannons, which the clone prop adds. */
  clones: Cannon[] = [];
  /** For a shadow cannon: the cannon that it was cloned from. */
  private original: Cannon | undefined;
  private readonly art = new Node('art');
  private readonly barrel = new Node('barrel').addComponent(Sprite);
  private readonly flash = new Node('flash').addComponent(Sprite, { picture: 'muzzle-flash' });
  private readonly glow = new Node('glow').setSize(240, 240).addComponent(Sprite, { picture: 'halo' });

  override onAttach() {
    const { art, barrel, flash, glow } = this;
    art.addChild(glow.node).active = false;
    art.addChild(flash.node).opacity = 0;
    art.addChild(barrel.node);
    this.node.addChild(art);
    this.fireAnim = art.addComponent(Clips, { clips: [shot] });
  }

  init(battery: CannonBattery): this {
    this.battery = battery;
    this.turn(battery.rotation);
    return this;
  }

  // Aiming and firing

  private turn(degrees: number) {
    this.rotation = degrees;
    this.node.rotation = degrees;
  }

  rotateAt({ x, y }: Point) {
    const pivot = this.battery.getCannonPosition();
    this.turn(90 - radiansToDegrees(Math.atan2(y - pivot.y, x - pivot.x)));
  }

  /** Turns to an angle in the messages' convention: 0 is straight out of the seat. */
  rotateAngle(degrees: number) {
    this.turn(degrees + this.battery.rotation);
  }

  /** Returns the bullet, or undefined if the seat may not fire now. */
  fire(point: Point): Bullet | undefined {
    this.rotateAt(point);
    return this.battery.state.fire(this);
  }

  fireAngle(degrees: number): Bullet | undefined {
    this.rotateAngle(degrees);
    return this.battery.state.fire(this);
  }

  /** Launches a bullet. The seat's state decides when to call this. */
  shoot(): Bullet {
    this.fireAnim.playOver();
    return this.battery.bulletLayer.shotBullet(this);
  }

  getFirePosition(): Point {
    const { x, y } = this.battery.getCannonPosition();
    const angle = degreesToRadians(this.rotation);
    return { x: x + MUZZLE * Math.sin(angle), y: y + MUZZLE * Math.cos(angle) };
  }

  // Skins

  getSkin(): Skin {
    return this.original?.getSkin() ?? this.skin;
  }

  /** Merges the skin layers and shows the result. */
  setSkin() {
    this.skin = { ...this.skinBase, ...this.skinWear, ...this.propSkin };
    prepareSkin(this.skin);
    for (const each of [this, ...this.clones]) each.wearSkin(this.skin.cannon);
  }

  /** Retracts the old barrel and extends the new one. */
  private wearSkin(picture: string) {
    const { art, barrel, flash } = this;
    const show = () =>
      showWhole(barrel, picture, () => {
        art.y = barrel.node.height * ART_HEIGHT;
        flash.node.y = barrel.node.height / 2 + FLASH_AHEAD;
      });
    this.wearClips(picture);
    art.stopActions();
    art.run(sequence(scaleTo(0.1, 0.6, easings.sine.out), call(show), scaleTo(0.1, 1, easings.sine.out)));
  }

  /** Festive skins have clips of their own. */
  private wearClips(picture: string) {
    const { fireAnim, barrel, flash, glow } = this;
    const festive = festiveSkins[picture];
    if (festive?.idle === fireAnim.clips[1]) return;
    fireAnim.stop();
    barrel.node.rotation = flash.node.opacity = 0;
    glow.node.active = festive !== undefined;
    if (!festive) {
      fireAnim.clips = [shot];
      return;
    }
    const { light, fire, idle } = festive;
    glow.node.color = light;
    fireAnim.clips = [{ ...fire, tracks: { ...shot.tracks, ...fire.tracks } }, idle];
    fireAnim.play(idle.name);
  }

  /** Puts on the skin of a prop or a weapon. To take it off, empty `propSkin` and call `setSkin()`. */
  wearPropSkin(skinId: number | string) {
    this.propSkin = findSkin(skinId);
    this.setSkin();
  }

  /** Applies one of the player's skins; 0 keeps the skin of the cannon's level. */
  setWearSkin(skinId: number) {
    this.skinWear = findSkin(skinId);
    this.setSkin();
  }

  // Shadow cannons

  /** Another barrel at the same place, always in the same skin. */
  clone(): Cannon {
    const shadow = this.node.parent!.addChild(new Node('cannon')).addComponent(Cannon);
    shadow.original = this;
    shadow.init(this.battery).turn(this.rotation);
    shadow.wearSkin(this.getSkin().cannon);
    this.clones.push(shadow);
    return shadow;
  }

  cleanClones() {
    for (const shadow of this.clones.splice(0)) shadow.node.destroy();
  }
}
