/*
 * Draws a slider whose bar is a child of the moving handle, so it travels with the knob and only
 * its width has to be set when `onReshape` runs.
 */
import { type NodeProps, type PropsOf, Slider, Sprite } from '#engine';
import { TOUCH_SIZE } from '../theme.ts';
import { Panel } from './panel.tsx';

const KNOB = 54;
const THICKNESS = 34;

/** A slider with a bar that is filled up to its knob. */
export class SlideProgress extends Slider {
  override onReshape() {
    super.onReshape();
    const { node, progress } = this;
    const bar = node.find('handle/bar');
    // The bar's right end stays half a THICKNESS past the knob's centre. With the knob's centre
    // kept half a KNOB inside the edges, this width puts the left end on the slider's left edge:
    // at width 340 and progress 0.5 it is 27 + 143 + 17 = 187.
    if (bar) bar.width = KNOB / 2 + progress * (node.width - KNOB) + THICKNESS / 2;
  }
}

/** A styled slider, e.g. for the music volume. */
export const SlideBar = ({
  width = 340,
  ref,
  slide,
  ...rest
}: NodeProps & Pick<PropsOf<SlideProgress>, 'ref' | 'slide'>) => (
  <node {...rest} width={width} height={TOUCH_SIZE}>
    <Panel picture="progress" width={width} height={THICKNESS} />
    <SlideProgress ref={ref} slide={slide} width={width} height={TOUCH_SIZE}>
      <node name="handle" width={KNOB} height={TOUCH_SIZE}>
        <Panel name="bar" picture="progress-green" height={THICKNESS} anchorX={1} x={THICKNESS / 2} />
        <Sprite picture="knob" width={KNOB} height={KNOB} />
      </node>
    </SlideProgress>
  </node>
);
