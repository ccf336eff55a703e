/*
 * Checks how texts are broken into lines, parsed, measured and counted. Most tests create a
 * component on a node of its own and read the result at once, from the pieces it draws or from the
 * node's size. The tests of touches and counting need the node in a scene on the stage, since
 * `touches` and `stage.step` work on the running tree.
 */
import { afterEach, expect, test, vi } from 'vitest';
import {
  addDigitFont,
  Component,
  Digits,
  escapeRichText,
  type Label,
  Node,
  pictures,
  RichText,
  stage,
  Label as Text,
  touches,
} from '#engine';

const make = (fields: Partial<RichText>) => new Node().addComponent(RichText, fields);

/** The text of each line. In tests a Chinese character is as wide as the font size, others a little over half. */
function lines(text: Label) {
  // The map keeps lines in the order in which their first piece appears. A line without pieces has
  // no entry, which is why two newlines in a row give just two lines below.
  const found = new Map<unknown, string>();
  for (const { piece, line } of text.drawing.shownPieces)
    found.set(line, (found.get(line) ?? '') + piece.text);
  return [...found.values()];
}

// Gives `pictures.read` its own implementation back after the test that spies on it.
afterEach(() => vi.restoreAllMocks());

test.each<[string, string, string[]]>([
  ['between any two characters', '捕鱼所获金币归你', ['捕鱼所获金', '币归你']],
  ['never before closing punctuation', '炮倍越高呀，奖励', ['炮倍越高', '呀，奖励']],
  ['never after opening punctuation', '每天都去《商城》', ['每天都去', '《商城》']],
  ['between words, dropping the space', 'play with us', ['play with', 'us']],
  ['within a word only when it is too long', 'extraordinary 好', ['extraordi', 'nary 好']],
  ['even in a row of dots', '............', ['..........', '..']],
  ['never within a number', '共有1,000,000', ['共有', '1,000,000']],
  ['at every newline', '一\n\n二', ['一', '二']],
])('lines break %s', (_, string, expected) => {
  // Five Chinese characters fit into 50 units at size 10. In the second row the comma would come
  // sixth and begin a line, so the character before it moves down too.
  const text = make({ size: 10, wrap: 50, string });
  expect(lines(text)).toEqual(expected);
  expect(text.node.width).toBe(50);
});

test('markup sets colours, sizes and pictures, has three closing forms, and is shown literally when invalid', () => {
  const text = make({
    size: 20,
    color: 0x111111,
    string:
      '<color=#FFEB00>金<size=30>币</size></> <b>3<5</c> <foo>&lt;b&gt;</color> <COLOR=red><img src="missing-coin" width=9/>',
  });
  const runs = text.drawing.shownPieces.map(({ piece }) => {
    const { color, size, bold } = piece.run.style;
    // A picture's piece has an empty text, so its width is listed instead.
    return [piece.text || piece.run.picture?.width, color.toString(16), size, bold];
  });
  // `</size>`, `</>` and `</c>` each close the innermost open tag. The later `</color>` finds none
  // open and stays as text, and so does the unknown `<foo>`. The escaped `<b>` is decoded but
  // doesn't turn on bold.
  expect(runs).toEqual([
    ['金', 'ffeb00', 20, false],
    ['币', 'ffeb00', 30, false],
    [' ', '111111', 20, false],
    ['3<5', '111111', 20, true],
    [' <foo><b></color> <COLOR=red>', '111111', 20, false],
    [9, '111111', 20, false],
  ]);
});

test('escaped player text is never parsed as tags', () => {
  for (const name of ['<color=#ff0000>x</color>', '&lt;b&gt;', '<', '</>', '"><img src="a"/>']) {
    // The surrounding tag shows whether `</>` in a name would close something. The name that
    // already holds entities must come out as typed, not decoded to `<b>`.
    const text = make({ string: `<b>${escapeRichText(name)}</b>` });
    expect(lines(text)).toEqual([name]);
  }
});

