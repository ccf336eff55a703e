/*
 * Renders a scene repeatedly to check how painting new texts is spread over frames.
 */
import { expect, test } from 'vitest';
import { build, Label, type Node, stage } from '#engine';
import { createBlindRenderer } from '../../test/blind-renderer.ts';

/**
 * An unpainted text still has its initial canvas, one pixel wide.
 */
const isPainted = (node: Node) => node.getComponent(Label)!.drawing.texture.width > 1;

test('many new texts are painted over several frames, and a hidden one only when it shows', async () => {
  const renderer = await createBlindRenderer();
  const scene = build(
    <node>
      <Label string="隐藏" active={false} />
      {Array.from({ length: 30 }, () => (
        <Label string="字" />
      ))}
    </node>,
  );
  stage.showScene(scene);
  const [hidden, ...shown] = scene.children as [Node, ...Node[]];
  const draw = () => renderer.render(stage.root.view);

  draw();
  expect(shown.some(isPainted)).toBe(true);
  expect(shown.every(isPainted)).toBe(false);
  // At 12 new texts per frame, 30 need three frames, so these five are more than enough.
  for (let frame = 0; frame < 5; frame++) draw();
  expect(shown.every(isPainted)).toBe(true);
  expect(isPainted(hidden)).toBe(false);

  hidden.active = true;
  // The hidden text used none of the budget, so one frame paints it.
  draw();
  expect(isPainted(hidden)).toBe(true);
});
