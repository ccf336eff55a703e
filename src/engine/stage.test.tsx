import { afterAll, expect, test } from 'vitest';
import { build, Node, stage, Widget } from '#engine';

afterAll(() => stage.resize(1280, 720));

test('what is pinned keeps clear of a notch, while the scenery and shades reach the edges', () => {
  stage.showScene(new Node());
  const button = stage.root.addChild(build(<node width={100} height={50} left={0} />));
  const shade = stage.root.addChild(build(<node fill="bleed" />));
  stage.resize(1688, 780, 94);
  stage.step(0.01);
  expect(stage.root.width).toBeCloseTo((1500 / 780) * 720);
  expect(stage.screenBoundingBox.width).toBeCloseTo((1688 / 780) * 720);
  expect(button.x - 50).toBeCloseTo(-stage.root.width / 2);
  expect(shade.width).toBeGreaterThan(stage.screenBoundingBox.width);
});

test.each([
  ['4:3', 1024, 768, 1280, 960],
  ['16:9', 1920, 1080, 1280, 720],
  ['2:1', 2000, 1000, 1440, 720],
])('the design fills a %s screen, and pinned nodes keep their margins', (_, w, h, width, height) => {
  stage.showScene(new Node());
  const corner = stage.root.addChild(build(<node width={100} height={50} right={10} top={20} />));
  const strip = stage.root.addChild(build(<node height={50} left={30} right={30} bottom={0} scale={0.5} />));
  stage.resize(w, h);
  stage.step(0.01);
  expect(stage.screenBoundingBox).toEqual({ x: -width / 2, y: -height / 2, width, height });
  expect(corner.position).toEqual({ x: width / 2 - 60, y: height / 2 - 45 });
  expect(strip.worldBox).toEqual({ x: 30 - width / 2, y: -height / 2, width: width - 60, height: 25 });
  (corner.getComponent(Widget) as Widget).right = 0;
  corner.getComponent(Widget)?.updateAlignment();
  expect(corner.x).toBe(width / 2 - 50);
  corner.destroy();
  strip.destroy();
});
