/*
 * Covers the screen with frost for a set time, then announces the thaw and removes itself. `play`
 * sets the time and `update` counts it down, so `play` has to come before the first update, or the
 * layer thaws at once.
 */
import {
  Component,
  easings,
  fadeIn,
  fadeOut,
  RESIZE,
  removeSelf,
  Sprite,
  scaleTo,
  screen,
  sequence,
  stage,
  together,
} from '#engine';
import { Sound } from '#framework';
import { FREEZE_FINISH } from './events.ts';

/** Frost around the field while the fish are frozen. Its node emits `FREEZE_FINISH` when they thaw. */
export class FreezeLayer extends Component {
  frost!: Sprite;
  flash!: Sprite;
  private secondsLeft = 0;

  override onLoad() {
    this.coverScreen();
    this.listen(stage.root, RESIZE, () => this.coverScreen());
    this.frost.node.run(together(fadeIn(0.3), scaleTo(0.35, 1, easings.back.out)));
  }

  private coverScreen() {
    const { y, width, height } = stage.screenBoundingBox;
    this.node.y = y + height / 2;
    this.frost.node.setSize(width, height);
    this.flash.node.setSize(width, height);
  }

  /** Freezes for some seconds from now. */
  play(seconds: number) {
    // Replaces the time left instead of adding to it: 5 seconds played with 3 left gives 5, not 8.
    this.secondsLeft = seconds;
    // Ends the fade of an earlier flash, which would otherwise go on dimming this one.
    this.flash.node.stopActions();
    this.flash.node.opacity = 150;
    this.flash.node.run(fadeOut(0.5));
    Sound.playSound('sFreeze');
  }

  override update(seconds: number) {
    this.secondsLeft -= seconds;
    if (this.secondsLeft > 0) return;
    // Stops further updates, so the thaw is announced once and not on each frame of the fade.
    this.enabled = false;
    this.node.emits(FREEZE_FINISH);
    this.node.run(sequence(fadeOut(0.4), removeSelf()));
  }
}

export default screen(FreezeLayer, (_, part) => (
  <node>
    <Sprite picture="frost" ref={part.frost} scale={1.3} opacity={0} />
    <Sprite picture="white" ref={part.flash} opacity={0} />
  </node>
));
