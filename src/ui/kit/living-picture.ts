import { Component, type Motion, pictures, world } from '#engine';

const TURN = Math.PI * 2;

/** The motion of a fish facing right: a wave runs to its tail and grows along the way. */
const swimming: Motion = {
  columns: 8,
  rows: 1,
  move(point, time, aspect) {
    const back = 0.5 - point.x;
    point.y += 0.08 * back * back * aspect * Math.sin(TURN * (time - back * 0.7));
  },
};

/** The motion of a wide object floating on waves. */
export const floating: Motion = {
  columns: 12,
  rows: 1,
  move(point, time) {
    point.y += 0.02 * Math.sin(TURN * (time - point.x * 0.8));
  },
};

/** The seconds between gleams, and the duration of one. */
const GLEAM_EVERY = 5;
const GLEAM_TIME = 1;

/**
 * A picture that is deformed by a motion and gleams periodically. Its node sets the width; give a height only to
 * stretch it.
 */
export class LivingPicture extends Component {
  motion = swimming;
  /** The motion's period in seconds. */
  beat = 1;
  /** How bright the gleam is, from 0 to 1. */
  gleam = 0;
  private name = '';
  private age = world.random() * GLEAM_EVERY;

  override onAttach() {
    this.node.view.showFigure();
  }

  private get figure() {
    return this.node.view.figure!;
  }

  get picture() {
    return this.name;
  }

  set picture(name: string) {
    this.name = name;
    const isWanted = () => this.isValid && this.name === name;
    pictures.load(
      name,
      (texture) => {
        if (!texture || !isWanted()) return;
        const { node, figure } = this;
        node.height ||= (node.width * texture.height) / texture.width;
        figure.texture = texture;
        figure.touch();
      },
      isWanted,
    );
  }

  override onFilled() {
    this.figure.motion = this.motion;
  }

  override onCloned({ figure }: LivingPicture) {
    this.figure.texture = figure.texture;
    this.onFilled();
  }

  override update(seconds: number) {
    const { figure, beat, gleam } = this;
    this.age += seconds;
    figure.time = this.age / beat;
    figure.gleam = (this.age % GLEAM_EVERY) / GLEAM_TIME;
    figure.gleamStrength = figure.gleam < 1 ? gleam : 0;
    this.figure.touch();
  }
}
