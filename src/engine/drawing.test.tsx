/*
 * Runs one tree holding the drawing components through its whole life: built, shown, cloned,
 * destroyed, then written to while dead. The stage is stepped between these stages so that picture
 * loads and animation run on the original and its copy. Errors are gathered through a spy on
 * `loop.onError`, which must stay uncalled to the end.
 */
import { afterEach, expect, test, vi } from 'vitest';
import {
  build,
  Clips,
  clone,
  Digits,
  filesLoading,
  having,
  Label,
  loop,
  Node,
  ProgressBar,
  pictures,
  RadialProgress,
  RichText,
  ShaderEffect,
  Shape,
  Sprite,
  stage,
  Trail,
} from '#engine';
import { readBlankPicture } from '../../test/pictures.ts';

afterEach(() => vi.restoreAllMocks());

const program = { name: 'none', params: [], vert: 'void main() {}', frag: 'void main() {}' };
const flicker = {
  name: 'flicker',
  tracks: {
    picture: [
      [0, 'popup'],
      [0.1, 'tab'],
    ],
  },
} as const;

test('every drawing component can be cloned, destroyed, and changed after it is destroyed', async () => {
  // An emitter catches what a listener throws and passes it to `loop.onError`, so such a failure
  // would not fail the test by itself.
  const onError = vi.spyOn(loop, 'onError');
  pictures.read = readBlankPicture;
  pictures.add({ popup: '/assets/pictures/popup.svg', tab: '/assets/pictures/tab.svg' });
  const scene = new Node();
  stage.showScene(scene);
  const tree = build(
    <node>
      <Label string="字" />
      <RichText handlers={{ onGo() {} }} string='<on click="onGo">去</on><img src="tab"/>' />
      <Digits string="1:2" />
      <Shape plan={(it) => it.circle({ x: 0, y: 0 }, 3, 0)} />
      <Trail />
      <ProgressBar width={9} />
      <RadialProgress picture="popup" width={9} />
      <Sprite picture="popup" type="sliced" ref={(it) => it.setGrayState(true)} />
      <Sprite picture="popup" type="tiled" />
      <Sprite picture="popup" also={having(ShaderEffect, { program })} />
      <Sprite also={having(Clips, { clips: [flicker], playsOnLoad: true })} />
    </node>,
  );
  const step = async () => {
    stage.step(0.06);
    // Yields at least once, then until no file is loading.
    do await new Promise(setImmediate);
    while (filesLoading());
  };
  scene.addChild(tree);
  await step();
  const copy = scene.addChild(clone(tree));
  await step();
  // Two steps give the copy 0.12, past the key at 0.1 where `flicker` changes picture.
  await step();
  const parts = [...tree.children, ...copy.children];
  expect(parts.filter((part) => !part.width).map((part) => part.name)).toEqual([
    'Shape',
    'Trail',
    'Shape',
    'Trail',
  ]);

  // Gathered before `destroy`, because the writes below need references to components of dead
  // nodes.
  const texts = [Label, Digits].flatMap((type) => tree.getComponentsBelow<Label | Digits>(type));
  const bars = [ProgressBar, RadialProgress].flatMap((type) =>
    tree.getComponentsBelow<ProgressBar | RadialProgress>(type),
  );
  const sprites = tree.getComponentsBelow(Sprite);
  const shape = tree.find('Shape', Shape);
  scene.destroy();
  for (const text of texts) text.string = '另一个';
  for (const bar of bars) bar.progress = 0.5;
  shape?.clear().circle({ x: 0, y: 0 }, 3, 0);
  for (const sprite of sprites) sprite.type = 'sliced';
  for (const sprite of sprites) sprite.picture = 'tab';
  for (const part of parts) part.width = 7;
  // Lets loads started by the late picture changes finish before the spy is checked.
  await step();
  expect(onError).not.toHaveBeenCalled();
});
