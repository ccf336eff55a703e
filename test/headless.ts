/**
 * Lets the renderer's scene graph run without a browser: text sizes are estimated, and nothing is drawn. Runs before
 * every test file, and before the benchmark.
 */
if (!('navigator' in globalThis)) {
  Object.defineProperty(globalThis, 'navigator', { value: { userAgent: 'node' }, configurable: true });
}

export {};

const { DOMAdapter } = await import('pixi.js');

/** Estimates a text's width: Chinese characters are square, others about half as wide. */
const widthOf = (text: string, fontSize: number) =>
  [...text].reduce((width, letter) => width + (letter > '\u2e7f' ? fontSize : fontSize * 0.55), 0);

class MeasuringContext {
  font = '10px sans-serif';

  measureText(text: string) {
    const fontSize = Number(/([\d.]+)px/.exec(this.font)?.[1] ?? 10);
    const width = widthOf(text, fontSize);
    return {
      width,
      actualBoundingBoxLeft: 0,
      actualBoundingBoxRight: width,
      actualBoundingBoxAscent: fontSize * 0.8,
      actualBoundingBoxDescent: fontSize * 0.2,
      fontBoundingBoxAscent: fontSize * 0.9,
      fontBoundingBoxDescent: fontSize * 0.3,
    };
  }
}

/** Every drawing call is a no-op. */
const createContext = () =>
  new Proxy(new MeasuringContext() as unknown as Record<string | symbol, unknown>, {
    get: (context, key) => (key in context ? context[key] : () => ({ addColorStop() {} })),
  });

function createCanvas(width = 0, height = 0) {
  const context = createContext();
  return { width, height, style: {}, getContext: () => context };
}

DOMAdapter.set({
  createCanvas: createCanvas as never,
  createImage: () => ({}) as never,
  getCanvasRenderingContext2D: () => MeasuringContext as never,
  getWebGLRenderingContext: () => class {} as never,
  getNavigator: () => ({ userAgent: 'node', gpu: null }) as never,
  getBaseUrl: () => 'http://localhost/',
  getFontFaceSet: () => null,
  fetch: () => Promise.reject(new Error('A test has no network.')),
  parseXML: () => {
    throw new Error('A test has no XML reader.');
  },
});
