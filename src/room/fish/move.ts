import { Component, type Point } from '#engine';
import { type BaseBezier, BaseCurve, type PathRecord } from '../paths/bezier.ts';

/** A fish this far along its path is not worth showing any more. */
const TOO_LATE = 0.98;

/** How far ahead a fish looks for its first heading, as a fraction of the path. */
const LOOK_AHEAD = 0.016;

/** A shared scratch point: hundreds of fish move in every frame. */
const here: Point = { x: 0, y: 0 };

/**
 * Swims along a path. Its owner gives it a path and an age, calls `readyMove()` and then, unless the fish is stopped,
 * `updates()` in every frame. Several kinds of fish override single steps.
 */
export class FishMove extends Component {
  curve?: BaseCurve;
  /** Units per second. */
  velocity = 1;
  /** Its age on the room clock, in seconds; negative before its spawn time. */
  timestamp = 0;
  stopped = true;
  /** The current segment of the curve, and the progress within it as a fraction of the whole curve. */
  _moveBezier?: BaseBezier;
  _moveRatio = 0;
  _offset: Point = { x: 0, y: 0 };
  _flipV: Point = { x: 1, y: 1 };

  set path(path: PathRecord) {
    this.velocity = path.velocity;
    this.curve = new BaseCurve(path);
  }

  /** Seconds for the whole path. */
  get duration() {
    return this.curve!.longness / this.velocity;
  }

  get percent() {
    return this.timestamp / this.duration;
  }

  get remainTime() {
    return this.duration - this.timestamp;
  }

  /** Its offset from the path, when it swims in a formation. */
  get offset() {
    return this._offset;
  }

  set offset({ x, y }: Point) {
    this._offset.x = x;
    this._offset.y = y;
  }

  /** Bit 0 mirrors the path horizontally, bit 1 vertically. */
  get flipXY() {
    return (this._flipV.x < 0 ? 1 : 0) | (this._flipV.y < 0 ? 2 : 0);
  }

  set flipXY(bits: number) {
    this._flipV.x = bits & 1 ? -1 : 1;
    this._flipV.y = bits & 2 ? -1 : 1;
  }

  reset() {
    this.curve = undefined;
    this.velocity = 1;
    this.timestamp = 0;
    this.stopped = true;
    this._moveBezier = undefined;
    this._moveRatio = 0;
    this.offset = { x: 0, y: 0 };
    this.flipXY = 0;
  }

  /** Converts a point of the path to field coordinates, in place. */
  transform(point: Point): Point {
    point.x = (point.x + this._offset.x) * this._flipV.x;
    point.y = (point.y + this._offset.y) * this._flipV.y;
    return point;
  }

  readyMove() {
    if (this.velocity <= 0 || this.percent > TOO_LATE) {
      this.onFinish();
      return;
    }
    this.onReady();
    if (this.timestamp >= 0) this.beginMove();
  }

  /** Positions the fish by its age. From here on it moves by frame time, independently of the room clock. */
  beginMove() {
    let covered = 0;
    for (const bezier of this.curve!.beziers) {
      if (covered + bezier.ratio > this.percent) {
        this._moveBezier = bezier;
        this._moveRatio = this.percent - covered;
        this.moving(this.transform(bezier.getP(this._moveRatio)));
        this.onBegin(this.transform(bezier.getP(this._moveRatio + LOOK_AHEAD)));
        return;
      }
      covered += bezier.ratio;
    }
    console.log('No Bezier => ', this.timestamp, this.duration, this.percent);
    this.onFinish();
  }

  updates(seconds: number) {
    this.timestamp += seconds;
    if (this.timestamp < 0) return;
    if (this._moveBezier) this.updateMove(seconds);
    else this.beginMove();
  }

  updateMove(seconds: number) {
    this._moveRatio += seconds / this.duration;
    let bezier = this._moveBezier!;
    if (this._moveRatio > bezier.ratio) {
      this._moveRatio -= bezier.ratio;
      const { beziers } = this.curve!;
      const next = beziers[beziers.indexOf(bezier) + 1];
      if (!next) {
        this.stopped = true;
        this.onFinish();
        return;
      }
      bezier = next;
      this._moveBezier = next;
    }
    this.moving(this.transform(bezier.getP(this._moveRatio, here)));
  }

  /** Called when the path is set, possibly before the fish's spawn time. */
  onReady() {}

  /** Called when it starts moving, with a point slightly ahead of it. */
  onBegin(_ahead: Point) {}

  /** Called with each new position. The point is reused, so it is valid only during this call. */
  moving(_point: Point) {}

  onFinish() {}
}
