import { build, delay, type Node, type Point, removeSelf, sequence } from '#engine';
import { gx, newBuryingPoint, Prefaber } from '#framework';
import { isOn } from '#platform';
import { GUIDE_TYPE } from '#src/room/overlays/GuideBox.tsx';
import { HandTap } from '#src/ui/guides/hand-tap.tsx';
import { colors } from '#ui';

const PREFERENCE = 'FIRE_TASK_GUIDE_STEP';
const BLUE = 0x6fd8ff;

type Step = 'FIRE_TASK_START' | 'FIRE_TASK_COMPLETE' | 'FIRE_TASK_DRAW' | 'FIRE_TASK_CONTINUE';

interface Hint {
  /** The step that must have been the last one shown. */
  after: Step | '';
  box: Point;
  hand?: Point & { color: number };
  /** How long the hint shows. By default it stays until it is hidden. */
  seconds?: number;
  eventId?: string;
}

const HINTS: Record<Step, Hint> = {
  FIRE_TASK_START: {
    after: '',
    box: { x: 150, y: -180 },
    hand: { x: 0, y: -40, color: BLUE },
    seconds: 3,
    eventId: 'A_VELQUIN0001000195',
  },
  FIRE_TASK_COMPLETE: {
    after: 'FIRE_TASK_START',
    box: { x: 150, y: -180 },
    hand: { x: 0, y: -40, color: colors.gold },
    seconds: 5,
    eventId: 'A_VELQUIN0001000196',
  },
  // Beside the button, which stands at the popup's lower edge.
  FIRE_TASK_DRAW: {
    after: 'FIRE_TASK_COMPLETE',
    box: { x: -385, y: 0 },
    hand: { x: 60, y: -10, color: BLUE },
  },
  FIRE_TASK_CONTINUE: {
    after: 'FIRE_TASK_DRAW',
    box: { x: 150, y: -120 },
    seconds: 5,
    eventId: 'A_VELQUIN0001000197',
  },
};

export const isGuideDue = (step: Step) =>
  isOn('fireTaskGuide') && gx.GameManager.getItem(PREFERENCE) === HINTS[step].after;

/** Shows a step of the red pack's guide on a node, if it is the next one. Each shows once for a player. */
export function showGuide(step: Step, parent: Node) {
  if (!isGuideDue(step)) return;
  const { box, hand, seconds, eventId } = HINTS[step];
  hideGuide(parent);
  const view = parent.addChild(build(<node name="guide">{hand && <HandTap {...hand} />}</node>));
  Prefaber('GuideBox')
    .attachTo(view)
    .load((it) => it.init(GUIDE_TYPE[step], box.x, box.y));
  if (seconds) view.run(sequence(delay(seconds), removeSelf()));
  gx.GameManager.setItem(PREFERENCE, step);
  if (eventId) newBuryingPoint(eventId);
}

export const hideGuide = (parent: Node) => parent.find('guide')?.destroy();
