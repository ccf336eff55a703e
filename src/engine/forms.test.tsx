/*
 * Drives the form controls with simulated touches and with writes from code. Before each test,
 * `events` is emptied and a fresh scene is shown. Handlers push a string per emission, so one
 * comparison checks which events fired, how often and in what order. Nodes added earlier in a test
 * stay in the scene, so positions are chosen to keep them apart.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  build,
  EditBox,
  having,
  Mask,
  Node,
  ProgressBar,
  p,
  ScratchMask,
  Slider,
  setWorld,
  stage,
  type TextFieldOptions,
  TOUCH_MOVE,
  TOUCH_START,
  Toggle,
  ToggleGroup,
  touches,
} from '#engine';
import { EDITING_BEGAN, EDITING_ENDED, SUBMITTED, TEXT_CHANGED } from './editbox.ts';

let events: string[];

beforeEach(() => {
  events = [];
  stage.showScene(new Node('scene'));
});

const show = (tree: Parameters<typeof build>[0]) => (stage.scene as Node).addChild(build(tree));

function tap(node: Node) {
  touches.start(1, node.toWorld());
  touches.end(1, node.toWorld());
}

test('a toggle emits only on changes; in a group one is checked, and only the newly checked one emits', () => {
  const note = (toggle: Toggle) => events.push(`${toggle.node.name} ${toggle.isChecked}`);
  const group = show(
    <node also={having(ToggleGroup)}>
      <Toggle name="a" width={50} height={50} isChecked toggle={note}>
        <node />
      </Toggle>
      <Toggle name="b" x={100} width={50} height={50} toggle={note}>
        <node />
      </Toggle>
    </node>,
  );
  const [a, b] = group.getComponentsBelow(Toggle) as [Toggle, Toggle];
  // The first child is the check mark, active only while its toggle is checked.
  const marks = () => [a, b].map((toggle) => toggle.node.children[0]?.active);
  expect(marks()).toEqual([true, false]);
  // Neither a tap on the group's checked toggle nor writing the value it already has emits
  // anything.
  tap(a.node);
  a.isChecked = true;
  expect(events).toEqual([]);
  b.isChecked = true;
  tap(a.node);
  expect(events).toEqual(['b true', 'a true']);
  expect(marks()).toEqual([true, false]);

  const alone = show(<Toggle name="alone" y={100} width={50} height={50} toggle={note} />);
  tap(alone);
  tap(alone);
  expect(events.slice(2)).toEqual(['alone true', 'alone false']);
});

test('a slider follows the finger within its range, and emits only for touch input', () => {
  const slider = show(
    <Slider width={220} height={60} slide={(progress) => events.push(progress.toFixed(2))}>
      <node width={20} height={20} />
    </Slider>,
  ).getComponent(Slider) as Slider;
  const [handle] = slider.node.children as [Node];
  // The handle travels 220 - 20 = 200 units, from -100 to 100, so 0.25 puts it at -100 + 50 = -50.
  // This write adds nothing to `events`.
  slider.progress = 0.25;
  expect(handle.x).toBe(-50);
  touches.start(1, p(0, 0));
  // The slider keeps following at y = 90, outside its height: x = 50 gives 150 / 200 = 0.75. At
  // 500 the progress is clamped to 1, so the move to 600 emits nothing.
  touches.move(1, p(50, 90));
  touches.move(1, p(500, 0));
  touches.move(1, p(600, 0));
  touches.end(1, p(600, 0));
  expect(handle.x).toBe(100);
  expect(events).toEqual(['0.50', '0.75', '1.00']);
});

test.each([
  [0.5, 100],
  [1.7, 200],
  [0.01, 20],
  [-1, 0],
  [0 / 0, 0],
])('a progress of %d keeps its value and draws %d of 200', (progress, length) => {
  const node = show(
    <ProgressBar stretches width={200} height={20} progress={progress}>
      <node />
    </ProgressBar>,
  );
  // `toBe` compares with `Object.is`, so NaN matches itself. Only the drawn length is limited:
  // 0.01 is drawn at 20 rather than 2.
  expect(node.getComponent(ProgressBar)?.progress).toBe(progress);
  expect(node.children[0]?.width).toBe(length);
});

test('content outside a mask receives no touches until the mask is disabled', () => {
  const window = show(
    <node width={100} height={100} also={having(Mask)}>
      <node x={100} width={100} height={100} click={() => events.push('click')} />
    </node>,
  );
  const touch = () => {
    // The mask spans x from -50 to 50 and the child from 50 to 150, so this point is on the child
    // but outside the mask.
    touches.start(1, p(100, 0));
    touches.end(1, p(100, 0));
  };
  touch();
  expect(events).toEqual([]);
  (window.getComponent(Mask) as Mask).enabled = false;
  touch();
  expect(events).toEqual(['click']);
});

test('a scratch card tracks the scratched area over several strokes', () => {
  const card = show(<node width={300} height={200} also={having(ScratchMask)} />);
  const mask = card.getComponent(ScratchMask) as ScratchMask;
  for (const type of [TOUCH_START, TOUCH_MOVE]) {
    card.on(type, ({ detail }) => mask.rub(detail));
  }
  touches.start(1, p(-100, 0));
  touches.move(1, p(50, 0));
  touches.end(1, p(50, 0));
  expect(mask.rubbed).toEqual({ x: 0.5, y: 0 });
  touches.start(1, p(0, 50));
  touches.move(1, p(0, -50));
  // The first stroke spanned 150 of 300 units in x. This one adds 100 of 200 in y, and x keeps its
  // 0.5 until `cover` resets both.
  expect(mask.rubbed).toEqual({ x: 0.5, y: 0.5 });
  mask.cover();
  expect(mask.rubbed).toEqual({ x: 0, y: 0 });
});

function showEditBox(fields: Partial<EditBox> = {}) {
  const node = show(<node width={200} height={50} />);
  const box = node.addComponent(EditBox, fields);
  for (const type of [EDITING_BEGAN, TEXT_CHANGED, EDITING_ENDED]) {
    node.on(type, () => events.push(`${type} ${box.string}`));
  }
  return box;
}

test('code can type as a player would', () => {
  const box = showEditBox({ string: '旧' });
  box.type('新的');
  box.string = '';
  expect(events).toEqual(['editing-began 旧', 'text-changed 新的', 'editing-ended 新的']);
});

// The length limit applies after filtering: cutting the phone number to 11 characters first would
// leave only 9 digits. A fish counts as one character, although it takes two UTF-16 units.
test.each<[Partial<EditBox>, string, string]>([
  [{ kind: 'phone', maxLength: 11 }, '138 0013-8000 99', '13800138000'],
  [{ kind: 'number' }, '-１２a3', '123'],
  [{ maxLength: 3 }, '🐟🐠🐡🦈', '🐟🐠🐡'],
])('a box with %o filters "%s" to "%s"', (fields, typed, taken) => {
  const box = showEditBox(fields);
  box.type(typed);
  expect(box.string).toBe(taken);
});

test('the native input field stays in sync with the box, and closes with it or when the box is covered', () => {
  let field: TextFieldOptions | undefined;
  setWorld({
    openTextField(options) {
      field = options;
      return { place: () => events.push('place'), close: () => events.push('close') };
    },
  });
  const box = showEditBox({ maxLength: 2 });
  tap(box.node);
  expect(field?.accept('三个字')).toBe('三个');
  field?.finish();
  field?.finish();
  expect(events).toEqual(['place', 'editing-began ', 'text-changed 三个', 'close', 'editing-ended 三个']);

  const form = stage.scene as Node;
  form.on(SUBMITTED, () => events.push('submitted'));
  tap(box.node);
  field?.submit();
  expect(events.slice(-3)).toEqual(['close', 'editing-ended 三个', 'submitted']);

  // Without a touch listener, this node lets the tap through to the box. Once it has one, the next
  // step ends the editing.
  const cover = form.addChild(new Node().setSize(500, 500));
  tap(box.node);
  cover.on(TOUCH_START, () => {});
  stage.step(0.01);
  expect(box.isEditing).toBe(false);
  cover.destroy();
  tap(box.node);
  box.node.destroy();
  // One close each for `finish`, `submit`, the cover and the destroyed node.
  expect(events.filter((event) => event === 'close')).toHaveLength(4);
  setWorld({ openTextField: () => undefined });
});