test('a text reaches only its declared handlers and registered pictures', () => {
  const onShop = vi.fn();
  const close = vi.fn();
  const read = vi.spyOn(pictures, 'read');
  const scene = new Node();
  scene.addComponent(class extends Component {}, { close } as object);
  stage.showScene(scene);
  // Apart from `onShop`, these names exist elsewhere: `close` on the scene's component, `destroy`
  // on nodes and `toString` on every object. None of them may be found by a lookup.
  const names = ['onShop', 'close', 'destroy', 'toString'];
  const text = make({
    size: 20,
    handlers: { onShop },
    string: `${names.map((name) => `<on click="${name}">去</on>`).join('')}<img src="https://a.b/c.png"/>`,
  });
  scene.addChild(text.node);
  expect(text.node.children.length).toBe(1);
  // The step of 20 units is the width of one character, so the six taps pass over the links one
  // after the other.
  for (let x = -50; x <= 50; x += 20) {
    touches.start(1, { x, y: 0 });
    touches.end(1, { x, y: 0 });
  }
  expect(onShop).toHaveBeenCalledTimes(1);
  expect(close).not.toHaveBeenCalled();
  expect(read).not.toHaveBeenCalled();
  scene.destroy();
});

test('a label has its size immediately: plain, wrapped, or shrunk to fit', () => {
  // The node is in no scene and no frame runs, so the sizes must be ready as soon as a field is
  // set. Six characters of 20 units are 120 wide. Wrapping at 60 gives two lines of 27, and
  // fitting into 60 halves both width and height.
  const text = new Node().addComponent(Text, { size: 20, string: '一二三四五六' });
  expect([text.node.width, text.node.height]).toEqual([120, 27]);
  text.wrap = 60;
  expect([text.node.width, text.node.height]).toEqual([60, 54]);
  text.wrap = 0;
  text.fit = 60;
  expect([text.node.width, text.node.height]).toEqual([60, 13.5]);
});

test('a number changes without a new texture, and all numbers of one font share a texture', () => {
  const [coins, gems] = ['12', '345'].map((string) => new Node().addComponent(Digits, { string })) as [
    Digits,
    Digits,
  ];
  const { texture } = coins.drawing;
  coins.string = 98765;
  expect([coins.drawing.texture, gems.drawing.texture]).toEqual([texture, texture]);
  // Digits share one width, so five of them take 5/3 of the width of three.
  expect(coins.node.width).toBeCloseTo((gems.node.width / 3) * 5);
});

test("a font's own signs and the characters that they stand for look the same", () => {
  addDigitFont('signed', { fill: [[0, 0]], signs: { ':': 'x', ';': '.', '<': '万' } });
  const glyphsOf = (string: string, size: number) =>
    new Node().addComponent(Digits, { font: 'signed', size, string }).drawing.geometry.uvs;
  // Equal texture coordinates mean that both strings draw the same parts of the texture.
  for (const size of [20, 200]) expect(glyphsOf(':2;5<', size)).toEqual(glyphsOf('x2.5万', size));
});

test('counting goes up frame by frame, shows a lower number immediately, and can be cancelled', () => {
  const scene = new Node();
  stage.showScene(scene);
  const text = scene.addChild(new Node()).addComponent(Digits);
  text.updateCountText(100, 200, 1);
  // Takes two steps, because the stage cuts a longer one to 0.25 s. Half of the second has then
  // passed, and half of the way from 100 to 200 is 150.
  stage.step(0.25);
  stage.step(0.25);
  expect(text.string).toBe('150');
  text.cancelUpdateText();
  stage.step(0.2);
  expect(text.string).toBe('150');
  text.updateCountTextSlow(7, 2);
  stage.step(0.1);
  // Since 7 is below the 150 shown, it appears at once instead of after 2 s.
  expect(text.string).toBe('7');
  scene.destroy();
});
